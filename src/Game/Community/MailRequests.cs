using System.Globalization;
using System.Numerics;

namespace Game;

// What the mailbox asks.
public sealed partial class DataUpdateManager
{
    /// <summary>Fetches the player's mail.</summary>
    /// <param name="done">Gets 1, or 0 when no answer came.</param>
    public ServerRequest LoadMail(Action<int>? done = null) => Request("api/Mail/LoadMailEX", failed: 0, done, keys: new() { player_uid }, accepted: MailSetting);

    /// <summary>Takes one letter.</summary>
    /// <param name="mail">Its copy, which says for each slot how much of the item the player has then.</param>
    /// <param name="done">Gets 1 when the rewards are his, -1 when no answer came, else the refusal.</param>
    public ServerRequest ReceiveMail(p_mail mail, Action<int>? done = null)
    {
        Fields keys = new() { player_uid, mail.mail_uid };
        for (int i = 0; i < mail.Arr_Reward_Id.Length; i++)
        {
            string amount = mail.Arr_Reward_Amount[i];
            keys.Add(mail.Arr_Reward_Id[i], $"reward{i + 1}_id");
            keys.Add(amount, $"reward{i + 1}_amount");
            keys.Add(Num.MarkNum(BigInteger.Parse(amount, CultureInfo.InvariantCulture)), $"log_reward{i + 1}_amount");
        }
        return Request("api/Mail/ReceiveMailEX", failed: -1, done, keys, accepted: ApplyMail);
    }

    /// <summary>Takes all letters that the player knows and whose time isn't over.</summary>
    /// <param name="done">Gets the result code and, at 1, everything that was in them, empty slots included.</param>
    public ServerRequest ReceiveAllMail(Action<int, List<reward_item>> done)
    {
        List<reward_item> rewards = [];
        foreach (p_mail mail in Data.p_mail_list.Where(m => Data.SecondsUntil(m.expire_time) > 0)) rewards.AddRange(MailCtr.RewardsOf(mail));
        if (rewards.Count > 0) rewards[0].first = true;
        return Request("api/Mail/ReceiveAllMailEX", failed: 0, code => done(code, code == 1 ? rewards : []),
            keys: new() { player_uid, { Gains(rewards.Where(r => r.Item_Id != 0), noTotal: ""), "mail" } },
            accepted: ApplyMail);
    }

    void ApplyMail(Row reply)
    {
        ItemSetting(reply);
        MailSetting(reply);
    }

    static void MailSetting(Row reply) => Data.p_mail_list = reply.Table(row => new p_mail(row));
}
