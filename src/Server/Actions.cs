/*
 * Holds two lookup tables from a request path to a ServerAction, which bundles the method to run,
 * a space-separated list of names for the reply and the Open flag. All carries what the game asks
 * for, Uploads the four inserts of computed values, kept apart so that a server can leave them
 * out. The string constants are lists that several entries share or that are too long for one
 * line, and are spliced into the entries by interpolation, so an edit to one changes the reply of
 * each action that uses it. Both dictionaries are filled once, when the class is first used, and
 * no code here changes them later.
 */
namespace Server;

/// <summary>
/// The map from path to method: everything that a client can ask for.
/// <para>
/// A new action is one method in the file of its controller (<c>Actions/Costume.cs</c>) and one line here. The method checks,
/// changes and answers: <c>static Reply Wear(Session s, Row keys)</c>. It reads the request's keys from <c>keys</c>, finds and saves
/// the player's rows through <c>s</c>, and ends with <c>Reply.Ok()</c> or <c>Reply.Refused(code)</c>. Who asks
/// (<c>s.Uid</c>) is proved before it runs, and a request whose answer got lost comes again without running it again. A refusal, a key
/// that is missing or malformed, and an exception undo all that it saved.
/// </para>
/// <para>
/// The line names the tables that the client reads from the reply, in refusals too. They are filled by themselves: with the rows that
/// the action saved, or, where the client clears its list first (<c>*</c>), with all of the player's rows. What is no saved row is
/// added with <c>Reply.With</c>. Each reply also carries the result code and the time.
/// A table that is new to the database gets a line in <see cref="Tables"/>. If it holds records of the player, it also stands in
/// <see cref="Player"/>, and the game's <c>DataManager.Login</c> reads it, or they would be gone after the next start.
/// </para>
/// </summary>
static class Actions
{
    /// <summary>
    /// Shared by the six equipment actions. No name has a star, so a reply brings only the rows
    /// that the action saved, and the client keeps the rest of its lists. The two shop purchases
    /// don't use this constant: they write the same tables out themselves because they need p_equip
    /// with a star. A star added here would make all six actions send the player's whole list of
    /// that table.
    /// </summary>
    const string Equip = "p_equip p_equip_remodeling p_item p_equip_memorystone";

    /// <summary>
    /// Each name has a star, so a guild reply replaces the client's lists as a whole, and a member
    /// or request that is gone disappears there too. If a star were dropped while the client still
    /// clears that list, only the rows just saved would come back and the others would be missing
    /// on the screen. Items aren't among the names: an action that pays or earns them adds p_item
    /// behind this constant, as Attend, Create, MissionReward and RaiseTreasure do. The login
    /// splices it in next to Player, and the two have no table in common.
    /// </summary>
    const string Guild = "b_guild_system* p_guild* p_member_account* p_guild_member* p_guild_request* p_guild_treasure* p_guild_mission* p_member_costume*";

    /// <summary>
    /// Used only behind Guild, by the four Food actions. The space between the two placeholders in
    /// the entry is what parts the last name of one from the first of the other, as neither
    /// constant begins or ends with one. Together they give ten names, nine with a star; p_item has
    /// none, so just the items that the action saved are sent. Since p_item is in here already,
    /// those entries don't add it again.
    /// </summary>
    const string Food = "p_guild_product* p_item";

    /// <summary>
    /// Only CheckPlayerLogin uses this list. A login must bring everything and not just what it
    /// happened to save, so each name needs its star; without one, the client would start with that
    /// list empty or incomplete. The three literals are joined into one string, and the space at
    /// the end of the first two keeps the names apart: without it, p_info* and p_ancient_equip*
    /// would run together into one word. Tables that have a loading action of their own, such as
    /// p_mail and p_build_step, aren't in here and come when the client asks for them.
    /// </summary>
    const string Player = "p_account* p_tavin* p_item* p_stage* p_quest* p_unit* p_treasure* p_gacha* p_mileage* p_mileage_reward* p_info* "
        + "p_ancient_equip* p_tavin_skill* p_costume* p_dungeon* p_equip* p_equip_remodeling* p_equip_memorystone* p_mission* p_gift* p_reset* "
        + "p_special_gift* p_shop* p_build_change_free* p_build_effect* p_builder* p_mission_frog* p_build_effect_value* p_expedition* p_buff* "
        + "p_attendance* p_story* p_stage_reward* p_tutorial_mission* p_chat_blacklist* p_explore*";

    /// <summary>
    /// Keys are compared letter by letter, case included, so verifyNetworkStateEX must keep its
    /// small v. The index initializer doesn't complain about a path written twice: the later line
    /// silently replaces the earlier. Path and method often differ in name or class, as
    /// GuildExpeditionSetEX runs FoodStart and Account_LinkEX runs in UserActions, so search by
    /// path. Example: ArenaJoinEX names six tables; Join adds five with Reply.With, as they hold
    /// rows of both fighters or of the opponent, and p_item is left to the row that paying the
    /// ticket saves. Open is passed by name, so an entry can set it without naming tables.
    /// </summary>
    public static readonly Dictionary<string, ServerAction> All = new()
    {
        ["api/ClientState/ClientServiceStateEX"] = new(StartActions.ClientServiceState, "b_client_service_state", Open: true),

        ["api/Arena/ArenaJoinEX"] = new(ArenaActions.Join, "p_item p_tavin p_option p_unit p_tavin_skill p_buff"),
        ["api/Arena/ArenaResultEX"] = new(ArenaActions.Result, "p_item p_arena_ranking"),
        ["api/Arena/GetArenaDataEX"] = new(ArenaActions.Load, "b_arena_season p_arena_ranking p_account p_costume ALL_RANKING"),
        ["api/Arena/GetArenaRankingDataEX"] = new(ArenaActions.Ranking, "p_arena_ranking p_account"),
        ["api/Arena/GetArenaRecordDataEX"] = new(ArenaActions.Records, "p_arena_record p_account"),

        ["api/Common/AdsLoadFailEX"] = new(CommonActions.AdsLoadFail),
        ["api/Common/SaveOptionInfoEX"] = new(CommonActions.SaveOptionInfo),
        ["api/Common/verifyNetworkStateEX"] = new(CommonActions.VerifyNetworkState, "server_state b_data_save_time", Open: true),

        ["api/Costume/BuyCostumeEX"] = new(CostumeActions.Buy, "p_costume p_item"),
        ["api/Costume/CostumeEnhanceEX"] = new(CostumeActions.Enhance, "p_costume p_item"),
        ["api/Costume/CostumeWearEX"] = new(CostumeActions.Wear, "p_costume"),

        ["api/Dungeon/GolemDungeonJoinEX"] = new(DungeonActions.Join, "p_item"),
        ["api/Dungeon/GolemDungeonResultEX"] = new(DungeonActions.Result, "p_dungeon p_item"),
        ["api/Dungeon/GolemDungeonSweepEX"] = new(DungeonActions.Sweep, "p_item"),

        ["api/Equip/BuyEquipEX"] = new(EquipActions.Buy, Equip),
        ["api/Equip/BuyEquipRemodelingEX"] = new(EquipActions.BuyRemodeling, Equip),
        ["api/Equip/EquipEffectLevelUpEX"] = new(EquipActions.RaiseEffect, Equip),
        ["api/Equip/EquipLimitBreakEX"] = new(EquipActions.LimitBreak, Equip),
        ["api/Equip/EquipRemodelingLevelUpEX"] = new(EquipActions.RaiseRemodeling, Equip),
        ["api/Equip/GetMemoryStoneEX"] = new(EquipActions.CollectStones, Equip),

        ["api/Expedition/ExpeditionResultEX"] = new(ExpeditionActions.Result, "p_item p_expedition"),
        ["api/Expedition/JoinExpeditionEX"] = new(ExpeditionActions.Join, "p_item"),
        ["api/Expedition/SweepExpeditionEX"] = new(ExpeditionActions.Sweep, "p_item"),

        ["api/Explore/BuyExploreSlotEX"] = new(ExploreActions.BuyWay, "p_explore p_item"),
        ["api/Explore/CancelExploreEX"] = new(ExploreActions.Cancel, "p_explore p_unit"),
        ["api/Explore/GetExploreRewardEX"] = new(ExploreActions.Reward, "p_explore p_unit p_item"),
        ["api/Explore/StartExploreEX"] = new(ExploreActions.Start, "p_explore p_unit"),

        ["api/FrogShop/BuyFrogShopStoreEX"] = new(FrogShopActions.Buy, "p_item"),
        ["api/FrogShop/GachaFrogShopEX"] = new(FrogShopActions.Feed, "p_item"),
        ["api/FrogShop/LoadFrogShopMissionEX"] = new(FrogShopActions.Load, "b_frog_shop_rank p_account_frogshop p_mission_my_rank"),
        ["api/FrogShop/MissionFrogCheckEX"] = new(FrogShopActions.Check),

        ["api/Gacha/GachaEX"] = new(GachaActions.Summon, "p_unit p_item p_gacha p_mileage gacha_unit_result p_ancient_equip"),
        ["api/Gacha/GachaMileageEX"] = new(GachaActions.Mileage, "reward_list p_item p_mileage* p_mileage_reward*"),
        ["api/Gacha/GachaSummonsEX"] = new(GachaActions.UseTickets, "p_unit p_item gacha_unit_result"),

        ["api/Gift/RewardGiftEX"] = new(GiftActions.Reward, "p_gift p_item p_buff"),
        ["api/Gift/SpecialRewardGiftEX"] = new(GiftActions.Special, "p_special_gift p_item"),

        ["api/Guild/GuildAppointmentViceMasterEX"] = new(GuildActions.SetVice, Guild),
        ["api/Guild/GuildAttendanceEX"] = new(GuildActions.Attend, $"{Guild} p_item"),
        ["api/Guild/GuildCreate2EX"] = new(GuildActions.Create, $"{Guild} p_item"),
        ["api/Guild/GuildDataGetEX"] = new(GuildActions.DataGet, Guild),
        ["api/Guild/GuildDismantlingEX"] = new(GuildActions.Dissolve, Guild),
        ["api/Guild/GuildExpeditionListEX"] = new(GuildActions.FoodList, $"{Guild} {Food}"),
        ["api/Guild/GuildExpeditionRewardGetEX"] = new(GuildActions.FoodReward, $"{Guild} {Food}"),
        ["api/Guild/GuildExpeditionSetEX"] = new(GuildActions.FoodStart, $"{Guild} {Food}"),
        ["api/Guild/GuildExpeditionSupportSetEX"] = new(GuildActions.FoodHelp, $"{Guild} {Food}"),
        ["api/Guild/GuildHistoryEX"] = new(GuildActions.History, "p_guild_history*"),
        ["api/Guild/GuildJoinConditionSetEX"] = new(GuildActions.SetCondition, Guild),
        ["api/Guild/GuildLeaveEX"] = new(GuildActions.Leave, Guild),
        ["api/Guild/GuildMasterAbandonmentEX"] = new(GuildActions.HandOver, Guild),
        ["api/Guild/GuildMissionCheckEX"] = new(GuildActions.MissionCheck),
        ["api/Guild/GuildMissionRewardGetEX"] = new(GuildActions.MissionReward, $"{Guild} p_item"),
        ["api/Guild/GuildRecommendListEX"] = new(GuildActions.Recommend),
        ["api/Guild/GuildRecommendListForSearchEX"] = new(GuildActions.Search),
        ["api/Guild/GuildRequestCancelEX"] = new(GuildActions.CancelRequest),
        ["api/Guild/GuildRequestConfirmEX"] = new(GuildActions.Accept, Guild),
        ["api/Guild/GuildRequestEX"] = new(GuildActions.Request, Guild),
        ["api/Guild/GuildRequestListEX"] = new(GuildActions.RequestList),
        ["api/Guild/GuildRequestRejectEX"] = new(GuildActions.Reject, "p_guild* p_guild_member*"),
        ["api/Guild/GuildRequestUserListEX"] = new(GuildActions.Applicants),
        ["api/Guild/GuildTextUploadEX"] = new(GuildActions.Write, Guild),
        ["api/Guild/GuildTreasureLevelUpEX"] = new(GuildActions.RaiseTreasure, $"{Guild} p_item"),
        ["api/Guild/GuildViceMasterPermissionEX"] = new(GuildActions.SetRights, Guild),

        ["api/HideOut/BuyBuilderEX"] = new(HideOutActions.BuyBuilder, "p_builder p_build_effect p_item"),
        ["api/HideOut/ChangeBuildGetEffectEX"] = new(HideOutActions.ChangeEffect, "p_build_effect p_item p_build_change_free"),
        ["api/HideOut/ChangeBuildMaterialEX"] = new(HideOutActions.ChangeMaterial, "p_build_effect p_item p_build_change_free"),
        ["api/HideOut/CompleteBuildEX"] = new(HideOutActions.CompleteBuild, "p_build_effect p_build_effect_value*"),
        ["api/HideOut/EnhanceBuilderEX"] = new(HideOutActions.EnhanceBuilder, "p_builder p_item"),
        ["api/HideOut/GetBuildStepEX"] = new(HideOutActions.GetBuildStep, "p_build_step*"),
        ["api/HideOut/NowCompleteBuildEX"] = new(HideOutActions.NowCompleteBuild, "p_build_effect p_item p_build_effect_value*"),
        ["api/HideOut/StartBuildEX"] = new(HideOutActions.StartBuild, "p_build_effect p_item"),

        ["api/Inventory/SaveItemEX"] = new(InventoryActions.SaveItem, "p_item"),
        ["api/Inventory/UseInventoryItemEX"] = new(InventoryActions.UseBoxes, "p_item"),

        ["api/Login/Account_LinkEX"] = new(UserActions.AccountLink),

        ["api/Mail/LoadMailEX"] = new(MailActions.Load, "p_mail*"),
        ["api/Mail/ReceiveAllMailEX"] = new(MailActions.TakeAll, "p_item p_mail*"),
        ["api/Mail/ReceiveMailEX"] = new(MailActions.Take, "p_item p_mail*"),

        ["api/Mission/MissionCheckEX"] = new(MissionActions.Check),
        ["api/Mission/MissionCheckPlusEX"] = new(MissionActions.CheckPlus),
        ["api/Mission/MissionDataLoadEX"] = new(MissionActions.Load, "p_mission*"),
        ["api/Mission/MissionRewardGetEX"] = new(MissionActions.Reward, "p_mission p_item"),
        ["api/Mission/TutorialMissionCountEX"] = new(TutorialActions.Count),
        ["api/Mission/TutorialRewardEX"] = new(TutorialActions.Reward, "p_tutorial_mission p_item"),

        ["api/Profile/ChangeIconEX"] = new(ProfileActions.ChangeIcon),
        ["api/Profile/ChatUserBanCancelEX"] = new(ProfileActions.Unblock),
        ["api/Profile/ChatUserBanEX"] = new(ProfileActions.Block, "p_chat_blacklist"),
        ["api/Profile/ChatUserReportEX"] = new(ProfileActions.Report, "p_info"),
        ["api/Profile/GetOfflineTimeEX"] = new(ProfileActions.GetOfflineTime, "OFFLINE_TIME=0"),
        ["api/Profile/GetOtherPlayerInfoEX"] = new(ProfileActions.GetOther, "p_account p_info p_option"),
        ["api/Profile/GetStageRewardEX"] = new(ProfileActions.GetStageReward, "p_item p_stage_reward"),
        ["api/Profile/OpenProfileStateEX"] = new(ProfileActions.OpenSection),
        ["api/Profile/SaveMoveStageEX"] = new(ProfileActions.MoveStage, "p_stage"),
        ["api/Profile/SetIntroEX"] = new(ProfileActions.SetIntro),

        ["api/Quest/QuestLevelUpEX"] = new(QuestActions.LevelUp, "p_quest p_item r_quest_cost"),

        ["api/Ranking/LoadStageRankingEX"] = new(RankingActions.Load),

        ["api/Relics/AncientEquipLevelUpEX"] = new(RelicsActions.RaisePiece, "p_ancient_equip p_item"),
        ["api/Relics/BuyTreasureEX"] = new(RelicsActions.Find, "p_item p_treasure r_treasure_cost"),
        ["api/Relics/TreasureLevelUpEX"] = new(RelicsActions.RaiseRelic, "r_treasure_cost p_treasure p_item"),

        ["api/Shop/BuyOrderShopItemEX"] = new(ShopActions.BuyOrder, "p_shop p_buff p_costume p_equip* p_equip_remodeling* p_equip_memorystone"),
        ["api/Shop/BuyShopItemEX"] = new(ShopActions.Buy, "p_shop p_item p_buff p_costume p_equip* p_equip_remodeling p_equip_memorystone"),

        ["api/Start/CheckPlayerLoginEX"] = new(StartActions.CheckPlayerLogin,
            $"{Player} {Guild} OFFLINE_TIME=0 r_tavin_level_cost r_quest_cost r_treasure_cost r_stage_hp r_tavin_stat", Open: true),
        ["api/Start/GetClientVersionEX"] = new(StartActions.GetClientVersion,
            "lx_client_version lx_LinkUrlNew lx_maintenance_text lx_server_state isPass lx_assetbundle", Open: true),
        ["api/Start/GetServerTimeEX"] = new(StartActions.GetServerTime),
        ["api/Start/UpdateInitDataEX"] = new(StartActions.UpdateInitData, Open: true),

        ["api/Story/CheckStoryOpenEX"] = new(StoryActions.CheckOpen, "story_id=0"),
        ["api/Story/StoryRewardEX"] = new(StoryActions.Reward, "p_item"),

        ["api/Tavin/TavinEnhanceEX"] = new(TavinActions.Enhance, "p_tavin p_item"),
        ["api/Tavin/TavinEvolutionEX"] = new(TavinActions.Evolve, "p_tavin p_item"),
        ["api/Tavin/TavinLevelUpEX"] = new(TavinActions.LevelUp, "p_tavin r_tavin_level_cost r_tavin_stat"),
        ["api/Tavin/TavinSkillLevelUpEX"] = new(TavinActions.LearnSkill, "p_tavin_skill p_item"),

        ["api/Unit/UnitChangeEX"] = new(UnitActions.Change, "p_unit p_item"),
        ["api/Unit/UnitEnhanceEX"] = new(UnitActions.Enhance, "p_unit p_item"),
        ["api/Unit/UnitGoodbyeEX"] = new(UnitActions.Goodbye, "p_unit p_item"),
        ["api/Unit/UnitJoinEX"] = new(UnitActions.Join, "p_unit"),
        ["api/Unit/UnitLinkEX"] = new(UnitActions.Link, "p_unit p_item"),

        ["api/User/AccountSecessionEX"] = new(UserActions.AccountSecession),
        ["api/User/CheckNicknameEX"] = new(UserActions.CheckNickname),
        ["api/User/ConfirmAttendanceEX"] = new(UserActions.ConfirmAttendance),
        ["api/User/SetNicknameGenderEX"] = new(UserActions.SetNicknameGender, "p_account p_costume"),
        ["api/User/UpdateGenderEX"] = new(UserActions.UpdateGender, "p_account p_costume"),
        ["api/User/UpdateNicknameEX"] = new(UserActions.UpdateNickname, "p_account"),
        ["api/User/UpdateUserDataEX"] = new(UserActions.UpdateUserData, "lx_server_state lx_maintenance RT_Mail=0 RT_Mission=0"),
        ["api/User/UseCouponEX"] = new(UserActions.UseCoupon),
        ["api/User/UserDayResetEX"] = new(UserActions.DayReset, "p_item* p_gift* p_reset* p_shop* p_build_change_free* p_attendance* p_info* p_mission*"),

        ["api/Value/GetSaveStatInfoEX"] = new(ValueActions.GetSaveStatInfo, "r_tavin_stat"),
        ["api/Value/GetStageHpEX"] = new(ValueActions.GetStageHp, "r_stage_hp"),
    };

    /// <summary>What only a server for developers takes. It comes from no player.</summary>
    public static readonly Dictionary<string, ServerAction> Uploads = new()
    {
        ["api/Value/InsertQuestCostData"] = new(ValueActions.InsertQuestCosts, Open: true),
        ["api/Value/InsertTavinCostData"] = new(ValueActions.InsertHeroCosts, Open: true),
        ["api/Value/InsertTavinStatData"] = new(ValueActions.InsertHeroStats, Open: true),
        ["api/Value/InsertTreasureCostData"] = new(ValueActions.InsertRelicCosts, Open: true),
    };
}
