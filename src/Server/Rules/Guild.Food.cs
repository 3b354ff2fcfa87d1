using Model;

namespace Server;

// Where members gather food. Each has a few places to choose from; at each one other member may help, and both bring the same home.
sealed partial class Guild
{
    const int Offered = 0, Underway = 1;

    /// <summary>Everywhere that members gather or could go.</summary>
    List<SavedRow> Food => s.Data.Rows("p_guild_product", ("guild_uid", Uid));

    /// <summary>One of these places.</summary>
    public SavedRow? FoodAt(int product_uid) => Food.Find(p => p.Int("product_uid") == product_uid);

    public static bool IsGathered(Session s, SavedRow food) =>
        food.Int("product_state") == Underway && Waits.IsOver(s, End(food), food.Int("product_time"));

    public static bool IsUnderway(Session s, SavedRow food) => food.Int("product_state") == Underway && !IsGathered(s, food);

    static DateTime End(SavedRow food) => food.Date("product_start_time").AddMinutes(food.Int("product_time"));

    /// <summary>Offers a member new places, each with the companion who would go, in place of those where he hasn't sent anybody.</summary>
    public void OfferFood(SavedRow member, IReadOnlyList<(int Unit, int Link)> companions)
    {
        s.Data.Delete("p_guild_product", ("guild_uid", Uid), ("player_uid", member["player_uid"]), ("product_state", Offered));
        r_guild_product[] places = [.. s.World.r_guild_product_list];
        s.Server.Random.Shuffle(places);
        foreach (var (place, (unit, link)) in places.Zip(companions)) s.Data.Save(NewFood(member, place, unit, link));
        Store(s, member, ("expedition_reset_time", s.Now.AddMinutes(s.World.s_guild.new_food_minutes)));
    }

    public void Start(SavedRow member, SavedRow food)
    {
        Store(s, food, ("product_state", Underway), ("product_start_time", s.Now));
        Store(s, member, ("expedition_count", member.Int("expedition_count") + 1));
    }

    /// <summary>A member helps another one.</summary>
    public void Help(SavedRow member, SavedRow food)
    {
        Store(s, food, ("support_player_uid", member["player_uid"]));
        Store(s, member, ("expedition_support_count", member.Int("expedition_support_count") + 1),
            ("expedition_support_reset_time", s.Now.AddMinutes(s.World.s_guild.help_minutes)));
    }

    /// <summary>The player who asks has got what he gathered, or helped to gather.</summary>
    public void BringHome(SavedRow food, bool asHelper)
    {
        food[asHelper ? "supprot_get_reward" : "get_reward"] = 1;
        Tell(asHelper ? GUILD_HISTORY_EVENT.EXPEDITION_SUPPORT : GUILD_HISTORY_EVENT.EXPEDITION, s.Uid, food.Int("product_id"));
        ClearAway(food);
    }

    // It stays as long as somebody hasn't taken his share.
    void ClearAway(SavedRow food)
    {
        bool isWaiting = food.Int("get_reward") == 0 || (food.Int("support_player_uid") != 0 && food.Int("supprot_get_reward") == 0);
        if (isWaiting) s.Data.Save(food);
        else s.Data.Delete("p_guild_product", ("product_uid", food["product_uid"]));
    }

    SavedRow NewFood(SavedRow member, r_guild_product place, int unit, int link) => new(Tables.Of("p_guild_product"))
    {
        ["product_uid"] = s.Data.Next("product_uid"), ["guild_uid"] = Uid, ["player_uid"] = member["player_uid"],
        ["product_id"] = place.product_id, ["product_rank"] = place.product_rank, ["product_time"] = place.product_time,
        ["reward1_item_id"] = place.reward1_item_id, ["reward1_count"] = place.reward1_count,
        ["reward2_item_id"] = place.reward2_item_id, ["reward2_count"] = place.reward2_count,
        ["unit_id"] = unit, ["link"] = link,
    };

    /// <summary>What was begun while the clock was ahead is over, as the actions see it.</summary>
    public static void SetRight(Session s)
    {
        foreach (var member in s.Data.Rows("p_guild_member", ("player_uid", s.Uid)))
        {
            End("expedition_reset_time", s.World.s_guild.new_food_minutes);
            End("expedition_support_reset_time", s.World.s_guild.help_minutes);

            void End(string column, int minutes)
            {
                if (member.Date(column) > s.Now && Waits.IsOver(s, member.Date(column), minutes)) Store(s, member, (column, s.Now));
            }
        }
        foreach (var food in s.Data.Rows("p_guild_product", ("player_uid", s.Uid)).Concat(s.Data.Rows("p_guild_product", ("support_player_uid", s.Uid))))
            if (IsGathered(s, food) && End(food) > s.Now) Store(s, food, ("product_start_time", s.Now.AddMinutes(-food.Int("product_time"))));
    }

    /// <summary>A player goes for good, and his places with him: who has helped there gets his share now.</summary>
    public static void PayHelpersOf(Session s, int player)
    {
        foreach (var food in s.Data.Rows("p_guild_product", ("player_uid", player)))
            if (food.Int("support_player_uid") is not 0 and var helper && food.Int("supprot_get_reward") == 0 && !NeighbourGuilds.IsNeighbour(s, helper)) SendFood(s, food, helper);
    }

    static void SendFood(Session s, SavedRow food, int to) =>
        Mailbox.Send(s, to, "guild_food", (food.Int("reward1_item_id"), food.Int("reward1_count")), (food.Int("reward2_item_id"), food.Int("reward2_count")));

    /// <summary>Somebody leaves: what he has gathered, and helped to gather, is sent after him.</summary>
    void SendFoodAfter(int player)
    {
        foreach (var food in Food)
        {
            bool isOwner = food.Int("player_uid") == player, isHelper = food.Int("support_player_uid") == player;
            if (!isOwner && !isHelper) continue;
            if (IsGathered(s, food) && food.Int(isOwner ? "get_reward" : "supprot_get_reward") == 0) SendFood(s, food, player);
            if (isOwner) food["get_reward"] = 1;
            else if (IsGathered(s, food)) food["supprot_get_reward"] = 1;
            else food["support_player_uid"] = 0;
            ClearAway(food);
        }
    }
}
