using Engine;

namespace Game;

/// <summary>Lights that fly over a panel from what was spent or tapped to what it has made better.</summary>
sealed class EnhanceLights(Component panel)
{
    Effect? effect;

    /// <param name="count">None leaves it at the usual number.</param>
    public void Play(Node from, Node to, int? count = null)
    {
        effect ??= PrefabManager.Ins.PF_EnhanceEffect!.Make(panel.Node).Get<Effect>();
        effect.Node.WorldPosition = to.WorldPosition;
        EffectManager.SettingEnhanceEffect(effect, panel.Node.FromWorld(from.WorldPosition), 1);
        if (count is int burst) effect.Burst = burst;
        Sound.PlaySFX(SoundManager.SFX_STATE.SFX_ENHANCE_EFFECT);
        effect.Play();
    }
}
