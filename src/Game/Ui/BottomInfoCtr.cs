/*
 * Drives the bar of tab buttons. Init ties each button to the tab with the same index and opens
 * the hero's tab. Clicks and calls from outside pass through Open, which repaints the bar in
 * Select and then has UIManager open the panel. Select also starts and stops the routine that
 * refreshes the shop, so that it runs only while the shop's button is chosen.
 */
using System.Collections;
using SkiaSharp;
using Tab = Game.UIManager.State;

namespace Game;

/// <summary>The seven buttons at the bottom. Each opens a tab; the chosen one stands out.</summary>
public sealed partial class BottomInfoCtr : Component, IPanel
{
    static readonly SKColor borderlineColor_off = new(32, 41, 56), borderlineColor_on = new(133, 60, 9), colour_off = new(255, 246, 227);

    /// <summary>In the order of the tabs.</summary>
    static readonly (string Button, string Image)[] Buttons =
    [
        ("ButtonTavin", "btn_Character"), ("ButtonFriend", "btn_partner"), ("ButtonEquip", "btn_equipment"), ("ButtonContents", "btn_contents"),
        ("ButtonQuest", "btn_quest"), ("ButtonOoparts", "btn_treasure"), ("ButtonShop", "btn_shop"),
    ];

    static readonly Wait BetweenRefreshes = Wait.Seconds(5);

    UIManager uiManagerCtr = null!;
    Routine? coShopTimer;

    public void Init()
    {
        // Must come before TavinOpen below, which already opens a panel through it.
        uiManagerCtr = Scene.uiManager!;
        FindMarks();
        for (int i = 0; i < Buttons.Length; i++)
        {
            // Each turn has its own tab for its handler to keep; a captured i would be 7 for all
            // of them after the loop. The cast relies on Buttons following the order of
            // UIManager.State.
            var tab = (Tab)i;
            OnClick(Buttons[i].Button, clicked => Open(tab, clicked));
        }
        TavinOpen(null);
    }

    public void TavinOpen(Node? clicked) => Open(Tab.CHAR, clicked);
    public void QuestOpen(Node? clicked) => Open(Tab.QUEST, clicked);
    public void ContentsOpen(Node? clicked) => Open(Tab.CONTENTS, clicked);

    void Open(Tab tab, Node? clicked)
    {
        // Null means that code, not a finger, opens the tab, and that stays silent.
        if (clicked != null) Sound.PlaySFX(SoundManager.SFX_STATE.SFX_DISPLAY_MOVE);
        Select(tab);
        switch (tab)
        {
            case Tab.CHAR: uiManagerCtr.SaveInfoOpen(); break;
            case Tab.DONGRYO: uiManagerCtr.UnitListOpen(); break;
            case Tab.EQUIP: uiManagerCtr.EquipOpen(); break;
            case Tab.CONTENTS: uiManagerCtr.ContentsOpen(); break;
            case Tab.QUEST: uiManagerCtr.QuestOpen(); break;
            case Tab.RELIC: uiManagerCtr.RelicsOpen(); break;
            case Tab.SHOP: uiManagerCtr.ShopOpen(0); break;
        }
    }

    /// <summary>Marks the shop's button as chosen, for whoever opens the shop another way.</summary>
    public void AllCloseAndShopOpen() => Select(Tab.SHOP);

    /// <summary>No button is chosen.</summary>
    public void AllClose() => Select(null);

    void Select(Tab? tab)
    {
        // Stopping first lets a second tap on the shop begin a new wait instead of a second
        // routine.
        coShopTimer?.Stop();
        for (int i = 0; i < Buttons.Length; i++)
        {
            // With a null tab this comparison is false for each button, which is how AllClose
            // turns all of them off.
            bool on = tab == (Tab)i;
            (string button, string image) = Buttons[i];
            Child<Sprite>(button).Image = image + (on ? "_on" : "_off");
            Label label = Child<Label>(button + "/Label");
            (label.Colour, label.Outline) = on ? (borderlineColor_on, SKColors.Transparent) : (colour_off, borderlineColor_off);
        }
        if (tab == Tab.SHOP) coShopTimer = Run(RefreshShop());
    }

    IEnumerator RefreshShop()
    {
        while (true)
        {
            // The wait comes first, so the first refresh follows five seconds after the choice.
            // The loop has no end of its own and relies on Select to stop it.
            yield return BetweenRefreshes;
            uiManagerCtr.Refresh(Tab.SHOP);
        }
    }
}
