namespace Game;

/// <summary>Lights that fly over a panel from what was tapped or spent to what it has made better.</summary>
/// <param name="above">How far above the panel they lie.</param>
sealed class EnhanceLights(Component panel, int above = 1)
{
    const int Least = 2, Most = 20;

    Effect? effect;

    /// <param name="count">Levels or things: the more, the more lights.</param>
    public void Play(Node from, Node to, int count)
    {
        effect ??= PrefabManager.Ins.PF_EnhanceEffect!.Make(panel.Node).Get<Effect>();
        effect.Node.WorldPosition = to.WorldPosition;
        EffectManager.SettingEnhanceEffect(effect, panel.Node.FromWorld(from.WorldPosition), above);
        effect.Burst = Math.Clamp(count, Least, Most);
        Sound.PlaySFX(SoundManager.SFX_STATE.SFX_ENHANCE_EFFECT);
        effect.Play();
    }
}
