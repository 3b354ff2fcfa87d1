/*
 * Plays a player who leaves a screen before the server answers, and a game whose clock runs three
 * hours ahead. The constructor prepares the account, a companion, a builder and materials before
 * the game starts. The one test then starts an exploration and a building, claims both too early
 * and calls the exploration off, so each part needs the work begun before it.
 */
namespace Tests;

/// <summary>A player who is gone before the answer comes, and a game whose clock is ahead.</summary>
public sealed class ImpatienceTests : GameTest
{
    public ImpatienceTests() : base(isNamed: false)
    {
        test.Change("p_account", ("nickname", "Tavin"), ("player_level", 300));
        test.SetItem(Items.Dia, 1000);
        test.Give("p_unit", 111016, ("enhance_lv", 90));
        Assert.Equal(1, test.Client.Play("api/HideOut/BuyBuilderEX", ("builder_id", 541001), ("cost_amount", "0")).Int("rt_type"));
        foreach (int item in (ReadOnlySpan<int>)[Items.Plank, Items.Nail, Items.Brick]) test.SetItem(item, 1000);
        Begin();
    }

    static Node Way => Ui.Child("Explore/List/Table/Attack");
    static Node Builder => Ui.Child("TavinInfo/HideOut/Popup/BuilderPopup/ScrollView/Table/Builder1");

    void OpenBuilders()
    {
        Ui.SaveInfoOpen();
        Tap(Ui.Child("TavinInfo/Button/Expedition"));
        Tap(Ui.Child("TavinInfo/HideOut/Tab/Table/Slot1"));
    }

    /// <summary>Taps and is somewhere else before anything is answered.</summary>
    void TapAndLeave(Node button)
    {
        // With no waiting time the answer is still on its way when the quest screen opens. The
        // second that follows lets it arrive, and it must neither log an error nor leave an entry
        // for the back button.
        Tap(button, 0);
        Ui.QuestOpen();
        game.Run(1);
        Assert.Equal(0, game.Host.Log.Errors);
        Assert.Empty(Scene.BackButtonList);
        Assert.Empty(SameState.Differences(test));
    }

    [Fact]
    public void What_is_done_too_early_is_shown_as_it_is_and_an_answer_finds_nobody()
    {
        Ui.ExploreOpen();
        game.Run(0.1);
        Tap(Way.Child("Open/UnitSelect"));
        Tap(Ui.Child("Explore/UnitList/ScrollView/Table").Children[0]);
        Tap(Way.Child("Open/TimeSelect"));
        Tap(Ui.Child("Explore/Popup/TimeSelect/Time/Way1"));
        TapAndLeave(Way.Child("Open/ButtonStart"));
        OpenBuilders();
        Tap(Builder.Child("ButtonStart"));
        TapAndLeave(Ui.Child("TavinInfo/HideOut/Popup/BuildStartPopup/ButtonStart"));

        // The game now takes the exploration for finished, while for the server it has hours to
        // go.
        Data.serverTime.SetReset_Time(test.Now.AddHours(3));
        Ui.ExploreOpen();
        game.Run(0.1);
        Tap(Way.Child("Explore/ButtonReward"), 1);
        // The claim was refused, so the exploration is shown as still running.
        Assert.True(Way.Child("Explore/ButtonStop").IsShown);

        Data.serverTime.SetReset_Time(test.Now.AddHours(3));
        OpenBuilders();
        Tap(Builder.Child("ButtonComplete"), 1);
        Assert.True(Builder.Child("ButtonNowComplete").IsShown);

        Ui.ExploreOpen();
        game.Run(0.1);
        Tap(Way.Child("Explore/ButtonStop"));
        TapAndLeave(Ui.Child("Explore/Popup/ExploreCancel/ButtonYes"));
    }
}
