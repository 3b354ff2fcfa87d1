namespace Game;

// Where the fighters stand and walk. All walks take their time whatever the game's speed.
public partial class UnitCtr
{
    const float HeroPlace = -100, MonsterEntry = 1204, MonsterPlace = 180, BossPlace = 230, HeroExit = 960;

    /// <summary>From where the hero comes running, left of his place.</summary>
    const float Approach = 700;

    const double Leaving = 0.3;

    static readonly float[] FriendExits = [830, 700];

    /// <summary>Where the two companions stand.</summary>
    internal static readonly float[] FriendPlaces = [-280, -460];

    readonly Tween?[] friendWalks = new Tween?[2];
    Tween? walk;

    /// <summary>Seconds of the walk to the next monster, and how fast the legs move in it.</summary>
    float moveSpeed, moveSpeed2;

    FigureView? Friend(int number) => number == 0 ? friendAnimation1 : friendAnimation2;

    /// <summary>The figures of the companions that follow: without any it is the first one.</summary>
    IEnumerable<FigureView> Friends
    {
        get
        {
            if (p_unit_list.Count <= 2 && friendAnimation1 != null) yield return friendAnimation1;
            if (p_unit_list.Count == 2 && friendAnimation2 != null) yield return friendAnimation2;
        }
    }

    /// <summary>The fighter and who follows him.</summary>
    IEnumerable<FigureView> Company => isPlayer ? Friends.Prepend(skelAni) : [skelAni];

    /// <summary>The monster comes, and the fight begins when it is there.</summary>
    public void MonsterMove(float _moveSpeed)
    {
        Play(skelAni, "Idle", timeScale: 1);
        PlaceAt(skelAni, MonsterEntry);
        Show(true);
        bool isBoss = battle_unit?.playerType is PlAYER_TYPE.BOSS or PlAYER_TYPE.EXPEDITION_BOSS;
        walk = Walk(skelAni, isBoss ? BossPlace : MonsterPlace, _moveSpeed, walk).OnDone(() => Events.PostNotification(EVENT_TYPE.BATTLE_ATTACK, this));
        if (isBoss) Leap(_moveSpeed);
    }

    /// <summary>The hero and his companions run on the spot while the monster comes.</summary>
    public void PlayerMove(float _moveSpeed, float _moveSpeed2)
    {
        (moveSpeed, moveSpeed2) = (_moveSpeed, _moveSpeed2);
        RunAll(moveSpeed2);
    }

    /// <summary>The hero and his companions run on into the next stage, whose fields then begin.</summary>
    public void NextStageEffect()
    {
        PlaceAt(skelAni, HeroPlace);
        RunAll(moveSpeed2);
        walk = Walk(skelAni, HeroExit, moveSpeed, walk).OnDone(() => Events.PostNotification(EVENT_TYPE.BOSS_KILL_CHANGE, this));
        for (int i = 0; i < friendWalks.Length; i++)
            if (Friend(i) is { } friend) friendWalks[i] = Walk(friend, FriendExits[i], moveSpeed, friendWalks[i]);
    }

    /// <summary>Puts everybody back in place.</summary>
    public void VectorInit()
    {
        if (battle_unit == null) return;
        StopWalks();
        foreach (FigureView figure in Company)
        {
            Host.Tweens.Kill(figure.Node);
            figure.Node.Alpha = 1;
        }
        Show(true);
        if (isPlayer) Stand(timeScale: 1);
        else PlaceAt(skelAni, MonsterEntry);
    }

    /// <summary>
    /// They fade away, and are put back in place with the next change of the land. A hero who has run out of the picture needn't: the dusk of
    /// his anima rise would clear with him.
    /// </summary>
    static void Leave(IEnumerable<FigureView> who)
    {
        foreach (FigureView figure in who) figure.Node.FadeTo(0, Leaving).RealTime();
    }

    /// <summary>The hero and his companions come running from the left.</summary>
    public void RunIn(float seconds)
    {
        if (battle_unit == null) return;
        StopWalks();
        RunAll(Approach / (MonsterEntry - MonsterPlace) / seconds); // the ground stands still: legs as fast as in the fields would whirl
        walk = Come(skelAni, HeroPlace);
        for (int i = 0; i < FriendPlaces.Length; i++)
            if (Friend(i) is { } friend) friendWalks[i] = Come(friend, FriendPlaces[i]);

        Tween Come(FigureView figure, float place)
        {
            PlaceAt(figure, place - Approach);
            return Walk(figure, place, seconds, null);
        }
    }

    /// <summary>The golems' time is over: the hero stands, the golem stays where it is.</summary>
    public void DungeonEnd()
    {
        StopWalks();
        if (isPlayer) Stand(timeScale: null);
    }

    void Stand(float? timeScale)
    {
        foreach (FigureView figure in Company) Play(figure, "Idle", timeScale, mix: 0.2f);
        PlaceAt(skelAni, HeroPlace);
        for (int i = 0; i < FriendPlaces.Length; i++)
            if (Friend(i) is { } friend) PlaceAt(friend, FriendPlaces[i]);
    }

    void StopWalks()
    {
        walk?.Kill();
        StopLeap();
        foreach (Tween? friend in friendWalks) friend?.Kill();
    }

    void RunAll(float legs)
    {
        foreach (FigureView figure in Company) Play(figure, "Run", legs, mix: 0.2f);
    }

    /// <summary>The companions watch a fight.</summary>
    void FriendsWatch()
    {
        foreach (FigureView friend in Friends)
        {
            if (friend.Current != "Idle") friend.Play("Idle", loop: true, mix: 0.2f);
            friend.TimeScale = 1;
        }
    }

    static void Play(FigureView figure, string name, float? timeScale, float mix = 0)
    {
        figure.Play(name, loop: true, mix);
        figure.TimeScale = timeScale ?? figure.TimeScale;
    }

    void Show(bool on) => skelAni.Enabled = Child("Shadow").Active = on;

    static void PlaceAt(FigureView figure, float x) => figure.Node.X = x;

    static Tween Walk(FigureView figure, float to, float seconds, Tween? before)
    {
        before?.Kill();
        return figure.Node.MoveXTo(to, seconds).Eased(Ease.Linear).RealTime();
    }
}
