using System.Globalization;
using System.Numerics;

namespace Game;

/// <summary>The mailbox: letters with rewards, taken one by one or all at once. Its button carries a mark while one lies there.</summary>
public sealed class MailCtr : ScreenPopup, IMailBox, IReloaded
{
    Table grid = null!;

    protected override void OnCreated()
    {
        grid = Child<Table>("Popup/ScrollView/Grid");
        OnClick("Popup/CloseButton", Close);
        OnClick("Popup/AllReceiveButton", ReceiveAll);
        Events.AddListener(EVENT_TYPE.MAIL_REFRESH, (_, _, _) => Fill());
    }

    public void CheckMail() => Requests.LoadMail(code =>
    {
        if (code != 0) Scene.uiManager?.SetMailNew(Data.p_mail_list.Count > 0);
    });

    /// <summary>Opens as soon as the mail has come.</summary>
    public void Open()
    {
        Action open = Scene.Later(() =>
        {
            Show();
            Fill();
            Sound.Click();
        });
        Requests.LoadMail(code => { if (code != 0) open(); });
    }

    public void Reload() => Renew(0);

    protected override void Close(Node? clicked)
    {
        base.Close(clicked);
        CheckMail();
    }

    void Fill()
    {
        List<p_mail> mails = Data.p_mail_list;
        bool any = mails.Count > 0;
        Child("Popup/NoMail").Active = !any;
        Child("Popup/ScrollView").Active = Child("Popup/AllReceiveButton").Active = any;
        Child<Label>("Popup/Count/Label").SetText($"{mails.Count}");
        grid.Fill(mails, (row, mail) => row.Get<MailItemCtr>().Init(mail));
        Child<Scroll>("Popup/ScrollView").Reset();
    }

    void ReceiveAll(Node? button)
    {
        Sound.Click();
        Requests.ReceiveAllMail((code, rewards) =>
        {
            if (code != 1)
            {
                Renew(code);
                return;
            }
            Events.PostNotifications(this, EVENT_TYPE.MAIL_REFRESH, EVENT_TYPE.GET_DIA, EVENT_TYPE.GET_ELIXIR, EVENT_TYPE.GET_GOLD, EVENT_TYPE.GET_ITEM);
            Data.CountMission(rewards);
            Tell(rewards);
        }).Frees(button!);
    }

    /// <summary>Says what was taken: in lines, or in a list when the lines can't hold it.</summary>
    public static void Tell(IEnumerable<reward_item> rewards)
    {
        List<reward_item> sums = [.. rewards.Where(r => r.Item_Id != 0).GroupBy(r => r.Item_Id).Select(same => new reward_item(same.Key, same.Aggregate(BigInteger.Zero, (sum, r) => sum + r.Item_Count), false))];
        if (sums.Count > GetRewardLineCtr.Lines) Scene.uiManager!.itemGetPopUpCtr?.Open(false, sums, ItemGetPopUpCtr.TITLE_TYPE.ITEM_GET);
        else foreach (reward_item sum in sums) Scene.uiManager!.getRewardLineCtr?.GetObject(sum);
    }

    /// <summary>After a refusal the list is no longer what the server has: a letter was taken elsewhere, or its time is over.</summary>
    public static void Renew(int code)
    {
        if (code >= 0) Requests.LoadMail(_ => Events.PostNotification(EVENT_TYPE.MAIL_REFRESH, null));
    }

    /// <summary>The five slots of a letter.</summary>
    public static IEnumerable<reward_item> RewardsOf(p_mail mail) =>
        mail.Arr_Reward_Id.Zip(mail.Arr_Reward_Amount, (id, amount) => new reward_item(id, BigInteger.Parse(amount, CultureInfo.InvariantCulture), false));
}
