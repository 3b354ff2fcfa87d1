/*
 * Shows the people who ask to join, each with a button to accept and one to refuse. Either button
 * sends its request and keeps the returned list until Answered runs, which explains a failed
 * acceptance and refills the rows from that list; no row is taken out locally. Closing leads back
 * to the main panel and opens the management popup after it.
 */
namespace Game;

/// <summary>People who want to join the player's guild. After every answer the list is the server's.</summary>
public sealed class RequestJoinUserListPanelCtr : GuildPanel
{
    protected override void OnCreated()
    {
        base.OnCreated();
        OnClick("Title/CloseButton", Close);
    }

    public void Open(Applicants applicants)
    {
        Show();
        Fill(applicants);
    }

    void Fill(Applicants applicants)
    {
        // A request whose account is not among the applicants' accounts is left out, since a row
        // needs both; the "Empty" sign goes by what remains.
        var people = applicants.Requests.Select(request => (Request: request, Account: applicants.Accounts.Find(a => a.player_uid == request.player_uid)!))
            .Where(p => p.Account != null).ToList();
        Child("Empty").Active = people.Count == 0;
        FillRows("Scrollview", "RequestJoinUserItem", people, (row, p) => ShowRow(row, p.Request, p.Account));
    }

    void ShowRow(Node row, p_guild_request request, p_account account)
    {
        row.Child<Label>("Line/Level").SetText($"Lv.{account.player_level}");
        row.Child<Label>("Line/UserName").Text = account.nickname;
        GuildCtr.UpdateProfileIcon(row.Child<Sprite>("Portrait/Sprite"), account);
        // Assigned, not added, so a row that is filled again answers only for its new person.
        row.Child("Buttons/ConfirmButton").Clicked = button =>
        {
            Sound.Click();
            // The wrapped callback takes only a code, so the new list reaches Answered through
            // this captured variable, which must be set before then is called.
            Applicants? left = null;
            Action<int> then = Guild.ForMember(code => Answered(code, left));
            Requests.GuildRequestConfirm(request, (code, applicants) =>
            {
                left = applicants;
                then(code);
            }).Frees(button!);
        };
        row.Child("Buttons/CancelButton").Clicked = button =>
        {
            Sound.Click();
            Applicants? left = null;
            Action<int> then = Guild.ForMember(code => Answered(code, left));
            Requests.GuildRequestReject(request, applicants =>
            {
                left = applicants;
                // This reply brings no code; 1 is one for which Answered has no message.
                then(1);
            }).Frees(button!);
        };
    }

    void Answered(int code, Applicants? left)
    {
        string? why = code switch { -2 => "GUILD_MEMBER_ALREADY", -1 => "GUILD_MEMBER_FULL", _ => null };
        if (why != null) PopupManager.Ins.PopupCommonMsg(Message.GetMessage(why));
        // Without a list the rows stay as they are, but the message above has already been shown.
        if (left == null || !Node.IsShown) return;
        Fill(left);
        Host.Input.Meant = Node; // a double click was for one of them, and the next has taken his place
    }

    protected override void Close(Node? clicked)
    {
        base.Close(clicked);
        Guild.Panel<GuildMainPanelCtr>().Open();
        Guild.Panel<GuildManagementPopupCtr>().Open();
    }
}
