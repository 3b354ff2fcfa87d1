using System.Numerics;

namespace Game;

/// <summary>Aims the lights of an improvement, and lets effects lie above the panel that they belong to.</summary>
public static class EffectManager
{
    /// <summary>Distances a second at which the lights arrive at the end of their life.</summary>
    const float Haste = 8 / 3f;

    /// <summary>Lets the lights fly to the effect from where the player has tapped.</summary>
    /// <param name="startPos">As the effect's parent sees it.</param>
    /// <param name="upOrder">How far above its panel the effect lies.</param>
    public static void SettingEnhanceEffect(Effect enhanceEffect, Vector2 startPos, int upOrder)
    {
        Vector2 way = startPos - enhanceEffect.Node.Position;
        float distance = way.Length();
        enhanceEffect.Shape = new(distance);
        enhanceEffect.Radial = -distance * Haste;
        enhanceEffect.ShapeAngle = MathF.Atan2(way.Y, way.X) * 180 / MathF.PI;
        EffectLayerSettingInPanel(enhanceEffect.Node, upOrder);
    }

    /// <summary>Lets all effects here and below lie so far above the panel that holds the node.</summary>
    public static void EffectLayerSettingInPanel(Node go, int up)
    {
        Panel own = go.TryGet<Panel>() ?? go.Add<Panel>();
        own.SortingOrder = Panel.OrderOf(go.Parent) + up;
    }
}
