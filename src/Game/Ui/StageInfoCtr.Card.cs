using System.Numerics;

namespace Game;

// How a new land shows itself, and the card that says what has just happened.
public sealed partial class StageInfoCtr
{
    const double Opening = 0.65, Appearing = 0.25, ShortCard = 2.2, LongCard = 4.5;

    /// <summary>Part of the opening after which each further ring follows.</summary>
    const float Behind = 0.06f;

    static readonly (int Level, string Name)[] Openings =
    [
        (ExploreRule.FirstLevel, "UI_CONTENTS_EXPLORE"), (ArenaRule.Level, "UI_CONTENTS_ARENA"), (BuildRule.FirstLevel, "UI_HERO_TAB_HIDEOUT"),
        (ContentsCtr.ExpeditionLevel, "UI_CONTENTS_EXPEDITION"), (b_guild_system.FirstLevel, "UI_CONTENTS_GUILD"),
    ];

    /// <summary>What the card says once it has gone, whatever it says until then.</summary>
    Action? next;

    // They open from the middle of the land, wherever the open panel lets it stand.
    Tween OpenInRings(Node curtain)
    {
        Node rings = Child("Rings");
        int last = rings.Children.Count - 1;
        if (BattleSceneManager.Ins.Find("BackGroundCanvas/Behind") is { } land) rings.WorldPosition = land.WorldPosition;
        float widest = new Vector2(Screen.Width / 2, Host.Screen.Height / 2 + Math.Abs(rings.WorldPosition.Y)).Length();
        curtain.Alpha = 0;
        Open(0); // as wide as last time, they would let the land flash up
        rings.Active = true;
        return Host.Tweens.Run(curtain, Opening, Open).Eased(Ease.Linear).OnDone(() => rings.Active = false);

        void Open(float part)
        {
            for (int i = 0; i <= last; i++)
            {
                float own = Math.Clamp((part - (last - i) * Behind) / (1 - last * Behind), 0, 1);
                rings.Children[i].Get<Plain>().Hole = widest * own * own;
            }
        }
    }

    void ShowLand()
    {
        Model.p_stage place = Data.p_stage;
        string? land = Data.r_continent_list.Find(c => c.continent_id == place.Continent_Id)?.continent_name;
        string chapter = Message.GetMessage("CHAPTER_STAGE", [$"{place.Chapter}"]);
        int id = Data.r_stage_list.Find(s => s.continent_id == place.Continent_Id && s.chapter == place.Chapter)?.chapter_id ?? 0;
        r_dungeon? opened = id == Data.p_info.last_chapter_id ? Data.r_dungeon_list.Find(quarry => quarry.Need_Chapter_Id == id) : null;
        // A chapter that opens a quarry says so when the player first comes there; a new land tells its own name before.
        if (opened != null && place.Chapter > 1)
        {
            ShowQuarry(chapter, opened);
            return;
        }
        if (opened != null) next = () => ShowQuarry("", opened);
        ShowCard(chapter, Message.GetMessage(land), Message.GetMessage($"LAND_{place.Continent_Id}"), ShortCard);
    }

    void ShowQuarry(string note, r_dungeon quarry) => ShowCard(note, Message.GetMessage(quarry.dungeon_name_tk),
        Message.GetMessage("QUARRY_OPENED", [Message.GetMessage("UI_TAB_CONTENTS"), Message.GetMessage("UI_CONTENTS_GOLEM")]), LongCard);

    /// <summary>Tells of what the account's level has just opened, if it has.</summary>
    public void ShowOpened(int level)
    {
        string[] opened = [.. Openings.Where(opening => opening.Level == level).Select(opening => Message.GetMessage(opening.Name))];
        if (opened.Length > 0) ShowCard("", string.Join(" · ", opened), Message.GetMessage("CONTENTS_OPENED"), LongCard);
    }

    void ShowCard(string note, string title, string line, double seconds)
    {
        Node card = Child("Card");
        card.Child<Label>("Note").Text = note;
        card.Child<Label>("Title").Text = title;
        card.Child<Label>("Line").Text = line;
        card.Child("Shade").Active = note == ""; // a land's words stand alone, others amid the fight
        Host.Tweens.Kill(card);
        (card.Active, card.Alpha) = (true, 0);
        card.Bounce(0.3f, 2 * Appearing);
        card.FadeTo(1, Appearing).RealTime().OnDone(() => card.FadeTo(0, 2 * Appearing).After(seconds).RealTime().OnDone(() =>
        {
            card.Active = false;
            (Action? say, next) = (next, null);
            say?.Invoke();
        }));
    }
}
