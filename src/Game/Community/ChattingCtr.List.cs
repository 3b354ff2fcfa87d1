/*
 * Fills the chat window with the chosen channel's messages and shows the ban notice. ShowList sets
 * btn_state first, because the notice, the texts and the rows all depend on it. Rows are made when
 * more are needed and then reused, with the newest message on top. While a ban is shown, CoBanTime
 * counts it down and asks for a new fill at its end.
 */
using System.Collections;

namespace Game;

// The messages of the open channel.
public sealed partial class ChattingCtr
{
    const int Rows = 50;

    static readonly TabLook TabLook = new(new(237, 77, 0), new(226, 227, 231), new(36, 40, 51));

    /// <summary>The uppermost first.</summary>
    readonly List<PF_ChatCtr> chatList = [];

    Table table = null!;
    Routine? banCheckCoroutine;

    void ShowList(BTNSTATE _state, bool is_forced)
    {
        // btn_state starts as NONE, so the first call from OnCreated gets through without being
        // forced.
        if (!is_forced && _state == btn_state) return;
        btn_state = _state;
        isDue = false;
        SetBanObj();
        foreach ((int i, string name) in TabNames.Index()) TabLook.Show(Child("Button/" + name), Tabs[i] == _state, $"btn_head_on_{"LCCR"[i]}");
        List<p_chat_data>? said = ChatManager.Ins.ListOf((int)_state);
        Child("NoGuild").Active = IsWanted && said == null;
        Child("ScrollView").Active = IsWanted && said != null;
        SetListData(said ?? []);
        table.LayOut();
        // SetListData makes at least one row, so there is a first one to ask. It is inactive when
        // nothing is shown, be it for an empty channel, a ban or blocked senders.
        bool isQuiet = said != null && !chatList[0].Node.Active;
        Child("Off").Active = !IsWanted || isQuiet;
        Child<Label>("Off/Label").Text = Message.GetMessage(IsWanted ? "UI_CHAT_EMPTY" : "UI_CHAT_OFF");
    }

    void SetListData(List<p_chat_data> _tmpList)
    {
        bool isSilent = isBan && btn_state != BTNSTATE.GUILD;
        // Blocked senders are left out before the count, so they use up none of the 50 rows.
        // AsEnumerable picks the Reverse that leaves ChatManager's own list in its order.
        List<p_chat_data> shown = isSilent ? [] : [.. _tmpList.AsEnumerable().Reverse().Where(m => !ChatManager.IsBlocked(m)).Take(Rows)];
        while (chatList.Count < Math.Max(1, shown.Count)) chatList.Add(MakeRow(chatList.Count));
        // Must come before SetData, because it looks for the message that the top row still holds.
        KeepWritten(shown);
        foreach ((int i, PF_ChatCtr row) in chatList.Index())
        {
            row.Node.Active = i < shown.Count;
            if (row.Node.Active) row.SetData(shown[i]);
        }
    }

    // What has come goes on top, in rows from below, so that all others stay as they are.
    void KeepWritten(List<p_chat_data> shown)
    {
        // Counts the messages above the one that was on top. If C, B, A were shown and now E, D,
        // C, B, A are, C is at 2 and two rows move up. When the old top is gone, as after a change
        // of channel, IndexOf gives -1 and no row moves.
        int come = chatList.Count == 0 || chatList[0].chat_data is not { } top ? 0 : shown.IndexOf(top);
        for (int i = 0; i < come; i++)
        {
            PF_ChatCtr last = chatList[^1];
            chatList.RemoveAt(chatList.Count - 1);
            chatList.Insert(0, last);
            table.Node.Add(last.Node, at: 0);
        }
    }

    PF_ChatCtr MakeRow(int i)
    {
        Node row = table.Row(i);
        foreach (string side in (ReadOnlySpan<string>)["Other", "My"]) row.Child(side + "/IconArea").Clicked = ClickChatList;
        return row.Get<PF_ChatCtr>();
    }

    void ClickChatList(Node? icon)
    {
        // Goes from the icon area past its side, Other or My, up to the row. The message is asked
        // for at the click, since rows are reused.
        if (icon!.Parent!.Parent!.Get<PF_ChatCtr>().GetData() is { } said) Child<ChattingUserInfoPopupCtr>("UserInfo").OpenPopup(said);
    }

    /// <summary>The player may have been reported: then he rests.</summary>
    public void CheckBan()
    {
        if (isBan) Refresh(0);
    }

    public bool getBanState() => isBan;

    void SetBanObj()
    {
        // Stopped first, so that two countdowns don't run side by side.
        banCheckCoroutine?.Stop();
        banCheckCoroutine = null;
        ShowBan(btn_state != BTNSTATE.GUILD && isBan);
        if (Child("Ban").Active && Node.IsShown) banCheckCoroutine = Run(CoBanTime());
    }

    void ShowBan(bool on)
    {
        Child("Ban").Active = on;
        input.Node.Touchable = !on;
    }

    IEnumerator CoBanTime()
    {
        while (isBan)
        {
            int left = Data.SecondsUntil(Data.p_info.ban_end_time);
            // Hours, minutes and seconds: 3725 seconds left give 1, 2 and 5.
            Child<Label>("Ban/Label").Text = Message.GetMessage("CHATTING_BAN_LIMITTIME", [SceneManager.GetTimeString(left / 3600, left / 60 % 60, left % 60)]);
            yield return Wait.Seconds(1);
        }
        ShowBan(false);
        // The ban kept the public messages out of the list, so it has to be filled again.
        Refresh(0);
    }
}
