using System.Globalization;

namespace Game;

/// <summary>The ranking: who has come furthest, and where the player stands.</summary>
public sealed class RankingCtr : ScreenPopup, IScreen
{
    const string Grid = "Popup/ScrollView/Grid";

    /// <summary>Rows that can be seen at once; the others follow, a few each step.</summary>
    const int AtOnce = 9;

    protected override void OnCreated()
    {
        OnClick("BlackBG", Close);
        OnClick("CloseButton", Close);
        OnClick("Popup/Button/Stage", Tap);
        OnClick("Popup/Button/Guild", Tap);
    }

    public void Open()
    {
        Data.RefreshPlayerData(); // what was done since the last upload counts too
        Action open = Scene.Later(() =>
        {
            Show();
            Tap(null);
        });
        Requests.LoadStageRanking(_ => open());
    }

    // Guilds have no ranking: their tab is only heard.
    void Tap(Node? tab)
    {
        if (tab != null) Sound.Click();
        if (tab?.Name == "Guild") return;
        Run(SetTotalRank());
        SetMyRank();
    }

    System.Collections.IEnumerator SetTotalRank()
    {
        Table grid = Child<Table>(Grid);
        foreach (Node row in grid.Node.Children) row.Active = false;
        Child<Scroll>("Popup/ScrollView").Reset();
        foreach ((int i, p_stage_ranking entry) in Data.p_stage_ranking_list.Index())
        {
            Node row = grid.Row(i);
            row.Get<StageRankingItemCtr>().Init(entry);
            row.Active = true;
            if (i < AtOnce) continue;
            grid.LayOut();
            yield return null;
        }
        grid.LayOut();
    }

    void SetMyRank()
    {
        p_stage_my_rank own = Data.p_stage_my_rank!;
        float part = (float)own.My_Ranking_Count / own.Total_Ranking_Count * 100;
        string percent = own.My_Ranking_Count == 0 || own.Total_Ranking_Count == 0 ? "-" : part.ToString("G7", CultureInfo.InvariantCulture);
        Child<Label>("Popup/MyRank/Rate").Text = Message.GetMessage("ARENA_RANKING_RATE", [percent]);
        Child<StageRankingItemCtr>("Popup/MyRank/Item").Init(own);
    }
}
