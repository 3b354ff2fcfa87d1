using System.Collections;

namespace Engine;

public sealed partial class Layouts
{
    /// <summary>Ends the running scene and shows another one, made now.</summary>
    public void ShowScene(string name)
    {
        Builder builder = BeginScene(name);
        builder.Build(int.MaxValue);
        Host.Current.Stage.Show(builder.Link(), name);
    }

    /// <summary>Makes another scene while the running one goes on, and shows it when it is complete and allowed.</summary>
    public SceneLoad LoadScene(string name, bool allowed = false)
    {
        var load = new SceneLoad(name, BeginScene(name)) { IsAllowed = allowed };
        Host.Current.Routines.Start(load.Run());
        return load;
    }

    Builder BeginScene(string name)
    {
        Host host = Host.Current;
        host.Screen.Fit();
        Blueprint scene = files.Count == 0 ? new Blueprint(this, new Markup("Scene", name), name) : Find(name);
        return new Builder(scene, new Node("Screen") { Size = host.Screen.Size });
    }
}

/// <summary>A scene that is made in the background. It is dropped when another scene begins before it is shown.</summary>
public sealed class SceneLoad
{
    /// <summary>Nodes made in a step; some hundred cost about a millisecond.</summary>
    const int Slice = 120;

    readonly Builder builder;
    readonly Node? running = Host.Current.Stage.Scene;

    internal SceneLoad(string name, Builder builder) => (Name, this.builder) = (name, builder);

    public string Name { get; }

    /// <summary>Complete: it is shown as soon as it is allowed.</summary>
    public bool IsReady { get; private set; }

    public bool IsAllowed { get; set; }

    internal IEnumerator Run()
    {
        Stage stage = Host.Current.Stage;
        while (!IsReady || !IsAllowed)
        {
            if (!IsReady) IsReady = builder.Build(Slice);
            yield return null;
            if (stage.Scene == running) continue;
            builder.Drop();
            yield break;
        }
        stage.Show(builder.Link(), Name);
    }
}
