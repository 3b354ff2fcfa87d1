using System.Globalization;
using System.Numerics;

namespace Game;

/// <summary>What the arena's pages show alike.</summary>
static class ArenaPieces
{
    const int LastMedal = RankBand.LastMedal;

    /// <summary>Where the badge of a place stands, with a medal and with a number.</summary>
    static readonly Vector2[] InSummary = [new(-435, 35), new(-435, 65)], InRow = [new(0, 5), new(0, 30)];

    /// <summary>A player's strength; somebody whose hero never fought has none yet.</summary>
    public static string Power(string attack_power) => Num.MarkNum(BigInteger.TryParse(attack_power, CultureInfo.InvariantCulture, out BigInteger power) ? power : 0);

    public static string Level(int level) => $"LV.{level}";

    /// <summary>The best part of the tier to which a place belongs, and for the very best the place itself.</summary>
    public static string Rate(int ranking, int total)
    {
        float part = (float)ranking * 100 / total;
        if (part < 0.1) return Message.GetMessage("ARENA_RANKING", [$"{ranking}"]);
        decimal shown = decimal.Round((decimal)part, part > 1 ? 0 : 2, MidpointRounding.AwayFromZero);
        return Message.GetMessage("ARENA_RANKING_RATE", [shown.ToString(part > 1 ? "0" : "0.00", CultureInfo.InvariantCulture)]);
    }

    /// <summary>Shows how the player himself stands.</summary>
    /// <param name="tier">The keyword of the tier's name.</param>
    public static void ShowOwn(this Node info, string guild, string tier)
    {
        p_account me = Data.p_account;
        info.Child<Label>("Name").Text = me.nickname;
        info.Child<Label>("Guild").Text = Message.Guild(guild);
        info.ShowStrength();
        ProfileIcon.Show(info.Child<Sprite>("Face/Sprite"), info.Child<Sprite>("Face"));
        FigureView figure = info.Child<FigureView>("View/Hero");
        figure.ShowIdle(CostumeLook.Own(), "default", 1);

        if (Own is not { } own) return;
        info.ShowPlace(own.Ranking, InSummary);
        info.Child<Label>("Rate/Value").Text = Rate(own.Ranking, Data.arenaAllRanking);
        info.Child<Label>("Tier/Value").Text = Message.GetMessage(tier, [$"{own.Tier}"]);
    }

    /// <summary>What grows while he looks.</summary>
    public static void ShowStrength(this Node info)
    {
        info.Child<Label>("Level").Text = Level(Data.p_account.Player_Level);
        info.Child<Label>("Power").Text = Num.MarkNum(BattleSceneManager.Ins.unitCtr_Player.Strength);
    }

    /// <summary>The player's own place, as it was loaded last.</summary>
    public static p_arena_ranking? Own => Data.p_arena_ranking_list.Find(r => r.player_uid == Data.player_uid);

    /// <summary>Shows a player with his place.</summary>
    public static void ShowPlayer(this Node row, p_account_arena player, int ranking)
    {
        row.ShowPlayer(player);
        row.ShowPlace(ranking, InRow);
        row.Child<Label>("Power").Text = Power(player.attack_power);
    }

    public static void ShowPlayer(this Node row, p_account_arena player)
    {
        row.Child<Label>("Name").Text = player.nickname;
        row.Child<Label>("Level").Text = Level(player.player_level);
        row.ShowFace("Face", player);
    }

    public static void ShowFace(this Node node, string face, p_account_arena player) =>
        ProfileIcon.Show(node.Child<Sprite>(face + "/Sprite"), node.Child<Sprite>(face), player.char_icon, player.gender);

    static void ShowPlace(this Node node, int ranking, Vector2[] places)
    {
        bool medal = ranking <= LastMedal;
        Sprite badge = node.Child<Sprite>("Rank/Badge");
        badge.Image = medal ? $"rank{ranking}_icon" : "rank_basic";
        badge.MakePixelPerfect();
        badge.Node.Position = places[medal ? 0 : 1];
        badge.Node.Child("Label").Active = !medal;
        badge.Node.Child<Label>("Label").Text = $"{ranking}";
    }
}
