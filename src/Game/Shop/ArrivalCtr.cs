using System.Globalization;
using System.Numerics;
using Engine;
using Model;
using SkiaSharp;

namespace Game;

/// <summary>Somebody who arrives: a light in the colour of his rank leaps out of the gate and becomes him.</summary>
public sealed class ArrivalCtr : Component
{
    const double Leap = 0.42;
    const float High = 260;

    static readonly SKColor[] Lights =
        [new(0xFFDDE3EE), new(0xFF8BE88F), new(0xFF6FB6FF), new(0xFFB98AFF), new(0xFFFFB84A), new(0xFFFF6A7C), new(0xFF6FF2E0)];

    /// <summary>The light of a rank.</summary>
    public static SKColor LightOf(r_unit unit) => Lights[unit.Rare_Type - 1];

    FigureView figure = null!;

    /// <summary>Gets ready, unseen.</summary>
    public void Init(r_unit unit, float size)
    {
        figure = Child<FigureView>("Figure");
        figure.Show(LoadAssetBundle.GetSkeletonData("Unit", unit.unit_id.ToString(CultureInfo.InvariantCulture)) ?? StandIn.New(), "Char_1", 0.4f);
        figure.Play("Idle", loop: true);
        Child<Sprite>("Light").Colour = LightOf(unit);
        Node.Scale = new(size);
        Node.Active = false;
    }

    /// <summary>Leaps from one place to another.</summary>
    /// <param name="isSecret">He keeps his light: who he is will be told later.</param>
    /// <param name="pitch">Of the sound with which he lands.</param>
    public void Go(Vector2 from, Vector2 to, bool isSecret, float pitch)
    {
        Node light = Child("Light"), shadow = Child("Shadow");
        Host.Tweens.Kill(Node);
        (Node.Position, Node.Active, figure.Node.Active, shadow.Active, light.Alpha, light.Scale) = (from, true, false, false, 1, Vector2.One);
        Host.Tweens.Run(Node, Leap, part => Node.Position = Vector2.Lerp(from, to, part) + new Vector2(0, 4 * part * (1 - part) * High)).Eased(Ease.Linear).OnDone(() =>
        {
            figure.Node.Active = shadow.Active = true;
            Sound.PlaySFX(SoundManager.SFX_STATE.SFX_ENHANCE_SUCCESS, pitch);
            figure.Flash = 1;
            figure.Node.Scale = new(1.25f, 0.7f);
            figure.Node.ScaleTo(Vector2.One, 0.25).Eased(Ease.OutBack);
            figure.Node.Alpha = isSecret ? 0.6f : 1;
            if (isSecret) return;
            Host.Tweens.Run(Node, 0.3, part => figure.Flash = 1 - part);
            light.FadeTo(0.35f, 0.3);
        });
    }
}
