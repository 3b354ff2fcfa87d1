namespace Server;

/// <summary>Makes players' data from before a change of the world's measures fit it, once. Nobody loses anything by it.</summary>
static class OlderData
{
    /// <summary>A table that only such data has.</summary>
    const string Mark = "s_find";

    /// <summary>A quest's level now is worth ten of then.</summary>
    const int QuestLevels = 10;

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
        data.Drop(Mark);
        data.Commit();
    }
}
