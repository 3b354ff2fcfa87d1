/*
 * Fills the mileage gauge of each page and claims its reward. MileageInfoUpdate lights the
 * highlight once the count reaches the target, and ClickMileage takes that highlight as its
 * permission to ask the server.
 */
namespace Game;

// The thanks for many summons.
public sealed partial class GachaPopupCtr
{
    void MileageInfoUpdate()
    {
        foreach (var page in Pages) MileageInfoUpdate(page.Origin, Child(page.Page + "/Mileage"));
    }

    /// <summary>Shows how many summons the next reward still needs. A full gauge is its button.</summary>
    static void MileageInfoUpdate(int origin, Node gauge)
    {
        var steps = Data.r_mileage_list.FindAll(m => m.gacha_origin_id == origin);
        // The first step not yet taken, in the order of the table. When all are taken, the last
        // one still supplies the target, so each origin needs at least one step.
        r_mileage? next = steps.Find(m => !Data.p_mileage_reward_list.Exists(taken => taken.mileage_id == m.mileage_id));
        int target = (next ?? steps[^1]).Gacha_Count, count = Data.p_mileage_list.Find(m => m.gacha_origin_id == origin)?.Gacha_Count ?? 0;
        if (next != null) (gauge.Child<Sprite>("Box").Image, gauge.Child<Sprite>("Sprite").Image) = (ItemBoxCtr.BoxOf(next.Reward), $"{next.Reward}");
        gauge.Child<Label>("Label").Text = $"{count}/{target}";
        // The cast keeps the fraction: 150 of 300 fills half, where whole numbers would give 0.
        gauge.Child<Sprite>("ForeSprite").FillSmoothly((float)count / target);
        gauge.Child("HighlightEffect").Active = count >= target;
    }

    void ClickMileage(Node? gauge)
    {
        if (!gauge!.Child("HighlightEffect").Active) return;
        Sound.Click();
        // The page is known by the name of the gauge's parent, so the gauge must stay directly
        // below its page.
        Requests.GachaMileage(Pages.Single(page => page.Page == gauge.Parent!.Name).Origin, (code, rewards) =>
        {
            if (code != 1) return;
            MileageInfoUpdate();
            PlayerCostInfoUpdate();
            GachaInfoUpdate();
            Data.CountMission(rewards);
            Scene.uiManager!.itemGetPopUpCtr!.Open(false, rewards, ItemGetPopUpCtr.TITLE_TYPE.ITEM_GET);
        }).Frees(gauge);
    }
}
