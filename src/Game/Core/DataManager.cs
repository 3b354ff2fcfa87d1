using System.Numerics;

namespace Game;

/// <summary>
/// The player's records, the tables of the world and the server's settings, from login to exit. Screens read the fields directly;
/// replies replace or refill them.
/// </summary>
public sealed partial class DataManager : ReferenceData
{
    int guildMissionMonsterKill = -1;

    public DataManager()
    {
        Host.Closing += UploadAtEnd;
        ReadChoices();
    }

    public static DataManager Ins => Host.Service<DataManager>();

    static Host Host => Host.Current;

    /// <summary>False while the player is told that the server can't be reached, and before the first answer.</summary>
    public bool isConnectNetwork { get; set; }

    /// <summary>Seconds that the player was away.</summary>
    public int offline_time { get; set; }

    public bool optionChat, optionGuildChat, optionWeeklyPush, optionNightPush;

    /// <summary>A reminder when the special gift is ready.</summary>
    public bool optionTimeReward;

    /// <summary>A reminder of the offline reward.</summary>
    public bool optionOfflineReward;

    /// <summary>Reminders can be scheduled.</summary>
    public bool pushManagerInit { get; set; }

    /// <summary>2: maintenance, found at the start. Later 1: this player stays in the game during one.</summary>
    public int isPass { get; set; }

    /// <summary>The id that nearly every request begins with; 0 before the first login.</summary>
    public int player_uid => p_account?.player_uid ?? 0;

    /// <summary>Kills that the guild's mission doesn't know yet. Kept on the device.</summary>
    public int GuildMissionMonsterKill
    {
        get => guildMissionMonsterKill < 0 ? guildMissionMonsterKill = Host.Preferences.Int("GuildMissionMonsterKill") : guildMissionMonsterKill;
        set
        {
            guildMissionMonsterKill = value;
            Host.Preferences.Set("GuildMissionMonsterKill", value);
        }
    }

    /// <summary>The balance of an item; 0 for one that the player doesn't have.</summary>
    public BigInteger GetMarkItemAmount(int item_id) => item_list.TryGetValue(item_id, out p_item? item) ? item.AmountList : 0;

    /// <summary>Whether the server alone keeps the amount: gains are sent as counts, not as new totals.</summary>
    public static bool CheckDBItem(int item_id) => Items.IsCountedByServer(item_id);

    /// <summary>Takes the player's choices from the device. What he never chose is on.</summary>
    public void ReadChoices()
    {
        (optionChat, optionGuildChat) = (IsOn("OptionChat"), IsOn("OptionGuildChat"));
        (optionWeeklyPush, optionNightPush) = (IsOn("OptionWeeklyPush"), IsOn("OptionNightPush"));
        (optionTimeReward, optionOfflineReward) = (IsOn("OptionTimeReward"), IsOn("OptionOfflineReward"));

        static bool IsOn(string key) => Host.Preferences.Int(key, 1) > 0;
    }
}
