/*
 * Compares the strength the hero has in the client, his attack plus his full health, with the
 * attack_power the server keeps in his account. Start prepares the player's records, begins the
 * game and returns the value known then. The tests make the hero stronger by a purchase or by the
 * anima rise, and check that only the purchase reaches the server.
 */
using System.Numerics;

namespace Tests;

/// <summary>Others, and the player himself on the card before a fight, read a strength that his hero has outgrown, or had for moments.</summary>
public sealed class KnownStrengthTests : GameTest
{
    /// <summary>
    /// Gives 0 as long as no hero has been set up.
    /// </summary>
    static BigInteger Strength => BattleSceneManager.Ins.unitCtr_Player.GetBattleUnit() is { } hero ? hero.Attack + hero.MaxHp : 0;

    BigInteger Known => test.Data.Find("p_account", test.Client.Uid)!.Big("attack_power");

    /// <summary>Gives what is known at first.</summary>
    BigInteger Start(int enhances = 0, bool fights = false)
    {
        // The records are changed before the client begins, so it starts with them.
        test.Change("p_tavin", ("tavin_level", 300), ("tavin_enhance", enhances));
        foreach (int item in (ReadOnlySpan<int>)[Items.Gold, Items.Elixir, Items.SoulStone, Items.Essence]) test.SetItem(item, BigInteger.Pow(10, 30));
        Begin(new GameClient(test, bundles: [Studio.Project.Build("skeletons")]), fights);
        return Known;
    }

    /// <summary>
    /// The third row starts with ten enhances, because an evolution is the step that follows them.
    /// </summary>
    [Theory]
    [InlineData(0, "Button/Level", "Level/LevelUp/LevelUpButton_100")]
    [InlineData(0, "Button/Enhance", "Enhance/Enhance/ButtonEnhance")]
    [InlineData(10, "Button/Enhance", "Enhance/Evolution/ButtonEvolution")]
    public void What_makes_the_hero_stronger_is_soon_known(int enhances, string page, string button)
    {
        BigInteger before = Start(enhances);
        Ui.SaveInfoOpen();
        Tap(Ui.Child("TavinInfo/" + page));
        Tap(Ui.Child("TavinInfo/" + button), wait: 70); // an upload comes each minute
        // Comes first, since the equality below would also hold if the button had done nothing.
        Assert.True(Strength > before);
        Assert.Equal(Strength, Known);
    }

    [Fact]
    public void Who_goes_straight_to_the_arena_reads_how_strong_he_is_now()
    {
        Start();
        Ui.SaveInfoOpen();
        Tap(Ui.Child("TavinInfo/Button/Level"));
        Tap(Ui.Child("TavinInfo/Level/LevelUp/LevelUpButton_100"));
        Ui.OpenScreen("Arena");
        // One second is far less than the minute between uploads, so opening the arena itself must
        // send the new strength.
        game.Run(1);
        Assert.Equal($"{Strength}", Data.p_arena_account_list.Single(a => a.player_uid == Data.player_uid).attack_power);
    }

    [Fact]
    public void What_the_anima_rise_adds_is_known_to_nobody()
    {
        test.Give("p_tavin_skill", Ids.AnimaRise, ("skill_level", 30));
        test.Give("p_equip_remodeling", 761201, ("equip_remodeling_level", 20));
        // Taken before the rise, as the value that has to remain on the server.
        BigInteger before = Start(fights: true);
        Events.PostNotification(EVENT_TYPE.ANIMARISE_READY, null);
        game.Run(3);
        // Proves that the rise is running; without it the checks below would pass for nothing.
        Assert.True(Strength > before);
        Ui.OpenScreen("Arena"); // which tells the server
        game.Run(1);
        Assert.Equal(before, Known);
        Assert.Equal(Num.MarkNum(before), Ui.Child<Label>("Arena/Battle/Info/Power").Text); // beside what others have without it
    }
}
