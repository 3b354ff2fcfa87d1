using System.Collections;

namespace Game;

// The companions speak now and then, and a bubble shows which one.
public sealed partial class BattleSceneManager
{
    static readonly Wait speakTime = Wait.Seconds(3);

    Routine? speaking;

    Node goSpeakBox => Child("Unit/SpeakPanel");

    void VoiceRegister()
    {
        Events.AddListener(EVENT_TYPE.PLAY_FRIEND_SOUND_1, (_, _, _) => LetSpeak(0));
        Events.AddListener(EVENT_TYPE.PLAY_FRIEND_SOUND_2, (_, _, _) => LetSpeak(1));
    }

    // Who walks alone speaks for both.
    void LetSpeak(int number)
    {
        number = Math.Min(number, joinUnitList.Count - 1);
        if (number < 0 || !Child($"Unit/Friend_{number}").IsShown) return;
        Child<FriendCtr>($"Unit/Friend_{number}").PlayVoice();
        UnitSpeak(joinUnitList[number]);
        Anchors place = goSpeakBox.Get<Anchors>();
        Node speaker = Child($"Unit/Friend_{number}");
        (place.Left, place.Bottom) = (place.Left! with { Target = speaker }, place.Bottom! with { Target = speaker });
        place.Apply();
    }

    /// <summary>Shows the bubble with a companion's portrait.</summary>
    public void UnitSpeak(p_unit unit)
    {
        var speakerIcon = Child<Sprite>("Unit/SpeakPanel/Box/IconBg/Icon");
        speakerIcon.Image = $"{unit.Unit_Id}" + (unit.Link == 1 ? "_B_L" : "_B");
        speakerIcon.MakePixelPerfect();
        speaking?.Stop();
        speaking = Run(PlaySpeakBox());
    }

    // Who was speaking may have left.
    void StopSpeaking()
    {
        speaking?.Stop();
        goSpeakBox.Active = false;
    }

    IEnumerator PlaySpeakBox()
    {
        goSpeakBox.Active = true;
        goSpeakBox.Bounce();
        yield return speakTime;
        goSpeakBox.Active = false;
    }
}
