using System.Collections.Concurrent;
using System.Numerics;
using Model;

namespace Server;

/// <summary>The rules of the world: what every client has too, and the tables that only the server knows. Never changes.</summary>
public sealed class Reference : ReferenceData
{
    Reference(byte[] document, Row own) : base(Row.Parse(document))
    {
        Document = document;
        s_start_list = own.Table(row => new s_start(row));
        s_daily_list = own.Table(row => new s_daily(row));
        s_buff_list = own.Table(row => new s_buff(row));
        s_chapter_list = own.Table(row => new s_chapter(row));
        s_build_list = own.Table(row => new s_build(row));
        s_coupon_list = own.Table(row => new s_coupon(row));
        s_frog_mission_list = own.Table(row => new s_frog_mission(row));
        s_mail_list = own.Table(row => new s_mail(row));
        s_growth_list = own.Table(row => new s_growth(row));
        s_guild_history_list = own.Table(row => new s_guild_history(row));
        s_neighbour_guild_list = own.Table(row => new s_neighbour_guild(row));
        s_neighbour_name_list = own.Table(row => new s_neighbour_name(row));
        s_gate = own.Last(row => new s_gate(row));
        s_guild = own.Last(row => new s_guild(row));
        NewHero = Only(own, "p_tavin", except: "player_uid");
        GuildRules = Only(own, "b_guild_system");
        GuildSystem = own.Last(row => new b_guild_system(row));
    }

    /// <summary>The document as clients read it.</summary>
    public byte[] Document { get; }

    /// <summary>The values with which every hero begins.</summary>
    public IReadOnlyDictionary<string, object> NewHero { get; }

    /// <summary>The one row of b_guild_system. Its reset times are those of the first week; later ones are worked out.</summary>
    public IReadOnlyDictionary<string, object> GuildRules { get; }

    /// <summary>The same row, to reckon with.</summary>
    public b_guild_system GuildSystem { get; }

    /// <summary>The hero's values at the levels that somebody has asked for: each takes as long as all below it.</summary>
    internal ConcurrentDictionary<int, (BigInteger Attack, BigInteger Hp)> HeroStats { get; } = [];

    internal List<s_start> s_start_list { get; }

    internal List<s_daily> s_daily_list { get; }

    internal List<s_buff> s_buff_list { get; }

    internal List<s_chapter> s_chapter_list { get; }

    internal List<s_build> s_build_list { get; }

    internal List<s_coupon> s_coupon_list { get; }

    internal List<s_frog_mission> s_frog_mission_list { get; }

    internal List<s_mail> s_mail_list { get; }

    internal List<s_growth> s_growth_list { get; }

    internal List<s_guild_history> s_guild_history_list { get; }

    internal List<s_neighbour_guild> s_neighbour_guild_list { get; }

    internal List<s_neighbour_name> s_neighbour_name_list { get; }

    internal s_gate s_gate { get; }

    internal s_guild s_guild { get; }

    /// <summary>The bundles of pictures and sounds that clients load, with their versions.</summary>
    public IReadOnlyList<(string Name, int Version)> Bundles { get; private init; } = [];

    /// <param name="folder">Holds what the content build makes: <c>reference.json</c>, <c>server.json</c> and, with bundles, <c>bundles.json</c>.</param>
    public static Reference Load(string folder)
    {
        string bundles = Path.Combine(folder, "bundles.json");
        return new(File.ReadAllBytes(Path.Combine(folder, "reference.json")), Row.Parse(File.ReadAllBytes(Path.Combine(folder, "server.json"))))
        {
            Bundles = !File.Exists(bundles) ? [] : [.. Row.Parse(File.ReadAllBytes(bundles)).Rows("lx_assetbundle")
                .Select(row => (row.Text("assetbundle_name"), row.Int("version_no")))],
        };
    }

    static Dictionary<string, object> Only(Row own, string table, string except = "")
    {
        var row = own.Rows(table).Single();
        return Column.Of(table).Where(c => c.Name != except)
            .ToDictionary(c => c.Name, object (c) => c.Kind == ColumnKind.Date ? row.Date(c.Name) : row.Int(c.Name));
    }
}
