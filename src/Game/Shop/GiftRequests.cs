namespace Game;

// What gifts and the attendance ask.
public sealed partial class DataUpdateManager
{
    /// <summary>Takes a gift out of its box.</summary>
    /// <param name="reward">What is added to the player's balance.</param>
    /// <param name="done">Gets 1 when the player has it.</param>
    public ServerRequest RewardGift(reward_item reward, int gift_id, bool isJackpot, Action<int> done) => Ask(new("api/Gift/RewardGiftEX")
    {
        Covers = !Data.IsUnsaved, // then the gift is sent until it is saved, and nobody has to wait for that
        ChangesPurse = true,
        Failed = 0,
        Unreadable = 0,
        Done = done,
        Keys = () =>
        {
            var item_amount = Data.GetMarkItemAmount(reward.Item_Id) + reward.Item_Count;
            return new()
            {
                player_uid, { reward.Item_Id, "item_id" }, item_amount, { Num.MarkNum(item_amount), "log_item_amount" }, gift_id,
                { isJackpot ? 1 : 0, "isJackpot" },
            };
        },
        Replied = reply =>
        {
            Data.p_gift = reply.Last(row => new p_gift(row)) ?? Data.p_gift;
            ItemSetting(reply);
            Data.p_buff = reply.Last(row => new p_buff(row)) ?? Data.p_buff;
            Data.SetServerTime(reply);
        },
    });

    /// <summary>Takes the special gift. The next one is on its way then.</summary>
    /// <param name="reward">What is added to the player's balance.</param>
    /// <param name="is_ads">1 when it is given twice.</param>
    /// <param name="done">Gets 1 when the player has it.</param>
    public ServerRequest SpecialRewardGift(reward_item reward, int gift_id, int is_ads, Action<int> done) => Ask(new("api/Gift/SpecialRewardGiftEX")
    {
        Failed = 0,
        Unreadable = 0,
        Done = done,
        Keys = () =>
        {
            var item_amount = Data.GetMarkItemAmount(reward.Item_Id) + reward.Item_Count;
            return new() { player_uid, gift_id, { reward.Item_Id, "item_id" }, item_amount, { Num.MarkNum(item_amount), "log_item_amount" }, { $"{is_ads}", "is_ads" } };
        },
        Accepted = reply =>
        {
            Data.p_special_gift = reply.Last(row => new p_special_gift(row)) ?? Data.p_special_gift;
            ItemSetting(reply);
            Data.SetServerTime(reply);
        },
    });

    /// <summary>The player has seen the new day of attendance.</summary>
    /// <param name="done">Gets 1 when the server knows, else 0.</param>
    public ServerRequest ConfirmAttendance(Action<int>? done = null) =>
        Request("api/User/ConfirmAttendanceEX", failed: 0, code => done?.Invoke(code == 0 ? 0 : 1), keys: new() { player_uid });
}
