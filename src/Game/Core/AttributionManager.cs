namespace Game;

/// <summary>Receives what players do with offers. This program has no such service on a desktop: nothing leaves the machine.</summary>
public interface IAttributionService
{
    void Start();

    /// <param name="token">Names the event.</param>
    /// <param name="revenue">A price and its currency; none for most events.</param>
    void Track(string token, (int Amount, string Currency)? revenue);
}

/// <summary>Reports purchases, advertisements, summons and milestones, and only of the live server.</summary>
public sealed partial class AttributionManager : Manager<AttributionManager>
{
    const int FirstChapter = 31010101, SecondChapter = 31010102;

    static readonly int[] Shops =
    [
        .. Enumerable.Range(7811002, 8), .. Enumerable.Range(7821001, 8), 7822004, 7823004, .. Enumerable.Range(7824001, 3), .. Enumerable.Range(7831001, 3),
    ];
    static readonly int[] Summons = [.. Enumerable.Range(9001, 3), .. Enumerable.Range(9101, 3), .. Enumerable.Range(9201, 3)];
    static readonly int[] OtherSummons = [9004, 9005, 9104, 9105, 9204, 9205];

    protected override string NodeName => "AdsManager";

    /// <summary>None reports nothing.</summary>
    public IAttributionService? Service { get; set; }

    public void init() => Service?.Start();

    /// <summary>Reports an event. One that has no token of its own is left out.</summary>
    /// <param name="event_id">The shop's or summon's id where the event has one.</param>
    public void SendEvent(ATTRIBUTION_EVENT state, int event_id = 0)
    {
        int[]? ids = state switch
        {
            ATTRIBUTION_EVENT.CLICK_SHOP_ITEM or ATTRIBUTION_EVENT.BUY_SHOP_ITEM => Shops,
            ATTRIBUTION_EVENT.REWARD_SUMMON_DIA or ATTRIBUTION_EVENT.REWARD_SUMMON_TICKET => Summons,
            ATTRIBUTION_EVENT.REWARD_SUMMON_ETC => OtherSummons,
            _ => null,
        };
        if (!Enum.IsDefined(state) || ids?.Contains(event_id) == false) return;
        r_shop? sold = state == ATTRIBUTION_EVENT.BUY_SHOP_ITEM ? Data.r_shop_list.Find(s => s.shop_id == event_id) : null;
        Track((int)state, ids == null ? 0 : event_id, sold == null ? null : (sold.price_amount, "KRW"));
    }

    /// <summary>Reports how far the player ever came, at milestones.</summary>
    public void SendStageProgress()
    {
        int chapter = Data.p_info.last_chapter_id, stage = Data.p_info.stage;
        if (IsMilestone(chapter, stage)) Track(chapter, stage);
    }

    static bool IsMilestone(int chapter, int stage) => chapter switch
    {
        FirstChapter => stage is > 0 and <= 100 && stage % 5 == 0,
        SecondChapter => stage is > 0 and < 100 && stage % 10 == 0,
        _ => stage == 1 && chapter / 10000 == 3101 && chapter / 100 % 100 is >= 1 and <= 10 && chapter % 100 is >= 1 and <= 10,
    };

    void Track(int kind, int id, (int, string)? revenue = null)
    {
        if (Define.Ins.server_type == SERVER_TYPE.LIVE) Service?.Track(Token(kind, id), revenue);
    }

    // Six letters or digits that differ for every event.
    static string Token(int kind, int id)
    {
        const string letters = "0123456789abcdefghijklmnopqrstuvwxyz";
        ulong number = (ulong)(kind % 1_000_000 * 10_007L + id) % 2_176_782_336;
        return string.Create(6, number, static (text, rest) =>
        {
            for (int i = text.Length - 1; i >= 0; i--, rest /= 36) text[i] = letters[(int)(rest % 36)];
        });
    }
}
