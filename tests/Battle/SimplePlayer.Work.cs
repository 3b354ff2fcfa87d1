using Engine;
using Game;
using Model;
using static Game.Here;

namespace Tests;

// What others do for him while he is away.
public sealed partial class SimplePlayer
{
    const int ExploreLevel = 100;

    /// <summary>The best of those who don't fight goes for the longest way.</summary>
    void SendExplorers()
    {
        if (Data.p_account.Player_Level < ExploreLevel) return;
        Ui.ContentsOpen();
        Ui.ExploreOpen();
        foreach (Node way in Ui.Child("Explore/List/Table").Children.ToList())
        {
            Press(way.Child("Explore/ButtonReward"), 0.5);
            Press(Ui.Child("Explore/Popup/RewardPopup_Add/CloseButton"));
            if (way.Child("Lock/ButtonBuy") is { IsShown: true } buy && buy.Get<Sprite>().Image == "enhance_btn") Press(buy);
            if (!way.Child("Open").IsShown) continue;
            Press(way.Child("Open/UnitSelect"));
            if (Ui.Child("Explore/UnitList/ScrollView/Table").Children.FirstOrDefault(card => card.IsShown) is not { } best) continue;
            Press(best);
            Press(way.Child("Open/TimeSelect"));
            Press(Ui.Child("Explore/Popup/TimeSelect/Time").Children[^1]);
            Press(way.Child("Open/ButtonStart"));
        }
        Close();
    }

    /// <summary>Ends and begins what the builders do, and takes on new ones.</summary>
    void Build()
    {
        if (Data.p_account.Player_Level < BuildRule.FirstLevel) return;
        Ui.SaveInfoOpen();
        Node hero = Ui.Child("TavinInfo"), popups = hero.Child("HideOut/Popup");
        Press(hero.Child("Button/Expedition"));
        Events.PostNotification(EVENT_TYPE.BUILDER_POPUP_OPEN, null);
        foreach (Node builder in popups.All<BuilderCtr>().Select(card => card.Node).ToList())
        {
            Press(builder.Child("ButtonComplete"));
            if (Able("ButtonBuy")) Confirm(popups.All<BuilderBuyPopupCtr>().Single().Child("ButtonBuy"));
            if (builder.Child("ButtonStart") is { IsShown: true } start && start.Get<Sprite>().Image != "enhance_btn" && Data.p_build_change_free.material == 0)
            {
                Press(builder.Child("Info/ButtonMaterialChange"));
                Press(popups.All<BuildMaterialChangePopup>().Single().Child("ButtonComplete"), 0.3);
                Press(popups.All<BuildMaterialChangePopup>().Single().Child("Close"));
            }
            if (Able("ButtonStart")) Confirm(popups.All<BuildStartPopupCtr>().Single().Child("ButtonStart"));

            bool Able(string button)
            {
                Node node = builder.Child(button);
                if (!node.IsShown || node.Get<Sprite>().Image != "enhance_btn") return false;
                Press(node);
                return true;
            }
        }
        Close();
        Press(hero.Child("Button/Level"));

        void Confirm(Node button) => Press(button, 0.3);
    }
}
