namespace Game;

/// <summary>The mail's screen, as the frame knows it.</summary>
public interface IMailBox : IScreen
{
    /// <summary>Asks the server for new mail.</summary>
    void CheckMail();
}

// The red dots of the frame's buttons, and the border of a profile picture.
public sealed partial class UIManager
{
    const string Menu = "TopRightUI/TopRightInfo/Button/Object/";

    /// <summary>Every second: what has become ready. The clock's second may end before the panels are set up.</summary>
    public void CheckDots()
    {
        if (!isSetUp) return;
        Mark(Menu + "ButtonInventory/Sprite", HasNews("Inventory")); // the folded menu carries it too, which is looked at next
        topRightInfoCtr?.GachaCheck();
        Panel<GachaPopupCtr>()?.GachaCheck();
        savingCtr?.Refresh();
        bottomInfoCtr?.ShopCheck();
        bottomInfoCtr?.ContentsCompleteCheck();
    }

    /// <summary>Shows the story's new-mark when a reward waits there.</summary>
    public void NewMarkCheck() => Mark("TopLeftUI/Story/New", HasNews("Story"));

    public void MissionNewMark() => MissionNewMark(HasNews("Mission"));
    public void MissionNewMark(bool t) => Mark(Menu + "ButtonMission/Sprite", t);

    /// <summary>Shows the new-mark of the chapter rewards when one can be claimed.</summary>
    public void StageClearRewardNewMark() => Mark("TopUI/TopInfo/TavinIconSprite/New", HasNews("Profile"));

    public void SetAttedanceNew(bool onOff) => Mark(Menu + "ButtonAttendance/Sprite", onOff);
    public void SetMailNew(bool onOff) => Mark(Menu + "ButtonMail/Sprite", onOff);

    /// <summary>Asks the server for new mail.</summary>
    public void CheckMail() => Find<IMailBox>("Mail")?.CheckMail();

    bool HasNews(string screen) => Find<INews>(screen)?.NewMarkCheck() == true;

    void Mark(string path, bool on) => Find(path)?.Mark(on);

    /// <summary>Gives a profile picture the border of its costume's price. Other prices leave it as it is.</summary>
    public static void CostumeBorderLineSetting(Sprite borderline, int costumeAmount) => borderline.Image = costumeAmount switch
    {
        0 => "topInfo_account",
        500 => "topInfo_account_2",
        1000 => "topInfo_account_3",
        2000 => "topInfo_account_4",
        _ => borderline.Image,
    };
}
