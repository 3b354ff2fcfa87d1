namespace Model;

/// <summary>The enumerations that many places share.</summary>
public static partial class State
{
    /// <summary>The screen's height to its width.</summary>
    public enum SCREENSIZERATE { FOUR_TREE, SEVENTEEN_TEN, SIXTEEN_TEN, SIXTEEN_NINE, SIXTEEN_NINE_OVER, FIVE_TREE, FIVE_FOUR, THREE_TWO }

    /// <summary>Which servers a client speaks to.</summary>
    public enum SERVER_TYPE { DEV, BALANCE, LIVE }

    /// <summary>Where the client came from.</summary>
    public enum STORE_TYPE { EDITOR, PLAYSTORE, APPSTORE }

    /// <summary>Who a fighter is.</summary>
    public enum PlAYER_TYPE { PLAYER, MONSTER, BOSS, GOLDGIA, ATTACKER, DEFFENDER, EXPEDITION_BOSS }

    /// <summary>What an advertisement was watched for.</summary>
    public enum ADS_TYPE { REWARD, SUMMON, SHOP_DIA, OFFLINE_REWARD }

    /// <summary>What a tutorial mission counts.</summary>
    public enum TUTORIAL
    {
        MONSTER_KILL, QUEST_LEVEL_UP, ATTACK_ANIMA_SUMMON, ATTACK_ANIMA_ENHANCE, TAVIN_LEVEL_UP, STAGE, ANIMARISE_SKILL_LEVEL_UP,
        TAVIN_ENHANCE, TREASURE_GET, ANIMA_CHANGE, TREASURE_ENHANCE,
    }

    /// <summary>How far a chapter's reward is.</summary>
    public enum PROFILE_CHAPTER_STATE { GETABLE, GET_END, NOW, NO_REACH }

    /// <summary>Which long text is shown.</summary>
    public enum TERM_STATE { TERM, PRIVACY }

    /// <summary>What the player did with offers and advertisements.</summary>
    public enum ATTRIBUTION_EVENT
    {
        CLICK_ADS_SHOP_DIA, REWARD_ADS_SHOP_DIA, CLICK_ADS_OFFLINE_REWARD, REWARD_ADS_OFFLINE_REWARD, CLICK_ADS_SP_REWARD,
        REWARD_ADS_SP_REWARD, CLICK_SHOP_ITEM, BUY_SHOP_ITEM, CLICK_ADS_EPI, REWARD_ADS_EPI, CLICK_SUMMON_ANIMA_ATTACK_AD,
        CLICK_SUMMON_ANIMA_DEF_AD, CLICK_SUMMON_ANCIENT_EQUIP_AD, REWARD_SUMMON_DIA, REWARD_SUMMON_TICKET, REWARD_SUMMON_ETC,
    }
}
