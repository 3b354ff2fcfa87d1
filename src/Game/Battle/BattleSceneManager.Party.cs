namespace Game;

// The hero in his costume, the two companions who follow him, and what all fighters share.
public sealed partial class BattleSceneManager
{
    // There is little room beside the hero, and all three shall be seen.
    const float Companion = 0.62f;

    const float Margin = 8;

    UnitCtr? player;
    BattleBackGroundCtr? backGround;

    /// <summary>The hero's fighter.</summary>
    public UnitCtr unitCtr_Player => player ??= Child<UnitCtr>("Unit/Player");

    public BattleBackGroundCtr battleBackGroundCtr => backGround ??= Child<BattleBackGroundCtr>("BackGroundCanvas");

    /// <summary>The companions beside the hero, two at most.</summary>
    public List<p_unit> joinUnitList { get; } = [];

    /// <summary>Where the last damage number stood: left of the middle (-1), there (0) or right of it (1).</summary>
    public int damageEffectPos { get; set; }

    /// <summary>Where damage numbers lie.</summary>
    public Node damagePanel() => battleBackGroundCtr.damagePanel;

    /// <summary>Takes over the party and shows it beside the hero.</summary>
    public void SetFollowers()
    {
        StopSpeaking();
        joinUnitList.Clear();
        joinUnitList.AddRange(Data.p_unit_list.Values.Where(u => u.Is_Join == p_unit.InParty).Take(CompanionRule.Party));
        for (int i = 0; i < CompanionRule.Party; i++)
        {
            var friend = Child<FriendCtr>($"Unit/Friend_{i}");
            friend.Node.Active = i < joinUnitList.Count;
            if (!friend.Node.Active) continue;
            friend.Node.Alpha = unitCtr_Player.Node.Alpha; // who left while all were fading away
            SetFriend(friend.Node.Get<FigureView>(), joinUnitList[i], UnitCtr.FriendPlaces[i]);
            friend.Init(joinUnitList[i].Unit_Id);
        }
        unitCtr_Player.SetFriend();
    }

    void SetFriend(FigureView figure, p_unit unit, float place)
    {
        figure.Show(LoadAssetBundle.GetSkeletonData("Unit", $"{unit.Unit_Id}") ?? StandIn.New(), unit.Link == 1 ? "Char_2" : "Char_1", 0.4f * Companion);
        FigureView hero = unitCtr_Player.Node.Get<FigureView>();
        bool fights = hero.Current is "Attack" or "Attack_Critical" or "";
        figure.Play(fights ? "Idle" : hero.Current, fights || hero.Figure!.Looping);
        // A broad one moves in from the screen's edge.
        figure.Node.Nudge = new(Math.Max(0, Margin - Screen.Width / 2 - place - figure.Figure!.Covered.Left), 0);
    }

    /// <summary>Dresses the hero in the worn costume. True when that has cut off one of his attacks.</summary>
    bool DressPlayer()
    {
        FigureView hero = unitCtr_Player.Node.Get<FigureView>();
        (string animation, bool loop) = (hero.Current, hero.Figure?.Looping ?? true);
        hero.Show(CostumeLook.Own(), "default", 0.53f);
        hero.Play(animation is "Run" or "Level_Up" ? animation : "Idle", loop);
        unitCtr_Player.AddSkeletonEvent();
        return animation is "Attack" or "Attack_Critical";
    }
}
