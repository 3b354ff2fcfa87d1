/*
 * Uses up the chosen number of the shown item, as summon tickets when Call finds a summon for it
 * and as boxes otherwise. Both ways work out the reward before asking the server and send along
 * the balances that will then hold. The screen changes only in the reply, and only when its code
 * is 1: resources are refreshed, the rewards shown and the popup closed.
 */
using System.Numerics;

namespace Game;

// What using does.
public sealed partial class InventoryDetailCtr
{
    void Use(Node? button)
    {
        if (Call is { } call) UseTickets(button!, call, num);
        else OpenBoxes(button!, num);
    }

    void UseTickets(Node button, r_gacha call, int count)
    {
        // Worked out before the request, because the new balance sent and the popup in the reply
        // must name the same amount.
        BigInteger stones = GachaCtr.RewardMemoryStone(call, count);
        Requests.GachaSummons(Held, count, r_item.item_id, Held - count, Data.GetMarkItemAmount(Items.MemoryStone) + stones, code =>
        {
            // Any other code leaves the popup open with nothing announced.
            if (code != 1) return;
            Events.PostNotification(EVENT_TYPE.EQUIP_RESOURCE_REFRESH, this);
            var came = Data.gacha_unit_result_list;
            Show([.. came.Select(one => new reward_item(one.unit_id, 1, one.isNew)), new(Items.MemoryStone, stones, false)], ItemGetPopUpCtr.TITLE_TYPE.UNIT_GET);
            foreach (int mission in MissionId.OfSummons(r_item.box_reward_id)) Requests.MissionCheckPlus(mission, count);
            Close(null);
            Events.PostNotification(EVENT_TYPE.GACHA_SUMMON, this, came.Select(one => one.unit_id).ToList());
        }).Frees(button);
    }

    void OpenBoxes(Node button, int count)
    {
        BigInteger found = 0;
        // Each box is rolled by itself. Next leaves out its upper bound, hence the + 1: a box of 2
        // to 4 can give 2, 3 or 4, and three boxes between 6 and 12.
        for (int i = 0; i < count; i++) found += Host.Random.Next(r_item.itembox_minvalue, r_item.itembox_maxvalue + 1);
        int reward = r_item.box_reward_id;
        Requests.UseInventoryItem(r_item.item_id, Held - count, reward, Data.GetMarkItemAmount(reward) + found, code =>
        {
            if (code != 1) return;
            Events.PostNotification(EVENT_TYPE.EQUIP_RESOURCE_REFRESH, this);
            // Only these three have an effect of their own. Any other reward gives null and goes
            // straight to the popup.
            EVENT_TYPE? gained = reward switch
            {
                Items.Elixir => EVENT_TYPE.GET_ELIXIR_EFFECT,
                Items.Dia => EVENT_TYPE.GET_DIA_EFFECT,
                Items.Gold => EVENT_TYPE.GET_GOLD_EFFECT,
                _ => null,
            };
            if (gained is { } effect) Events.PostNotification(effect, this, found);
            if (reward == Items.MemoryStone) Requests.MissionCheckPlus(MissionId.MemoryBoxes, count);
            Show([new(reward, found, false)], ItemGetPopUpCtr.TITLE_TYPE.ITEM_GET);
            Close(null);
        }).Frees(button);
    }

    static void Show(List<reward_item> rewards, ItemGetPopUpCtr.TITLE_TYPE title) => Scene.uiManager!.itemGetPopUpCtr!.Open(false, rewards, title);
}
