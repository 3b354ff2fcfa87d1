namespace Game;

/// <summary>A player's portrait: the costume that he chose.</summary>
static class ProfileIcon
{
    /// <summary>The player's own. It must be a costume that he owns.</summary>
    public static void Show(Sprite icon, Sprite border)
    {
        r_costume? costume = Find(Data.p_account.char_icon, Data.p_account.gender);
        Show(icon, border, costume != null && Data.p_costume_list.ContainsKey(costume.costume_id) ? costume : null);
    }

    public static void Show(Sprite icon, Sprite border, int char_icon, int gender) => Show(icon, border, Find(char_icon, gender));

    /// <summary>The one of a chat message, which names the costume itself.</summary>
    public static void ShowCostume(Sprite icon, Sprite border, int costume_id) => Show(icon, border, Data.r_costume_list.Find(c => c.costume_id == costume_id));

    static r_costume? Find(int char_icon, int gender) => Data.r_costume_list.Find(c => c.origin_id == char_icon && c.gender == gender);

    static void Show(Sprite icon, Sprite border, r_costume? costume)
    {
        if (costume == null)
        {
            icon.Image = $"{Ids.UsualFace}_S";
            return;
        }
        icon.Image = $"{costume.costume_id}_S";
        UIManager.CostumeBorderLineSetting(border, costume.costume_amount);
    }
}
