namespace Game;

// How far the player has come in each land, and what waits for him there.
public sealed partial class ProfileCtr
{
    /// <summary>From here on, lands are no part of the road.</summary>
    const int LandsEnd = 320101;

    const string Chapters = "StageView/ScrollView";

    readonly List<ContinentInfoCtr> continentBtnList = [];

    static IEnumerable<r_continent> Lands => Data.r_continent_list.Where(c => c.continent_id < LandsEnd);

    void OpenChapters()
    {
        ContinentListUpdate();
        ChapterListUpdate(Data.p_stage.Cur_Stage != 0 ? Data.p_stage.Continent_Id : Lands.Min(c => c.continent_id));
    }

    void ContinentListUpdate()
    {
        continentBtnList.Clear();
        Child<Table>("StageView/Continent").Fill(Lands, (row, land) =>
        {
            ContinentInfoCtr button = row.Get<ContinentInfoCtr>();
            button.init(land, ChapterListUpdate);
            continentBtnList.Add(button);
        });
    }

    /// <summary>Shows the chapters of a land.</summary>
    public void ChapterListUpdate(int _continent_id)
    {
        foreach (ContinentInfoCtr button in continentBtnList) button.SetBtnState(_continent_id);
        Child<Sprite>("StageView/Banner").Image = $"{_continent_id}";
        Child<Table>(Chapters + "/Chapter").Fill(Data.r_stage_list.Where(r => r.continent_id == _continent_id), (row, chapter) => row.Get<ChapterInfoCtr>().init(chapter));
        Child<Scroll>(Chapters).Reset();
    }

    /// <summary>Whether the reward of a chapter waits. The tab shows it too.</summary>
    public bool CheckStageReward()
    {
        bool waits = Data.p_stage_reward_list.Count(r => r.get_reward == 1) < Data.r_stage_list.Count(r => r.chapter_id < Data.p_info.last_chapter_id);
        if (Node.IsShown) Child("Button/Stage/New").Mark(waits);
        return waits;
    }

    bool INews.NewMarkCheck() => CheckStageReward();
}
