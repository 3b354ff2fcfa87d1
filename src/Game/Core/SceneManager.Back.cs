using System.Collections;

namespace Game;

// The device's back key, and the companions' voices while nothing is open.
public sealed partial class SceneManager
{
    const int ShortestSilence = 5, LongestSilence = 8;

    bool back_key_work = true;

    /// <summary>The wait for the next idle voice.</summary>
    public Routine? vc { get; set; }

    /// <summary>Switches the back key off for fights and advertisements, and on again.</summary>
    public void BackKeyStateChange(bool on) => back_key_work = on;

    bool IsSaving => uiManager?.savingCtr is { isSavingOn: true };

    protected override void OnStep()
    {
        if (Host.Input.JustBegan) CreateTouchEffect(Host.Input.Position);
        if (Host.Input.BackPressed) Back();
        if (Host.Stage.SceneName == S_MAIN_SCENE) WatchVoices();
    }

    void Back()
    {
        if (!back_key_work || uiManager == null || IsSaving) return;
        Action<Node?>? close = BackButtonList.LastOrDefault();
        Requests.GiveUp();
        if (IsCovered) return;
        if (close == null) PopupManager.Ins.PopupCommonMsgGameQuit(Message.GetMessage("CONFIRM_GAMEQUIT"), _ => Requests.GameQuit());
        else if (BackButtonList.Contains(close)) close(null); // what was given up may have closed it
    }

    // The silence begins anew when the last screen has closed.
    void WatchVoices()
    {
        bool speaks = BattleSceneManager.Ins.isSpeaking, isOpen = BackButtonList.Count > 0;
        if (isOpen && speaks) Sound.StopVoice();
        else if (isOpen || IsSaving) vc?.Stop();
        else if (!speaks && vc is not { IsRunning: true }) vc = Run(VoiceWaitingCall());
    }

    IEnumerator VoiceWaitingCall()
    {
        yield return Wait.Seconds(Host.Random.Next(ShortestSilence, LongestSilence + 1));
        Events.PostNotification(Host.Random.Next(2) == 0 ? EVENT_TYPE.PLAY_FRIEND_SOUND_1 : EVENT_TYPE.PLAY_FRIEND_SOUND_2, this);
    }
}
