using System.Numerics;

namespace Game;

// Rows of a reply that belong to records which the player may have already. A held record is refilled, so whoever shows it sees the change.
public sealed partial class DataUpdateManager
{
    /// <summary>The relic that was new to the player in the latest reply; none when all were known.</summary>
    public p_treasure? tmp_p_treasure { get; set; }

    /// <summary>The purse as the request knew it whose reply is being applied.</summary>
    internal Purse? Asked { get; set; }

    /// <summary>Applies all "p_item" rows of a reply. Gold and elixir that were earned since it was asked for stay.</summary>
    public void ItemSetting(Row reply) => Apply(reply, "p_item", row =>
    {
        BigInteger earned = row.Int("item_id") is Items.Gold or Items.Elixir ? Asked?.Since(row.Int("item_id")) ?? 0 : 0;
        BigInteger before = Data.GetMarkItemAmount(row.Int("item_id"));
        int id = Upsert(Data.item_list, row, "item_id", r => new p_item(r), (item, r) => item.SetItem(r));
        if (!earned.IsZero) Data.item_list[id].SetAmountList(Data.item_list[id].AmountList + earned);
        if (id == Items.Gold) Events.PostNotification(EVENT_TYPE.GET_GOLD, this);
        else if (id == Items.Elixir) Events.PostNotification(EVENT_TYPE.GET_ELIXIR, this);
        else HasNewItems = true;
        if (id == Items.Dia)
        {
            Events.PostNotification(EVENT_TYPE.GET_DIA, this);
            if (before - Data.GetMarkItemAmount(id) is { Sign: > 0 } spent) Events.PostNotification(EVENT_TYPE.CONSUM_DIA_EFFECT, this, spent);
        }
    });

    /// <summary>The reply that is being applied has brought other balances: <see cref="TellItems"/> says so once all its tables are there.</summary>
    bool HasNewItems { get; set; }

    /// <summary>Tells whoever shows balances that some have come.</summary>
    internal void TellItems()
    {
        if (!HasNewItems) return;
        HasNewItems = false;
        Events.PostNotification(EVENT_TYPE.GET_ITEM, this);
        Scene.uiManager?.Renew();
    }

    /// <summary>Applies all "p_quest" rows of a reply.</summary>
    public void QuestSetting(Row reply) => Apply(reply, "p_quest", row =>
        Upsert(Data.p_quest_list, row, "quest_id", r => new p_quest(r), (quest, r) => quest.SetQuest(r)));

    /// <summary>Applies all "p_unit" rows of a reply.</summary>
    public void UnitSetting(Row reply) => Apply(reply, "p_unit", row =>
        Upsert(Data.p_unit_list, row, "unit_id", r => new p_unit(r), (unit, r) => unit.SetUnit(r)));

    /// <summary>Applies all "p_treasure" rows of a reply.</summary>
    public void TreasureSetting(Row reply) => Apply(reply, "p_treasure", row =>
        Upsert(Data.p_treasure_list, row, "treasure_id", r => tmp_p_treasure = new p_treasure(r), (treasure, r) => treasure.TreasureSetting(r)));

    /// <summary>Applies all "p_tavin_skill" rows of a reply.</summary>
    public void TavinSkillSettingSetting(Row reply) => Apply(reply, "p_tavin_skill", row =>
        Upsert(Data.p_tavin_skill_list, row, "skill_id", r => new p_tavin_skill(r), (skill, r) => skill.TavinSkillSetting(r)));

    /// <summary>Applies all "p_costume" rows of a reply.</summary>
    public void CostumeSetting(Row reply) => Apply(reply, "p_costume", row =>
        Upsert(Data.p_costume_list, row, "costume_id", r => new p_costume(r), (costume, r) => costume.CostTumeSetting(r)));

    static void Apply(Row reply, string table, Action<Row> apply)
    {
        foreach (Row row in reply.Rows(table)) apply(row);
    }

    static int Upsert<T>(Dictionary<int, T> held, Row row, string key, Func<Row, T> make, Action<T, Row> refill)
    {
        int id = row.Int(key);
        if (held.TryGetValue(id, out T? record)) refill(record, row);
        else held.Add(id, make(row));
        return id;
    }
}

public static class RecordLists
{
    /// <summary>Puts records at the end of a list, in place of those with the same key.</summary>
    public static void Put<T, K>(this List<T> held, IEnumerable<T> records, Func<T, K> key) where K : notnull
    {
        foreach (T record in records)
        {
            K id = key(record);
            held.RemoveAll(other => key(other).Equals(id));
            held.Add(record);
        }
    }
}
