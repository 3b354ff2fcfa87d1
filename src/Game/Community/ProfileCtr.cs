/*
 * Fills the profile window from one of two sources: Data when state is MINE, otherwise the records
 * handed to the second Open. The state must be set before OnCreated and Init, as both bind the own
 * profile's controls and events only then. Both ways of opening pass through Fill, which shows the
 * window and writes every part. The own one then adds its switches and reward marks, and Renew
 * later rewrites just the parts that change in play.
 */
using System.Numerics;

namespace Game;

/// <summary>
/// A profile: the player's own, with all that he can change there and the chapters behind him, or that of another player. The main scene has
/// one for each.
/// </summary>
public sealed partial class ProfileCtr : ScreenPopup, IPanel, IScreen, INews, IRenewed
{
    public enum StateProfile { MINE, OTHERS }

    const string Page = "StatView/Table/";

    public StateProfile state;

    /// <summary>
    /// These stay null until the second Open sets them. Account and ShowInfo rely on that, so
    /// another player's profile mustn't be filled by any other way.
    /// </summary>
    p_account? other_account;
    p_info? other_info;
    List<p_option> other_option_list = [];

    bool IsMine => state == StateProfile.MINE;

    /// <summary>What another player says about himself, or that he hasn't yet.</summary>
    public static string IntroOf(string intro) => intro == "" ? Message.GetMessage("UI_PROFILE_INTRO_NONE") : intro;

    p_account Account => IsMine ? Data.p_account : other_account!;

    public void Init()
    {
        if (IsMine) Events.AddListener(OnEvent, EVENT_TYPE.EQUIP_CHAR_ICON, EVENT_TYPE.STAGE_REFRESH);
    }

    protected override void OnCreated()
    {
        OnClick("BtnClose", Close);
        if (IsMine) BindOwn();
    }

    /// <summary>Opens the player's own profile. That of another player opens with his records alone.</summary>
    public void Open()
    {
        if (!IsMine) return;
        Fill();
        ShowSwitches();
        // Comes after Fill, because CheckStageReward puts its marks only on a shown node.
        CheckStageReward();
    }

    /// <summary>Opens another player's profile.</summary>
    public void Open(p_account _account, p_info _info, List<p_option> _list)
    {
        (other_account, other_info, other_option_list) = (_account, _info, [.. _list]);
        Fill();
    }

    void Fill()
    {
        Show();
        ShowPlayer();
        ShowInfo();
        // The player always sees his own values. Those of others need a flag above 0; otherwise
        // the rows and titles still appear, but each value reads PRIVATE.
        ShowOptions("Battle", battle: 1, isOpen: IsMine || Account.open_profile_battle > 0);
        ShowOptions("Contents", battle: 0, isOpen: IsMine || Account.open_profile_contents > 0);
        // The outer table is laid out only now, when both inner tables have got their rows.
        Child<Table>("StatView/Table").LayOut();
        Child<Scroll>("StatView").Reset();
    }

    void ShowPlayer()
    {
        // The own guild name comes from the loaded guild and is empty without one; another
        // player's comes with his account.
        string guild = IsMine ? Data.Guild?.guild_name ?? "" : Account.guild_name;
        ShowLevel();
        Child<Label>(Page + "Player/Nickname").Text = Account.nickname;
        Child<Sprite>(Page + "Player/Gender").Image = Account.gender <= 0 ? "icon_boy" : "icon_girl";
        Child<Label>(Page + "Player/Guild").Text = Message.Guild(guild);
        Child<Label>(Page + "Player/PlayerId").Text = Account.player_id;
        ShowIntro();
        UpdateCharIcon();
    }

    void ShowLevel() => Child<Label>(Page + "Player/Level").Text = $"Lv.{Account.Player_Level}";

    /// <summary>The own profile tells how the fight gets on.</summary>
    public void Renew()
    {
        if (!IsMine) return;
        ShowLevel();
        ShowInfo();
        ShowOptions("Battle", battle: 1, isOpen: true);
        ShowOptions("Contents", battle: 0, isOpen: true);
        CheckStageReward();
    }

    // Beside the pen stands what it is for.
    void ShowIntro() => Child<Label>(Page + "Player/Intro").Text =
        IsMine && Account.intro == "" ? Message.GetMessage("UI_PROFILE_INTRO_TITLE") : IntroOf(Account.intro);

    void UpdateCharIcon()
    {
        Sprite border = Child<Sprite>(Page + "Player/Icon"), icon = border.Node.Child<Sprite>("Sprite");
        // The own icon needs no values here, while another player's is drawn from the icon and
        // gender in his account.
        if (IsMine) ProfileIcon.Show(icon, border);
        else ProfileIcon.Show(icon, border, Account.char_icon, Account.gender);
    }

    void ShowInfo()
    {
        p_info info = IsMine ? Data.p_info : other_info!;
        bool isOpen = IsMine || Account.open_profile_info > 0;
        // The info holds a chapter_id, but the text shows the chapter's number within its land, so
        // the row is looked up first and leads on to the land's name.
        r_stage? furthest = Data.r_stage_list.Find(r => r.chapter_id == info.last_chapter_id);
        r_continent? land = Data.r_continent_list.Find(c => c.continent_id == furthest?.continent_id);
        Say("Stage", $"{Message.GetMessage(land?.continent_name_tk)} {furthest?.chapter}-{info.stage}");
        Say("Kill", Num.MarkNum(info.monster_kill));
        // Splits seconds into hours, minutes and seconds: 3725 gives 1, 2 and 5. Hours aren't
        // wrapped into days, so 100000 gives 27, 46 and 40.
        Say("PlayTime", SceneManager.GetTimeString(info.play_time / 3600, info.play_time / 60 % 60, info.play_time % 60));

        void Say(string fact, string text) => Child<Label>($"{Page}PlayInfo/{fact}/Value").Text = isOpen ? text : Message.GetMessage("PRIVATE");
    }

    void ShowOptions(string table, int battle, bool isOpen)
    {
        // The two tables share one option list, parted by option_battle. Sorting by option_id
        // keeps the rows in the same order whatever the order of the data.
        Child<Table>(Page + table).Fill(Data.r_option_list.Where(o => o.option_battle == battle).OrderBy(o => o.option_id), (row, option) =>
        {
            row.Child<Label>("Title").Text = Message.GetMessage(option.option_text_tk);
            row.Child<Label>("Value").Text = isOpen ? OptionText(option) : Message.GetMessage("PRIVATE");
        });
    }

    string OptionText(r_option option)
    {
        BigInteger sum = IsMine ? Common.OptionValueSum(option.option_id) : Common.OptionValueSum(option.option_id, other_option_list);
        // Options without a fraction mark lose what is below a whole unit: BigInteger division
        // drops the remainder, and multiplying restores the scale that OptionText gets in both
        // cases.
        return Common.isOptionFloatMark(option.option_id) ? Common.OptionText(option, sum) : Common.OptionText(option, sum / Num.division * Num.division);
    }

    protected override void Close(Node? clicked)
    {
        // Open doesn't choose a page, so the own profile goes back to the first one here, ready
        // for the next opening.
        if (IsMine) ShowPage(stage: false);
        base.Close(clicked);
    }
}
