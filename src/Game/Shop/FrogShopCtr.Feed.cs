/*
 * Runs the feeding page, from a tap on one of its two buttons to the rewards. FindFrog comes
 * first, as it sets the figure that PlayFrog needs; LoadFrogShop then greets the player when the
 * page is selected. FrogBuy draws the prizes on the client, sends them with the request and shows
 * them once the answer is 1.
 */
using System.Numerics;
using SkiaSharp;

namespace Game;

// The frog eats waffles and gives something for each.
public sealed partial class FrogShopCtr
{
    static readonly SKColor FROG_BUY_ON_COLOR = new(93, 43, 1), FROG_BUY_ON_EFFECT = new(255, 255, 255), FROG_BUY_OFF_COUNT_COLOR = new(56, 56, 56),
        FROG_BUY_OFF_WAFFLE_COLOR = new(226, 64, 75), FROG_BUY_OFF_EFFECT = new(246, 246, 246);

    FigureView frog = null!;

    void FindFrog()
    {
        frog = Child<FigureView>("Feed/Stall/Place/Frog");
        frog.Show(LoadAssetBundle.GetSkeletonData("Unit", "frog"), "Char_1", 1);
        OnClick("Feed/OneButton", button => FrogBuy(button!, 1));
        OnClick("Feed/TenButton", button => FrogBuy(button!, 10));
    }

    void LoadFrogShop()
    {
        PlayFrog("E_Shop_Start");
        FrogShopButtonInfo();
    }

    /// <summary>
    /// The idle loop is queued behind the given animation, so the frog falls back to it when that
    /// ends.
    /// </summary>
    void PlayFrog(string animation, float mix = 0)
    {
        frog.Play(animation, mix: mix);
        frog.Queue("E_Shop_Idle", loop: true, mix: 0.2f);
    }

    void FrogShopButtonInfo()
    {
        BigInteger waffles = Data.GetMarkItemAmount(Items.Waffle);
        Child<Label>("Feed/Waffle/Label").Text = Num.MarkNum(waffles);
        Show("Feed/OneButton", waffles >= 1);
        Show("Feed/TenButton", waffles >= 10);

        // Changes only image and ink. A greyed button still takes taps, which is why FrogBuy
        // checks the waffles itself.
        void Show(string button, bool able)
        {
            Child<Sprite>(button).Image = able ? "ok_btn2" : "ok_btn3";
            Child<Label>(button + "/Label").Ink(able ? FROG_BUY_ON_COLOR : FROG_BUY_OFF_COUNT_COLOR, able ? FROG_BUY_ON_EFFECT : FROG_BUY_OFF_EFFECT);
            Child<Label>(button + "/Count").Ink(able ? FROG_BUY_ON_COLOR : FROG_BUY_OFF_WAFFLE_COLOR, able ? FROG_BUY_ON_EFFECT : FROG_BUY_OFF_EFFECT);
        }
    }

    void FrogBuy(Node button, int count)
    {
        if (Data.GetMarkItemAmount(Items.Waffle) < count) return;
        if (count > 1) Scene.uiManager!.getRewardLineCtr?.InitEffect();
        Sound.Click();
        PlayFrog("E_Shop_Touch", mix: 0.1f);
        // Drawn before the request, because the request carries the result.
        List<reward_item> rewards = GachaFrogShop(count);
        Requests.GachaFrogShop(count, rewards, code =>
        {
            if (code != 1) return;
            if (rewards.Count == 1) Scene.uiManager!.getRewardLineCtr?.GetObject(rewards[0]);
            else if (rewards.Count == 10) Scene.uiManager!.itemGetPopUpCtr!.Open(false, rewards, ItemGetPopUpCtr.TITLE_TYPE.ITEM_GET);
            Data.CountMission(rewards);
        }).Frees(button, keepsTap: count == 1);
    }

    /// <summary>Draws what he gives for so many waffles: one thing for each, as long as the chances add up to 100.</summary>
    static List<reward_item> GachaFrogShop(int count)
    {
        List<reward_item> rewards = [];
        for (int i = 0; i < count; i++)
        {
            // From 0.1 to 100.0 in steps of 0.1, as the upper bound of Next is exclusive.
            float roll = Host.Random.Next(1, 1001) / 10f, sum = 0;
            // Adds up the chances until they reach the roll: with 30 and 70, a roll of 30 takes
            // the first prize and 30.1 the second. If the sum stays below the roll, this waffle
            // adds no reward.
            if (Data.r_frog_shop_list.Find(prize => (sum += prize.Probability) >= roll) is not { } prize) continue;
            int amount = Host.Random.Next(prize.Item_Amount_Min, prize.Item_Amount_Max + 1);
            rewards.Add(new(prize.Item_Id, prize.Item_Id == Items.Gold ? Data.CalcGoldShopItem(amount) : amount, false));
        }
        return rewards;
    }
}
