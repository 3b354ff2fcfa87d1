using Engine;
using Model;

namespace Game;

/// <summary>The player's portrait: the costume that he chose, if he owns it.</summary>
static class ProfileIcon
{
    const string Usual = "100011_S";

    public static void Show(Sprite icon, Sprite border)
    {
        p_account account = Data.p_account;
        r_costume? costume = Data.r_costume_list.Find(c => c.origin_id == account.char_icon && c.gender == account.gender);
        if (costume == null || !Data.p_costume_list.ContainsKey(costume.costume_id))
        {
            icon.Image = Usual;
            return;
        }
        icon.Image = $"{costume.costume_id}_S";
        UIManager.CostumeBorderLineSetting(border, costume.costume_amount);
    }
}
