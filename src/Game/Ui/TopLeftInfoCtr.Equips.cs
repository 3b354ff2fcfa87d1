/*
 * Runs the waits of three abilities that the player has through equipment. EquipCheck, reached
 * through AddAttackSkillTimeUpdate, starts a routine for each owned piece whose routine field is
 * still null. The routines of the gift and of the fist post one event and end; OnEvent starts them
 * again on GET_GIFT_AUTO and TAVIN_DPS_ATTACK. That of the notebook loops by itself. Boss fights
 * hide the tiles, but nothing here stops the routines.
 */
using System.Collections;

namespace Game;

// Three pieces of equipment act by themselves, each after its own wait.
public sealed partial class TopLeftInfoCtr
{
    sealed class Ability(Node tile)
    {
        public readonly Node Tile = tile;
        public readonly Sprite Ring = tile.Child<Sprite>("Sprite");
        public readonly Label Label = tile.Child<Label>("Label");

        public void Show(int left, int all)
        {
            // The ring empties with the time: 30 left of 120 gives 0.25. The check avoids dividing
            // by a wait of zero.
            Ring.Fill = all > 0 ? (float)left / all : 0;
            Label.ShowMinutes(left);
        }
    }

    Ability giftGetAuto = null!, bossKillGet20 = null!;
    Routine? cGiftGetAuto, cBossKillGet20, cTavinDps;

    /// <summary>How far the gifts' counter moves up, away from the companions' heads, while no ability stands above it.</summary>
    const float Raised = 82;

    /// <summary>
    /// The counter's Y from the layout, read once before ShowEquips first moves it, so that Raised
    /// is never added twice.
    /// </summary>
    float giftsAt;

    void FindEquips()
    {
        giftsAt = Child("AirGia").Y;
        giftGetAuto = new(Child("Skill/GiftGetAuto"));
        bossKillGet20 = new(Child("Skill/BossKillGet20"));
    }

    static p_equip? Owned(int equip) => Data.p_equip_list.Find(e => e.equip_id == equip);

    /// <summary>
    /// Throws when the table has no such row, whereas Owned gives null for a piece that the player
    /// lacks.
    /// </summary>
    static r_equip Row(int equip) => Data.r_equip_list.First(e => e.equip_id == equip);

    /// <summary>Begins what the player has come to own. The first gift is collected without a wait.</summary>
    void EquipCheck()
    {
        ShowEquips();
        if (cGiftGetAuto == null && Owned(Ids.GiftNet) != null) StartGiftAuto(isCool: false);
        if (cBossKillGet20 == null && Owned(Ids.NotebookOfTwenty) != null) cBossKillGet20 = Run(BossKillGet20());
        if (cTavinDps == null && Owned(Ids.FistOfPatience) != null) StartTavinDps();
    }

    void ShowEquips()
    {
        giftGetAuto.Tile.Active = !isBoss && Owned(Ids.GiftNet) != null;
        bossKillGet20.Tile.Active = !isBoss && Owned(Ids.NotebookOfTwenty) != null;
        Child("AirGia").Y = giftsAt + (giftGetAuto.Tile.Active || bossKillGet20.Tile.Active ? 0 : Raised);
    }

    void StartGiftAuto(bool isCool)
    {
        cGiftGetAuto?.Stop();
        // Below zero the loop in GiftGetAuto is skipped, so the gift is announced without a wait.
        int wait = -1;
        if (isCool && Owned(Ids.GiftNet) is { } equip)
        {
            r_equip row = Row(Ids.GiftNet);
            // Each level shortens the wait: 60 seconds with a growth of 2 at level 5 leave 50.
            // Fractions are cut off.
            wait = (int)(row.cool_time[0] - row.cool_time_glowth[0] * equip.equip_effect_level[0]);
        }
        cGiftGetAuto = Run(GiftGetAuto(wait));
    }

    IEnumerator GiftGetAuto(int seconds)
    {
        // Zero is shown for a second too, so a wait of 3 takes four steps: 3, 2, 1, 0.
        for (int left = seconds; left >= 0; left--)
        {
            giftGetAuto.Show(left, seconds);
            yield return wfs;
        }
        (giftGetAuto.Ring.Fill, giftGetAuto.Label.Text) = (0, "");
        Events.PostNotification(EVENT_TYPE.GET_GIFT_AUTO_ABLE, this);
    }

    /// <summary>Pays for bosses again and again.</summary>
    IEnumerator BossKillGet20()
    {
        // Never below zero, so that each round yields at least once; otherwise the endless loop
        // would hold up the game.
        int seconds = Math.Max(0, Row(Ids.NotebookOfTwenty).cool_time[0]);
        while (true)
        {
            for (int left = seconds; left >= 0; left--)
            {
                bossKillGet20.Show(left, seconds);
                yield return wfs;
            }
            Events.PostNotification(EVENT_TYPE.BOSS_20KILL_GET, this);
        }
    }

    void StartTavinDps()
    {
        cTavinDps?.Stop();
        cTavinDps = Run(TavinDps());
    }

    IEnumerator TavinDps()
    {
        yield return Wait.Seconds(Row(Ids.FistOfPatience).cool_time[0]);
        Events.PostNotification(EVENT_TYPE.TAVIN_DPS_ABLE, this);
    }
}
