using System.Collections;

namespace Game;

/// <summary>The arena's first page: how the player stands, when the season ends, and whom he can challenge.</summary>
public sealed class ArenaBattleCtr : Component, IRenewed, IArenaPage
{
    /// <summary>So many better ones are seen above the player's own place.</summary>
    const int InSight = 6;

    static readonly Wait Beyond = Wait.RealSeconds(1);

    Routine? season;

    /// <summary>Where the list has shown those around the player. It follows them until he draws it elsewhere.</summary>
    float nearest;

    protected override void OnCreated() => OnClick("InfoButton", _ => Events.PostNotification(EVENT_TYPE.ARENA_REWARD_INFO, this));

    protected override void OnShown()
    {
        nearest = Child<Scroll>("ScrollView").Offset;
        Fill();
    }

    public void Fill()
    {
        Child("Info").ShowOwn(Data.Guild?.guild_name ?? "", "TIER");
        season?.Stop();
        season = Run(CoSeasonInfoUpdateTime());
        PlayerListUpdate();
        Renew();
    }

    public void Renew()
    {
        Child("Info").ShowStrength();
        Child<Label>("Ticket/Label").Text = Num.MarkNum(Data.GetMarkItemAmount(Items.ArenaTicket));
    }

    void SeasonInfoUpdateTime(int left)
    {
        Child<Label>("Season").Text = Message.GetMessage("ARENA_SEASON_EXPLAIN",
            [$"{Data.b_arena_season!.Season}", $"{left / 3600:D2}:{left / 60 % 60:D2}:{left % 60:D2}"]);
    }

    /// <summary>Counts down to the season's end, and loads the next one then.</summary>
    IEnumerator CoSeasonInfoUpdateTime()
    {
        SeasonInfoUpdateTime(0);
        yield return Hud.CountDown(Data.b_arena_season!.Close_time, SeasonInfoUpdateTime);
        yield return Beyond; // the server's clock may be a little behind
        Scene.uiManager!.Panel<ArenaCtr>()!.Reload();
    }

    void PlayerListUpdate()
    {
        int own = ArenaPieces.Own?.Ranking ?? 1;
        Dictionary<int, p_account_arena> players = Data.p_arena_account_list.ToDictionary(p => p.player_uid);
        List<p_arena_ranking> near = [.. Data.p_arena_ranking_list.Where(r => r.Ranking >= own - ArenaRule.Above && r.Ranking <= own + ArenaRule.Below).OrderBy(r => r.Ranking)];
        Child<Table>("ScrollView/Table").Fill(near, (row, place) =>
        {
            // He doesn't wait for himself.
            row.Active = players.TryGetValue(place.player_uid, out p_account_arena? player) && place.player_uid != Data.player_uid;
            if (!row.Active || player == null) return;
            row.ShowPlayer(player, place.Ranking);
            row.Child("BattleButton").Clicked = _ =>
            {
                Sound.Click();
                Events.PostNotification(EVENT_TYPE.ARENA_BATTLE_POPUP_OPEN, this, player);
            };
        });
        if (Child<Scroll>("ScrollView").Offset == nearest) ShowNearest(near.FindIndex(r => r.player_uid == Data.player_uid));
    }

    // Whom he can just beat stands about where he stands, not at the top.
    void ShowNearest(int own)
    {
        Scroll list = Child<Scroll>("ScrollView");
        list.Reset();
        if (own > InSight) list.MoveTo(-Child("ScrollView/Table").Children[own - InSight].Y - Child("ScrollView/Table").Children[0].Height / 2);
        nearest = list.Offset;
    }
}
