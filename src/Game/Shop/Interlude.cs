namespace Game;

/// <summary>
/// Stands in for advertisements, which this program has none of: a companion runs through the land, and the player has earned what he
/// was promised.
/// </summary>
public sealed class Interlude : IRewardedAds
{
    const double Length = 4;
    const float Wing = 760;

    public bool IsLoaded => true;

    public void Load(Action<string> failed) { }

    public void Show(Action earned)
    {
        Node stage = Host.Current.Service<Layouts>().Make("PF_Interlude", Scene.popup_top);
        Scene.PushBack(GoOn);
        foreach (SceneryView view in stage.All<SceneryView>()) view.Land = BattleSceneManager.Ins.battleBackGroundCtr.Land;
        var actor = stage.Child<FigureView>("Stage/Actor");
        int[] cast = [.. Data.p_unit_list.Keys];
        string who = cast.Length == 0 ? "" : $"{cast[Host.Current.Random.Next(cast.Length)]}";
        actor.Show(LoadAssetBundle.GetSkeletonData("Unit", who), "Char_1", 0.4f);
        actor.Play("Run", loop: true);
        actor.Node.X = -Wing;
        actor.Node.MoveXTo(Wing, Length).Eased(Ease.Linear).RealTime().OnDone(() =>
        {
            Scene.BackButtonList.Remove(GoOn);
            earned();
            // The reward is asked for in the next step.
            Host.Current.OnMainThread(() => Requests.AfterWaiting(() =>
            {
                stage.Destroy();
                Entrance.MakeWay();
            }));
        });
    }

    // Nobody closes it, nor what lies under it.
    void GoOn(Node? clicked) { }
}
