using System.Numerics;

namespace Model;

/// <summary>An offer of a shop. What is given stands in up to five slots of item and amount.</summary>
public sealed class r_shop(Row row)
{
    public int shop_id = row.Int(); public int Shop_id => shop_id;
    public int image_id = row.Int();
    public string shop_name = row.Text();
    public int category = row.Int();
    public int sub_category = row.Int();
    public int category_order = row.Int();
    public int price_type = row.Int(); public int Price_type => price_type; // 0 money, 1 an ad, 2 free, else the item that pays
    public int price_amount = row.Int(); public int Price_amount => price_amount;
    public int term = row.Int(); public int Term => term; // minutes until an ad may be watched again
    public int end_term = row.Int(); public int End_term => end_term; // minutes after the account's creation
    public int buy_limit = row.Int(); public int Buy_limit => buy_limit;
    public int reset_type = row.Int();
    public int[] item_id = row.Ints(5, "item#_id"); public int[] Item_id => item_id;
    public int[] item_amount = row.Ints(5, "item#_amount"); public int[] Item_amount => item_amount;
    public int daily_item_id = row.Int(); public int Daily_item_id => daily_item_id;
    public int daily_item_amount = row.Int(); public int Daily_item_amount => daily_item_amount;
    public int random_goods_range = row.Int(); public int Random_goods_range => random_goods_range; // how many slots the draw is among
    public int random_goods_amount = row.Int(); public int Random_goods_amount => random_goods_amount;
    public DateTime open_time = row.Date(); public DateTime Open_time => open_time;
    public DateTime close_time = row.Date(); public DateTime Close_time => close_time;
    public void SetClose_time(DateTime value) => close_time = value;
    public string shop_text1 = row.Text("shop_txt1");
    public string shop_text2 = row.Text("shop_txt2"); // "-" for none
    public string shop_name_tk = row.Text();
    public string shop_text1_tk = row.Text("shop_txt1_tk");
    public string shop_text2_tk = row.Text("shop_txt2_tk");
}

/// <summary>How price and goods of an offer grow with every earlier purchase.</summary>
public sealed class r_shop_price_up(Row row)
{
    public int goods_id = row.Int(); public int Goods_id => goods_id;
    public string goods_name = row.Text();
    public float goods_item_rate = row.Float(); public float Goods_item_rate => goods_item_rate;
    public int goods_price_type = row.Int(); public int Goods_price_type => goods_price_type; // 0: the rate is added, else multiplied
    public int goods_price_rate = row.Int(); public int Goods_price_rate => goods_price_rate;
    public int limit_level = row.Int(); public int Limit_level => limit_level; // above 0: purchases count up to one less

    /// <summary>The price after so many purchases, from that of the first one.</summary>
    public BigInteger PriceAfter(int purchases, int price) => goods_price_type == 0
        ? price + (BigInteger)goods_price_rate * Counted(purchases) : price * BigInteger.Pow(goods_price_rate, Counted(purchases));

    /// <summary>The goods after so many purchases, from those of the first one.</summary>
    public BigInteger GoodsAfter(int purchases, int amount) => new(MathF.Pow(goods_item_rate, Counted(purchases)) * amount);

    int Counted(int purchases) => limit_level > 0 ? Math.Min(purchases, limit_level - 1) : purchases;
}

/// <summary>The chance of one of the goods that an offer draws from.</summary>
public sealed class r_shop_reward_rate(Row row)
{
    public int shop_id = row.Int(); public int Shop_id => shop_id;
    public int item_id = row.Int(); public int Item_id => item_id;
    public int item_amount = row.Int(); public int Item_amount => item_amount;
    public float rate = row.Float(); public float Rate => rate; // percent, with three decimals
}

/// <summary>What the player has bought of an offer.</summary>
public sealed class p_shop(Row row)
{
    public int player_uid = row.Int();
    public int shop_id = row.Int(); public int Shop_id => shop_id;
    public int buy_amount = row.Int(); public int Buy_amount => buy_amount;
    public int shelf_life = row.Int(); public int Shelf_life => shelf_life; // above 0: a daily period runs
    public int get_reward = row.Int(); public int Get_reward => get_reward;
    public int remaining = row.Int(); public int Remaining => remaining;
    public DateTime buyTime = row.Date(); public DateTime BuyTime => buyTime;

    /// <summary>Whether so many minutes have passed since the last purchase.</summary>
    public bool CheckTime(int minutes, DateTime serverTime) => buyTime.AddMinutes(minutes) < serverTime;
}
