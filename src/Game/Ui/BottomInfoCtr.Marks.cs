namespace Game;

// What waits behind the buttons, seen every second.
public sealed partial class BottomInfoCtr
{
    readonly List<r_shop> r_ad_shop_list = [];
    Node ButtonContentsCheck = null!, tavinReddotObj = null!, shopReddotObj = null!;

    void FindMarks()
    {
        ButtonContentsCheck = Child("ButtonContents/Sprite");
        tavinReddotObj = Child("ButtonTavin/RedDot");
        shopReddotObj = Child("ButtonShop/RedDot");
    }

    /// <summary>Marks the shop while it has something for an advertisement.</summary>
    public void ShopCheck()
    {
        if (r_ad_shop_list.Count == 0)
            foreach (r_shop row in Data.r_shop_list)
                if (row.price_type == ShopRule.Ad) r_ad_shop_list.Add(row);
        bool isReady = false;
        foreach (r_shop row in r_ad_shop_list) isReady |= CanBeTaken(row);
        shopReddotObj.Mark(isReady);
    }

    static bool CanBeTaken(r_shop offer)
    {
        foreach (p_shop bought in Data.p_shop_list)
            if (bought.shop_id == offer.shop_id) return bought.CheckTime(offer.term, Data.serverTime.Reset_Time);
        return true;
    }

    public void ContentsCompleteCheck()
    {
        ExpeditionCheck();
        ExploreCheck();
        // Where all gold comes from, a new player has yet to learn.
        Child("ButtonQuest/RedDot").Mark(Data.p_quest_list.Count == 0);
    }

    /// <summary>Marks the hero while a building of his hide-out waits.</summary>
    void ExpeditionCheck()
    {
        tavinReddotObj.Mark(BuildPieces.Wait);
        uiManagerCtr.Refresh(UIManager.State.CHAR);
    }

    /// <summary>Marks the contents while a path of the exploration is free or its explorers are back.</summary>
    void ExploreCheck()
    {
        bool waits = false, isOpen = Data.p_account.Player_Level >= ExploreRule.FirstLevel;
        if (isOpen)
            foreach (p_explore path in Data.p_explore_list)
                waits |= path.islock == 0 && (path.explore == 0 || path.end_explore <= Data.serverTime.Reset_Time);
        ButtonContentsCheck.Mark(waits);
        if (isOpen) uiManagerCtr.contentsCtr?.OnExploreCompleteShow(waits);
    }
}
