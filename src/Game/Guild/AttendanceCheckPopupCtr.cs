/*
 * Lets a member answer the guild's roll call, for free or for dia. The normal button calls Attend
 * at once with type 1; the special one opens SpecialAttendancePopupCtr, whose confirmation calls
 * the same Attend with type 2. Rewards works out the pay for both popups and for the announcement
 * after success. Open shows the panel and leaves the drawing to Renew, which can run again
 * whenever the data has changed.
 */
namespace Game;

/// <summary>The guild's roll call. Each half is its own button.</summary>
public sealed class AttendanceCheckPopupCtr : GuildPanel, IRenewed
{
    const string Normal = "Panel/Main/Buttons/NormalAttendance", Special = "Panel/Main/Buttons/SpecialAttendance";

    protected override void OnCreated()
    {
        base.OnCreated();
        OnClick("Panel/CloseButton", Close);
        OnClick(Normal, button =>
        {
            Sound.Click();
            Attend(1, Guild, button!);
        });
        OnClick(Special, _ =>
        {
            Sound.Click();
            Guild.Panel<SpecialAttendancePopupCtr>().Open();
        });
    }

    public void Open()
    {
        Show();
        Renew();
    }

    public void Renew()
    {
        // Rewards reads the guild's level, so nothing below can be drawn without a guild.
        if (Data.Guild == null) return;
        p_guild_member me = GuildCtr.Me;
        ShowHalf(Normal, me.attendance_normal, Rewards(1));
        ShowHalf(Special, me.attendance_special, Rewards(2));
        Child<Label>(Special + "/Cost").SetText($"{Data.GuildSystem.attendance_special_cost}");
    }

    void ShowHalf(string half, bool isDone, List<reward_item> rewards)
    {
        Child(half).Touchable = !isDone;
        Child(half).Alpha = isDone ? 0.5f : 1;
        ShowRewards(Child(half + "/Rewards"), rewards);
    }

    internal static void ShowRewards(Node cells, List<reward_item> rewards)
    {
        // Zip stops at the shorter side: two rewards fill the first two cells, and further cells
        // keep what they had.
        foreach ((Node cell, reward_item reward) in cells.Children.Zip(rewards)) cell.Get<Shop_Item_Ctr>().SetData(reward.item_id, reward.item_count);
    }

    /// <summary>What the roll call pays. The guild's level adds to its coins.</summary>
    /// <param name="type">1 for the normal one, 2 for the special one.</param>
    public static List<reward_item> Rewards(int type)
    {
        b_guild_system rules = Data.GuildSystem;
        // Single throws unless the list holds exactly one entry for the guild's level.
        int bonus = Data.r_guild_level_list.Single(l => l.guild_level == Data.Guild!.guild_level).guild_coin_ratio_bonus;
        return type == 1
            ? [Reward(rules.attendance_normal_item_id_1, rules.attendance_normal_item_id_1_count, true), Reward(rules.attendance_normal_item_id_2, rules.attendance_normal_item_id_2_count, false)]
            : [Reward(rules.attendance_special_item_id_1, rules.attendance_special_item_id_1_count, true), Reward(rules.attendance_special_item_id_2, rules.attendance_special_item_id_2_count, false)];

        // Only guild coins get the bonus, in whole numbers rounded down: 150 coins at 15 percent
        // give 150 + 2250 / 100 = 172. Multiplying first matters, as 15 / 100 alone would be 0.
        reward_item Reward(int item, int count, bool first) => new(item, item == Items.GuildCoin ? count + count * bonus / 100 : count, first);
    }

    /// <summary>Answers the roll call, and then closes its popups.</summary>
    internal static void Attend(int type, GuildCtr guild, Node button)
    {
        p_guild_member me = GuildCtr.Me;
        // Worked out before the request, so the announcement matches the guild level at the tap
        // even if UpdateGuildInfo brings another.
        List<reward_item> rewards = Rewards(type);
        Requests.GuildAttendance(me.guild_uid, me.member_uid, type, guild.ForMember(code =>
        {
            // Both popups close whatever the code is, and before any message appears.
            guild.Panel<SpecialAttendancePopupCtr>().Node.Active = guild.Panel<AttendanceCheckPopupCtr>().Node.Active = false;
            guild.UpdateGuildInfo();
            if (code == 1) GuildCtr.Receive(rewards);
            else if (code == -1) PopupManager.Ins.PopupCommonMsg(Message.GetMessage("GUILD_SPECIAL_ATTENDANCE_FAULE_NOT_ENOUGH_DIA"));
            else GuildCtr.ShowNoReward();
        })).Frees(button);
    }
}

/// <summary>Asks before the roll call that costs dia.</summary>
public sealed class SpecialAttendancePopupCtr : GuildQuestion
{
    protected override void Confirm(Node button) => AttendanceCheckPopupCtr.Attend(2, Guild, button);

    public void Open()
    {
        Show();
        Child<Label>("Panel/Main/ConfirmButton/Cost").SetText($"{Data.GuildSystem.attendance_special_cost}");
        AttendanceCheckPopupCtr.ShowRewards(Child("Panel/Main/Rewards"), AttendanceCheckPopupCtr.Rewards(2));
    }
}
