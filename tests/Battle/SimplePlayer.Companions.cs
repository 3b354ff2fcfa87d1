using System.Numerics;

namespace Tests;

public sealed partial class SimplePlayer
{
    /// <summary>Makes one better companion of several copies, links the grown ones, and goes on with the strongest.</summary>
    void CareForCompanions()
    {
        ExchangeCopies();
        foreach (r_unit unit in Owned().Where(unit => Data.p_unit_list[unit.unit_id] is { enhance_lv: CompanionRule.LinkLevel, link: 0 }).OrderByDescending(Strength).ToList()) Link(unit);
        // One of each kind where he can, as neighbours have them. Who joins may send the other one home, who is asked again then.
        List<r_unit> strongest = [.. Owned().OrderByDescending(Strength)];
        List<r_unit> party = [.. strongest.DistinctBy(unit => unit.unit_class).Union(strongest).Take(CompanionRule.Party)];
        foreach (r_unit unit in party.Concat(party))
        {
            Show(unit, "ButtonEnhance");
            if (Ui.Child<Sprite>("UnitList/UnitPopup/Enhance/ButtonJoin").Image == "character_btn1") Press(Ui.Child("UnitList/UnitPopup/Enhance/ButtonJoin"));
        }
        Close();
    }

    static IEnumerable<r_unit> Owned() => Data.r_unit_list.Where(unit => Data.p_unit_list.ContainsKey(unit.unit_id));

    /// <summary>What he adds to the hero's blows at his side.</summary>
    static double Strength(r_unit unit) => unit.join_effect.Index().Sum(effect =>
        WorthOf(effect.Item, BonusRule.Joined(unit, effect.Index, Data.p_unit_list[unit.unit_id].enhance_lv)));

    void ExchangeCopies()
    {
        foreach (r_unit unit in Data.r_unit_list)
        {
            if (Data.p_unit_list.GetValueOrDefault(unit.unit_id) is not { amount: >= CompanionRule.Exchange } || CompanionRule.Next(Data.r_unit_list, unit) == null) continue;
            Show(unit, "ButtonChange");
            Tap(Ui.Child("UnitList/UnitPopup/Change/ButtonChange"), "enhance_btn");
        }
        Close();
    }

    void Link(r_unit unit)
    {
        Show(unit, "ButtonEnhance");
        Node page = Ui.Child("UnitList/UnitPopup/Enhance"), link = page.Child("Link");
        Press(page.Child("ButtonLink"), 0.05);
        Press(link.Child(link.Child<Sprite>("ButtonLink").Image == "enhance_btn2" ? "ButtonLink" : "ButtonClose"));
    }

    /// <summary>Opens a companion's popup at a page.</summary>
    static void Show(r_unit unit, string page)
    {
        Ui.UnitListOpen();
        Events.PostNotification(EVENT_TYPE.UNIT_POPUP_OPEN, null, unit);
        Click(Ui.Child("UnitList/UnitPopup/Button/" + page));
    }

    /// <summary>Companions help by being there, and those at the hero's side more than all others.</summary>
    static IEnumerable<Upgrade> ForStones()
    {
        foreach (r_unit unit in Data.r_unit_list)
        {
            if (!Data.p_unit_list.ContainsKey(unit.unit_id)) continue;
            yield return new(() => Show(unit, "ButtonEnhance"), () => Ui.Child("UnitList/UnitPopup/Enhance/ButtonEnhance"), "enhance_btn", () =>
            {
                p_unit now = Data.p_unit_list[unit.unit_id];
                if (!CompanionRule.CanGrow(now.enhance_lv, now.link == 1)) return null;
                double attack = unit.get_effect_glowth[0] + (now.is_join == 1 ? unit.join_effect_glowth[0] : 0);
                return (unit.CostAt(now.enhance_lv), unit.get_effect[0], (BigInteger)(attack * Num.division));
            });
        }
    }
}
