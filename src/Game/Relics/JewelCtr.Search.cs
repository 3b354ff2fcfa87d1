/*
 * Sells the player a further relic and plays its discovery. FindSearch has to run before the rest,
 * as it keeps the nodes they use. ClickBuy sends the request, BuyResult brings the page up to
 * date, and BuyTreasureEffect then runs as a coroutine over it. While that plays, isPlaying makes
 * CloseGetEffect refuse both the tap and the back button.
 */
using System.Collections;
using System.Numerics;

namespace Game;

// The search for another relic, and the small feast when one is found.
public sealed partial class JewelCtr
{
    /// <summary>
    /// Digging has to outlast the lanterns and the first growth of the sun, which ends after 1.9
    /// seconds.
    /// </summary>
    static readonly Wait Digging = Wait.Seconds(2), Found = Wait.Seconds(0.5);

    Node buy = null!, reveal = null!;

    /// <summary>The relic isn't to be seen yet, or only just: a tap can't close it.</summary>
    bool isPlaying;

    static bool CanBuy => Data.GetMarkItemAmount(Items.Dia) >= r_treasure.Price;

    void FindSearch()
    {
        (buy, reveal) = (Child("Top/Find/BuyButton"), Child("RelicsGetEffect"));
        buy.Child<Label>("PriceBG/Label").Text = Num.MarkNum(r_treasure.Price);
        buy.Clicked = ClickBuy;
        reveal.Child("Bg").Clicked = CloseGetEffect;
    }

    /// <summary>
    /// With all relics found the button gives way to a sign and the hint changes; with none found
    /// the sign for an empty list appears.
    /// </summary>
    void SetJewelCount()
    {
        int owned = Data.p_treasure_list.Count, all = Data.r_treasure_list.Count;
        Child<Label>("Top/Find/LabelCount").Text = $"{owned}/{all}";
        Child<LabelTranslationCtr>("Top/Find/Hint").SetTranslation(owned == all ? "UI_RELICS_FIND_DONE" : "UI_RELICS_FIND_HINT");
        Child("Top/Find/AllOwned").Active = owned == all;
        buy.Active = owned != all;
        Child("Empty").Active = owned == 0;
    }

    public void Renew() => BuyButtonUI();

    void BuyButtonUI() => JewelItemCtr.ShowAble(buy, CanBuy);

    void ClickBuy(Node? button)
    {
        // Without enough Dia a tap ends here, with neither sound nor request.
        if (!CanBuy) return;
        Sound.Click();
        Requests.BuyTreasure(Data.GetMarkItemAmount(Items.Dia) - r_treasure.Price, BuyResult).Frees(button!);
    }

    void BuyResult(int code, p_treasure? found)
    {
        if (code != 1) return;
        Events.PostNotification(EVENT_TYPE.JEWEL_RESOURCE_REFRESH, this);
        Events.PostNotification(EVENT_TYPE.TUTORIAL_CHECK, this, TUTORIAL.TREASURE_GET, 0);
        SetJewelCount();
        // Binds a row to the new relic, which is already among the player's own when the reply is
        // handled.
        SetItemScrollView();
        // A null found matches no relic, so the page is up to date but nothing is announced or
        // played.
        if (Data.r_treasure_list.Find(r => r.treasure_id == found?.treasure_id) is not { } relic) return;
        Events.PostNotification(EVENT_TYPE.TREASURE_CAL_COMPLETE, this, relic.Hold_Effect);
        // The bonus above is announced whether or not the page is still shown; the discovery is
        // played only on a page that is.
        if (Node.IsShown) Run(BuyTreasureEffect(relic));
    }

    /// <summary>Lanterns are lit one after the other while somebody digs; in their light lies what was found.</summary>
    IEnumerator BuyTreasureEffect(r_treasure relic)
    {
        const float narrow = 0.42f;
        Node sun = reveal.Child("Sun"), icon = reveal.Child("Icon"), words = reveal.Child("Words");
        r_option option = Data.r_option_list.Find(o => o.option_id == relic.hold_effect)!;
        icon.Get<Sprite>().Image = $"{relic.treasure_id}";
        words.Child<Label>("Name").Text = Message.GetMessage(relic.treasure_name_tk);
        // Written for level 1, whatever the rows sell.
        words.Child<Label>("Gift").Text = $"{Message.GetMessage(option.option_text_tk)} {JewelItemCtr.Held(option, BonusRule.Of(relic, 1))}";
        Scene.PushBack(CloseGetEffect);
        // Set before the reveal appears, so no tap can close it in between.
        isPlaying = true;
        icon.Active = words.Active = false;
        reveal.Active = true;
        Sound.PlaySFX(SoundManager.SFX_STATE.SFX_TREASURE_GACHA);

        IReadOnlyList<Node> lanterns = reveal.Child("Lanterns").Children;
        foreach ((int i, Node lantern) in lanterns.Index())
        {
            // The lanterns may still be lit from the last discovery, so each is put out first.
            lantern.Get<Sprite>().Image = "ui_lantern_off";
            // Spreads the lighting over the digging: five lanterns light up after 0.2, 0.54, 0.88,
            // 1.22 and 1.56 seconds. The last one comes before 1.9 however many there are.
            Moves.After(lantern, 0.2 + 1.7 * i / lanterns.Count, () =>
            {
                lantern.Get<Sprite>().Image = "ui_lantern_on";
                lantern.Bounce(0.35f, 0.25);
            });
        }
        sun.Scale = new(0.2f);
        sun.ScaleTo(new(narrow), 1.9).Eased(Ease.InOutSine);
        yield return Digging;

        sun.ScaleTo(Vector2.One, 0.35).Eased(Ease.OutBack);
        icon.Active = words.Active = true;
        icon.Scale = new(0.3f);
        icon.ScaleTo(Vector2.One, 0.4).Eased(Ease.OutBack);
        words.Alpha = 0;
        words.FadeTo(1, 0.3).After(0.15);
        reveal.Child<Effect>("Burst").Play();
        Sound.PlaySFX(SoundManager.SFX_STATE.SFX_GET_REWARD);
        yield return Found;
        // By now the icon has grown for 0.4 seconds and the words have faded in by 0.45, so a tap
        // can close the finished picture.
        isPlaying = false;
    }

    void CloseGetEffect(Node? clicked)
    {
        // A refused call leaves the handler in the list, and the back button can still close the
        // reveal later.
        if (isPlaying) return;
        Scene.BackButtonList.Remove(CloseGetEffect);
        if (clicked != null) Sound.Click();
        reveal.Active = false;
    }
}
