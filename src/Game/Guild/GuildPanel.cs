using System.Globalization;

namespace Game;

/// <summary>One of the panels and popups of the guild's screen. The back key closes those that show themselves with <see cref="ScreenPopup.Show"/>.</summary>
public abstract class GuildPanel : ScreenPopup
{
    /// <summary>The screen, through which the panels lead to each other.</summary>
    protected static GuildCtr Guild => Scene.uiManager!.Panel<GuildCtr>()!;

    /// <summary>The people in its pictures, each named by what he is, come to life.</summary>
    protected override void OnCreated()
    {
        foreach (FigureView figure in Node.All<FigureView>().Where(f => int.TryParse(f.Node.Name, CultureInfo.InvariantCulture, out _)))
        {
            SkeletonData? costume = LoadAssetBundle.GetSkeletonData("Costume", figure.Node.Name);
            figure.Show(costume ?? LoadAssetBundle.GetSkeletonData("Unit", figure.Node.Name), "", 1);
            figure.Play(costume != null ? "Idle_Basic" : "Idle", loop: true);
        }
    }

    /// <summary>Shows a row for each of these, made from the row that lies hidden in the panel.</summary>
    /// <param name="scroll">Path of the list; its table is the only child.</param>
    /// <param name="stays">The list stays where the player has drawn it; otherwise it goes back to its start.</param>
    protected void FillRows<T>(string scroll, string row, IReadOnlyList<T> items, Action<Node, T> show, bool stays = false)
    {
        Table table = Child(scroll).All<Table>().First();
        if (table.Node.Children.Count == 0) Child(row).Copy(table.Node);
        table.Fill(items, show);
        if (!stays) Child<Scroll>(scroll).Reset();
    }

    /// <summary>What a row or popup says about a guild in the way of strangers.</summary>
    protected static void ShowGuild(Node row, GuildIntro intro)
    {
        row.Child<Label>("Line/GuildName").Text = intro.Guild.guild_name;
        row.Child<Label>("Line/Level").SetText($"Lv.{intro.Guild.guild_level}");
        row.Child<Label>("Line/CurrentMember").SetText($"{intro.Guild.current_member_count:D2}");
        row.Child<Label>("Line/MaxMember").SetText($"/{intro.Places:D2}");
        GuildCtr.UpdateProfileIcon(row.Child<Sprite>("Portrait/Sprite"), intro.Master);
    }

    /// <summary>Who may join: the level on the first line, the way in on the second.</summary>
    protected static string Condition(p_guild guild) => (guild.join_level_type == 0 ? Message.GetMessage("GUILD_JOIN_CONDITION_SET_INFO_2")
        : Message.GetMessage("GUILD_JOIN_CONDITION_SET_INFO_3").Replace("#value", $"{guild.join_level_type}", StringComparison.Ordinal))
        + "\n" + Message.GetMessage(guild.join_type == JOIN_TYPE.FREE_JOIN ? "GUILD_JOIN_CONDITION_TYPE_2" : "GUILD_JOIN_CONDITION_TYPE_1");
}
