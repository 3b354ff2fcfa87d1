namespace Game;

/// <summary>The game's layouts: scenes, and the templates that several screens share. One without a layout is none.</summary>
public sealed class PrefabManager : Manager<PrefabManager>
{
    /// <summary>A piece of interface that is made again and again.</summary>
    public sealed class Template(Layouts layouts, string name)
    {
        public Node Make(Node under) => layouts.Make(name, under);
    }

    readonly Dictionary<string, Template?> known = [];

    /// <summary>Reads the game's layouts. On any thread.</summary>
    public static Layouts Read() => new(Places.Layouts, Layouts.ControllersOf(typeof(PrefabManager).Assembly))
    {
        Say = static (label, keyword) => label.Node.Add<LabelTranslationCtr>().keyword = keyword,
    };

    /// <summary>Gives a game its layouts. Before the first scene.</summary>
    public static void Provide(Host host) => Read().Provide(host);

    public Template? PF_CommonMsg => Of("PF_CommonMsg");
    public Template? PF_CommonYesNo => Of("PF_CommonYesNo");
    public Template? PF_CommonMsg_GameQuit => Of("PF_CommonMsg_GameQuit");
    public Template? PF_Bought => Of("PF_Bought");
    public Template? PF_AttackEffect => Of("PF_AttackEffect");
    public Template? PF_CoinEffect => Of("PF_CoinEffect");
    public Template? PF_EnhanceEffect => Of("PF_EnhanceEffect");
    public Template? PF_EnhanceEffect2 => Of("PF_EnhanceEffect2");
    public Template? PF_TouchEffect => Of("PF_TouchEffect");
    public Template? PF_Shop_Item => Of("PF_Shop_Item_List");
    public Template? PF_Dia_Shop_Item => Of("PF_Dia_Shop_Item_List");
    public Template? PF_Event_Shop_Item => Of("PF_Event_Shop_Item_List");
    public Template? PF_Welcome_Shop_Item => Of("PF_Welcome_Shop_Item_List");
    public Template? PF_Package_Shop_Item => Of("PF_Package_List");
    public Template? PF_Offline_Popup => Of("PF_OfflinePopup");
    public Template? PF_Webview => Of("PF_Webview");

    /// <summary>A new effect of a land's background under a parent; none when the land has none.</summary>
    public Node? LoadBgEffect(string bgID, Node under) => Of($"BgEffect_{bgID}")?.Make(under);

    Template? Of(string name)
    {
        if (!known.TryGetValue(name, out Template? template))
        {
            var layouts = Host.Service<Layouts>();
            known.Add(name, template = layouts.Names.Contains(name) ? new Template(layouts, name) : null);
        }
        return template;
    }
}
