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

    /// <summary>Whether the reward of a chapter waits. The tab and the chapter's land show it too.</summary>
    public bool CheckStageReward()
    {
        bool waits = Data.r_stage_list.Exists(ChapterInfoCtr.HasReward);
        if (!Node.IsShown) return waits;
        Child("Button/Stage/New").Mark(waits);
        continentBtnList.ForEach(land => land.CheckReward());
        return waits;
    }

    bool INews.NewMarkCheck() => CheckStageReward();
}
