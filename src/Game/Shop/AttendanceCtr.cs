/*
 * Shows the attendance days as a table and keeps the mark on its button in step with the isNew
 * flag. Init sets the mark from the flag. Open clears the flag on the first view, tells the
 * server, and fills the table anew each time, which is why Reload can simply call it.
 */
namespace Game;

/// <summary>The days of attendance and what each brings; the rewards come by mail. Its button carries a mark until a new day has been seen.</summary>
public sealed class AttendanceCtr : ScreenPopup, IPanel, IScreen, IReloaded
{
    public void Init() => Scene.uiManager!.SetAttedanceNew(Data.p_attendance.isNew == 1);

    protected override void OnCreated()
    {
        OnClick("CloseButton", Close);
        OnClick("BlackBG", Close);
    }

    public void Open()
    {
        Show();
        if (Data.p_attendance.isNew == 1)
        {
            // Cleared before Init, which reads it to take the mark away; a later Open then sends
            // no second confirmation.
            Data.p_attendance.isNew = 0;
            Init();
            Requests.ConfirmAttendance();
        }
        Child<Table>("Popup/Table").Fill(Data.r_attendance_list, Show);
        TextLine.Centre(Child("Popup/Note/Icon"), Child<Label>("Popup/Note/Label"));
    }

    public void Reload() => Open();

    static void Show(Node cell, r_attendance day)
    {
        cell.Child<Label>("Day").SetText($"{day.Attendance_Day}");
        cell.Child<Sprite>("Frame").Image = ItemBoxCtr.BoxOf(day.Reward_Id);
        cell.Child<Sprite>("Frame/Icon").Image = $"{day.Reward_Id}";
        cell.Child<Label>("Frame/Label").Text = Message.GetMessage("COMMON_COUNT", [$"{day.Reward_Amount}"]);
        // On day 3, days 1 and 2 carry the check and day 3 the frame for today.
        cell.Child("Check").Active = day.Attendance_Day < Data.p_attendance.Attendance_Day;
        cell.Child("Today").Active = day.Attendance_Day == Data.p_attendance.Attendance_Day;
    }
}
