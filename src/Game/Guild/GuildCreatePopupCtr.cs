/*
 * Takes the name and joining conditions of a new guild and hands them to GuildCtr.Create.
 * CheckGuildName runs on opening and at each change of the name, and it alone decides whether the
 * create button is ready. Closing leads back to the choice of ways into a guild.
 */
namespace Game;

/// <summary>Founds a guild. Its button waits for a name that a guild may have, and for the price.</summary>
public sealed class GuildCreatePopupCtr : GuildPanel
{
    const int LongestName = 10;

    Field input = null!;
    GuildConditionsCtr conditions = null!;

    protected override void OnCreated()
    {
        base.OnCreated();
        input = Child<Field>("Panel/Main/GuildNameInput/NameInput");
        input.ValueChanged += _ => CheckGuildName();
        conditions = Child<GuildConditionsCtr>("Panel/Main/JoinCondition");
        OnClick("Panel/CloseButton", Close);
        OnClick("Panel/Main/CreateButton", _ =>
        {
            Sound.Click();
            // Hidden before the request goes out; Create's answer reopens the screen at the guild
            // or at the door, whether or not it succeeded.
            Node.Active = false;
            Guild.Create(input.Value, conditions.LimitLevel, conditions.JoinType);
        });
    }

    public void Open()
    {
        Show();
        (input.Placeholder, input.Value) = (Message.GetMessage("GUILD_INPUT_GUILD_NAME_INFO_TEXT_2"), "");
        conditions.Show(0, JOIN_TYPE.NEED_PERMISSION);
        Child<Label>("Panel/Main/CreateButton/Price/Label").SetText($"x{Data.GuildSystem.guild_create_cost}");
        // Brings warning and button in line with the emptied name and with what the player owns
        // now.
        CheckGuildName();
    }

    void CheckGuildName()
    {
        string name = input.Value;
        // Length is tested first, so a name of 11 characters is too long whatever the general name
        // rule says, while one of 10 goes on to that rule.
        int wrong = name.Length > LongestName ? NameRule.TooLong : DataUpdateManager.NickNameClientCheck(name);
        Label warning = Child<Label>("Panel/Main/GuildNameInput/WarningLabel");
        warning.Node.Active = wrong != NameRule.Fits && name.Length >= NameRule.LeastLetters; // who has only begun to write knows that
        warning.Text = Message.GetMessage(wrong == NameRule.TooLong ? "UI_GUILD_NAME_LONG" : "NICKNAME_ERROR_MESSAGE");
        Child("Panel/Main/CreateButton").SetReady(wrong == NameRule.Fits && GuildCreateCheck());
    }

    /// <summary>
    /// Owning exactly the price is enough.
    /// </summary>
    static bool GuildCreateCheck() => Data.GetMarkItemAmount(Data.GuildSystem.guild_create_use_item_id) >= Data.GuildSystem.guild_create_cost;

    protected override void Close(Node? clicked)
    {
        base.Close(clicked);
        Guild.Panel<GuildJoinSelectCtr>().Open();
    }
}
