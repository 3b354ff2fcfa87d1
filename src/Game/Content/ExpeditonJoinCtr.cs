/*
 * Keeps the step it was opened for and, once confirmed, asks the server for a fight at the price
 * of one ticket. Only the answer 1 hides the popup and posts EXPEDITION_JOIN, from which
 * ExpeditionBattleCtr sets the fight up.
 */
namespace Game;

/// <summary>Asks before a ticket is given for the player's step.</summary>
public sealed class ExpeditonJoinCtr : ScreenPopup
{
    r_expedition r_expedition = null!;

    protected override void OnCreated()
    {
        OnClick("ButtonClose", Close);
        OnClick("ButtonJoin", Join);
    }

    public void Open(r_expedition step)
    {
        r_expedition = step;
        Show();
        Child<Label>("LabelMessage").Text = Message.GetMessage("EXPEDITION_JOIN_MESSAGE", [Message.GetMessage(step.expedition_name_tk)]);
    }

    void Join(Node? button)
    {
        // The request carries what is left, not the price: 3 tickets send 2, and with none nothing
        // is sent.
        var left = Data.GetMarkItemAmount(Items.ExpeditionTicket) - 1;
        if (left < 0) return;
        Sound.Click();
        Requests.JoinExpedition(r_expedition.Expedition_Id, Items.ExpeditionTicket, left, code =>
        {
            if (code != 1) return;
            Node.Active = false;
            Events.PostNotification(EVENT_TYPE.EXPEDITION_JOIN, this, r_expedition);
        });
    }

    // The back key isn't heard.
    protected override void Close(Node? clicked)
    {
        if (clicked != null) Sound.Click();
        Node.Active = false;
    }
}
