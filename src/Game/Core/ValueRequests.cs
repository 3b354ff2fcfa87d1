namespace Game;

// Values that the server works out for the player's place and level.
public sealed partial class DataUpdateManager
{
    /// <summary>Loads how strong the monsters of the player's stage are.</summary>
    public ServerRequest GetStageHp(Action? done = null) => Ask(new("api/Value/GetStageHpEX")
    {
        Again = true,
        ComesFirst = true, // the hero stands still until he knows
        Keys = () => new() { player_uid, Data.p_stage.continent_id, Data.p_stage.chapter, { Data.p_stage.cur_stage, "stage" } },
        Replied = reply => Data.r_stage_hp = reply.Last(row => new r_stage_hp(row)) ?? Data.r_stage_hp,
        Unreadable = 0,
        Done = _ => done?.Invoke(),
    });

    /// <summary>Loads the hero's strength at the level that he has when it is asked.</summary>
    public ServerRequest GetSaveStatInfo(Action? done = null) => Ask(new("api/Value/GetSaveStatInfoEX")
    {
        Again = true,
        Keys = () => new() { { UnitCtr.EffectiveLevel, "level" } },
        Replied = reply =>
        {
            foreach (Row row in reply.Rows("r_tavin_stat")) Data.r_tavin_stat.SettingTavinLevel(row);
        },
        Unreadable = 0,
        Done = _ => done?.Invoke(),
    });
}
