namespace Game;

/// <summary>The contents tab: the ways into guild, golem dungeon, arena, expedition and exploration.</summary>
public sealed class ContentsCtr : Component, ITab, IRenewed
{
    sealed record Entry(string Name, int Level, Action<UIManager> Open);

    static readonly Entry[] Entries =
    [
        new("Guild", 200, ui => ui.GuildOpen()),
        new("Dungeon", 0, ui => ui.GolemDungeonOpen()),
        new("Arena", ArenaRule.Level, ui => ui.ArenaOpen()),
        new("Expedition", 150, ui => ui.ExpeditionOpen()),
        new("Explore", ExploreRule.FirstLevel, ui => ui.ExploreOpen()),
    ];

    const float FigureSize = 0.165f;

    protected override void OnCreated()
    {
        foreach (FigureView figure in Node.All<FigureView>())
        {
            string id = figure.Node.Name;
            figure.Show(LoadAssetBundle.GetSkeletonData("Unit", id) ?? LoadAssetBundle.GetSkeletonData("Costume", id), "", FigureSize);
            figure.Play("Idle");
        }
        foreach (Entry entry in Entries)
        {
            Node card = Child("List/" + entry.Name);
            card.Clicked = clicked => Enter(entry);
            if (entry.Level == 0) continue;
            string condition = Message.GetMessage("PLAYER_LEVEL_CONDTIOIN", [$"{entry.Level}"]);
            card.Child<Label>("Lock/TitleBG/Label").Text = card.Child<Label>("Lock/TitleBG/LabelEffect").Text = condition;
        }
    }

    public void Open()
    {
        ContensOpenCheck();
        Node.Active = true;
    }

    public void Close() => Node.Active = false;

    public void Renew() => ContensOpenCheck();

    /// <summary>Locks what the account's level doesn't open yet.</summary>
    public void ContensOpenCheck()
    {
        foreach (Entry entry in Entries)
        {
            if (entry.Level == 0) continue;
            bool isOpen = Data.p_account.Player_Level >= entry.Level;
            Child($"List/{entry.Name}/Open").Active = isOpen;
            Child($"List/{entry.Name}/Lock").Active = !isOpen;
        }
    }

    /// <summary>Marks the exploration.</summary>
    public void OnExploreCompleteShow(bool on) => Child("List/Explore/Open/Sprite").Mark(on);

    void Enter(Entry entry)
    {
        if (Find($"List/{entry.Name}/Lock") is { Active: true }) return;
        Sound.Click();
        entry.Open(Scene.uiManager!);
    }
}
