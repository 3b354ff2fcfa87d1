namespace Game;

/// <summary>Messages that the game's makers send to players by topic.</summary>
public interface IPushService
{
    void Subscribe(string topic);
}

/// <summary>The system's own notifications, shown while nobody sees the game.</summary>
public interface INotificationService
{
    /// <param name="at">By the server's clock.</param>
    void Schedule(string title, string text, DateTime at);

    void CancelAll();
}

/// <summary>
/// Notices during play, and reminders while the game is in the background. Both services may be missing; then nothing comes.
/// </summary>
public sealed partial class PushManager : Manager<PushManager>
{
    static readonly string[] Notices = ["TavinRise_Notice", "TavinRise_Notice_Test"], TestNotices = ["TavinRise_Test_Notice"];

    public IPushService? Topics { get; set; }
    public INotificationService? Reminders { get; set; }

    /// <summary>Reminders can be scheduled from now on.</summary>
    public void init()
    {
        Subscribe();
        Data.pushManagerInit = true;
        AllCancelNotificationScedule();
    }

    protected override void OnPaused()
    {
        if (!Data.pushManagerInit) return;
        TimeRewardPush();
        OfflineRewardPush();
    }

    protected override void OnResumed()
    {
        if (!Data.pushManagerInit) return;
        AllCancelNotificationScedule();
        if (!Host.IsSeen) TimeRewardPush();
    }

    // The game goes on, so there will be no offline reward to remind of.
    protected override void OnUnseen()
    {
        if (Data.pushManagerInit) TimeRewardPush();
    }

    protected override void OnSeen() => OnResumed();

    /// <summary>Reminds of the offline reward when it has grown to its end.</summary>
    public void OfflineRewardPush()
    {
        if (Data.optionOfflineReward && Data.serverTime is { } now) Remind("LOCAL_PUSH_OFFLINE", now.reset_time.AddSeconds(FightRule.LongestAway));
    }

    /// <summary>Reminds of the special gift when it is ready.</summary>
    public void TimeRewardPush()
    {
        if (Data.optionTimeReward && Data.p_special_gift?.reward_time is DateTime ready && ready >= Data.serverTime?.reset_time)
            Remind("LOCAL_PUSH_SP", ready);
    }

    public void AllCancelNotificationScedule() => Reminders?.CancelAll();

    /// <summary>A message from the game's makers has arrived. May be called from any thread.</summary>
    /// <param name="data">What it says, in its order.</param>
    public void OnMessageReceived(Host host, IReadOnlyList<KeyValuePair<string, string>> data) => host.OnMainThread(() => Receive(data));

    static void Receive(IReadOnlyList<KeyValuePair<string, string>> data)
    {
        if (Host.Stage.SceneName == SceneManager.S_START_SCENE) return;
        foreach ((string key, string value) in data)
        {
            string text = value.Replace("\\n", "\n");
            switch (key)
            {
                case "TavinRise_Clear": return;
                case "TavinRise_Check": Scene.LoadScene(SceneManager.S_START_SCENE, () => PopupManager.Ins.PopupCommonMsgPush(text)); break;
                case "TavinRise_Notice": PopupManager.Ins.PopupCommonMsgPush(text); break;
            }
        }
    }

    // The player has a say for the day and one for the night.
    void Remind(string keyword, DateTime at)
    {
        if (at.Hour is >= 21 or < 8 ? Data.optionNightPush : Data.optionWeeklyPush)
            Reminders?.Schedule(Message.GetMessage(keyword + "_TITLE"), Message.GetMessage(keyword + "_TXT"), at);
    }

    void Subscribe()
    {
        if (Topics == null) return;
        foreach (string topic in Define.Ins.server_type == SERVER_TYPE.DEV ? [.. Notices, .. TestNotices] : Notices) Topics.Subscribe(topic);
    }
}
