/*
 * Connects the top bar's buttons and the game's events to the methods that redraw it. SetUp calls
 * Buttons and EventRegister once, during the first Init, after the labels have been found. From
 * then on OnEvent sorts what it hears: balance events make a counter read its amount from Data
 * again, while effect events carry the amount themselves and only show what was gained or lost.
 * Joining another fight hides the whole bar, and the matching end brings it back.
 */
using System.Numerics;

namespace Game;

// What the top bar hears, and what its buttons do.
public sealed partial class TopInfoCtr
{
    const string OwnProfile = "Profile";

    void Buttons()
    {
        OnClick("Gold/Plus", _ => OpenShop(1));
        OnClick("Dia/Plus", _ => OpenShop(0));
        Child("TavinIconSprite").Opens(OwnProfile);
        Child("ButtonHelp").Opens("Help");
    }

    /// <summary>
    /// Needs uiManager to exist, but not the bottom bar. Other screens are closed through that bar
    /// before the page is opened.
    /// </summary>
    static void OpenShop(int page)
    {
        Sound.Click();
        Scene.uiManager!.bottomInfoCtr?.AllCloseAndShopOpen();
        Scene.uiManager.ShopOpen(page);
    }

    /// <summary>
    /// Has to name the same events as the switch in OnEvent; a case for an event that isn't listed
    /// here would not be reached through this listener.
    /// </summary>
    void EventRegister() => Events.AddListener(OnEvent,
        EVENT_TYPE.CHANGE_NICKNAME, EVENT_TYPE.TAVIN_LEVEL_UP, EVENT_TYPE.GET_GOLD, EVENT_TYPE.QUESET_LEVEL_UP, EVENT_TYPE.GET_GOLD_EFFECT,
        EVENT_TYPE.CONSUM_GOLD_EFFECT, EVENT_TYPE.GET_ELIXIR, EVENT_TYPE.GET_HIGH_ELIXIR, EVENT_TYPE.GET_ELIXIR_EFFECT,
        EVENT_TYPE.CONSUM_ELIXIR_EFFECT, EVENT_TYPE.GET_DIA, EVENT_TYPE.GET_DIA_EFFECT, EVENT_TYPE.CONSUM_DIA_EFFECT, EVENT_TYPE.GET_EXP,
        EVENT_TYPE.GACHA, EVENT_TYPE.GOLEMDUNGEON_JOIN, EVENT_TYPE.ARENA_BATTLE_JOIN, EVENT_TYPE.EXPEDITION_JOIN, EVENT_TYPE.GOLEMDUNGEON_END,
        EVENT_TYPE.ARENA_BATTLE_END, EVENT_TYPE.EXPEDITION_END_MAP_CHANGE, EVENT_TYPE.MAIL_REFRESH, EVENT_TYPE.OPEN_PROFILE,
        EVENT_TYPE.EQUIP_CHAR_ICON);

    void OnEvent(EVENT_TYPE type, Component? sender, object?[] values)
    {
        switch (type)
        {
            case EVENT_TYPE.CHANGE_NICKNAME: UpdateNickname(); break;
            case EVENT_TYPE.TAVIN_LEVEL_UP or EVENT_TYPE.GET_GOLD or EVENT_TYPE.QUESET_LEVEL_UP: UpdateGoldInfo(); break;
            case EVENT_TYPE.GET_GOLD_EFFECT or EVENT_TYPE.CONSUM_GOLD_EFFECT:
                // The cast unboxes, so the poster must send a BigInteger; a boxed int or long
                // would throw. The comparison tells gain from loss.
                GetGoldEffect((BigInteger)values[0]!, type == EVENT_TYPE.GET_GOLD_EFFECT);
                break;
            case EVENT_TYPE.GET_ELIXIR or EVENT_TYPE.GET_HIGH_ELIXIR:
                Events.PostNotification(EVENT_TYPE.ANCIENT_EQUIP_LEVELUP_RESOURCE_UPDATE, this);
                UpdateElixirInfo();
                break;
            case EVENT_TYPE.GET_ELIXIR_EFFECT or EVENT_TYPE.CONSUM_ELIXIR_EFFECT:
                GetElixirEffect((BigInteger)values[0]!, type == EVENT_TYPE.GET_ELIXIR_EFFECT);
                break;
            case EVENT_TYPE.GET_DIA: UpdateDiaInfo(); break;
            case EVENT_TYPE.GET_DIA_EFFECT or EVENT_TYPE.CONSUM_DIA_EFFECT:
                GetDiaEffect((BigInteger)values[0]!, type == EVENT_TYPE.GET_DIA_EFFECT);
                break;
            case EVENT_TYPE.GET_EXP:
                UpdateLevelExpInfo();
                // Experience comes as an int, unlike the balances.
                GetExpEffect((int)values[0]!);
                break;
            case EVENT_TYPE.GACHA:
                UpdateElixirInfo();
                UpdateDiaInfo();
                break;
            case EVENT_TYPE.GOLEMDUNGEON_JOIN or EVENT_TYPE.ARENA_BATTLE_JOIN or EVENT_TYPE.EXPEDITION_JOIN: Node.Active = false; break;
            // For the expedition the bar waits for the map change, not for EXPEDITION_END, which
            // it doesn't listen to.
            case EVENT_TYPE.GOLEMDUNGEON_END or EVENT_TYPE.ARENA_BATTLE_END or EVENT_TYPE.EXPEDITION_END_MAP_CHANGE: Node.Active = true; break;
            case EVENT_TYPE.MAIL_REFRESH: UpdateResourceInfo(); break;
            case EVENT_TYPE.OPEN_PROFILE: Scene.uiManager!.OpenScreen(OwnProfile); break;
            case EVENT_TYPE.EQUIP_CHAR_ICON: UpdateProfileIcon(); break;
        }
    }
}
