using System.Numerics;
using SkiaSharp;

namespace Game;

/// <summary>The number that pops up over a fighter with each hit. Numbers are kept for the next hits.</summary>
public sealed class DamageNumberCtr : Component
{
    const float Above = 250, Step = 10, Rise = 200;
    const int Front = 30;

    /// <summary>Where the menu begins, from the screen's middle.</summary>
    const float Menu = 300;

    /// <summary>Upper, lower and outline colour of a normal hit, a critical one and a full blow.</summary>
    static readonly (SKColor Upper, SKColor Lower, SKColor Outline)[] Colours =
    [
        (SKColors.White, SKColors.White, SKColors.Black),
        (new(236, 247, 61), new(255, 139, 1), new(255, 42, 19)),
        (new(221, 0, 0), new(92, 0, 0), new(255, 248, 46)),
    ];

    Label txtDamage = null!;
    bool isMove;

    /// <summary>It is on the screen.</summary>
    public bool isPlay { get; private set; }

    protected override void OnAttached() => txtDamage = Node.Get<Label>();

    /// <summary>Shows a number over a fighter's middle, unless the player has switched them off.</summary>
    /// <param name="_isCritical">The hit: 0 normal, 1 critical, 2 full blow.</param>
    public void Init(string _strDamage, int _isCritical, Node over)
    {
        if (Host.Preferences.Int("SETTING_DIRECT_DAMAGE", 1) == 0) return;
        BattleSceneManager fight = BattleSceneManager.Ins;
        fight.damageEffectPos = fight.damageEffectPos >= 1 ? -1 : fight.damageEffectPos + 1;
        isPlay = isMove = true;
        txtDamage.Text = _strDamage;
        (txtDamage.Colour, txtDamage.LowerColour, txtDamage.Outline) = Colours[_isCritical];

        Host.Tweens.Kill(Node);
        if (Node.Parent != fight.damagePanel()) fight.damagePanel().Add(Node);
        Node.WorldPosition = Vector2.Transform(new(Step * fight.damageEffectPos, Above), over.World);
        (Node.Depth, Node.Alpha, Node.Scale, Node.Active) = (Front, 1, Vector2.One, true);
        (float large, float last) = _isCritical == 0 ? (1.8f, 1f) : (5f, 1.95f);
        Swell(1, large).OnDone(() => Swell(large, last));
        Node.FadeTo(0, 0.3).After(0.5).RealTime().OnDone(End);
    }

    /// <summary>It grows upwards, off the fighters' faces, and to the left where the menu is near.</summary>
    Tween Swell(float from, float to)
    {
        Vector2 half = txtDamage.PrintedSize / 2;
        float room = Node.Parent!.FromWorld(new(Menu, 0)).X - Node.X;
        return Host.Tweens.Run(Node, 0.1, part =>
        {
            float size = float.Lerp(from, to, part);
            (Node.Scale, Node.Nudge) = (new(size), new(Math.Min(0, room - half.X * size), half.Y * (size - 1)));
        }).Eased(Ease.InOutSine).RealTime();
    }

    /// <summary>Makes room for the next number, once.</summary>
    public void UpMove()
    {
        if (!isMove) return;
        isMove = false;
        Node.MoveBy(new(0, Rise), 0.4).Eased(Ease.OutCirc).RealTime();
    }

    void End()
    {
        isPlay = isMove = false;
        Node.Active = false;
    }
}
