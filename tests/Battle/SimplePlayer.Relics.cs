using Engine;
using Game;
using Model;
using static Game.Here;

namespace Tests;

public sealed partial class SimplePlayer
{
    /// <summary>Levels that a relic gets at each look: skills cost elixir, too.</summary>
    const int AtOnce = 2;

    /// <summary>He searches for a relic early, for another one after each summon of ten, and when that is his goal.</summary>
    bool SavesForRelic => Wants(State.TUTORIAL.TREASURE_GET) || Data.p_treasure_list.Count <= tens && Data.p_treasure_list.Count < Data.r_treasure_list.Count;

    void CareForRelics()
    {
        if (Data.p_treasure_list.Count == 0 && !SavesForRelic) return;
        Ui.RelicsOpen();
        Node page = Ui.Child("Relics/Jewel"), find = page.Child("Top/Find/BuyButton");
        if (SavesForRelic && find is { IsShown: true } && find.Get<Sprite>().Image == "btn_up_on")
        {
            Tap(find);
            fight.Rest(2.6);
            Scene.BackButtonList[^1](null);
        }
        foreach (Node button in page.Child("ScrollView/Table").Children.Where(row => row.Active).Select(row => row.Child("UpButton")))
            for (int taps = 0; taps < AtOnce && button.IsShown && button.Get<Sprite>().Image == "btn_up_on"; taps++) Tap(button);
    }

    /// <summary>Of high elixir each level costs one, so the dearest relic gets it.</summary>
    void UseHighElixir()
    {
        r_treasure? dearest = Data.r_treasure_list.Where(r => Data.p_treasure_list.TryGetValue(r.treasure_id, out p_treasure? mine) && mine.level < r.max_level)
            .MaxBy(r => r.CostAt(Data.p_treasure_list[r.treasure_id].level));
        if (dearest == null) return;
        Ui.RelicsOpen();
        Node raise = Ui.Child("Relics/Jewel/ScrollView/Table").All<JewelItemCtr>().Single(row => row.Node.Active && row.Child<Sprite>("Icon/Sprite").Image == $"{dearest.treasure_id}").Child("PremiumButton");
        for (int taps = 0; taps < MostTaps && raise.IsShown && raise.Get<Sprite>().Image == "btn_up_on"; taps++)
        {
            Press(raise, 0.05);
            Press(Scene.popup_top.Child("PF_CommonYesNo/Panel/YesButton"), 0.1);
        }
    }
}
