namespace Game;

/// <summary>Stars that gather on something that has just become better.</summary>
sealed class EnhanceStars
{
    Effect? effect;

    public void Play(Node at, float scale = 1)
    {
        if (effect == null)
        {
            effect = PrefabManager.Ins.PF_EnhanceEffect2!.Make(at.Parent!).Get<Effect>();
            (effect.Node.Position, effect.Node.Scale) = (at.Position, new(scale));
            EffectManager.EffectLayerSettingInPanel(effect.Node, 1);
        }
        effect.Play();
    }
}
