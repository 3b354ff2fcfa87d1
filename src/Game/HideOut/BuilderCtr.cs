/*
 * Handles the taps on a builder's card, while the other half of the class draws it. Most taps only
 * check the state and post an event with the card's rows, on which a popup opens and carries on.
 * Collecting a finished build is the exception: it goes straight to the server from here.
 */
using static Model.EVENT_TYPE;

namespace Game;

/// <summary>A builder's card: what he is offered to build, what he builds, or what he has finished.</summary>
public sealed partial class BuilderCtr : Component
{
    r_builder r_builder = null!;
    r_builder_effect r_builder_effect = null!;
    r_build r_build = null!;

    /// <summary>None when he isn't the player's.</summary>
    p_builder? p_builder;

    /// <summary>His job.</summary>
    p_build_effect? p_build_effect;

    EnhanceLights? lights;

    /// <summary>
    /// False too when there is no job row, so an unowned builder is neither idle nor running.
    /// </summary>
    bool IsIdle => p_build_effect is { Complete: BuildRule.Idle };

    bool IsRunning => p_build_effect is { Complete: BuildRule.Running };

    /// <summary>
    /// Only valid once ShowBuilder has set both rows, which means for an owned builder.
    /// </summary>
    int Material => BuildPieces.Material(r_build, r_builder_effect);

    protected override void OnCreated()
    {
        OnClick("ButtonBuy", Buy);
        OnClick("ButtonEnhance", _ => Events.PostNotification(BUILDER_ENHANCE_POPUP_OPEN, this, p_builder));
        OnClick("Info/ButtonMaterialChange", _ => Change(BUILD_MATERIAL_CHANGE_POPUP_OPEN));
        OnClick("Info/ButtonGetEffectChange", _ => Change(BUILD_STAT_CHANGE_POPUP_OPEN));
        OnClick("ButtonStart", BuildStart);
        OnClick("ButtonNowComplete", NowComplete);
        OnClick("ButtonComplete", Complete);
    }

    void Buy(Node? button)
    {
        // The button can be tapped while it looks switched off, so the amount is checked here.
        if (Data.GetMarkItemAmount(r_builder.buy_cost) >= r_builder.buy_cost_count) Events.PostNotification(BUILDER_BUY_POPUP_OPEN, this, r_builder);
    }

    void Change(EVENT_TYPE popup)
    {
        if (IsIdle) Events.PostNotification(popup, this, r_build, r_builder_effect, p_builder, p_build_effect);
    }

    void BuildStart(Node? button)
    {
        if (IsIdle && Data.GetMarkItemAmount(r_build.cost) >= Material) Events.PostNotification(BUILD_START_POPUP_OPEN, this, r_build, r_builder_effect, p_build_effect);
    }

    void NowComplete(Node? button)
    {
        if (IsRunning) Events.PostNotification(BUILD_NOW_COMPLETE_POPUP_OPEN, this, r_build, p_build_effect);
    }

    void Complete(Node? button)
    {
        // A build whose time is up still counts as running until this request succeeds.
        if (!IsRunning) return;
        // Init may put another row into the field before the answer comes; the local keeps the
        // effect that was really finished.
        p_build_effect finished = p_build_effect!;
        Requests.CompleteBuild(finished.builder_id, code =>
        {
            if (code != 1)
            {
                // After a refusal the server's time is fetched and the card drawn again, so that
                // it shows a countdown once more if the build hasn't ended by that clock.
                Requests.GetServerTime(() => Init(r_builder));
                return;
            }
            Events.PostNotification(BUILD_NOW_COMPLETE_RESULT, this, (OPTION)finished.effect_id);
            Celebrate(button!);
        }).Frees(button!);
    }

    /// <summary>Something stands: lights fly from the button to the builder.</summary>
    public void Celebrate(Node button)
    {
        if (!Node.IsShown) return;
        lights ??= new(this);
        lights.Play(button, Child("Face"), 1);
    }
}
