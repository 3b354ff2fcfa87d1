/*
 * Shows a card for each way into another screen, locked or open. OnCreated sets up the figures,
 * the clicks and the lock texts once, while Open and Renew run ContensOpenCheck to switch each
 * card between its Open and Lock nodes. Enter goes by the Lock node, not by the level, so a click
 * obeys what the card last showed.
 */
namespace Game;

/// <summary>The contents tab: the ways into guild, golem dungeon, arena, expedition and exploration.</summary>
public sealed class ContentsCtr : Component, ITab, IRenewed
{
    /// <summary>The account's level that opens the expedition.</summary>
    public const int ExpeditionLevel = 150;

    /// <summary>
    /// Name is also the card's node under "List", so both must change together. Level 0 doesn't
    /// mean open to everybody: it hands the condition to GolemDungeonInfoCtr.
    /// </summary>
    sealed record Entry(string Name, int Level, Action<UIManager> Open);

    static readonly Entry[] Entries =
    [
        new("Guild", b_guild_system.FirstLevel, ui => ui.GuildOpen()),
        new("Dungeon", 0, ui => ui.GolemDungeonOpen()),
        new("Arena", ArenaRule.Level, ui => ui.ArenaOpen()),
        new("Expedition", ExpeditionLevel, ui => ui.ExpeditionOpen()),
        new("Explore", ExploreRule.FirstLevel, ui => ui.ExploreOpen()),
    ];

    const float FigureSize = 0.165f;

    /// <summary>
    /// Read anew at each use; the dungeon list must have at least one row by then.
    /// </summary>
    static r_dungeon FirstQuarry => Data.r_dungeon_list[0];

    protected override void OnCreated()
    {
        foreach (FigureView figure in Node.All<FigureView>())
        {
            string id = figure.Node.Name;
            // The node's name is the id of the skeleton, looked up among the units first and among
            // the costumes if that gives null.
            figure.Show(LoadAssetBundle.GetSkeletonData("Unit", id) ?? LoadAssetBundle.GetSkeletonData("Costume", id), "", FigureSize);
            figure.Play("Idle");
        }
        foreach (Entry entry in Entries)
        {
            Node card = Child("List/" + entry.Name);
            card.Clicked = clicked => Enter(entry);
            string condition = entry.Level == 0 ? GolemDungeonInfoCtr.Condition(FirstQuarry) : Message.GetMessage("PLAYER_LEVEL_CONDTIOIN", [$"{entry.Level}"]);
            card.Child<Label>("Lock/TitleBG/Label").Text = card.Child<Label>("Lock/TitleBG/LabelEffect").Text = condition;
        }
    }

    public void Open()
    {
        // Runs before the tab becomes visible, so that no outdated lock is seen.
        ContensOpenCheck();
        Node.Active = true;
    }

    public void Close() => Node.Active = false;

    public void Renew() => ContensOpenCheck();

    /// <summary>Locks what the account's level doesn't open yet. The golems can be looked at from the beginning: their card says when they can be met.</summary>
    public void ContensOpenCheck()
    {
        foreach (Entry entry in Entries)
        {
            // The level itself is enough: at 149 the expedition is locked, at 150 it is open.
            bool isOpen = entry.Level == 0 ? GolemDungeonInfoCtr.IsOpen(FirstQuarry) : Data.p_account.Player_Level >= entry.Level;
            Child($"List/{entry.Name}/Open").Active = isOpen;
            Child($"List/{entry.Name}/Lock").Active = !isOpen;
        }
    }

    /// <summary>Marks the exploration.</summary>
    public void OnExploreCompleteShow(bool on) => Child("List/Explore/Open/Sprite").Mark(on);

    void Enter(Entry entry)
    {
        // A locked card ignores the click without a sound; an entry of level 0 gets through even
        // while its lock shows.
        if (entry.Level > 0 && Child($"List/{entry.Name}/Lock").Active) return;
        Sound.Click();
        entry.Open(Scene.uiManager!);
    }
}
