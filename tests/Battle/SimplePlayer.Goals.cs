namespace Tests;

public sealed partial class SimplePlayer
{
    const int LastAttacker = 119999;

    /// <summary>The goal under way; none when all are reached.</summary>
    public static p_tutorial_mission? Goal => Data.p_tutorial_mission_list.Where(m => m.Complete < 2).MinBy(m => m.tutorial_mission_id);

    /// <summary>Does what the line over the fight asks for, unless he does that anyway.</summary>
    void FollowGoal()
    {
        if (Wants(State.TUTORIAL.QUEST_LEVEL_UP)) HelpEverybody();
        if (Wants(State.TUTORIAL.ATTACK_ANIMA_SUMMON)) Summon();
        if (Wants(State.TUTORIAL.ATTACK_ANIMA_ENHANCE)) EnhanceAll();
        if (Wants(State.TUTORIAL.ANIMA_CHANGE)) ExchangeCopies();
    }

    static bool Wants(State.TUTORIAL kind) => Goal is { Complete: 0 } goal && TutorialInfoCtr.QuestType(goal.tutorial_mission_id) == kind;

    void HelpEverybody()
    {
        Ui.QuestOpen();
        foreach (QuestCtr quest in Ui.Child("Quest").All<QuestCtr>().ToList()) Pay(quest.Child("ButtonLevelUp"), "btn_up_on", ref onQuests);
    }

    void EnhanceAll()
    {
        foreach (r_unit unit in Owned().Where(unit => unit.unit_id <= LastAttacker).ToList())
        {
            Show(unit, "ButtonEnhance");
            Tap(Ui.Child("UnitList/UnitPopup/Enhance/ButtonEnhance"), "enhance_btn");
        }
        Close();
    }

    /// <summary>Uses everything in the bag that can be used.</summary>
    void Unpack()
    {
        const int resource = 1;
        foreach (p_item item in Data.item_list.Values.Where(item => item.item_category != resource && item.AmountList > 0).ToList())
        {
            Ui.OpenScreen("Inventory");
            if (!Tap(Ui.Child("Inventory").All<InventoryItemCtr>().First(cell => cell.Child<Sprite>("Icon").Image == $"{item.item_id}").Node)) continue;
            Tap(Ui.Child("Inventory/Detail/UsePanel/Count/MaxBG"));
            Tap(Ui.Child("Inventory/Detail/UsePanel/Use"));
            fight.Rest(4);
            Close();
        }
    }

    /// <summary>Fights in the last quarry that is open, once a visit; then what that brings is taken again for all tickets.</summary>
    void MeetGolems()
    {
        if (Ui.Find<IScreen>("GolemDungeon") == null || Data.GetMarkItemAmount(Items.GolemTicket) < 1 || Data.p_info.last_chapter_id < Data.r_dungeon_list[0].Need_Chapter_Id) return;
        Ui.ContentsOpen();
        if (!Tap(Ui.Child("Contents/List/Dungeon"))) return; // an answer is long in coming
        Node quarry = Ui.Child("GolemDungeon/ScrollView/Table").Children.Last(quarry => quarry.Child("ButtonJoin").IsShown);
        if (hasMetGolems && quarry.Child("ButtonSweep").Get<Sprite>().Image == "equipment_btn6")
        {
            Tap(quarry.Child(Data.GetMarkItemAmount(Items.GolemTicket) >= 10 ? "ButtonSweep10" : "ButtonSweep"));
            Tap(Ui.Child("GolemDungeon/Popup/DungeonSweep/ButtonSweep"));
            Close();
            return;
        }
        hasMetGolems = true;
        Tap(quarry.Child("ButtonJoin"));
        Tap(Ui.Child("GolemDungeon/Popup/DungeonJoin/ButtonJoin"));
        Node result = Ui.Child("GolemDungeonBattle/Popup/DungeonResult");
        End(result, result, "ButtonConfirm");
    }

    bool hasMetGolems;

    /// <summary>Goes back to the fight.</summary>
    void Close()
    {
        while (Scene.BackButtonList.Count > 0)
        {
            Scene.BackButtonList[^1](null);
            fight.Rest(0.2);
        }
    }
}
