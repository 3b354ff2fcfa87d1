/*
 * Takes a part of a guild's name and hands it to the guild list panel to load, hiding itself
 * first; the search button is ready only while the field holds more than white space.
 */
namespace Game;

/// <summary>Finds guilds by a part of their name.</summary>
public sealed class GuildSearchPopupCtr : GuildPanel
{
    Field input = null!;

    protected override void OnCreated()
    {
        base.OnCreated();
        input = Child<Field>("Panel/Main/TextInput");
        input.ValueChanged += _ => CheckGuildName();
        OnClick("Panel/CloseButton", Close);
        OnClick("Panel/Main/SearchButton", _ =>
        {
            Sound.Click();
            Node.Active = false;
            Guild.Panel<GuildListPanelCtr>().Load(input.Value);
        });
    }

    public void Open()
    {
        Show();
        (input.Placeholder, input.Value) = (Message.GetMessage("GUILD_SEARCH_TEXT_2"), "");
        // Checked directly, so that the button's state doesn't depend on whether setting the value
        // raises ValueChanged.
        CheckGuildName();
    }

    void CheckGuildName() => Child("Panel/Main/SearchButton").SetReady(!string.IsNullOrWhiteSpace(input.Value), "ok_btn");
}
