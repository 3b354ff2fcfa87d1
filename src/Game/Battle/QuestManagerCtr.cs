using System.Numerics;

namespace Game;

/// <summary>The quest tab: all quests, and the gold that they bring each second, on which the pay for monsters depends.</summary>
public sealed partial class QuestManagerCtr : Component, IPanel, IRisingTab
{
    const string FilterKey = "QuestMaxFilter";

    static readonly TabLook TabLook = new(new(239, 77, 13), new(222, 222, 222), new(33, 37, 46)) { On = new(254, 255, 248) };

    static readonly (string Name, int Step, char Side)[] Steps = [("100UpButton", 100, 'L'), ("10UpButton", 10, 'C'), ("1UpButton", 1, 'R')];

    readonly List<QuestCtr> questCtrList = [];

    /// <summary>The panel; none until it is built.</summary>
    Node? trnQuest;
    Fold fold = null!;
    Table table = null!;
    Scroll scrollView = null!;

    /// <summary>Quests at their highest level are in the list too.</summary>
    public static bool ShowsMax => MaxFilter.IsOn(FilterKey);

    public void Init() => EventRegister();

    /// <summary>Builds the panel, once, and gives the quests all bonuses. They pay from then on.</summary>
    public void UISetting()
    {
        if (trnQuest != null) return;
        trnQuest = Child("Quest");
        fold = new(trnQuest);
        scrollView = trnQuest.Child<Scroll>("ScrollView");
        table = trnQuest.Child<Table>("ScrollView/Table");
        foreach ((string name, _, _) in Steps) trnQuest.Child("Button/" + name).Clicked = ClickTabButton;
        _ = new MaxFilter(FilterKey, trnQuest.Child("MaxOnOff/Max"), trnQuest.Child<Label>("MaxOnOff/On/Label"), trnQuest.Child("MaxOnOff/On/Sprite"), MaxOnoff);
        ShowStep("1UpButton");

        foreach (r_quest quest in Data.r_quest_list)
        {
            int i = questCtrList.Count;
            questCtrList.Add(table.Row(i).Get<QuestCtr>());
            questCtrList[i].init(quest);
        }
        MaxOnoff();
        OptionCal();
        GetGoldPS();
    }

    public void Open()
    {
        UISetting();
        trnQuest!.Active = true;
    }

    public void Close()
    {
        if (trnQuest == null) return;
        trnQuest.Active = false;
        fold.Lower(null);
    }

    public void SetChatBtnAnchorTarget(Sprite chatBtn)
    {
        UISetting();
        fold.Hold(chatBtn);
    }

    void ClickTabButton(Node? clicked)
    {
        if (clicked == null) return;
        Sound.Click();
        int step = ShowStep(clicked.Name);
        foreach (QuestCtr quest in questCtrList) quest.QuestCostUIUpdate(step);
        MaxOnoff();
    }

    /// <summary>Marks a step's button as the chosen one.</summary>
    int ShowStep(string chosen)
    {
        int chosenStep = 1;
        foreach ((string name, int step, char side) in Steps)
        {
            bool on = name == chosen;
            if (on) chosenStep = step;
            TabLook.Show(trnQuest!.Child("Button/" + name), on, $"btn_head_on_{side}");
        }
        return chosenStep;
    }

    void MaxOnoff()
    {
        foreach (QuestCtr quest in questCtrList) quest.MaxOnOff();
        table.LayOut();
        trnQuest!.Child("AllMax").Active = table.IsEmpty;
        scrollView.Reset();
    }

    /// <summary>Tells everybody what all quests bring in a second.</summary>
    public void GetGoldPS()
    {
        BigInteger sum = Data.QuestIncome;
        trnQuest!.Child<Label>("PerSecond/Label").Text = Num.MarkNum(sum);
        Events.PostNotification(EVENT_TYPE.GET_GOLD_UPDATE, this, sum);
    }
}
