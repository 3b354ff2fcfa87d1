/*
 * Shows the player's own standing and the best places of one tier, from lists that have been
 * loaded already. Choosing a tier only filters those lists again and sends no request. OnShown and
 * a tap on a tier also move the list to its top, whereas Fill alone leaves the scroll position and
 * the tier as they are.
 */
namespace Game;

/// <summary>The arena's third page: how the player stands, and the best of the chosen tier.</summary>
public sealed class ArenaRankingCtr : Component, IRenewed, IArenaPage
{
    int tier = 1;

    protected override void OnCreated()
    {
        for (int i = 1; i <= ArenaRule.Tiers; i++)
        {
            // Each handler needs its own copy: the loop has a single i, which would be past the
            // last tier by the time of a tap.
            int chosen = i;
            OnClick($"Button/ButtonTier{i}", _ =>
            {
                Choose(chosen);
                Child<Scroll>("ScrollView").Reset();
            });
        }
    }

    protected override void OnShown()
    {
        Fill();
        Child<Scroll>("ScrollView").Reset();
    }

    public void Fill()
    {
        Child("Info").ShowOwn(Data.p_account.guild_name, "TIER2");
        Choose(tier);
    }

    public void Renew() => Child("Info").ShowStrength();

    void Choose(int chosen)
    {
        tier = chosen;
        for (int i = 1; i <= ArenaRule.Tiers; i++) TabLook.Tiers.Show(Child($"Button/ButtonTier{i}"), i == tier, "arena_tab_on");
        RankingListUpdate();
    }

    void RankingListUpdate()
    {
        // ToDictionary throws on a repeated key, so each player_uid may appear only once among the
        // accounts.
        Dictionary<int, p_account_arena> players = Data.p_arenaranking_account_list.ToDictionary(p => p.player_uid);
        List<p_arena_ranking> best = [.. Data.p_arenaranking_raking_list.Where(r => r.Tier == tier && r.Ranking <= ArenaRule.Shown).OrderBy(r => r.Ranking)];
        Child<Table>("ScrollView/Table").Fill(best, (row, place) =>
        {
            // A place without a loaded account hides its row. Active is set either way, so a row
            // hidden earlier comes back.
            row.Active = players.TryGetValue(place.player_uid, out p_account_arena? player);
            if (player == null) return;
            row.ShowPlayer(player, place.Ranking);
            row.Child<Label>("Guild").Text = Message.Guild(player.guild_name);
            row.Child<Label>("Tier").Text = Message.GetMessage("TIER3", [$"{place.Tier}"]);
        });
    }
}
