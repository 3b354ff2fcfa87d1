using System.Collections;
using System.Numerics;

namespace Game;

/// <summary>The living picture behind the start scene: clouds drift, lanterns rise, and the hero's company comes along.</summary>
public sealed class StartValleyCtr : Component
{
    const float Sway = 26, Way = 1150, Lowest = -330;

    /// <summary>How far they all run, and how fast: from outside the picture, each in his place beside the others.</summary>
    const float Road = 1070, RunSpeed = 420;

    protected override void OnFirstStep()
    {
        foreach (Node cloud in Child("Clouds").Children)
            cloud.MoveBy(new(70, 0), 24 + Host.Random.Next(16)).Eased(Ease.InOutSine).Loops(-1, Loop.Yoyo);
        IReadOnlyList<Node> lights = Child("Lights").Children;
        for (int i = 0; i < lights.Count; i++) Rise(lights[i], (i + 0.5f) / lights.Count);
        foreach (Node person in Child("People").Children) Run(Come(person));
    }

    static void Rise(Node light, float place)
    {
        Random random = Host.Random;
        float x = (place - 0.5f) * Screen.Width, start = random.NextSingle();
        light.Scale = new(0.5f + random.NextSingle() * 0.7f);
        Host.Tweens.Run(light, 45 + random.Next(30), part =>
        {
            float at = (part + start) % 1;
            light.Position = new(x + Sway * MathF.Sin(at * 6 * MathF.PI), Lowest + at * Way);
            light.Alpha = Math.Min(1, 9 * Math.Min(at, 1 - at));
        }).Eased(Ease.Linear).Loops(-1);
    }

    // Everybody is named by figure, and runs to the place that the layout gives as soon as the figures are there.
    static IEnumerator Come(Node person)
    {
        SkeletonData? data;
        while ((data = LoadAssetBundle.GetSkeletonData("Costume", person.Name) ?? LoadAssetBundle.GetSkeletonData("Unit", person.Name)) == null) yield return null;
        var figure = person.Add<FigureView>();
        figure.Data = data;
        figure.Play("Run", loop: true);
        Vector2 place = person.Position;
        person.X -= Road;
        person.MoveXTo(place.X, Road / RunSpeed).Eased(Ease.OutSine).OnDone(() => figure.Play("Idle", loop: true, mix: 0.2f));
    }
}
