using System.Numerics;

namespace Game;

/// <summary>Lets the picture of its node travel within the node, once or without an end, each time that it is shown. Layouts fill the fields.</summary>
public sealed class TextureUVTween : Component
{
    /// <summary>Where in the picture it begins and ends, in widths and heights of the picture.</summary>
    public float startX, startY, endX, endY;

    /// <summary>Seconds of one run.</summary>
    public float loopTime = 1;

    public Ease easeType = Ease.Linear;

    /// <summary>It runs on unscaled time.</summary>
    public bool ignorTimeScale;

    public bool isLoop;
    public Loop loopType;

    Tween? mainTween;

    protected override void OnShown() => PlayTween();

    protected override void OnHidden() => mainTween?.Kill();

    public void PlayTween()
    {
        var mainTexture = Node.Get<Sprite>();
        Vector2 from = new(startX, startY), way = new Vector2(endX, endY) - from;
        mainTexture.Offset = from;
        mainTween?.Kill();
        mainTween = Host.Tweens.Run(this, loopTime, part => mainTexture.Offset = from + way * part).Eased(easeType).Loops(isLoop ? -1 : 1, loopType);
        if (ignorTimeScale) mainTween.RealTime();
    }

    /// <summary>Goes on from where it is now, by this way.</summary>
    public void ChangeTween(Vector2 endXY, float loopTime)
    {
        Vector2 now = Node.Get<Sprite>().Offset;
        ChangeTween(now, now + endXY, loopTime);
    }

    public void ChangeTween(Vector2 startXY, Vector2 endXY, float loopTime)
    {
        (startX, startY, endX, endY, this.loopTime) = (startXY.X, startXY.Y, endXY.X, endXY.Y, loopTime);
        PlayTween();
    }
}
