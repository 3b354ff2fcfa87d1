/*
 * Lets the player pick a key and a direction for the member list, and gives that order to others
 * through the static Sorted. Taps change only sort and order, which hold the choice while the
 * popup is open; the confirm button writes them to the preferences, the one place where Sorted
 * looks. Open reads both from there again, so a choice that was not confirmed is dropped.
 * Confirming also reopens the member popup, which draws the new order.
 */
namespace Game;

/// <summary>The order of the guild's members. It is kept on the device, once it is confirmed.</summary>
public sealed class GuildSortPopupCtr : GuildPanel
{
    /// <summary>
    /// These numbers are what the preferences store, and each is a button's index in SortButtons
    /// plus one: RankButton at index 1 gives 2, RANK. Enum and array must keep the same order.
    /// </summary>
    public enum SORT { ROLE = 1, RANK, FLAG }

    public enum ORDER { ASCENDING = 1, DECENDING }

    const string SortKey = "GUILD_SORT", OrderKey = "GUILD_ORDER";

    static readonly string[] SortButtons = ["RoleButton", "RankButton", "FlagButton"], OrderButtons = ["AscendingButton", "DecendingButton"];

    int sort, order;

    /// <summary>The members in the order that the player has chosen.</summary>
    public static List<p_guild_member> Sorted(List<p_guild_member> members)
    {
        // A stored number that is neither RANK nor FLAG sorts by tier, and a member without an
        // account counts as level 0.
        Func<p_guild_member, int> key = (SORT)Host.Preferences.Int(SortKey, 1) switch
        {
            SORT.RANK => m => GuildCtr.AccountOf(m)?.player_level ?? 0,
            SORT.FLAG => m => m.get_flag_count,
            _ => m => (int)m.tier,
        };
        // Both sorts are stable, so members with equal keys stay in the order in which they came.
        // The result is a new list.
        return [.. Host.Preferences.Int(OrderKey, 1) == (int)ORDER.ASCENDING ? members.OrderBy(key) : members.OrderByDescending(key)];
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        OnClick("Panel/CloseButton", Close);
        foreach ((int i, string name) in SortButtons.Index()) Chooses($"SortBy/Buttons/{name}", () => sort = i + 1);
        foreach ((int i, string name) in OrderButtons.Index()) Chooses($"OrderBy/Buttons/{name}", () => order = i + 1);
        OnClick("Panel/Main/ConfirmButton", _ =>
        {
            Sound.Click();
            Host.Preferences.Set(SortKey, sort);
            Host.Preferences.Set(OrderKey, order);
            Node.Active = false;
            Guild.Panel<GuildMemberPopupCtr>().Open();
        });
    }

    void Chooses(string button, Action choose) => OnClick($"Panel/Main/{button}/NormalButton", _ =>
    {
        Sound.Click();
        choose();
        ShowChoice();
    });

    public void Open()
    {
        Show();
        (sort, order) = (Host.Preferences.Int(SortKey, 1), Host.Preferences.Int(OrderKey, 1));
        ShowChoice();
    }

    void ShowChoice()
    {
        foreach ((int i, string name) in SortButtons.Index()) Mark($"SortBy/Buttons/{name}", i + 1 == sort);
        foreach ((int i, string name) in OrderButtons.Index()) Mark($"OrderBy/Buttons/{name}", i + 1 == order);
    }

    void Mark(string button, bool chosen)
    {
        // Only the NormalButton takes the choosing tap, so hiding it on the chosen option means
        // that a choice can be changed but not unset.
        Child($"Panel/Main/{button}/NormalButton").Active = !chosen;
        Child($"Panel/Main/{button}/HighlightButton").Active = chosen;
    }
}
