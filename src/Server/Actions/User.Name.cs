using System.Globalization;
using Model;

namespace Server;

// The player's name and the hero's gender: free once, for dia later.
static partial class UserActions
{
    const int NameTaken = -3, TooFewDia = -2, InUse = 2, Genders = 2;
    const int ProfilePrice = 100;

    /// <summary>Tells whether a name can be had. It asks for nobody in particular.</summary>
    public static Reply CheckNickname(Session s, Row keys)
    {
        string name = keys.Text("nickname");
        int wrong = Check(s, name);
        return wrong != NameRule.Fits ? Reply.Refused(wrong) : IsTaken(s, name) ? Reply.Refused(InUse) : Reply.Ok();
    }

    /// <summary>Takes a new player's name and gender.</summary>
    public static Reply SetNicknameGender(Session s, Row keys)
    {
        var account = s.Get("p_account");
        if (account.Text("nickname") != account.Text("player_id")) return Reply.Refused();
        string gender = keys.Text("gender");
        return int.TryParse(gender, CultureInfo.InvariantCulture, out int chosen) && SetGender(s, chosen) ? SetName(s, keys.Text("nickname")) : Reply.Refused();
    }

    /// <summary>Sells the other gender. Who has it already has lost the answer and pays nothing.</summary>
    public static Reply UpdateGender(Session s, Row keys)
    {
        int gender = keys.Int("gender");
        if (s.Get("p_account").Int("gender") != gender && !s.Pay(Items.Dia, NameRule.ChangePrice, 0)) return Reply.Refused(TooFewDia);
        return SetGender(s, gender) ? Reply.Ok() : Reply.Refused();
    }

    /// <summary>
    /// Sells a name; a lost answer is made good as above. A client whose profile has a field for it asks less there: what it says is left tells the price.
    /// </summary>
    public static Reply UpdateNickname(Session s, Row keys)
    {
        var account = s.Get("p_account");
        if (account.Text("nickname") == keys.Text("nickname"))
        {
            s.Save(account);
            return Reply.Ok();
        }
        int price = s.Gained(Items.Dia, keys.Big("dia")) == -ProfilePrice ? ProfilePrice : NameRule.ChangePrice;
        return s.Pay(Items.Dia, price, 0) ? SetName(s, keys.Text("nickname")) : Reply.Refused(TooFewDia);
    }

    static int Check(Session s, string name) => NameRule.Check(name, "", s.World.r_ng_word_name_list);

    static bool IsTaken(Session s, string name) => s.Data.Rows("p_account", ("nickname", name)).Count > 0;

    static Reply SetName(Session s, string name)
    {
        if (Check(s, name) != NameRule.Fits) return Reply.Refused();
        if (IsTaken(s, name)) return Reply.Refused(NameTaken);
        s.Save(s.Get("p_account"), ("nickname", name));
        return Reply.Ok();
    }

    static bool SetGender(Session s, int gender)
    {
        if (gender is < 0 or >= Genders) return false;
        s.Save(s.Get("p_account"), ("gender", gender));
        CostumeActions.Match(s);
        return true;
    }
}
