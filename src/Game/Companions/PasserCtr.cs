using Engine;

namespace Game;

/// <summary>A companion who only stands in a little scene. His node is named by his id.</summary>
public sealed class PasserCtr : Component
{
    protected override void OnCreated()
    {
        var figure = Node.Get<FigureView>();
        figure.Show(LoadAssetBundle.GetSkeletonData("Unit", Node.Name), "Char_1", 1);
        figure.Play("Idle", loop: true);
    }
}
