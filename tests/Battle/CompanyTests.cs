namespace Tests;

/// <summary>Who walks beside the hero and speaks, and the land they walk through.</summary>
public sealed class CompanyTests : Ring
{
    static BattleSceneManager Fight => BattleSceneManager.Ins;

    /// <summary>Companions with their link, whom each of the two events lets speak, and the portrait that is shown.</summary>
    [Theory]
    [InlineData("", null, null)]
    [InlineData("111001", "111001_B", "111001_B")]
    [InlineData("111001 111002L", "111001_B", "111002_B_L")]
    public void The_companions_speak_in_turn_and_a_single_one_for_both(string party, string? first, string? second)
    {
        foreach (string member in party.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            int id = int.Parse(member.TrimEnd('L'), System.Globalization.CultureInfo.InvariantCulture);
            Data.p_unit_list[id] = new p_unit(Row.Blank) { unit_id = id, is_join = 1, link = member.EndsWith('L') ? 1 : 0 };
        }
        Fight.SetFollowers();
        Node bubble = Fight.Child("Unit/SpeakPanel");
        foreach ((EVENT_TYPE type, string? portrait) in new[] { (EVENT_TYPE.PLAY_FRIEND_SOUND_1, first), (EVENT_TYPE.PLAY_FRIEND_SOUND_2, second) })
        {
            Post(type);
            Assert.Equal(portrait != null, bubble.Active);
            if (portrait != null) Assert.Equal(portrait, bubble.Child<Sprite>("Box/IconBg/Icon").Image);
            Run(1);
        }
        Run(1.5); // the second one speaks as long as the first
        Assert.Equal(second != null, bubble.Active);
        Run(0.6);
        Assert.False(bubble.Active);
    }

    [Fact]
    public void Whoever_could_not_speak_is_asked_again_later()
    {
        var heard = Heard(EVENT_TYPE.PLAY_FRIEND_SOUND_1, EVENT_TYPE.PLAY_FRIEND_SOUND_2);
        _ = Scene.BackButtonList;
        Run(30); // nobody is there
        Assert.InRange(heard.Count, 3, 6);
        heard.Clear();
        for (int i = 0; i < 6; i++)
        {
            Scene.PushBack(Close);
            Run(1);
            Close(null);
            Run(4); // the shortest silence is longer
        }
        Assert.Empty(heard);

        static void Close(Node? clicked) => Scene.BackButtonList.Remove(Close);
    }

    /// <summary>Who has changed his gender may own what he wears in the other cut alone.</summary>
    [Fact]
    public void A_costume_is_cut_for_its_hero()
    {
        Data.Load(Row.Parse(PlayTest.World.Document));
        r_costume[] cuts = [.. Data.r_costume_list.Where(c => c.origin_id != Ids.BaseCostume).GroupBy(c => c.origin_id).First().OrderBy(c => c.gender)];
        Data.p_arena_costume_list.Add(new p_costume(Row.Blank) { player_uid = 9, costume_id = cuts[0].costume_id, wear = 1 });
        foreach (int gender in (int[])[0, 1])
            Assert.Same(LoadAssetBundle.GetSkeletonData("Costume", $"{cuts[gender].costume_id}")!.Figure,
                ArenaUnitCtr.Costume(new p_account_arena(Row.Blank) { player_uid = 9, gender = gender }).Figure);
    }

    /// <summary>The dusk of an anima rise hangs on the hero. A companion may go while all have left, and come back later.</summary>
    [Fact]
    public void Who_runs_on_keeps_his_dusk_and_who_comes_back_is_seen()
    {
        foreach (int id in (int[])[111001, 111002]) Data.p_unit_list[id] = new p_unit(Row.Blank) { unit_id = id, is_join = 1 };
        Fight.SetFollowers();
        Node second = Fight.Child("Unit/Friend_1");
        hero.PlayerMove(0.5f, 1);
        Post(EVENT_TYPE.NEXT_STAGE, 310101);
        Run(0.9);
        Assert.Equal((1, 0), (hero.Node.Alpha, second.Alpha));
        Data.p_unit_list[111002].is_join = 0;
        Fight.SetFollowers();
        hero.VectorInit();
        Data.p_unit_list[111002].is_join = 1;
        Fight.SetFollowers();
        Assert.Equal((true, 1), (second.Active, second.Alpha));
    }

    [Fact]
    public void The_ground_passes_by_with_every_field_and_stands_still_at_a_join()
    {
        Node ground = Fight.battleBackGroundCtr.GetBgTrn();
        float start = ground.X;
        hero.PlayerMove(0.5f, 1);
        Fight.battleBackGroundCtr.MapMove(0.5f);
        Run(1);
        Assert.Equal(start - 1024, ground.X, 0.01f);
        Post(EVENT_TYPE.NEXT_STAGE, 310101); // as long as the last field
        Run(0.25);
        Post(EVENT_TYPE.GOLEMDUNGEON_JOIN, new r_dungeon(Row.Blank), 5, 0f, 1);
        Run(1);
        Assert.Equal(start - 1536, ground.X, 40f);
        for (int i = 0; i < 300; i++)
        {
            Fight.battleBackGroundCtr.MapMove(0.1f);
            Run(0.15);
        }
        Assert.InRange(ground.X, -240_000, 0); // it never leaves the numbers in which a step is exact
    }
}
