/*
 * Drives the panel from two sides: clicks wired in Init, and game events that OnEvent turns into
 * showing, hiding or refreshing nodes. Init has to run first, as it fetches the two nodes that
 * folding works on and starts the menu folded. A click then leads from HideButton through a tween
 * into Fold, which places the nodes, and ends in ShowFold, which swaps the icon. That icon's image
 * doubles as the record of whether the menu is folded.
 */
using System.Numerics;

namespace Game;

/// <summary>
/// The panel in the upper right: whether bosses are fought, the menu, the ways to summons and shops, and in the golem dungeon the chance
/// of a crystal golem.
/// </summary>
public sealed partial class TopRightInfoCtr : Component, IPanel
{
    const string Menu = "Button/Object/", Folded = "btn_iconOn", Unfolded = "btn_iconOff";
    const float MenuWay = 630;

    /// <summary>
    /// Stands above StageOnly because static initializers run in textual order: the spread there
    /// would meet null if this came later.
    /// </summary>
    static readonly string[] Shops = ["ButtonGacha", "ButtonEventShop", "ButtonWelcomePackage"];

    /// <summary>What isn't there while golems are fought.</summary>
    static readonly string[] StageOnly = ["ButtonRetreat", "ButtonIconView", "Button", .. Shops];

    /// <summary>How far these move up beside the open menu. While it is folded they stand in its place, and the fight has room.</summary>
    static readonly Vector2 Beside = new(103, -92);

    Sprite spriteIconView = null!;
    Node trnButtonObject = null!;
    bool isHidingCheck;
    /// <summary>
    /// The part that Fold applied last. It starts at 0, so the scene's own layout counts as the
    /// unfolded one.
    /// </summary>
    float folded;

    public void Init()
    {
        spriteIconView = Child<Sprite>("ButtonIconView");
        trnButtonObject = Child("Button/Object");
        OnClick("ButtonRetreat", ClickBossKillChange);
        OnClick("ButtonIconView", HideButton);
        Child(Menu + "ButtonAttendance").Opens("Attendance");
        Child(Menu + "ButtonMission").Opens("Mission", clicks: false);
        Child(Menu + "ButtonMail").Opens("Mail", clicks: false);
        Child(Menu + "ButtonInventory").Opens("Inventory", clicks: false);
        Child(Menu + "ButtonRanking").Opens("Ranking");
        Child(Menu + "ButtonSetting").Opens("Setting");
        Child("ButtonGacha").Opens("Gacha", clicks: false);
        Child("ButtonEventShop").Opens("EventShop", clicks: false);
        Child("ButtonWelcomePackage").Opens("WelcomeShop", clicks: false);
        EventRegister();
        Fold(1);
        ShowFold(true);
        BossKillChangeInfoUpdate();
        EventShopItemCheck();
        RestartWelcome();
    }

    void EventRegister() => Events.AddListener(OnEvent,
        EVENT_TYPE.BOSS_KILL_CHANGE, EVENT_TYPE.GOLEMDUNGEON_JOIN, EVENT_TYPE.GOLEMDUNGEON_MAP_CHANGE, EVENT_TYPE.GOLEMDUNGEON_END,
        EVENT_TYPE.GOLEMDUNGEON_END_MAP_CHANGE, EVENT_TYPE.ARENA_BATTLE_JOIN, EVENT_TYPE.ARENA_BATTLE_END, EVENT_TYPE.SHOP_BUY_END,
        EVENT_TYPE.EXPEDITION_JOIN, EVENT_TYPE.EXPEDITION_END_MAP_CHANGE, EVENT_TYPE.STAGE_REFRESH);

    void OnEvent(EVENT_TYPE type, Component? sender, object?[] values)
    {
        switch (type)
        {
            case EVENT_TYPE.BOSS_KILL_CHANGE or EVENT_TYPE.STAGE_REFRESH:
                // The pattern also fails when Ins is null, and the button then stays as it is.
                if (BattleSceneManager.Ins is { isArena: false, isDungeon: false, isExpedition: false }) BossKillChangeInfoUpdate();
                break;
            case EVENT_TYPE.GOLEMDUNGEON_JOIN:
                foreach (string path in StageOnly) Child(path).Active = false;
                // The third value must be a boxed float; unboxing any other number type here
                // throws.
                Child<Label>("Dungeon/LabelAppear").SetText($"{(float)values[2]!:F2}%");
                welcomeCheck?.Stop();
                break;
            case EVENT_TYPE.GOLEMDUNGEON_MAP_CHANGE: Child("Dungeon").Active = true; break;
            case EVENT_TYPE.GOLEMDUNGEON_END: Child("Dungeon").Active = false; break;
            case EVENT_TYPE.GOLEMDUNGEON_END_MAP_CHANGE:
                foreach (string path in StageOnly) Child(path).Active = true;
                // The loop has just shown the welcome button whether or not an offer runs, so its
                // check must start afterwards to hide it again.
                AfterPurchase();
                break;
            case EVENT_TYPE.SHOP_BUY_END: AfterPurchase(); break;
            case EVENT_TYPE.ARENA_BATTLE_JOIN or EVENT_TYPE.EXPEDITION_JOIN: Node.Active = false; break;
            case EVENT_TYPE.ARENA_BATTLE_END or EVENT_TYPE.EXPEDITION_END_MAP_CHANGE:
                // Comes first, since RestartWelcome starts the countdown only while the node is
                // shown.
                Node.Active = true;
                RestartWelcome();
                break;
        }
    }

    /// <summary>The boss button names the other choice.</summary>
    void BossKillChangeInfoUpdate()
    {
        bool fights = Data.p_stage.boss_kill == 1;
        Child<Sprite>("ButtonRetreat/Icon").Image = fights ? "icon_runAway" : "icon_getBoss";
        Child<Label>("ButtonRetreat/Label").Text = Message.GetMessage(fights ? "COMMON_FALLBACK" : "COMMON_BOSS_BATTLE");
    }

    void ClickBossKillChange(Node? clicked)
    {
        Sound.Click();
        Data.StageBossKillChage(Data.p_stage.boss_kill == 0 ? 1 : 0);
        // This panel listens too: icon and text change through OnEvent, which reads boss_kill
        // anew, so the post follows the change.
        Events.PostNotification(EVENT_TYPE.BOSS_KILL_CHANGE, this);
        Host.Input.Meant = Node; // a double click would take it back
    }

    /// <summary>Slides the menu behind its button, or out again.</summary>
    void HideButton(Node? clicked)
    {
        // The icon changes only when the slide is done, so a second click on the way would read
        // the old state and begin the same slide again.
        if (isHidingCheck) return;
        isHidingCheck = true;
        bool folds = spriteIconView.Image == Unfolded;
        Host.Tweens.Run(this, 0.35, part => Fold(folds ? part : 1 - part)).Eased(folds ? Ease.InCubic : Ease.OutBack).RealTime().OnDone(() =>
        {
            isHidingCheck = false;
            ShowFold(folds);
        });
    }

    /// <param name="part">How far the menu is gone: from 0 to 1.</param>
    void Fold(float part)
    {
        trnButtonObject.Y = MenuWay * part;
        // Adds only the difference to the last part, so the starting positions need not be stored.
        // From 0 to 0.25 that is (25.75, -23), from there to 1 it is (77.25, -69), together
        // Beside. The overshoot of OutBack evens out likewise, provided folded is updated after
        // the loop.
        foreach (string path in Shops) Child(path).Position += Beside * (part - folded);
        folded = part;
    }

    void ShowFold(bool isFolded)
    {
        spriteIconView.Image = isFolded ? Folded : Unfolded;
        Child<Label>("ButtonIconView/Label").Text = Message.GetMessage(isFolded ? "UI_HUD_MENU" : "UI_HUD_FOLD");
    }
}
