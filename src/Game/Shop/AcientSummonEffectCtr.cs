/*
 * Plays the arrival of summoned pieces. Play hides what an earlier run left visible, drops the
 * chest, and gives each result a delayed Leap of its own. The leaps run beside the coroutine,
 * which only waits a fixed time for them before it ends.
 */
using System.Collections;
using System.Numerics;

namespace Game;

/// <summary>Pieces of the old theatre arrive: a chest falls onto the stage, and they leap out of it.</summary>
public sealed class AcientSummonEffectCtr : Component, IArrival
{
    const float High = 500;

    static readonly Wait Falls = Wait.Seconds(0.3), Opens = Wait.Seconds(2.9);

    public double Opening => 0.3;

    public double Last => 1;

    public IEnumerator Play()
    {
        Node chest = Child("Box");
        var pieces = Child("Pieces").Children;
        foreach (Node piece in pieces) piece.Active = false;
        chest.Active = false;
        Sound.PlaySFX(SoundManager.SFX_STATE.SFX_EQUIP_GACHA);
        yield return Falls;

        (chest.Position, chest.Active) = (new(0, High), true);
        chest.MoveYTo(0, 0.5).Eased(Ease.OutBounce);
        // Taking no more results than there are nodes keeps the index in range; nodes without a
        // result stay hidden.
        foreach ((int i, gacha_unit_result one) in Data.gacha_unit_result_list.TakeLast(pieces.Count).Index())
        {
            Node piece = pieces[i];
            piece.Get<Sprite>().Image = $"{one.unit_id}";
            // Pieces alternate left and right, and each pair stands 52 further out, at height 10
            // or 90 in turn: (-200, 10), (200, 10), (-252, 90), (252, 90), (-304, 10).
            Vector2 to = new((i % 2 == 0 ? -1 : 1) * (200 + i / 2 * 52), i / 2 % 2 * 80 + 10);
            float pitch = SoundManager.Pitch(i);
            Moves.After(piece, 0.8 + i * 0.12, () => Leap(piece, to, pitch));
        }
        yield return Opens;
    }

    static void Leap(Node piece, Vector2 to, float pitch)
    {
        const float high = 320, small = 0.4f;
        (piece.Position, piece.Scale, piece.Active) = (Vector2.Zero, new(small), true);
        Host.Tweens.Run(piece, 0.5, part =>
        {
            // The added parabola is 0 at both ends and peaks at 320 halfway, so the piece lands
            // exactly on its place.
            piece.Position = to * part + new Vector2(0, 4 * part * (1 - part) * high);
            piece.Scale = new(small + (1 - small) * part);
        }).Eased(Ease.Linear).OnDone(() =>
        {
            piece.Bounce();
            Sound.PlaySFX(SoundManager.SFX_STATE.SFX_ENHANCE_SUCCESS, pitch);
        });
    }
}
