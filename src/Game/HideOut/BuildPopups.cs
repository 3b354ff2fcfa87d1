/*
 * Three confirmation popups stand between a builder's card and the server. Each opens on an event
 * posted by the card, keeps the rows from the event's values in its fields and uses them when a
 * button is tapped. The tap works out what would be left of the price's item and sends that amount
 * through Requests. On answer code 1 the popup posts a result event, on which BuilderPopupCtr
 * redraws the cards, and hides itself; on another code it stays open. The casts in the listeners
 * fix the order of the values, so the posting calls in BuilderCtr must keep to it.
 */
using System.Collections;

namespace Game;

/// <summary>Asks before a build begins.</summary>
public sealed class BuildStartPopupCtr : ScreenPopup, IBuildPopup
{
    r_build r_build = null!;
    r_builder_effect r_builder_effect = null!;
    p_build_effect p_build_effect = null!;

    public void Init() => Events.AddListener(EVENT_TYPE.BUILD_START_POPUP_OPEN, (_, _, values) =>
    {
        (r_build, r_builder_effect, p_build_effect) = ((r_build)values[0]!, (r_builder_effect)values[1]!, (p_build_effect)values[2]!);
        Show();
        Sound.Click();
    });

    protected override void OnCreated()
    {
        OnClick("Close", Close);
        OnClick("ButtonStart", BuildStart);
    }

    void BuildStart(Node? button)
    {
        // The job is checked at the tap and not only when the popup opened, so a job that is no
        // longer idle starts nothing.
        if (!p_build_effect.CheckComplete(BuildRule.Idle)) return;
        Sound.Click();
        // The request carries the remainder, not the price: with 500 held and a material cost of
        // 120, 380 is sent. The builder's level counts in the cost as well as in the seconds.
        var left = Data.GetMarkItemAmount(r_build.cost) - BuildPieces.Material(r_build, r_builder_effect);
        Requests.StartBuild(p_build_effect.builder_id, r_build.cost, left, BuildPieces.Seconds(r_build, r_builder_effect), code =>
        {
            if (code != 1) return;
            Events.PostNotification(EVENT_TYPE.BUILD_START_RESULT, this);
            Node.Active = false;
        }).Frees(button!);
    }
}

/// <summary>Sells the end of a build.</summary>
public sealed class BuildNowCompletePopupCtr : ScreenPopup, IBuildPopup, IRenewed
{
    BuilderCtr builder = null!;
    r_build r_build = null!;
    p_build_effect p_build_effect = null!;

    public void Init() => Events.AddListener(EVENT_TYPE.BUILD_NOW_COMPLETE_POPUP_OPEN, (_, sender, values) =>
    {
        // The sender must be the card itself, since the lights are played on it once the purchase
        // succeeds.
        builder = (BuilderCtr)sender!;
        (r_build, p_build_effect) = ((r_build)values[0]!, (p_build_effect)values[1]!);
        Show();
        Renew();
        // The popup closes by itself when the build's time is up, so that nobody pays for a build
        // that has already ended.
        Run(CloseAtEnd());
    });

    public void Renew()
    {
        Child("ButtonComplete").ShowPrice(r_build.complete_cost1, r_build.complete_cost1_count, $"x{r_build.complete_cost1_count}");
        Child("ButtonComplete2").ShowPrice(r_build.complete_cost2, r_build.complete_cost2_count, $"x{r_build.complete_cost2_count}");
    }

    IEnumerator CloseAtEnd()
    {
        yield return Hud.CountDown(p_build_effect.complete_time, static _ => { });
        Node.Active = false; // the end is free now
    }

    protected override void OnCreated()
    {
        OnClick("Close", Close);
        OnClick("ButtonComplete", button => NowComplete(button!, r_build.complete_cost1, r_build.complete_cost1_count));
        OnClick("ButtonComplete2", button => NowComplete(button!, r_build.complete_cost2, r_build.complete_cost2_count));
    }

    void NowComplete(Node button, int item, int count)
    {
        var left = Data.GetMarkItemAmount(item) - count;
        // Spending the last item is allowed, as a remainder of 0 passes; one item short gives -1
        // and nothing is sent. The job must also still be running.
        if (left < 0 || !p_build_effect.CheckComplete(BuildRule.Running)) return;
        Requests.NowCompleteBuild(p_build_effect.builder_id, item, left, code =>
        {
            if (code != 1) return;
            Events.PostNotification(EVENT_TYPE.BUILD_NOW_COMPLETE_RESULT, this, (OPTION)p_build_effect.effect_id);
            Node.Active = false;
            builder.Celebrate(builder.Child("ButtonNowComplete"));
        }).Frees(button);
    }
}

/// <summary>Asks before a builder is taken on.</summary>
public sealed class BuilderBuyPopupCtr : ScreenPopup, IBuildPopup
{
    r_builder r_builder = null!;

    public void Init() => Events.AddListener(EVENT_TYPE.BUILDER_BUY_POPUP_OPEN, (_, _, values) =>
    {
        r_builder = (r_builder)values[0]!;
        // The price's item has to be in r_item_list, because a missing row would fail here before
        // the popup is shown.
        string item = Message.GetMessage(Data.r_item_list.Find(item => item.item_id == r_builder.buy_cost)!.item_name_tk);
        Child<Label>("LabelMessage").Text = Message.GetMessage("BUILDER_BUY_MESSAGE", [item, $"{r_builder.buy_cost_count}", Message.GetMessage(r_builder.builder_name_tk)]);
        Show();
    });

    protected override void OnCreated()
    {
        OnClick("Close", Close);
        OnClick("ButtonBuy", Buy);
    }

    void Buy(Node? button) => Requests.BuyBuilder(r_builder.builder_id, Data.GetMarkItemAmount(r_builder.buy_cost) - r_builder.buy_cost_count, code =>
    {
        if (code != 1) return;
        Events.PostNotification(EVENT_TYPE.BUILDER_BUY_RESULT, this);
        Node.Active = false;
    }).Frees(button!);
}
