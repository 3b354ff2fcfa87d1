/*
 * Open must come first, since it keeps the quarry, seconds and percentage that JoinResult passes
 * on with GOLEMDUNGEON_JOIN once the server has accepted the ticket.
 */
namespace Game;

/// <summary>Asks before a ticket is given for a visit.</summary>
public sealed class GolemDungeonJoinPopupCtr : ScreenPopup
{
    r_dungeon r_dungeon = null!;
    int battleTime;
    float bossAppear;

    protected override void OnCreated()
    {
        OnClick("ButtonClose", Close);
        OnClick("ButtonJoin", Join);
    }

    public void Open(r_dungeon quarry, int seconds, float crystalPercent)
    {
        (r_dungeon, battleTime, bossAppear) = (quarry, seconds, crystalPercent);
        Show();
        Child("DungeonView/View").ShowQuarry(quarry);
    }

    void Join(Node? button)
    {
        Sound.Click();
        // Sends the tickets left after paying, not the price: a player holding 5 sends 4.
        Requests.GolemDungeonJoin(r_dungeon.dungeon_id, Data.GetMarkItemAmount(Items.GolemTicket) - 1, JoinResult);
    }

    void JoinResult(int code)
    {
        // On zero or less the popup stays open and nothing is posted.
        if (code <= 0) return;
        Node.Active = false;
        Events.PostNotification(EVENT_TYPE.GOLEMDUNGEON_JOIN, this, r_dungeon, battleTime, bossAppear, code);
        Requests.MissionCheckPlus(MissionId.GolemVisits, 1);
    }
}
