using System.Numerics;

namespace Game;

// The player's name and the hero's gender. Who pays dia for a change takes them from the balance once the server has agreed.
public sealed partial class DataUpdateManager
{
    /// <summary>What is wrong with a name, as far as the game can tell: a code of <see cref="NameRule"/>.</summary>
    public static int NickNameClientCheck(string nickname) =>
        NameRule.Check(nickname, Message.GetMessage("INPUT_NICKNAME"), Data.r_ng_word_name_list);

    /// <summary>Asks whether the name is free; one that breaks the rule isn't even asked for.</summary>
    /// <param name="done">Gets 1 when the player can have it, a code of <see cref="NameRule"/>, or another number when somebody has it.</param>
    public void CheckNickname(string nickname, Action<int> done)
    {
        int wrong = NickNameClientCheck(nickname);
        if (wrong != NameRule.Fits) done(wrong);
        else Request("api/User/CheckNicknameEX", failed: 0, done, keys: new() { nickname });
    }

    /// <summary>The first choice, which is free.</summary>
    public ServerRequest SetNicknameGender(int gender, string nickname, Action<int> done) =>
        Request("api/User/SetNicknameGenderEX", failed: 0, done,
            keys: new() { player_uid, { $"{gender}", "gender" }, nickname },
            accepted: AccountSetting);

    /// <param name="price">In dia.</param>
    public ServerRequest UpdateGender(BigInteger price, int gender, Action<int> done)
    {
        BigInteger dia = Data.GetMarkItemAmount(Items.Dia) - price;
        return Request("api/User/UpdateGenderEX", failed: 0, done,
            keys: new() { player_uid, dia, { Num.MarkNum(dia), "log_dia" }, gender },
            accepted: AccountSetting);
    }

    /// <inheritdoc cref="UpdateGender"/>
    public ServerRequest UpdateNickname(BigInteger price, string nickname, Action<int> done)
    {
        BigInteger dia = Data.GetMarkItemAmount(Items.Dia) - price;
        return Request("api/User/UpdateNicknameEX", failed: 0, done,
            keys: new() { player_uid, dia, { Num.MarkNum(dia), "log_dia" }, nickname },
            accepted: Data.SetAccount);
    }

    // With another gender goes another costume.
    void AccountSetting(Row reply)
    {
        Data.SetAccount(reply);
        CostumeSetting(reply);
    }
}
