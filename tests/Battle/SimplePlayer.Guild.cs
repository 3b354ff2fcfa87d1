/*
 * Makes one round of the guild page: joins if there is no guild yet, answers the roll call, claims
 * mission rewards, then collects and sends out food gatherers. Every step asks the current state
 * first, so what is done already is passed over. The loops look for their button afresh after each
 * press and end when none is left, so they rely on a press changing the page. LookAround calls
 * this from b_guild_system.FirstLevel on.
 */
namespace Tests;

public sealed partial class SimplePlayer
{
    /// <summary>Joins a guild that lets him in, answers its roll call, takes what its missions pay, and sends somebody out for food.</summary>
    public void VisitGuild()
    {
        Ui.GuildOpen();
        fight.Rest(1);
        Node guild = Ui.Child("Guild/BasePanel"), popups = guild.Child("AnchorCenter"), food = guild.Child("FoodGatheringPanel");
        if (Data.Guild == null)
        {
            Press(guild.Child("JoinSelect/GuildJoinButton"), 1);
            // Takes the first guild whose label says that one can join at once; First throws when
            // the list has none.
            Press(guild.Child("GuildListPanel/Scrollview/Table").Children.First(IsOpen).Child("JoinButton"));
            Press(popups.Child("GuildInfoPopup/Panel/Main/JoinButton"));
            Press(popups.Child("GuildJoinConfirmPopup/Panel/Main/ConfirmButton"), 1);
        }
        // Membership is read only now, after the joining above has had its time.
        if (!GuildCtr.Me.attendance_normal)
        {
            Press(guild.Child("MainPanel/Lobby/Info/Bottom/Buttons/AttendanceButton"));
            Press(popups.Child("AttendanceCheckPopup/Panel/Main/Buttons/NormalAttendance"), 3);
            Leave();
        }
        Press(guild.Child("MainPanel/TabButton/MissionButton/Normal"), 1);
        while (guild.Child("MainPanel/Mission/Scrollview/Grid").Children.Select(row => row.Child("GetButton")).FirstOrDefault(button => button.IsShown) is { } claim)
        {
            Press(claim, 3);
            Leave();
        }
        Press(guild.Child("MainPanel/TabButton/FoodGatheringButton/Normal"), 1);
        // Collecting comes first, so a row that offers its sending button only afterwards is still
        // found in the second pass.
        foreach (string button in (ReadOnlySpan<string>)["FoodGatheringCompleteButton", "FoodGatheringButton"])
            while (food.Child("Expedition/Scrollview/Grid").Children.Select(row => row.Child("Buttons/" + button)).FirstOrDefault(b => b is { IsShown: true, Touchable: true }) is { } able)
            {
                Press(able, 3);
                if (button == "FoodGatheringCompleteButton") Leave();
            }
        Close();

        static bool IsOpen(Node row) => row.Child<Label>("JoinButton/Condition/State/Label").Text == Message.GetMessage("GUILD_SIGN_UP_IMMEDIATELY");

        // Takes back only the topmost page, so the guild page stays open for the next step; Close
        // would empty the whole list.
        void Leave()
        {
            Scene.BackButtonList[^1](null);
            fight.Rest(0.5);
        }
    }
}
