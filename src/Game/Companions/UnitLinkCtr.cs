/*
 * Asks for the price of a companion's link and carries the link out. Init stores him and the
 * caller's callback, shows the popup, draws him before and after, lists the bonuses that open, and
 * leaves the prices to Renew. Renew compares each price with the purse as it is now, so it can be
 * called again whenever the purse changes. Link sends the request and, on code 1, lets him speak,
 * calls back, posts UNIT_LINK and hides the popup.
 */
using System.Numerics;
using SkiaSharp;

namespace Game;

/// <summary>Links a grown companion: he gets another look, can grow on, and gives what was locked.</summary>
public sealed class UnitLinkCtr : ScreenPopup, IRenewed
{
    static readonly SKColor COLOR_COST_ON = new(65, 14, 100), COLOR_COST_OFF = new(223, 66, 66), COLOR_COST_EFFECT_OFF = new(72, 33, 0);
    static readonly SKColor COLOR_LINKABLE_OFF = new(52, 52, 52);

    r_unit r_unit = null!;
    Action linked = null!;

    static BigInteger Held(int item) => Data.GetMarkItemAmount(item);

    bool Has1 => Held(r_unit.link_num1) >= r_unit.link_cost1;
    bool Has2 => Held(r_unit.link_num2) >= r_unit.link_cost2;
    /// <summary>
    /// Only the purse is checked here; the level is checked by the strength page, which shows its
    /// link button from LinkLevel on.
    /// </summary>
    bool LinkAble => Has1 && Has2;

    protected override void OnCreated()
    {
        OnClick("ButtonClose", Close);
        OnClick("ButtonLink", Link);
    }

    /// <param name="linked">Called when it is done, before anybody else hears of it.</param>
    public void Init(r_unit r_unit, p_unit p_unit, Action linked)
    {
        (this.r_unit, this.linked) = (r_unit, linked);
        Show();
        Show("BeforeUnit", p_unit, isLinked: false);
        Show("AfterUnit", p_unit, isLinked: true);
        Child<Label>("LabelOpens").Text = string.Join('\n', Opened());
        Renew();
    }

    void Show(string card, p_unit p_unit, bool isLinked)
    {
        UnitCard.Show(Child(card), r_unit, p_unit);
        // Draws over the picture that the call before made from the record, so that each card gets
        // the look it stands for. The order matters.
        UnitCard.ShowPicture(Child(card), r_unit, isLinked);
        Child<Label>(card + "/Grade/LabelGrade").Text = $"x{r_unit.grade}";
    }

    /// <summary>What the link opens.</summary>
    IEnumerable<string> Opened()
    {
        // Takes the effects marked 1 in get_effect_exceed, with their values at LinkLevel,
        // whatever his own level is.
        for (int i = 0; i < r_unit.get_effect.Length; i++)
            if (r_unit.get_effect_exceed[i] == 1 && Data.r_option_list.Find(o => o.option_id == r_unit.get_effect[i]) is { } option)
                yield return $"{Message.GetMessage(option.option_text_tk)} {UnitBonus.Text(option, BonusRule.Held(r_unit, i, CompanionRule.LinkLevel))}";
    }

    /// <summary>Shows what it costs, and what the player has of it.</summary>
    public void Renew()
    {
        Child<Sprite>("PlayerCost_02/Sprite").Image = Child<Sprite>("ButtonLink/SpriteCost2").Image = $"{r_unit.link_num2}";
        Child<Sprite>("ButtonLink/SpriteCost1").Image = $"{r_unit.link_num1}";
        Child<Label>("PlayerCost_01/Label").Text = Num.MarkNum(Held(r_unit.link_num1));
        Child<Label>("PlayerCost_02/Label").Text = Num.MarkNum(Held(r_unit.link_num2));
        ShowCost("ButtonLink/LabelCost1", r_unit.link_cost1, Has1);
        ShowCost("ButtonLink/LabelCost2", r_unit.link_cost2, Has2);
        Child("ButtonLink").Look(LinkAble ? "enhance_btn2" : "ok_btn3", LinkAble ? COLOR_COST_ON : COLOR_LINKABLE_OFF, SKColors.White);
    }

    void ShowCost(string label, int cost, bool enough)
    {
        Label text = Child<Label>(label);
        text.Text = $"x{cost}";
        // Red marks the price that is lacking. If only the second is, the first turns grey, as the
        // link is still out of reach; purple needs both.
        text.Ink(!enough ? COLOR_COST_OFF : LinkAble ? COLOR_COST_ON : COLOR_LINKABLE_OFF, enough ? SKColors.White : COLOR_COST_EFFECT_OFF);
    }

    void Link(Node? button)
    {
        if (!LinkAble) return;
        Sound.Click();
        Requests.UnitLink(r_unit.unit_id, Held(r_unit.link_num1) - r_unit.link_cost1, Held(r_unit.link_num2) - r_unit.link_cost2, (code, unit) =>
        {
            if (code != 1) return;
            UnitVoice.Speak(r_unit.unit_id, UnitVoice.Link);
            // Comes before the event, so that the turn of the picture has been started when the
            // listeners redraw.
            linked();
            Events.PostNotification(EVENT_TYPE.UNIT_LINK, this, unit, UnitBonus.Options(r_unit));
            Node.Active = false;
        }).Frees(button!);
    }
}
