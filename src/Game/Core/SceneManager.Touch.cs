using System.Numerics;

namespace Game;

// A short effect wherever the player touches the screen.
public sealed partial class SceneManager
{
    readonly List<Node> touchObjPool = [];

    void CreateTouchEffect(Vector2 at)
    {
        Node effect = GetTouchObj();
        effect.WorldPosition = at;
        effect.Active = true;
    }

    Node GetTouchObj()
    {
        foreach (Node effect in touchObjPool)
            if (!effect.Active) return effect;
        Node made = PrefabManager.Ins.PF_TouchEffect!.Make(Node);
        made.Active = false;
        made.Add<TouchEffectCtr>();
        touchObjPool.Add(made);
        return made;
    }
}

/// <summary>Hides its node a second after it was shown.</summary>
public sealed class TouchEffectCtr : Component
{
    protected override void OnShown() => Moves.After(this, 1, () => Node.Active = false).RealTime();
}
