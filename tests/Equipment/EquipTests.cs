/*
 * Plays the equipment page through its buttons, in a running game that is logged in at its own
 * server. The constructor fills the purse before Begin starts the game, then opens the page that
 * all tests work on. Buys clicks a button and compares the price on its label with what left the
 * purse. One test buys until nothing sells, one holds a button down, and one uses Measure before
 * and after each purchase to see that the bonus acts in the game.
 */
using System.Numerics;
using Server;
using static Model.State;

namespace Tests;

/// <summary>The hero's equipment, bought and raised with its own buttons at a real server.</summary>
public sealed class EquipTests : GameTest
{
    /// <summary>
    /// Gold paid since Gold last set it to zero; the listener from the constructor adds to it.
    /// </summary>
    BigInteger paid;

    public EquipTests()
    {
        test.Give("p_tavin_skill", Ids.AnimaRise, ("skill_level", 1));
        test.Change("p_tavin", ("tavin_level", 300));
        test.SetItem(Items.Dia, 20_000);
        test.SetItem(Items.Essence, 120_000);
        Begin(fights: true);
        Events.AddListener(EVENT_TYPE.GET_GOLD_EFFECT, (_, _, values) => paid += (BigInteger)values[0]!);
        Scene.uiManager!.EquipOpen();
        game.Run(0.5);
    }

    static Node Page => Scene.uiManager!.Child("TavinEquip/Equip");
    static Node Breaks => Page.Child("Skill/LimitBreak/UpButton");
    /// <summary>
    /// Looked up anew at each use, so the rows are those of the piece chosen last. Hidden rows
    /// don't count, which matters where a row's index is used.
    /// </summary>
    static IEnumerable<Node> Effects => Page.Child("Skill/Table").Children.Where(row => row.Active);
    static IEnumerable<Node> Remodelings => Page.Child("Fix/ScrollView/Table").Children.Where(row => row.Active);
    static BigInteger Held(int item) => Data.GetMarkItemAmount(item);

    void Choose(int piece) => Tap(Page.Child("Equip/ScrollView/Table").Children[piece]);

    /// <summary>Taps a button. True when it sold something, for what it said; game and server know the same then.</summary>
    bool Buys(Node button)
    {
        if (!button.IsShown) return false;
        string said = button.Child<Label>("PriceBG/Label").Text.TrimStart('x');
        int item = int.Parse(button.Child<Sprite>("PriceBG/Sprite").Image);
        BigInteger held = Held(item);
        Click(button);
        if (held == Held(item)) return false;
        Assert.Equal(said, Num.MarkNum(held - Held(item)));
        return true;
    }

    [Fact]
    public void From_a_full_purse_to_an_empty_one()
    {
        for (int piece = 0; piece < 3; piece++)
        {
            Choose(piece);
            // The predicate really clicks each row: nothing may sell before the piece itself is
            // bought with the limit break button below.
            Assert.DoesNotContain(Effects, row => Buys(row.Child("UpButton")));
            Tap(Page.Child("Top/ButtonFix"));
            Assert.DoesNotContain(Remodelings, row => Buys(row.Child("BuyButton")));
            Tap(Page.Child("Top/ButtonEnhance"));
            Assert.True(Buys(Breaks));
        }
        // Goes round all pieces until a whole round sells nothing; the 1 only lets the first round
        // begin. A remodeling that was just bought is raised in a later round at the earliest,
        // since || stops at the first sale.
        for (int bought = 1; bought > 0;)
        {
            bought = 0;
            for (int piece = 0; piece < 3; piece++)
            {
                Choose(piece);
                Tap(Page.Child("Top/ButtonEnhance"));
                bought += Buys(Breaks) ? 1 : 0;
                bought += Effects.Count(row => Buys(row.Child("UpButton")));
                Tap(Page.Child("Top/ButtonFix"));
                bought += Remodelings.Count(row => Buys(row.Child("BuyButton")) || Buys(row.Child("UpButton")));
                Assert.Empty(SameState.Differences(test));
            }
        }
        Assert.Equal(Data.r_equip_remodeling_list.Count, Data.p_equip_remodeling_list.Count);
        Assert.All(Data.p_equip_list, piece => Assert.True(piece.rare > 3));
        Assert.InRange(Held(Items.Essence), 0, 200);
        // The option sums that the server saved must equal those that the game works out itself.
        foreach (SavedRow known in test.Data.Rows("p_option", ("player_uid", test.Client.Uid)))
            Assert.Equal(Common.OptionValueSum((OPTION)known.Int("option_id")), known.Big("value"));
        Assert.Equal(0, game.Host.Log.Errors);
    }

    [Fact]
    public void A_held_button_levels_one_by_one_until_a_limit_break_must_come()
    {
        Tap(Breaks);
        game.Sent.Clear();
        BigInteger left = Held(Items.Essence);
        // The finger goes down and never up, so every level after this comes from holding.
        game.Host.Input.Add(new(InputKind.Down, Vector2.Transform(FirstUp.Corner + FirstUp.Size / 2, FirstUp.World)));
        for (double until = game.Host.Clock.Real + 4; game.Host.Clock.Real < until; game.Run(1 / 60.0))
        {
            Assert.True(Held(Items.Essence) <= left);
            left = Held(Items.Essence);
        }
        Assert.Equal(20, Data.p_equip_list[0].equip_effect_level[0]);
        // From level 1 to 20 takes 19 requests, one for each level.
        Assert.Equal(19, game.Sent.Count(path => path.EndsWith("EquipEffectLevelUpEX", StringComparison.Ordinal)));
        // Counts from the essence given in the constructor, so buying the piece must have cost
        // none of it.
        Assert.Equal(120_000 - Enumerable.Range(1, 19).Aggregate(BigInteger.Zero, (sum, level) => sum + Data.r_equip_list[0].CostAt(0, level)), left);
        Assert.Equal("SSR 돌파 필요", FirstUp.Child<Label>("Label").Text);
    }

    static Node FirstUp => Effects.First().Child("UpButton");

    /// <summary>Raises everything that equipment offers until its text changes, and looks where it says that it acts.</summary>
    [Fact]
    public void Every_bonus_can_be_seen_at_work()
    {
        for (int piece = 0; piece < 3; piece++)
        {
            Choose(piece);
            Tap(Breaks);
            // Pairs rows with options by position, so the page must list them in the order of the
            // data. ToList fixes the rows before any click.
            foreach (Node row in Effects.ToList()) Raise(row, Data.r_equip_list[piece].equip_effect[Effects.ToList().IndexOf(row)]);
            Tap(Page.Child("Top/ButtonFix"));
            r_equip_remodeling[] all = [.. Data.r_equip_remodeling_list.Where(r => r.equip_id == Data.r_equip_list[piece].equip_id)];
            foreach (Node row in Remodelings.ToList()) Raise(row, all[Remodelings.ToList().IndexOf(row)].equip_remodeling_effect);
        }

        void Raise(Node row, OPTION option)
        {
            double before = Measure(option);
            if (row.Find("BuyButton") is { IsShown: true } buy) Assert.True(Buys(buy));
            else for (string said = Said(row); said == Said(row);) Assert.True(Buys(row.Child("UpButton")));
            double after = Measure(option);
            Assert.True(after > before, $"{option}: {before}, then {after}");
        }
    }

    static string Said(Node row) => row.Child("LabelValue").IsShown ? row.Child<Label>("LabelValue").Text : row.Child<Label>("LabelCoolTime").Text;

    /// <summary>What an option changes, as large as it is good for the player.</summary>
    double Measure(OPTION option)
    {
        battle_unit hero = BattleSceneManager.Ins.unitCtr_Player.GetBattleUnit()!;
        switch (option)
        {
            case OPTION.ADD_ATTACK_UP: return (double)hero.Attack;
            case OPTION.CRITICAL_DAMAGE_UP: return (double)hero.criticalDamage;
            case OPTION.FINAL_CRITICAL_DAMAGE_UP: return (double)hero.Cri_Attack;
            case OPTION.BLOW_DAMAGE_UP: return (double)hero.FullBlowDamage;
            case OPTION.ADD_ATTACK: return Risen(() => (double)hero.Attack);
            // Times are negated so that shorter is better: 100 seconds give -100, and 95 give -95,
            // which is more.
            case OPTION.ANIMA_RISE_COOL_DOWN: return -Risen(() => Seconds("Buff/AddAttack/Label"), 16);
            case OPTION.MONSTER_KILL_GOLD_UP: return Gold(() => Kill(PlAYER_TYPE.MONSTER));
            case OPTION.BOSS_KILL_GOLD_UP: return Gold(() => Kill(PlAYER_TYPE.BOSS));
            case OPTION.GOLDGIA_KILL_GOLD_UP: return Gold(() => Kill(PlAYER_TYPE.GOLDGIA));
            // A bonus that strikes only by chance shows in the best of 500 kills, where a single
            // one could miss it.
            case OPTION.GET_GOLD_10_MULTIPLY: return Enumerable.Range(0, 500).Max(_ => Gold(() => Kill(PlAYER_TYPE.MONSTER)));
            case OPTION.BOSS_20_GET_UP: return Gold(() => Events.PostNotification(EVENT_TYPE.BOSS_20KILL_GET, null));
            case OPTION.AIRGIA_AUTO_KILL:
                Events.PostNotification(EVENT_TYPE.GET_GIFT_AUTO, null);
                return -Seconds("Skill/GiftGetAuto/Label");
            case OPTION.AIRGIA_LIMIT_UP: return int.Parse(Scene.uiManager!.topLeftInfoCtr!.Child<Label>("AirGia/Label").Text.Split('/')[1]);
            case OPTION.AIRGIA_JACKPOT:
                int given = 0;
                Requests.RewardGift(new reward_item(Items.Dia, 10, false), 3, true, code => given = code);
                game.Run(0.1);
                return given;
            // The number after the slash is what the store holds, and it grows with the pace as
            // well as with the storage time.
            case OPTION.MEMORYSTONE_GET_UP_PS or OPTION.MEMORYSTONE_STORAGE_UP: return int.Parse(Page.Child<Label>("Top/Get/LabelAmount").Text.Split('/')[1]);
            default: return (double)Common.OptionValueSum(option); // exploring reads it
        }
    }

    static void Kill(PlAYER_TYPE kind) => Events.PostNotification(EVENT_TYPE.UNIT_DEAD_EFFECT, null, new battle_unit(kind));

    /// <summary>What a deed pays at once while the quests earn a lot.</summary>
    double Gold(Action deed)
    {
        Events.PostNotification(EVENT_TYPE.GET_GOLD_UPDATE, null, 1_000_000);
        // Set to zero after the notification and right before the deed, so that gold from the
        // fight or the setup isn't counted.
        paid = 0;
        deed();
        return (double)paid;
    }

    /// <summary>
    /// Starts the rise with an attack, reads the value while it lasts or after some seconds, and
    /// ends it so that the next measurement starts without it. With 0 seconds, game.Run steps no
    /// frame.
    /// </summary>
    double Risen(Func<double> read, double after = 0)
    {
        Events.PostNotification(EVENT_TYPE.ANIMARISE_READY, null);
        BattleSceneManager.Ins.unitCtr_Player.Attack();
        game.Run(after);
        double value = read();
        Events.PostNotification(EVENT_TYPE.ANIMARISE_END, null);
        return value;
    }

    /// <summary>
    /// Reads a label of minutes and seconds: "01:30" gives 90.
    /// </summary>
    static double Seconds(string label)
    {
        string[] parts = Scene.uiManager!.topLeftInfoCtr!.Child<Label>(label).Text.Split(':');
        return int.Parse(parts[0]) * 60 + int.Parse(parts[1]);
    }
}
