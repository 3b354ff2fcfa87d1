namespace Game;

/// <summary>Somebody who only stands in a little scene. A companion's node is named by his id; any other is the hero, in what he wears.</summary>
public sealed class PasserCtr : Component
{
    protected override void OnShown()
    {
        var figure = Node.Get<FigureView>();
        if (LoadAssetBundle.GetSkeletonData("Unit", Node.Name) is { } companion) figure.Show(companion, "Char_1", 1);
        else figure.Show(CostumeLook.Own(), "default", 1);
        figure.Play("Idle", loop: true);
    }
}
