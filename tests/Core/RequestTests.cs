/*
 * Sends requests to a fake server and checks what comes back to the caller, the button and the
 * scene. A test lays down the server's replies, asks, and lets game time pass with Run before it
 * looks at the outcome. Ask ties a coupon request to the button and, unless it is given another
 * callback, to the list of answers, so that list shows both how often the caller was told and with
 * which code.
 */
namespace Tests;

/// <summary>The one road of all requests: however one ends, it ends once and frees what it held.</summary>
public sealed class RequestTests : CoreTest
{
    const string Coupon = "User/UseCoupon";

    readonly Node button = new("Button");
    readonly List<int> answers = [];

    public RequestTests() => Scene.Node.Add(button);

    ServerRequest Ask(Action<int>? done = null) => Requests.UseCoupon("SPRING", done ?? answers.Add).Frees(button);

    static object Code(int code) => new Fields { ["rt_type"] = new[] { code } };

    /// <summary>
    /// Each row holds a name, the reply, the server's state and the codes the caller must get. A
    /// missing reply reaches him as 0, an unreadable code not at all. In the last row the reply
    /// itself is good, but state -1 keeps it from him and leads to the start scene.
    /// </summary>
    public static TheoryData<string, Func<Row, object?>, int, int[]> Endings => new()
    {
        { "success", _ => Code(1), 1, [1] },
        { "a refusal", _ => Code(-3), 1, [-3] },
        { "the server breaks", _ => null, 1, [0] },
        { "a reply without a usable code", _ => new Fields { ["rt_type"] = new[] { "?" } }, 1, [] },
        { "another device has logged in", _ => Code(1), -1, [] },
    };

    [Theory]
    [MemberData(nameof(Endings), DisableDiscoveryEnumeration = true)]
    public void A_request_ends_once_and_frees_what_it_held(string how, Func<Row, object?> answer, int state, int[] expected)
    {
        server.Answer(Coupon, answer);
        server.ServerState = state;
        ServerRequest request = Ask();
        // Looked at before any time has passed: the button must be locked by the asking itself, or
        // a quick second tap would get through.
        Assert.False(button.Touchable);
        Run(1);
        Assert.True(!request.IsRunning && button.Touchable && !Requests.is_commu.IsSet, how);
        Assert.Equal(expected, answers);
        Assert.Equal(state == 1 ? "MainScene" : "StartScene", host.Stage.SceneName);
        if (how == "a reply without a usable code") host.Log.ForgetErrors();
    }

    [Theory]
    [InlineData(Coupon)]
    [InlineData("Common/verifyNetworkState")]
    public void What_is_no_answer_counts_as_a_lost_one(string garbled)
    {
        int times = 0;
        // The counter lets two garbled replies out (0 and 1) and answers properly the third time.
        // When the other path is garbled, the first half of the condition is false, so coupon
        // requests don't use up the count.
        server.Answer(Coupon, _ => garbled == Coupon && times++ < 2 ? "<html>" : Code(1));
        if (garbled != Coupon) server.Answer(garbled, _ => times++ < 2 ? "<html>" : FakeServer.Tables(("server_state", new() { { 1, "rt" } }), ("b_data_save_time", new() { { 60, "delaytime_sec" } })));
        Ask();
        Run(6);
        Assert.Equal([1], answers);
        // A garbled coupon reply is asked for again, 1 + 2 = 3 times. A garbled network check
        // holds the coupon back until a check succeeds, so it is sent once.
        Assert.Equal(garbled == Coupon ? 3 : 1, server.Asked(Coupon).Count);
    }

    [Fact]
    public void An_exception_in_the_caller_leaves_the_next_request_free()
    {
        server.Answer(Coupon, _ => Code(1));
        // This callback takes the place of the list, so the single 1 expected at the end can come
        // from the second request alone. Had the first stayed marked as running, the second would
        // have been dropped.
        Ask(_ => throw new InvalidOperationException("a screen's fault"));
        Run(1);
        host.Log.ForgetErrors();
        Ask();
        Run(1);
        Assert.Equal([1], answers);
    }

    /// <summary>What was earned is reported until the server can save it; who waits for an answer gets one.</summary>
    [Fact]
    public void What_the_server_cannot_save_comes_again_and_the_player_is_told()
    {
        object? saved = 507;
        // As long as saved holds the number 507, that is the reply; once it is null, a proper one
        // is built. RewardGift goes on getting 507 throughout, so the second 0 in the list appears
        // only after SaveItem's reply has changed.
        server.Answer("Inventory/SaveItem", _ => saved is int ? saved : new Fields { ["rt_type"] = new[] { 1 }, ["p_item"] = Array.Empty<Fields>() });
        server.Answer("Gift/RewardGift", _ => 507);
        Requests.SaveItem([new reward_item(Items.HighElixir, 5, false)], answers.Add);
        Requests.RewardGift(new reward_item(Items.Dia, 5, false), 1, isJackpot: false, answers.Add);
        var notice = host.Service<Layouts>().Make("Unsaved", host.Stage.Scene!);
        Run(20);
        Assert.Equal([0], answers);
        Assert.True(Data.IsUnsaved && notice.Child("Paper").IsShown);

        saved = null;
        Run(6);
        Assert.Equal([0, 0], answers);
        server.Answer("User/UpdateUserData", _ => new Fields { ["lx_server_state"] = Array.Empty<Fields>(), ["lx_maintenance"] = Array.Empty<Fields>(), ["RT_Mail"] = 0, ["RT_Mission"] = 0 });
        Data.RefreshPlayerData();
        Run(2);
        Assert.False(Data.IsUnsaved || notice.Child("Paper").IsShown);
    }

    [Fact]
    public void A_second_request_of_a_kind_does_nothing_while_one_runs()
    {
        server.Answer(Coupon, _ => Code(1));
        Ask();
        Ask();
        Run(1);
        Assert.Equal([1], answers);
        // Counted at the server too, since one answer alone would not show that the second request
        // was not sent.
        Assert.Single(server.Asked(Coupon));
    }

    [Fact]
    public void While_the_server_is_gone_the_player_is_told_once_and_the_request_waits()
    {
        server.Answer(Coupon, _ => Code(1));
        server.Down = true;
        Ask();
        Run(0.1);
        Node popup = Assert.Single(Scene.popup_top.Children, c => c.Name == "PF_CommonMsg");
        Assert.False(Data.isConnectNetwork);
        Run(600);
        Assert.Single(Scene.popup_top.Children, c => c.Name == "PF_CommonMsg");
        // In 600 seconds 200 to 241 checks mean one every 2.5 to 3 seconds, so the 3 seconds given
        // below are enough for the next check to find the server back.
        Assert.InRange(server.Asked("Common/verifyNetworkState").Count, 200, 241);
        server.Down = false;
        Run(3);
        Assert.True(popup.IsDestroyed && Data.isConnectNetwork);
        Assert.Equal([1], answers);
    }

    [Fact]
    public void The_popup_comes_back_after_three_more_failures_when_it_was_tapped()
    {
        server.Down = true;
        Ask();
        Run(0.1);
        Node Popup() => Scene.popup_top.Children.Last(c => c.Name == "PF_CommonMsg");
        Popup().Child("BG").Clicked!(null);
        // With 2.5 seconds between checks, the third failure comes about 7.5 seconds after the
        // tap: no popup may be there at 5.1, and one must be at 7.6. Popup itself throws when it
        // finds none.
        Run(5.1);
        Assert.DoesNotContain(Scene.popup_top.Children, c => c.Name == "PF_CommonMsg");
        Run(2.5);
        Assert.NotNull(Popup());
    }

    [Fact]
    public void Of_many_changes_of_strength_the_last_follows_the_first()
    {
        server.Answer("Common/SaveOptionInfo", _ => Code(1));
        for (int power = 1; power <= 5; power++) Requests.SaveOptionInfo(power);
        Run(1);
        // The first goes out at once; 2, 3 and 4 are overtaken while it runs, and 5 follows as the
        // latest value.
        Assert.Equal(["1", "5"], server.Asked("Common/SaveOptionInfo").Select(keys => keys.Text("attack_power")));
        Assert.Equal("5", Data.p_account.attack_power);
    }
}
