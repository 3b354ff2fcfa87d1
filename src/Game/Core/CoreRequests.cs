using System.Collections;
using System.Numerics;

namespace Game;

// What the game's core asks: bonuses, items, time, coupon, account.
public sealed partial class DataUpdateManager
{
    ServerRequest? strength;
    BigInteger? newerStrength;

    /// <summary>Uploads the hero's bonuses and strength, which other players fight against. What changes meanwhile follows in one more upload.</summary>
    public void SaveOptionInfo(BigInteger attack_power)
    {
        newerStrength = attack_power;
        if (strength is { IsRunning: true }) return;
        newerStrength = null;
        strength = Ask(new("api/Common/SaveOptionInfoEX")
        {
            Keys = () => new() { player_uid, { Data.r_option_list.Select(TavinOption), "p_option" }, attack_power },
            Accepted = _ => Data.p_account.attack_power = attack_power.ToString(),
            Failed = 0,
            Done = _ => { if (newerStrength is { } newer) SaveOptionInfo(newer); },
        });
    }

    static Fields TavinOption(r_option option) => new()
    {
        option.option_id,
        { Common.OptionValueSum(option.option_id), "value" },
    };

    /// <summary>Saves what the fight or the time away brought. New totals are those of the moment of sending, and hold only while nothing else changes them.</summary>
    /// <param name="done">Gets 1 when the server has changed an item, else 0.</param>
    public ServerRequest SaveItem(IReadOnlyList<reward_item> gains, Action<int>? done = null)
    {
        int changed = 0;
        return Ask(new("api/Inventory/SaveItemEX")
        {
            ChangesPurse = gains.Any(gain => gain.item_id is Items.Gold or Items.Elixir),
            Failed = 0,
            Done = _ => done?.Invoke(changed),
            Keys = () => new() { player_uid, { gains.Select(gain => Gain(gain)), "item_list" } },
            Replied = reply =>
            {
                ItemSetting(reply);
                changed = reply.Rows("p_item").Any() ? 1 : 0;
            },
        });
    }

    // One for each item, as the balances are now.
    static List<ADD_MAIL_LIST_TABLE> Gains(IEnumerable<reward_item> gains, string noTotal = "0") => [.. gains.GroupBy(gain => gain.Item_Id)
        .Select(item => Gain(new(item.Key, item.Aggregate(BigInteger.Zero, (sum, gain) => sum + gain.Item_Count), false), noTotal))];

    // What the server counts is sent as a number gained, everything else as the new total.
    static ADD_MAIL_LIST_TABLE Gain(reward_item gain, string noTotal = "0")
    {
        if (DataManager.CheckDBItem(gain.item_id)) return new(gain.item_id, noTotal, noTotal, (int)gain.item_count);
        BigInteger total = Data.GetMarkItemAmount(gain.item_id) + gain.item_count;
        return new(gain.item_id, $"{total}", Num.MarkNum(total), 0);
    }

    /// <summary>Sets the clock by the server's.</summary>
    public ServerRequest GetServerTime(Action? done = null) =>
        Request("api/Start/GetServerTimeEX", failed: null, _ => done?.Invoke(), keys: [], replied: Data.SetServerTime);

    /// <summary>A new day has begun: its counters begin anew.</summary>
    public IEnumerator CoNextDay()
    {
        yield return Request("api/User/UserDayResetEX", failed: null, done: null, keys: new() { player_uid }, replied: reply =>
        {
            Data.NextDay(reply);
            HasNewItems = true;
        }).Task;
        if (counting is not { IsRunning: true }) SendCounts();
    }

    /// <summary>Asks how late it is and how long ago the game last saved something, until an answer comes.</summary>
    public ServerRequest GetOfflineTime(Action<int> done) => Ask(new("api/Profile/GetOfflineTimeEX")
    {
        Again = true,
        Keys = () => new() { player_uid },
        Replied = reply =>
        {
            Data.SetServerTime(reply);
            Data.offline_time = reply.Int("OFFLINE_TIME");
        },
        Unreadable = 0,
        Done = done,
    });

    /// <param name="done">Gets 1 when the reward is in the mailbox; 0 when nothing came of it; else why not.</param>
    public ServerRequest UseCoupon(string coupon, Action<int> done) => Request("api/User/UseCouponEX", failed: 0, done,
        keys: new() { Data.p_account.nickname, coupon },
        busy: is_commu);

    /// <summary>Deletes the account for good.</summary>
    /// <param name="done">Gets 1 when it is gone.</param>
    public ServerRequest AccountSecession(Action<int> done) => Request("api/User/AccountSecessionEX", failed: 0, done,
        keys: new() { player_uid },
        busy: is_commu,
        accepted: _ => Data.StopClock());

    /// <summary>Gives the account another sign-in.</summary>
    public ServerRequest Account_ID_Link(string userId, Action<int> done) => Request("api/Login/Account_LinkEX", failed: 0, done,
        keys: new() { player_uid, userId, { LoginDataManager.Ins.deviceID, "userPw" },
            { LoginDataManager.Ins.Service?.CurrentUser?.Secret ?? "", "secret" } });

    /// <summary>Tells the server why an advertisement didn't come.</summary>
    public ServerRequest AdsLoadFail(string message) => Request("api/Common/AdsLoadFailEX", failed: null, done: null, keys: new() { player_uid, message });
}
