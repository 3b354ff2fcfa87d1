/*
 * Shows one tile in the choice of equipment. A tap posts EQUIP_SELECT instead of marking the tile
 * directly; each tile hears it and compares the piece with its own, so the old mark goes as the
 * new one appears. EQUIP_BUY only recolours.
 */
using SkiaSharp;

namespace Game;

/// <summary>A piece of equipment to choose. It is grey while the player lacks it.</summary>
public sealed class EquipInfoCtr : Component
{
    r_equip r_equip = null!;

    public void init(r_equip piece, r_equip chosen)
    {
        r_equip = piece;
        Child<Sprite>("Sprite").Image = $"{piece.equip_id}";
        Select(chosen);
        GetInfoUpdate();
        Node.Clicked = Click;
        Events.AddListener(OnEvent, EVENT_TYPE.EQUIP_SELECT, EVENT_TYPE.EQUIP_BUY);
    }

    void Click(Node? icon)
    {
        Sound.Click();
        Events.PostNotification(EVENT_TYPE.EQUIP_SELECT, this, r_equip);
    }

    void OnEvent(EVENT_TYPE type, Component? sender, object?[] values)
    {
        // The other event listened to is EQUIP_SELECT, whose first value must be an r_equip.
        if (type == EVENT_TYPE.EQUIP_BUY) GetInfoUpdate();
        else Select((r_equip)values[0]!);
    }

    void Select(r_equip piece) => Child("SpriteSelect").Active = piece.equip_id == r_equip.equip_id;

    void GetInfoUpdate() =>
        Node.Get<Sprite>().Colour = Child<Sprite>("Sprite").Colour = EquipCtr.Owned(r_equip.equip_id) != null ? SKColors.White : SKColors.Gray;
}
