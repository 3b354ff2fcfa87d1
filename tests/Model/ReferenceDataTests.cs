/*
 * Checks how ReferenceData.Load turns a document of tables into the lists and lookups that the
 * game reads. Document gives every table one default row, and each test replaces only the tables
 * it is about, so that the rest cannot fail. Good data must arrive in the right shape and order,
 * and a faulty document must leave the loaded data untouched.
 */
namespace Tests;

public sealed class ReferenceDataTests
{
    /// <summary>A document with one row in every table.</summary>
    static Fields Document()
    {
        var document = new Fields();
        foreach (var field in typeof(ReferenceData).GetFields())
        {
            // Lists and dictionaries are peeled down to their last type argument, so a dictionary
            // of lists also ends at its record, whose name is the table's name.
            var record = field.FieldType;
            while (record.IsGenericType) record = record.GetGenericArguments()[^1];
            document[record.Name] = new List<Fields> { Rows.Of(record.Name) };
        }
        return document;
    }

    static IEnumerable<Fields> Of(string table, string column, params int[] values) => values.Select(value => Rows.Of(table, (column, value)));

    [Fact]
    public void Tables_are_held_as_their_users_need_them()
    {
        var document = Document();
        document["r_tavin_level"] = Of("r_tavin_level", "max_level", 10, 20, 30);
        document["r_quest"] = new[] { (3, 1), (1, 2), (2, 3), (1, 4) }.Select(q => Rows.Of("r_quest", ("quest_id", q.Item1), ("quest_time", q.Item2)));
        document["r_shop_reward_rate"] = Of("r_shop_reward_rate", "shop_id", 5, 7, 5);
        document["r_shop"] = new[] { (7814001, 0), (7814002, 710101) }.Select(s => Rows.Of("r_shop", ("shop_id", s.Item1), ("price_type", s.Item2)));

        var data = new ReferenceData();
        data.Load(document.Read());
        // Three rows go in, but a single record is held, the one with 30.
        Assert.Equal(30, data.r_tavin_level.Max_Level);
        // Quests are sorted by id, and the two with id 1 stay in the order 2, 4. Reward rates are
        // grouped by shop: 5 has two rows, 7 has one.
        Assert.Equal([(1, 2), (1, 4), (2, 3), (3, 1)], data.r_quest_list.Select(quest => (quest.Quest_Id, quest.Quest_Time)));
        Assert.Equal([(5, 2), (7, 1)], data.r_shop_reward_rate_list.Select(shop => (shop.Key, shop.Value.Count)));
        // Only the shop with price_type 0 gets an entry, its id behind "g_".
        Assert.Equal(["g_7814001"], data.tmp_shop_id_list);
    }

    [Fact]
    public void A_faulty_document_changes_nothing_and_says_where_it_is_wrong()
    {
        var data = new ReferenceData();
        data.Load(Document().Read());
        // Kept to compare by reference: after each failed load the very same list must still be
        // there, not an equal new one.
        var held = data.r_item_list;

        // Each key is both the expected start of the message and, up to its first comma or colon,
        // the table to spoil. Rows count from 1 in the message, so the faulty second row is "row
        // 2".
        var faults = new Dictionary<string, object?>
        {
            ["r_help: "] = null,
            ["r_explore, row 2, time3: "] = new[] { Rows.Of("r_explore"), Rows.Of("r_explore", ("time3", "7.0")) },
            ["r_translation"] = new[] { Rows.Of("r_translation"), Rows.Of("r_translation") },
        };
        foreach (var (message, rows) in faults)
        {
            var document = Document();
            document[message.Split(',', ':')[0]] = rows;
            Assert.StartsWith(message, Assert.Throws<InvalidDataException>(() => data.Load(document.Read())).Message);
            Assert.Same(held, data.r_item_list);
        }
    }
}
