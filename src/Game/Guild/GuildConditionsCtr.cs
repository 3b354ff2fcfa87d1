using System.Globalization;

namespace Game;

/// <summary>Who may join a guild: from which level on, and whether he has to ask. The player sets it here.</summary>
public sealed class GuildConditionsCtr : Component
{
    const string Unit = "Lv.";

    Field input = null!;

    /// <summary>The least account level; 0 for any.</summary>
    public int LimitLevel { get; private set; }

    public JOIN_TYPE JoinType { get; private set; }

    protected override void OnCreated()
    {
        input = Child<Field>("LimitLevel/LevelInput");
        input.BeginsAnew = true;
        input.Submitted += _ => CheckLevelInput();
        OnClick("LimitLevel/CheckBox", _ =>
        {
            Sound.Click();
            Show(LimitLevel == 0 ? 1 : 0, JoinType);
        });
        OnClick("Condition/CheckBox", _ =>
        {
            Sound.Click();
            Show(LimitLevel, JoinType == JOIN_TYPE.FREE_JOIN ? JOIN_TYPE.NEED_PERMISSION : JOIN_TYPE.FREE_JOIN);
        });
    }

    public void Show(int level, JOIN_TYPE type)
    {
        (LimitLevel, JoinType) = (level, type);
        input.Placeholder = Message.GetMessage("GUILD_LEVEL_INPUT_TEXT");
        input.Value = level == 0 ? "" : $"{Unit}{level}";
        Child("LimitLevel/CheckBox/Check").Active = level != 0;
        Child("Condition/CheckBox/Check").Active = type == JOIN_TYPE.NEED_PERMISSION;
    }

    // What is no level sets no limit.
    void CheckLevelInput()
    {
        string text = input.Value.StartsWith(Unit, StringComparison.Ordinal) ? input.Value[Unit.Length..] : input.Value;
        bool isLevel = int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out int level) && level > 0;
        Show(isLevel ? Math.Min(level, Data.r_account_level_list.Max(l => l.account_lv)) : 0, JoinType);
    }
}
