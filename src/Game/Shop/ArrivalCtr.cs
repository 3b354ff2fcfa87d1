using System.Numerics;
using SkiaSharp;

namespace Game;

/// <summary>
/// Somebody who arrives: a light in the colour of his rank leaps out of the gate and becomes him. One who will be introduced keeps his
/// light until then.
/// </summary>
public sealed class ArrivalCtr : Component
{
    const double Leap = 0.42;
    const float High = 260, Front = 1.4f, Behind = 0.7f;

    static readonly SKColor[] Lights =
        [new(0xFFDDE3EE), new(0xFF8BE88F), new(0xFF6FB6FF), new(0xFFB98AFF), new(0xFFFFB84A), new(0xFFFF6A7C), new(0xFF6FF2E0)];

    FigureView figure = null!;
    bool isSecret, isBest;

    /// <summary>Who it is.</summary>
    public r_unit Unit { get; private set; } = null!;

    /// <summary>The light of a rank.</summary>
    public static SKColor LightOf(r_unit unit) => Lights[unit.Rare_Type - 1];

    /// <summary>Gets ready, unseen.</summary>
    /// <param name="isBest">He stands in front of the others and speaks.</param>
    public void Init(gacha_unit_result came, bool isBest)
    {
        this.isBest = isBest;
        Unit = Data.r_unit_list.Single(u => u.unit_id == came.unit_id);
        isSecret = came.isNew && GachaUnitGetDetailPopUpCtr.Introduces(Unit);
        figure = Child<FigureView>("Figure");
        figure.Show(LoadAssetBundle.GetSkeletonData("Unit", $"{Unit.unit_id}") ?? StandIn.New(), "Char_1", 0.4f);
        figure.Play("Idle", loop: true);
        Child<Sprite>("Light").Colour = LightOf(Unit);
        Node.Scale = new(isBest ? Front : Behind);
        Node.Active = false;
    }

    /// <summary>Leaps from one place to another.</summary>
    /// <param name="pitch">Of the sound with which he lands.</param>
    public void Go(Vector2 from, Vector2 to, float pitch)
    {
        Node light = Child("Light");
        Host.Tweens.Kill(Node);
        Host.Tweens.Kill(light);
        (Node.Position, Node.Active, figure.Node.Active, Child("Shadow").Active, light.Alpha) = (from, true, false, false, 1);
        Host.Tweens.Run(Node, Leap, part => Node.Position = Vector2.Lerp(from, to, part) + new Vector2(0, 4 * part * (1 - part) * High))
            .Eased(Ease.Linear).OnDone(() => Land(light, pitch));
    }

    void Land(Node light, float pitch)
    {
        Sound.PlaySFX(SoundManager.SFX_STATE.SFX_ENHANCE_SUCCESS, pitch);
        figure.Node.Active = Child("Shadow").Active = true;
        (figure.Flash, figure.Node.Alpha, figure.Node.Scale) = (1, isSecret ? 0.6f : 1, new(1.25f, 0.7f));
        figure.Node.ScaleTo(Vector2.One, 0.25).Eased(Ease.OutBack);
        if (isSecret) return;
        if (isBest) GachaUnitGetDetailPopUpCtr.SayFirstWords(Unit);
        Host.Tweens.Run(Node, 0.3, part => figure.Flash = 1 - part);
        light.FadeTo(0.35f, 0.3);
    }
}
