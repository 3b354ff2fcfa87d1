/*
 * Presses the buttons with which a player sends out explorers and keeps the builders at work.
 * SendExplorers walks over the rows from Ways, and Build over those from Builders; both helpers
 * open the page themselves before they read it. Neither job starts below the first level of its
 * rule, and both close the page at the end.
 */
namespace Tests;

// What others do for him while he is away.
public sealed partial class SimplePlayer
{
    /// <summary>The best of those who don't fight goes for the longest way.</summary>
    void SendExplorers()
    {
        if (Data.p_account.Player_Level < ExploreRule.FirstLevel) return;
        foreach (Node way in Ways())
        {
            Press(way.Child("Explore/ButtonReward"), 0.5);
            Press(Ui.Child("Explore/Popup/RewardPopup_Add/CloseButton"));
            if (!way.Child("Open").IsShown) continue;
            Press(way.Child("Open/UnitSelect"));
            // No card shown means nobody to send, so this way is left unstarted and the next one
            // gets its turn.
            if (Ui.Child("Explore/UnitList/ScrollView/Table").Children.FirstOrDefault(card => card.IsShown) is not { } best) continue;
            Press(best);
            Press(way.Child("Open/TimeSelect"));
            Press(Ui.Child("Explore/Popup/TimeSelect/Time").Children[^1]);
            Press(way.Child("Open/ButtonStart"));
        }
        Close();
    }

    static List<Node> Ways()
    {
        Ui.ContentsOpen();
        Ui.ExploreOpen();
        // A list of its own, so the presses in the loop can't disturb the walk if the table's
        // children change.
        return [.. Ui.Child("Explore/List/Table").Children];
    }

    /// <summary>Ends and begins what the builders do, and raises them.</summary>
    void Build()
    {
        if (Data.p_account.Player_Level < BuildRule.FirstLevel) return;
        Node popups = Ui.Child("TavinInfo/HideOut/Popup");
        foreach (Node builder in Builders())
        {
            Press(builder.Child("ButtonComplete"));
            // Material is exchanged only where the start button doesn't show "enhance_btn" and the
            // change still costs no material.
            if (builder.Child("ButtonStart") is { IsShown: true } start && start.Get<Sprite>().Image != "enhance_btn" && Data.p_build_change_free.material == 0)
            {
                Press(builder.Child("Info/ButtonMaterialChange"));
                Press(popups.All<BuildMaterialChangePopup>().Single().Child("ButtonComplete"), 0.3);
                Press(popups.All<BuildMaterialChangePopup>().Single().Child("Close"));
            }
            // The picture is read anew, because a change of material just above may have altered
            // it.
            if (builder.Child<Sprite>("ButtonStart").Image == "enhance_btn")
            {
                Press(builder.Child("ButtonStart"));
                Press(popups.All<BuildStartPopupCtr>().Single().Child("ButtonStart"), 0.3);
            }
            if (!builder.Child("ButtonEnhance").IsShown) continue;
            Press(builder.Child("ButtonEnhance"));
            Node more = popups.All<BuilderEnhancePopupCtr>().Single().Node;
            // Ends when the button hides or changes its picture, at the latest after MostTaps
            // (300) for one builder.
            for (int taps = 0; taps < MostTaps && more.Child("Builder/ButtonEnhance").IsShown && more.Child<Sprite>("Builder/ButtonEnhance").Image == "enhance_btn"; taps++) Press(more.Child("Builder/ButtonEnhance"));
            Press(more.Child("Close"));
        }
        Close();
        HeroPage("Level");
    }

    internal static List<Node> Builders()
    {
        HeroPage("Expedition");
        Events.PostNotification(EVENT_TYPE.BUILDER_POPUP_OPEN, null);
        return [.. Ui.Child("TavinInfo/HideOut/Popup").All<BuilderCtr>().Select(card => card.Node)];
    }
}
