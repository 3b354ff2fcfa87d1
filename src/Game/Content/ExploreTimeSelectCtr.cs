/*
 * Lets the player pick one of the lengths and shows how long each takes now, with the state of the
 * buff that shortens them. Open keeps the caller's callback and fills the view; a tap closes the
 * popup and hands back the place of the tapped node, so the order of the nodes must match the
 * order of the lengths in the rules.
 */
using SkiaSharp;

namespace Game;

/// <summary>The choice between three ways of different length.</summary>
public sealed class ExploreTimeSelectCtr : ScreenPopup, IRenewed
{
    const int Hour = 3600, Day = 24 * Hour;

    static readonly SKColor On = new(255, 243, 112), Off = new(201, 205, 222), Grey = new(128, 128, 128);

    Action<int> chosen = null!;

    IReadOnlyList<Node> Ways => Child("Time").Children;

    protected override void OnCreated()
    {
        OnClick("CloseButton", Close);
        foreach (Node way in Ways) way.Clicked = TimeSelect;
    }

    /// <param name="chosen">Gets the place of the one that is chosen, from 0.</param>
    public void Open(Action<int> chosen)
    {
        this.chosen = chosen;
        Show();
        Renew();
    }

    public void Renew()
    {
        int left = Data.SecondsUntil(Data.p_buff.Explore_buff);
        // Judged against Reset_Time, by the same test as in ExploreInfoCtr.Seconds, so that the
        // label agrees with the times listed below.
        bool hasBuff = Data.p_buff.Explore_buff >= Data.serverTime.Reset_Time;
        Child<Sprite>("Buff/Sprite").Colour = hasBuff ? SKColors.White : Grey;
        Child<Label>("Buff/Label").Colour = hasBuff ? On : Off;
        // Whole units, rounded down: 90000 seconds left give 1 day, 7200 give 2 hours, and 3599
        // fall to the last text.
        Child<Label>("Buff/Label").Text = !hasBuff ? Message.GetMessage("NO_BUFF")
            : left >= Day ? Message.GetMessage("MAIL_REMAIN_DAY", [$"{left / Day}"])
            : left >= Hour ? Message.GetMessage("MAIL_REMAIN_HOUR", [$"{left / Hour}"])
            : Message.GetMessage("MAIL_REMAIN_UNDER_HOUR");
        foreach ((int i, Node way) in Ways.Index())
        {
            // The names count from 1, the lengths from 0.
            way.Child<Label>("TitleLabel").Text = Message.GetMessage($"EXPLORE_NAME{i + 1}");
            way.Child<Label>("TimeLabel").ShowHours(ExploreInfoCtr.Seconds(i));
        }
    }

    void TimeSelect(Node? way)
    {
        Sound.Click();
        // Hidden before the callback runs, so whatever that opens or redraws does not find this
        // popup still in front.
        Node.Active = false;
        chosen(way!.Index);
    }
}
