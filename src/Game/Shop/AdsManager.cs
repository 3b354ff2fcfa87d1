/*
 * Fades a shared loading panel in and out; the panel is made at the first LoadEffect and reused
 * afterwards. Calls aren't counted, so a single EndLoadingEffect ends the loading however often
 * LoadEffect was called.
 */
namespace Game;

/// <summary>Rewarded advertisements, and the loading indicator that all screens share.</summary>
public sealed partial class AdsManager : Manager<AdsManager>
{
    const double Fade = 0.2;

    Node? panelLoading;
    bool isLoading;

    /// <summary>Shows the loading indicator.</summary>
    public void LoadEffect()
    {
        if (isLoading) return;
        isLoading = true;
        panelLoading ??= Host.Service<Layouts>().Make("Loading", Node);
        panelLoading.Active = true;
        FadeTo(1);
    }

    public void EndLoadingEffect()
    {
        isLoading = false;
        if (panelLoading is { Active: true } panel) FadeTo(0).OnDone(() => panel.Active = false);
    }

    Tween FadeTo(float alpha)
    {
        // Ends the running fade first, so that two tweens don't pull at the same alpha.
        Host.Tweens.Kill(panelLoading!);
        return panelLoading!.FadeTo(alpha, Fade).RealTime();
    }
}
