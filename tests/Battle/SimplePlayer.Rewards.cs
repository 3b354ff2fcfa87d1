/*
 * Claims the reward of the goal over the fight, repeatedly while the next one is complete too, and
 * then every reward button shown on the two mission tabs. The mission page is opened only when its
 * button's sprite is active.
 */
namespace Tests;

public sealed partial class SimplePlayer
{
    /// <summary>Takes what goals and missions pay.</summary>
    void TakeRewards()
    {
        Node goal = Ui.Child("TopUI/TutorialInfoCtr/Complete");
        for (int taken = 0; taken < MostTaps && goal.IsShown; taken++) Claim(goal);
        if (!Ui.Child("TopRightUI/TopRightInfo/Button/Object/ButtonMission/Sprite").Active) return;
        Ui.OpenScreen("Mission");
        fight.Rest(0.2);
        foreach (string tab in (ReadOnlySpan<string>)["DailyMission", "Achievements"])
        {
            Node button = Ui.Child($"Mission/Popup/TabButton/{tab}Button/Normal");
            // A tab whose button is hidden is not clicked, but its panel is searched all the same.
            if (button.IsShown) Click(button);
            while (Ui.Child("Mission/Popup/Panel/" + tab).All<Button>().FirstOrDefault(b => b.Node is { Name: "RewardGetButton", IsShown: true }) is { } waits) Claim(waits.Node);
        }
        Scene.BackButtonList[^1](null);

        void Claim(Node button)
        {
            Click(button);
            fight.Rest(0.1);
        }
    }
}
