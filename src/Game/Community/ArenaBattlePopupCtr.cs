/*
 * Shows one opponent's card and starts the fight against him. Open keeps the account, sets up the
 * figure and leaves the texts and the button to Renew, which can run again while the card is up.
 * BattleStart sends the kept account's player_uid, and a positive answer passes both fighters on
 * with ARENA_BATTLE_JOIN.
 */
using SkiaSharp;

namespace Game;

/// <summary>An opponent, before the fight.</summary>
public sealed class ArenaBattlePopupCtr : ScreenPopup, IRenewed
{
    static readonly SKColor Ink = new(93, 43, 1), Lack = new(206, 69, 69), Off = new(56, 56, 56);

    p_account_arena deffenderAccount = null!;

    protected override void OnCreated()
    {
        OnClick("CloseButton", Close);
        OnClick("BlackBG", Close);
        OnClick("Popup/BattleButton", BattleStart);
    }

    public void Open(p_account_arena account)
    {
        Show();
        deffenderAccount = account;
        FigureView figure = Child<FigureView>("Popup/View/Figure");
        figure.Show(ArenaUnitCtr.Costume(account), "default", 0.53f);
        figure.Node.Scale = new(1.5f);
        figure.Play("Idle", loop: true);
        Renew();
    }

    public void Renew()
    {
        // Takes the newest entry with the same player_uid, so a reloaded list brings fresh
        // numbers. An opponent who has dropped out of the list keeps the account he had.
        p_account_arena account = deffenderAccount = Data.p_arena_account_list.Find(p => p.player_uid == deffenderAccount.player_uid) ?? deffenderAccount;
        Child<Label>("Popup/Name").Text = account.nickname;
        Child<Label>("Popup/Guild").Text = Message.Guild(account.guild_name);
        Child<Label>("Popup/Power").Text = ArenaPieces.Power(account.attack_power);
        Child<Label>("Popup/Intro").Text = ProfileCtr.IntroOf(account.intro);
        Child<Label>("Popup/Level").Text = ArenaPieces.Level(account.player_level);

        // The ticket count only chooses the picture and the colours here; whether a fight begins
        // is decided by the answer to ArenaJoin.
        bool able = Data.GetMarkItemAmount(Items.ArenaTicket) > 0;
        Child<Sprite>("Popup/BattleButton").Image = able ? "ok_btn2" : "ok_btn3";
        Child<Label>("Popup/BattleButton/Cost").Colour = able ? Ink : Lack;
        Child<Label>("Popup/BattleButton/Label").Colour = able ? Ink : Off;
    }

    void BattleStart(Node? button) => Requests.ArenaJoin(deffenderAccount.player_uid, rt =>
    {
        // 0 or less means there is no fight, and the card may have been closed while the answer
        // was on its way.
        if (rt < 1 || IsDestroyed || !Node.IsShown) return;
        int other = deffenderAccount.player_uid;
        // Must be set before the fight is reported, because ArenaResult sends it as battle_uid.
        BattleSceneManager.Ins.arena_battle_uid = rt;
        // Listeners read these values by position: own account, own place, opponent, his place,
        // his buff. ArenaBattleTopInfoCtr takes 0 and 2, so the order must stay.
        Events.PostNotification(EVENT_TYPE.ARENA_BATTLE_JOIN, this,
            Data.p_arena_account_list.Find(p => p.player_uid == Data.player_uid)!, ArenaPieces.Own,
            deffenderAccount, Data.p_arena_ranking_list.Find(r => r.player_uid == other),
            Data.p_arena_buff_list.Find(b => b.player_uid == other));
        Node.Active = false;
    }).Frees(button!);
}
