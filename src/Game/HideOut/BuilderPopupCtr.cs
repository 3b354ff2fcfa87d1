/*
 * Lists the builders' cards and keeps them up to date. It opens on BUILDER_POPUP_OPEN, and the
 * result events of the other popups and cards make it draw each card again from the data.
 */
using static Model.EVENT_TYPE;

namespace Game;

/// <summary>The builders with their jobs.</summary>
public sealed class BuilderPopupCtr : ScreenPopup, IBuildPopup, IRenewed
{
    /// <summary>Called when it is closed.</summary>
    public Action Closed { get; set; } = static () => { };

    public void Init()
    {
        Events.AddListener(BUILDER_POPUP_OPEN, (_, _, _) =>
        {
            Show();
            Refresh();
            Sound.Click();
        });
        Events.AddListener((_, _, _) =>
        {
            // Results that arrive while the surrounding screen is hidden are ignored, so they
            // can't bring the list up there.
            if (!Node.Parent!.IsShown) return;
            Node.Active = true;
            Refresh();
        }, BUILDER_BUY_RESULT, BUILDER_ENHANCE_RESULT, BUILD_MATERIAL_CHANGE_RESULT, BUILD_STAT_CHANGE_RESULT, BUILD_START_RESULT, BUILD_NOW_COMPLETE_RESULT);
    }

    public void Renew() => Refresh();

    protected override void OnCreated() => OnClick("Close", Close);

    protected override void OnHidden()
    {
        base.OnHidden();
        Closed();
    }

    void Refresh()
    {
        // The table needs at least as many children as there are builder rows, in the same order.
        foreach ((int i, r_builder builder) in Data.r_builder_list.Index()) Child("ScrollView/Table").Children[i].Get<BuilderCtr>().Init(builder);
    }
}
