/*
 * Lists the guild's treasures below its flag count and carries a raise from the tap to the reply.
 * A row's tap calls Ask, which lets the player confirm; Raise then sends the request. Its callback
 * redraws the list and the guild's screen, and for code 1 also plays the row's effect and
 * announces the treasure's effect as changed.
 */
namespace Game;

/// <summary>What the guild owns together. Master and vice masters raise it with the coins that all have brought in.</summary>
public sealed class GuildTreasurePopupCtr : GuildPanel, IRenewed
{
    /// <summary>What stands behind a treasure's value: two of them count places and experience, the others are percentages.</summary>
    internal static string Unit(r_guild_treasure treasure) => treasure.treasure_id is Ids.LongTable or p_account.ExpTreasure ? "" : "%";

    protected override void OnCreated()
    {
        base.OnCreated();
        OnClick("Panel/CloseButton", Close);
    }

    public void Open()
    {
        Show();
        UpdateGuildTreasurePopup();
    }

    public void Renew()
    {
        if (Data.Guild != null) UpdateGuildTreasurePopup(stays: true);
    }

    void UpdateGuildTreasurePopup(bool stays = false)
    {
        Child<Label>("Panel/Main/FlagCount/Label").SetText($"{Data.Guild!.guild_flag}");
        FillRows("Panel/Main/Scrollview", "Panel/Main/TreasureItem", Data.p_guild_treasure_list, (row, treasure) => row.Get<TreasureItemCtr>().Init(treasure, Ask), stays);
    }

    void Ask(TreasureItemCtr row, p_guild_treasure treasure)
    {
        r_guild_treasure rule = Data.r_guild_treasure_list.Single(r => r.treasure_id == treasure.treasure_id);
        // A glowth_value of 5 reads "5%", or plain "5" for the two treasures that Unit leaves
        // bare.
        string growth = $"{rule.glowth_value}{Unit(rule)}";
        PopupManager.Ins.PopupCommonYesNoTypeDestoryIsNO(Message.GetMessage("GUILD_TREASER_LEVEL_UP_POPUP_TEXT", [Message.GetMessage(rule.treasure_name), growth]),
            Message.GetMessage("GUILD_TREASER_LEVEL_UP_POPUP_TITLE"), _ => Raise(row, treasure, rule));
    }

    void Raise(TreasureItemCtr row, p_guild_treasure treasure, r_guild_treasure rule) => Requests.GuildTreasureLevelUp(treasure, Guild.ForMember(code =>
    {
        // Redrawn before the code is looked at, because a refusal brings the guild's state too.
        // The popup may have been closed during the wait, hence the test.
        if (Node.IsShown) Renew();
        Guild.UpdateGuildInfo();
        if (code != 1) return;
        if (Node.IsShown) row.EnhanceEffectPlay();
        Events.PostNotification(EVENT_TYPE.GUILD_TREASURE_UPDATE, this, rule.effect_id);
    }));
}
