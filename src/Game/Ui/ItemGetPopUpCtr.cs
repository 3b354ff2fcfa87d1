using System.Collections;

namespace Game;

/// <summary>Shows what the player has received, one thing after the other. Whoever grants something opens it.</summary>
public sealed class ItemGetPopUpCtr : Component, IPanel
{
    public enum TITLE_TYPE { UNIT_GET, EQUIP_GET, ITEM_GET }

    /// <summary>From so many rewards on the list stands at its top and is scrolled along, a row at a time.</summary>
    const int Many = 16, FirstScroll = 10, InRow = 5;

    /// <summary>The paper's height around three rows and more, and what a row less takes away.</summary>
    const float FullHeight = 860, RowHeight = 212;

    static readonly string[] Titles = ["COMMON_GET_UNIT", "COMMON_GET_EQUIP", "COMMON_GET_ITEM"];

    readonly List<ItemBoxCtr> itemBoxCtrList = [];
    Node btnBlackBG = null!, btnClose = null!;
    Label titleLabel = null!;
    Scroll scrollView = null!;
    Table grid = null!;
    Routine? playRoutine;

    /// <summary>It is the reward of an advertisement: only the close button and the back key close it.</summary>
    bool isRewardAD;

    /// <summary>A tap closes it. While something new is still to come, a tap only hurries.</summary>
    bool isSkip;

    /// <summary>A summon is being shown; the popup stays meanwhile.</summary>
    public bool isGachaPlaying;

    /// <summary>The drawing layer on which it usually lies.</summary>
    public string? defaultLayer { get; private set; }

    public void Init()
    {
        defaultLayer = Node.Layer;
        Events.AddListener(EVENT_TYPE.GET_SPECIALREWARD, (_, _, values) => Open(false, (List<reward_item>)values[0]!, TITLE_TYPE.ITEM_GET));
    }

    protected override void OnCreated()
    {
        btnBlackBG = Child("BlackBG");
        btnClose = Child("btnClose");
        titleLabel = Child<Label>("LabelTitle");
        scrollView = Child<Scroll>("ScrollView");
        grid = Child<Table>("ScrollView/Grid");
        itemBoxCtrList.Add(Child<ItemBoxCtr>("ScrollView/Grid/PF_Item_box"));
        btnBlackBG.Clicked = scrollView.Node.Clicked = btnClose.Clicked = ClickClose;
    }

    public void Open(bool isRewardAD, List<reward_item> rewardList, TITLE_TYPE title) => Open(isRewardAD, rewardList, defaultLayer, title);

    public void Open(bool isRewardAD, List<reward_item> rewardList, string? aLayerName, TITLE_TYPE title)
    {
        this.isRewardAD = isRewardAD;
        Node.Layer = aLayerName;
        Node.Active = true;
        btnClose.Active = isRewardAD;
        Child("Hint").Active = !isRewardAD;
        titleLabel.Text = Message.GetMessage(Titles[(int)title]);
        scrollView.Centers = rewardList.Count < Many;
        Scene.PushBack(ClickClose);
        Sound.PlaySFX(SoundManager.SFX_STATE.SFX_GET_REWARD);

        while (itemBoxCtrList.Count < rewardList.Count) itemBoxCtrList.Add(itemBoxCtrList[0].Node.Copy(grid.Node).Get<ItemBoxCtr>());
        for (int i = 0; i < itemBoxCtrList.Count; i++)
        {
            if (i < rewardList.Count) itemBoxCtrList[i].Init(rewardList[i]);
            else itemBoxCtrList[i].Node.Active = false;
        }
        isSkip = !rewardList.Exists(r => r.first);
        Child("Paper").Height = FullHeight - RowHeight * Math.Max(0, 3 - (rewardList.Count + InRow - 1) / InRow);
        grid.LayOut();
        scrollView.Reset();
        playRoutine?.Stop();
        playRoutine = Run(Play(rewardList.Count));
    }

    IEnumerator Play(int count)
    {
        yield return null;
        for (int i = 0; i < count; i++)
        {
            yield return itemBoxCtrList[i].GetEffect();
            bool endsRow = (i + 1) % InRow == 0 && i + 1 >= FirstScroll;
            if (endsRow && count >= Many && i + 1 < count) scrollView.Wheel(-1);
        }
        isSkip = true;
    }

    /// <param name="go">None for the back key.</param>
    public void ClickClose(Node? go)
    {
        if (isGachaPlaying || isRewardAD && go != null && go != btnClose) return;
        Sound.Click();
        if (!isSkip)
        {
            foreach (ItemBoxCtr box in itemBoxCtrList) box.isSkip = true;
            return;
        }
        Scene.BackButtonList.Remove(ClickClose);
        isRewardAD = false;
        Node.Active = false;
    }
}
