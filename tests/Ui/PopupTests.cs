/*
 * Opens popups through PopupManager, answers them by tap, button or back key, and checks what is
 * left. The handlers made by Says write their word into heard, Popup finds the open popup by its
 * sorting order, and BackButtonList shows whether the back key still has something to close.
 * Further tests cover the fade between two popups, the review offer, and the order in which the
 * back key closes things before it asks to quit.
 */
namespace Tests;

/// <summary>The common popups and the back key, which closes what was opened last.</summary>
public sealed class PopupTests : MainSceneTest
{
    const string Beside = "a tap beside the popup";

    /// <summary>
    /// xUnit makes a new instance for each test case, so this list starts empty in each row of the
    /// theory.
    /// </summary>
    readonly List<string> heard = [];

    static PopupManager Popups => PopupManager.Ins;

    Node? Popup => Scene.popup_top.Children.FirstOrDefault(c => c.Panel() == 9999);

    /// <summary>
    /// A null node means that the popup was answered by the back key, which turns "no" into "no by
    /// key".
    /// </summary>
    Action<Node?> Says(string word) => clicked => heard.Add(clicked == null ? word + " by key" : word);

    /// <summary>
    /// Kind, step and expected word; an empty word means that no handler may run. Back leaves a
    /// plain question unanswered but counts as no on the strict one.
    /// </summary>
    public static TheoryData<string, string, string> Answers => new()
    {
        { "message", "click PF_CommonMsg/Panel/CloseButton", "" },
        { "message", Beside, "beside" },
        { "quit", "click Panel/OkButton", "quit" },
        { "quit", "back", "" },
        { "question", "click Panel/YesButton", "yes" },
        { "question", "click Panel/NoButton", "no" },
        { "question", "back", "" },
        { "strict question", "click Panel/YesButton", "yes" },
        { "strict question", "click Panel/NoButton", "no" },
        { "strict question", "back", "no by key" },
    };

    [Theory]
    [MemberData(nameof(Answers))]
    public void A_popup_answers_once_and_is_gone(string kind, string step, string expected)
    {
        Open(kind);
        Open("message"); // refused: one at a time
        Assert.Single(Scene.popup_top.Children, c => c.Panel() == 9999);
        if (step == Beside) Touch(0, 900);
        else Play(step);
        Assert.Null(Popup);
        Assert.Equal(expected == "" ? [] : [expected], heard);
        Assert.Empty(Scene.BackButtonList);
    }

    /// <summary>Between their veils the screen would flash.</summary>
    [Fact]
    public void A_popup_in_anothers_place_is_dark_at_once()
    {
        Open("message");
        Run(1 / 60.0);
        Assert.InRange(Popup!.Alpha, 0, 0.9f);
        Node close = Popup.Child("Panel/CloseButton");
        // The handler is called directly so that closing and reopening fall between the same two
        // frames.
        close.Clicked!(close);
        Open("message");
        Run(1 / 60.0);
        Assert.Equal(1, Popup!.Alpha);
    }

    [Fact]
    public void A_review_is_asked_for_when_the_player_comes_back_and_never_over_a_question()
    {
        // With next_exp at 1, a single point lifts level 9 to 10, and no popup may appear at that
        // moment.
        Data.linkUrlNew = new lx_LinkUrlNew(Row.Blank);
        (Data.p_account.player_level, Data.p_account.maxLevel, Data.p_account.next_exp) = (9, 100, 1);
        Data.AddAccountExp(1);
        Assert.Equal((10, null), (Data.p_account.player_level, Popup));

        Open("question");
        string yes = Popup!.Child<Label>("Panel/YesButton/Label").Text;
        Data.OfferReview();
        // An unchanged label on the yes button shows that the offer has not replaced the question.
        Assert.Equal(yes, Popup!.Child<Label>("Panel/YesButton/Label").Text);
        Play("click NoButton");
        Data.OfferReview();
        Assert.NotNull(Popup);
        Play("back");
        Data.OfferReview();
        // The offer was already shown and dismissed, so asking again opens nothing.
        Assert.Null(Popup);
    }

    void Touch(float x, float y)
    {
        host.Input.Add(new(InputKind.Down, new(x, y)));
        host.Input.Add(new(InputKind.Up, new(x, y)));
        Run(0.1);
    }

    void Open(string kind)
    {
        switch (kind)
        {
            case "message": Popups.PopupCommonMsg("text", Says("beside")); break;
            case "quit": Popups.PopupCommonMsgGameQuit("text", Says("quit")); break;
            case "question": Popups.PopupCommonYesNo("text", "title", Says("yes"), Says("no")); break;
            default: Popups.PopupCommonYesNoTypeDestoryIsNO("text", "title", Says("yes"), Says("no")); break;
        }
    }

    [Fact]
    public void A_question_is_closed_before_what_has_opened_under_it()
    {
        Open("question");
        Ui.settingCtr!.Open();
        Play("back");
        // The settings opened later, yet the first back takes the question and leaves them shown.
        Assert.Equal((null, true), (Popup, Ui.settingCtr.Node.IsShown));
        Play("back");
        Assert.Empty(Scene.BackButtonList);
    }

    [Fact]
    public void The_back_key_closes_screens_from_the_top_and_then_asks_to_quit()
    {
        Ui.settingCtr!.Open();
        // Opening twice must not need an extra back: one closes what the logout button brought up,
        // the next the settings.
        Ui.settingCtr.Open();
        Play("click Account/ManagementBG/LogoutButton; back; back");
        Assert.Empty(Scene.BackButtonList);
        Assert.False(Ui.settingCtr.Node.Active);

        Scene.SetClickPrevention(true);
        Play("back");
        Scene.SetClickPrevention(false);
        Scene.BackKeyStateChange(false);
        Play("back");
        Scene.BackKeyStateChange(true);
        // Neither back may have asked to quit, the first under click prevention, the second with
        // the back key switched off.
        Assert.Null(Popup);
        Play("back; click PF_CommonMsg_GameQuit/Panel/OkButton");
        Assert.True(host.Quitting);
    }
}

static class PanelOf
{
    public static int Panel(this Node node) => node.TryGet<Panel>()?.SortingOrder ?? 0;
}
