using System.Collections;

namespace Game;

/// <summary>
/// Introduces a companion who is new to the player, if his rank is high or he is the very first to be summoned. In the dark there is only the
/// light of his rank; then he is there and says his first words.
/// </summary>
public sealed class GachaUnitGetDetailPopUpCtr : Component, IUnitIntroduction
{
    const int LowestRank = 5;

    /// <summary>Seconds of silence, more for every rank.</summary>
    const double Silence = 0.55, MoreSilence = 0.15;

    /// <summary>How far the rank's badge may rise above the panel with the words.</summary>
    const float Badge = 80;

    r_unit unit = null!;
    Routine? waiting;

    public bool IsOpen => Node.Active;

    /// <summary>Whether this new companion has an entrance of his own, and the player likes to see such things.</summary>
    public static bool Introduces(r_unit unit) => (unit.Rare_Type >= LowestRank || IsFirst(unit)) && Host.Preferences.Int("SETTING_DIRECT_ANIMA", 1) == 1;

    // The best of those who come first, when nobody but the companion of the first day is there.
    static bool IsFirst(r_unit unit) => Data.gacha_unit_result_list is [.., var best] && best.unit_id == unit.unit_id
        && Data.p_unit_list.Keys.All(id => id == Ids.FirstCompanion || Data.gacha_unit_result_list.Exists(came => came.unit_id == id));

    protected override void OnCreated()
    {
        OnClick("Info/Close", Close);
        OnClick("Night", Close);
    }

    public void Init(r_unit unit)
    {
        this.unit = unit;
        Node.Active = true;
        Fill();
        Scene.PushBack(Close);
        waiting = Run(Wake());
    }

    void Fill()
    {
        string rank = UnitDetailCtr.RankOf(unit);
        Sprite badge = Child<Sprite>("Info/Rare");
        badge.Image = "rare_icon_" + rank;
        badge.MakePixelPerfect();
        Child<Sprite>("Info/Ment").Image = "cha_intro_" + (unit.Rare_Type >= LowestRank ? rank : "");
        Child<Label>("Info/Name").Text = Message.GetMessage(unit.unit_name_tk);
        Child<Label>("Info/Words").Text = UnitVoice.Pick(unit.unit_id, UnitVoice.Get) is { } voice ? Message.GetMessage(voice.voice_text_tk) : "Not_Data";
        UnitCard.ShowStars(Child("Info/Grade"), unit);
        Child<Table>("Info/Grade").LayOut();
        Child<Sprite>("Light").Colour = ArrivalCtr.LightOf(unit);
        FigureView figure = Child<FigureView>("Stage/Figure");
        figure.Show(Figure($"{unit.unit_id}") ?? Figure($"{Ids.FirstCompanion}"), "Char_1", 1);
        figure.Play("Idle", loop: true);
    }

    /// <summary>Lets a companion greet the player.</summary>
    public static void SayFirstWords(r_unit unit)
    {
        if (UnitVoice.Pick(unit.unit_id, UnitVoice.Get) is { } voice) Sound.LoadAndVoiceSFX_OnlyOne_Detail(voice.voice_id, unit.unit_id, SoundAutoDestroy.SOUND_TYPE.DETAIL);
    }

    static SkeletonData? Figure(string id) => LoadAssetBundle.GetSkeletonData("Unit_Full", id);

    IEnumerator Wake()
    {
        double silence = Silence + MoreSilence * Math.Max(0, unit.Rare_Type - LowestRank);
        Node night = Child("Night"), light = Child("Light");
        (night.Active, night.Alpha, light.Alpha, light.Scale) = (true, 1, 0, new(0.1f));
        Child("Stage").Active = Child("Info").Active = false;
        light.FadeTo(1, silence * 0.5);
        light.ScaleTo(new(0.6f), silence).Eased(Ease.InQuad);
        Sound.Hush(silence);
        yield return Wait.Seconds(silence);
        Step();
    }

    /// <summary>He steps out of his light.</summary>
    void Step()
    {
        waiting?.Stop();
        waiting = null;
        Node night = Child("Night"), light = Child("Light"), info = Child("Info");
        Host.Tweens.Kill(light);
        night.FadeTo(0, 0.25).OnDone(() => night.Active = false);
        light.Alpha = 1;
        light.ScaleTo(new(2.6f), 0.35);
        light.FadeTo(0, 0.6);

        FigureView figure = Child<FigureView>("Stage/Figure");
        Child("Stage").Active = info.Active = true;
        figure.Node.Scale = new(0.5f);
        figure.Node.ScaleTo(UnitCard.LargeSize(figure), 0.4).Eased(Ease.OutBack);
        Host.Tweens.Run(figure.Node, 0.5, part => figure.Flash = 1 - part);
        Child<Effect>("Stage/Burst").Play();
        Child<Effect>("Stage/Burst/Stars").Play();
        float below = info.Height + Badge;
        info.Nudge = new(0, -below);
        Host.Tweens.Run(info, 0.35, part => info.Nudge = new(0, -below * (1 - part))).Eased(Ease.OutBack).After(0.25);
        Sound.PlaySFX(SoundManager.SFX_STATE.SFX_GET_REWARD);
        SayFirstWords(unit);
    }

    /// <summary>In the dark, a tap only hurries.</summary>
    void Close(Node? clicked)
    {
        if (waiting != null)
        {
            Step();
            return;
        }
        Scene.BackButtonList.Remove(Close);
        Sound.Click();
        Node.Active = false;
    }
}
