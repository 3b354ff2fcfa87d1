using System.Globalization;
using System.Numerics;
using Model;

namespace Server;

/// <summary>Makes players' data from before a change of the world's measures fit it, once. Nobody loses anything by it.</summary>
static class OlderData
{
    /// <summary>A table that only such data has.</summary>
    const string Mark = "s_find";

    /// <summary>A quest's level now is worth ten of then.</summary>
    const int QuestLevels = 10;

    /// <summary>More deeds than a game can have done and not reported yet, beside those that are like what it had reported.</summary>
    const int Unreported = 100;

    public static void Renew(Database data, Reference world)
    {
        if (!data.Has(Mark)) return;
        data.Begin();
        foreach (var quest in data.Rows("p_quest"))
        {
            quest["quest_level"] = (quest.Int("quest_level") + QuestLevels - 1) / QuestLevels;
            data.Save(quest);
        }
        // Some account levels begin later than they did.
        foreach (var account in data.Rows("p_account"))
        {
            if (world.r_account_level_list.Find(r => r.account_lv == account.Int("player_level")) is not { } level || level.account_exp <= account.Long("player_exp")) continue;
            account["player_exp"] = level.account_exp;
            data.Save(account);
        }
        // What was done before the server noted it.
        foreach (var mission in data.Rows("p_mission").Concat(data.Rows("p_guild_mission")))
        {
            if (mission.Int("mission_id") is MissionId.AllDone or MissionId.KillsToday) continue; // no game reports these
            var reported = BigInteger.Parse($"{mission["current_count"]}", CultureInfo.InvariantCulture);
            data.Save(new(Tables.Of("s_deed")) { ["player_uid"] = mission["player_uid"], ["mission_id"] = mission["mission_id"], ["uncounted"] = Unreported + reported });
        }
        data.Drop(Mark);
        data.Commit();
    }
}
