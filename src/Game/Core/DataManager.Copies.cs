using System.Numerics;

namespace Game;

// Copies of what changes between two uploads, on the device. Those of the stage, the play statistics and the goal under way are read back at the login.
public sealed partial class DataManager
{
    public void StageDataSave()
    {
        p_stage.player_uid = player_uid;
        Keep("p_stage", p_stage);
    }

    public void InfoDataSave() => Keep("p_info", new p_info_save(p_info, player_uid));

    public void AccountDataSave() => Keep("p_account", p_account);

    public void GoldDataSave() => Keep("item_gold", new p_item_save(item_list[Items.Gold]));

    public void ElixirDataSave() => Keep("item_elixir", new p_item_save(item_list[Items.Elixir]));

    public void HighElixirDataSave() => Keep("item_high_elixir", new p_item_save(item_list[Items.HighElixir]));

    public void DiaDataSave() => Keep("item_dia", new p_item_save(item_list[Items.Dia]));

    public void TutorialDataSave(p_tutorial_mission goal) =>
        Keep("p_tutorial_mission", new Fields { player_uid, goal.tutorial_mission_id, goal.cur_count, goal.complete });

    /// <summary>Takes over the kept count of a goal when it is higher. The goals' line reports it then.</summary>
    public void TutorialDataLoad()
    {
        foreach (p_tutorial_mission copy in Kept("p_tutorial_mission", row => new p_tutorial_mission(row)))
            if (p_tutorial_mission_list.Find(m => m.tutorial_mission_id == copy.tutorial_mission_id) is { complete: 0 } held)
                held.cur_count = Math.Max(held.cur_count, copy.cur_count);
    }

    /// <summary>Takes over the kept stage unless the server saw the player further on. At the same place it still knows better whether he faces bosses.</summary>
    public void StageDataLoad()
    {
        foreach (p_stage copy in Kept("p_stage", row => new p_stage(row)))
        {
            p_stage held = p_stage;
            if (Chapter(copy.continent_id, copy.chapter) is not { } chapter || copy.cur_stage < 1 || copy.cur_stage > chapter.stage) continue;
            if (copy.continent_id >= held.continent_id
                && (copy.chapter > held.chapter || copy.chapter == held.chapter && copy.cur_stage >= held.cur_stage)) p_stage = copy;
        }
    }

    /// <summary>Takes over what is higher in the kept play statistics.</summary>
    public void InfoDataLoad()
    {
        foreach (p_info copy in Kept("p_info", row => new p_info(row)))
        {
            p_info held = p_info;
            held.play_time = Math.Max(held.play_time, copy.play_time);
            held.monster_kill = BigInteger.Max(held.monster_kill, copy.monster_kill);
            if (r_stage_list.Exists(r => r.chapter_id == copy.last_chapter_id && copy.stage <= r.stage)
                && (copy.last_chapter_id, copy.stage).CompareTo((held.last_chapter_id, held.stage)) > 0)
                (held.last_chapter_id, held.stage) = (copy.last_chapter_id, copy.stage);
        }
    }

    /// <summary>Whether a kept copy says something else than the server's record. False without a copy.</summary>
    public static bool StageCompare(p_stage server, p_stage? copy) => copy != null
        && (server.continent_id, server.chapter, server.cur_stage, server.boss_kill) != (copy.continent_id, copy.chapter, copy.cur_stage, copy.boss_kill);

    /// <inheritdoc cref="StageCompare"/>
    public static bool InfoCompare(p_info server, p_info? copy) => copy != null
        && (server.last_chapter_id, server.stage, server.play_time, server.monster_kill) != (copy.last_chapter_id, copy.stage, copy.play_time, copy.monster_kill);

    /// <inheritdoc cref="StageCompare"/>
    public static bool ItemCompare(p_item server, p_item? copy) => copy != null && server.amountList != copy.amountList;

    /// <inheritdoc cref="StageCompare"/>
    public static bool AccountCompare(p_account server, p_account? copy) => copy != null
        && (server.player_level, server.player_exp, server.cur_exp, server.next_exp, server.guild_name, server.store_type)
        != (copy.player_level, copy.player_exp, copy.cur_exp, copy.next_exp, copy.guild_name, copy.store_type);

    // A server that has begun anew gives old numbers to new players. Then all that is kept here is another one's.
    void ForgetOthers()
    {
        string created = $"account_created_{player_uid}", now = Json.Date(p_account.create_datetime), then = Host.Preferences.Text(created);
        Host.Preferences.Set(created, now);
        if (then == "" || then == now) return;
        foreach (string key in (string[])["p_stage", "p_info", "p_tutorial_mission", "old_account_id", .. DataUpdateManager.KeptKeys]) Host.Preferences.Delete(key);
    }

    static void Keep(string key, object record) => Host.Preferences.Set(key, Json.Text(new Fields { { new[] { record }, key } }));

    /// <summary>The copy under a key when it is this player's and this version can read it. Otherwise the server's record counts.</summary>
    List<T> Kept<T>(string key, Func<Row, T> read)
    {
        string text = Host.Preferences.Text(key);
        if (text == "") return [];
        try { return [.. Row.Parse(text).Rows(key).TakeWhile(row => (row.Has("player_uid") ? row.Int("player_uid") : 0) == player_uid).Select(read)]; }
        catch (InvalidDataException e)
        {
            Host.Log.Error($"the copy of {key} can't be used and was left out", e);
            return [];
        }
    }
}
