namespace Game;

// The curtain closes, the land behind it changes, it opens again.
public sealed partial class StageInfoCtr
{
    const double Fading = 0.5;

    /// <summary>How far the curtain is closed when it takes the place of a popup's veil, or the land would flash up between them.</summary>
    const float Veiled = 0.8f;

    r_dungeon r_dungeon = null!;
    r_expedition r_expedition = null!;

    /// <summary>The player has come to another chapter: the next curtain opens on it.</summary>
    bool isNewLand;

    /// <summary>What is still to happen when the curtain is closed, and must.</summary>
    Action? change;

    /// <param name="atCover">Happens unseen; when another change begins before, at once.</param>
    /// <param name="isNewLand">Opens in rings; otherwise the land stays in sight, and only the fighters leave it.</param>
    void Cover(Action atCover, Action? after = null, bool isNewLand = true)
    {
        Node curtain = Child("CurtainSprite");
        Host.Tweens.Kill(curtain);
        Action? missed = change;
        change = atCover;
        missed?.Invoke();
        curtain.Alpha = 0;
        Host.Tweens.RunFrom(curtain, Fading, () =>
        {
            float from = Entrance.IsWayFree ? Veiled : 0;
            return part => curtain.Alpha = isNewLand ? from + (1 - from) * part : 0;
        }).OnDone(() =>
        {
            change = null;
            Child("Rings").Active = false;
            atCover();
            Tween opening = isNewLand ? OpenInRings(curtain) : curtain.FadeTo(0, Fading);
            if (after != null) opening.OnDone(after);
        });
    }

    void PostPlace(EVENT_TYPE type, int land) => Events.PostNotification(type, this, land);

    void BossKillChangeEffect()
    {
        hpPanel.Active = false;
        bool isOther = isNewLand;
        isNewLand = false;
        Cover(() =>
        {
            PostPlace(EVENT_TYPE.MAP_CHANGE, Data.p_stage.Continent_Id);
            if (isOther) ShowLand();
            else BattleSceneManager.Ins.unitCtr_Player.RunIn((float)Fading);
        }, () => hpPanel.Active = true, isOther);
    }

    void OnOtherFight(EVENT_TYPE type, object?[] values)
    {
        switch (type)
        {
            case EVENT_TYPE.GOLEMDUNGEON_JOIN:
                (r_dungeon, battleTime) = ((r_dungeon)values[0]!, (int)values[1]!);
                DungeonJoinEffect();
                break;
            case EVENT_TYPE.GOLEMDUNGEON_END:
                Leave("Dungeon", EVENT_TYPE.GOLEMDUNGEON_END_MAP_CHANGE);
                break;
            case EVENT_TYPE.ARENA_BATTLE_JOIN:
                Cover(() => PostPlace(EVENT_TYPE.ARENA_BATTLE_MAP_CHANGE, Ids.ArenaLand));
                HideStage();
                break;
            case EVENT_TYPE.ARENA_BATTLE_END:
                Leave(null, EVENT_TYPE.ARENA_BATTLE_END_MAP_CHANGE);
                break;
            case EVENT_TYPE.EXPEDITION_JOIN:
                r_expedition = (r_expedition)values[0]!;
                ExpeditionJoinEffect();
                break;
            case EVENT_TYPE.EXPEDITION_END:
                Leave("Expedition", EVENT_TYPE.EXPEDITION_END_MAP_CHANGE);
                break;
            case EVENT_TYPE.EXPEDITION_BATTLE_END:
                cExpedition?.Stop();
                break;
        }
    }

    // Comes after Cover, which first makes the change that the curtain before has missed.
    void HideStage()
    {
        StopClocks();
        hp.Text = "";
        ShowStage(false);
        Child("Dungeon").Active = Child("Expedition").Active = false;
    }

    void ShowStage(bool shown) => hpPanel.Active = continentLine.Active = stage.Node.Active = fields.Node.Active = shown;

    void Leave(string? fight, EVENT_TYPE changes)
    {
        StopClocks();
        hp.Text = "";
        if (fight != null) Child(fight).Active = hpPanel.Active = false;
        Cover(() =>
        {
            PostPlace(changes, Data.p_stage.Continent_Id);
            ShowStage(true);
        });
    }

    void DungeonJoinEffect()
    {
        Child<Label>("Dungeon/Label").Text = Message.GetMessage(r_dungeon.dungeon_name_tk);
        ShowBattleTime(dungeonTime);
        Cover(() =>
        {
            PostPlace(EVENT_TYPE.GOLEMDUNGEON_MAP_CHANGE, r_dungeon.continent_id);
            Child("Dungeon").Active = true;
        }, () => c = Run(DungeonTimeUpdate()));
        HideStage();
    }

    void ExpeditionJoinEffect()
    {
        Child<Label>("Expedition/Label").Text = Message.GetMessage(r_expedition.expedition_name_tk);
        expeditionTime.Text = $"00 : {r_expedition.battle_time}";
        expeditionBar.Fill = 1;
        Cover(() =>
        {
            PostPlace(EVENT_TYPE.EXPEDITION_MAP_CHANGE, r_expedition.continent_id);
            Child("Expedition").Active = hpPanel.Active = true;
        }, () =>
        {
            cExpedition = Run(ExpeditionTimeUpdate(r_expedition.battle_time));
            hpBar.Fill = 1;
        });
        HideStage();
    }
}
