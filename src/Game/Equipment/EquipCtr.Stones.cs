/*
 * Works out how full the memory stone box is from the time at which it will be full, redraws it
 * each second, and collects what is in it. MemoryStoneGetInfoUpdate restarts Tick, whose rounds
 * first refill equipMemoryStoneGet and then draw from it. GetMemoryStone takes its amount from
 * that same object, so it collects what the last round showed. FindStones has to run before all of
 * these.
 */
using System.Collections;
using System.Numerics;
using SkiaSharp;

namespace Game;

// The box in which memory stones gather, from the day on which the player owns the notebook.
public sealed partial class EquipCtr
{
    const int ShortestWait = 60;

    /// <summary>How much higher the page stands while there is no box.</summary>
    const float BoxHeight = 123;

    static readonly SKColor GetInk = new(0, 28, 162), GetLine = new(241, 255, 255), GetInkOff = new(52, 52, 52);
    static readonly Wait Second = Wait.RealSeconds(1);

    /// <summary>What is in the box.</summary>
    sealed class EquipMemoryStoneGet
    {
        /// <summary>Seconds in which it fills, and those that are left.</summary>
        public int RewardTime, RemainSeconds;

        /// <summary>Stones in it now, and in a full one.</summary>
        public BigInteger GetRewawrdAmount, MaxRewawrdAmount;

        /// <summary>
        /// With 3600 seconds to fill and 600 left this is 3000. It goes below zero when more time
        /// is left than the box takes to fill, so the amount is worked out from at least 0.
        /// </summary>
        public int Filled => RewardTime - RemainSeconds;
    }

    readonly EquipMemoryStoneGet equipMemoryStoneGet = new();

    Node box = null!;
    Sprite timeBar = null!;
    Routine? ticking;
    ServerRequest? collecting;
    float place;

    /// <summary>
    /// Notes the page's resting height before anything moves it; called later, it could take the
    /// raised height for the normal one.
    /// </summary>
    void FindStones()
    {
        (box, place) = (Child("Top/Get"), Node.Y);
        timeBar = box.Child<Sprite>("Time/ForeSprite");
        box.Child("ButtonGet").Clicked = GetMemoryStone;
    }

    /// <summary>Shows the box as it is now, and again each second.</summary>
    void MemoryStoneGetInfoUpdate()
    {
        box.Active = Owned(Ids.NotebookOfTwenty) != null;
        Node.Y = box.Active ? place : place + BoxHeight;
        // The old loop ends first, or each call would leave one more redrawing the box.
        ticking?.Stop();
        ticking = box.Active ? Run(Tick()) : null;
    }

    IEnumerator Tick()
    {
        for (; ; )
        {
            MemoryStoneGetOptionInfoUpdate();
            MemoryStoneGetInfoUIUpdate();
            yield return Second;
        }
    }

    void MemoryStoneGetOptionInfoUpdate()
    {
        EquipMemoryStoneGet stones = equipMemoryStoneGet;
        BigInteger speed = Common.OptionValueSum(OPTION.MEMORYSTONE_GET_UP_PS);
        stones.RewardTime = EquipRule.FillingTime(Common.OptionValueSum(OPTION.MEMORYSTONE_STORAGE_UP));
        stones.RemainSeconds = Math.Max(0, Data.SecondsUntil(Data.p_equip_memorystone.max_time));
        stones.MaxRewawrdAmount = EquipRule.Stones(stones.RewardTime, speed);
        stones.GetRewawrdAmount = EquipRule.Stones(Math.Max(0, stones.Filled), speed);
    }

    void MemoryStoneGetInfoUIUpdate()
    {
        EquipMemoryStoneGet stones = equipMemoryStoneGet;
        box.Child<Label>("Time/LabelTime").ShowHours(stones.RemainSeconds);
        box.Child<Label>("LabelAmount").Text = $"{Num.MarkNum(stones.GetRewawrdAmount)}/{Num.MarkNum(stones.MaxRewawrdAmount)}";
        Host.Tweens.Kill(timeBar.Node);
        // Aims one second ahead because the movement takes a second, so the bar arrives as the
        // next round starts: at 1799 of 3600 seconds it runs to 0.5.
        timeBar.FillTo(Math.Clamp((stones.Filled + 1f) / stones.RewardTime, 0, 1), 1).Eased(Ease.Linear).RealTime();

        Node button = box.Child("ButtonGet");
        bool able = stones.Filled >= ShortestWait;
        button.Look(able ? "equipment_btn2" : "equipment_btn2_b", able ? GetInk : GetInkOff, able ? GetLine : SKColors.White);
        // This runs each second, so without the check on the request it would switch the button on
        // again while the answer is still awaited.
        button.Touchable = able && collecting is not { IsRunning: true };
    }

    void GetMemoryStone(Node? button)
    {
        BigInteger stones = equipMemoryStoneGet.GetRewawrdAmount;
        if (stones < 1) return;
        // Passes the balance expected afterwards, not the gain: 200 held and 30 in the box make
        // 230. The local copy keeps the amount of the tap for the reward shown later, though the
        // rounds go on changing the box.
        collecting = Requests.GetMemoryStone(Data.GetMarkItemAmount(Items.MemoryStone) + stones, code =>
        {
            if (code != 1) return;
            timeBar.Fill = 0;
            if (Node.IsShown) MemoryStoneGetInfoUpdate();
            Scene.uiManager!.getRewardLineCtr?.GetObject(new reward_item(Items.MemoryStone, stones, false));
        }).Frees(button!);
    }
}
