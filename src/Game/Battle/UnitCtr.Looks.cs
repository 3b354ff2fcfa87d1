using System.Numerics;

namespace Game;

// What a fight looks like: numbers, sparks, the jolt of a hit, and the light of the anima rise.
public partial class UnitCtr
{
    const double Fade = 0.8;
    const float Dark = 0.63f, Jolt = 0.18f, PushedBack = 16;

    /// <summary>How white the strongest hit makes a figure. Giants fill half the picture, and hits may follow fast.</summary>
    const float Brightest = 0.75f;

    protected readonly List<DamageNumberCtr> damageNumberCtrList = [];
    protected Node trnDmage = null!, goTxtDamage = null!;
    protected Effect deadEffect = null!;
    protected Effect? animariseEffect;

    readonly Node[] animariseSubEffect = new Node[2];
    Node blackBg = null!;
    Node? goAttackEffect;
    Effect[] attackEffects = [];

    Action<float>? applyJolt;
    Tween? jolt;
    float joltStrength;

    void ShowDamage(BigInteger damage, int kind)
    {
        DamageNumberCtr? idle = null;
        foreach (DamageNumberCtr number in damageNumberCtrList)
            if (number.isPlay) number.UpMove();
            else idle ??= number;
        if (idle == null) damageNumberCtrList.Add(idle = goTxtDamage.Copy(trnDmage).Get<DamageNumberCtr>());
        idle.Init(Num.MarkNum(damage), kind, trnDmage);
    }

    // A hit lets the figure shine and pushes it back a little; a strong one does twice that.
    void Shake(int kind)
    {
        jolt?.Kill();
        (joltStrength, jolt) = (kind == 0 ? 0.5f : 1, Host.Tweens.Run(this, Jolt, applyJolt ??= ApplyJolt).RealTime());
    }

    void ApplyJolt(float part)
    {
        float left = joltStrength * (1 - part);
        skelAni.Flash = Brightest * left;
        Node.Nudge = new((Node.X > 0 ? PushedBack : -PushedBack) * 2 * left, 0);
    }

    /// <summary>Makes the fighter's effects, once.</summary>
    public void AttackEffectSet()
    {
        if (goAttackEffect != null) return;
        animariseEffect = Child<Effect>("Anima_rize");
        blackBg = Child("Anima_rize/Background/black");
        for (int i = 0; i < animariseSubEffect.Length; i++) animariseSubEffect[i] = animariseEffect.Node.Children[2 + i];
        animariseEffect.Node.Active = false;

        goAttackEffect = PrefabManager.Ins.PF_AttackEffect!.Make(Node);
        if (battle_unit!.playerType == PlAYER_TYPE.DEFFENDER) goAttackEffect.Scale = new(-1, 1);
        attackEffects = [.. goAttackEffect.All<Effect>()];
    }

    /// <summary>The sparks keep pace with the attack.</summary>
    public void AttackEffectSpeed(float attackSpeed)
    {
        foreach (Effect effect in attackEffects) effect.TimeScale = attackSpeed;
    }

    // The children are those of a normal hit, a critical one and a full blow; their sparks fly when the attack strikes.
    void PlayAttackEffect(int kind, string attack) =>
        goAttackEffect?.Children[kind].Get<Effect>().Play(after: skelAni.Data?.TimeOf(attack, "Attack") ?? 0);

    /// <summary>Begins or ends the look of the anima rise: a dark land, and light on the hero and his companions.</summary>
    public void AnimaRiseEffect(bool onOff)
    {
        Node effect = animariseEffect!.Node;
        Host.Tweens.Kill(blackBg);
        if (!onOff)
        {
            animariseEffect.Stop();
            blackBg.FadeTo(0, Fade).RealTime().OnDone(() => effect.Active = false);
            return;
        }
        Sound.PlaySFX(SoundManager.SFX_STATE.SFX_USE_SKILL);
        blackBg.Alpha = 0;
        effect.Active = true;
        blackBg.FadeTo(Dark, Fade).RealTime();
        for (int i = 0; i < animariseSubEffect.Length; i++)
        {
            Node light = animariseSubEffect[i];
            light.Active = i < Math.Max(1, p_unit_list.Count) && Friend(i) != null;
            if (light.Active) light.WorldPosition = Friend(i)!.Node.WorldPosition;
        }
    }
}
