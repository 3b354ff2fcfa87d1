using System.Numerics;

namespace Tests;

/// <summary>Hours of play, and what must hold afterwards.</summary>
public sealed class LongPlay(FightClient fight)
{
    /// <summary>What may not grow however long the game is open.</summary>
    public readonly record struct Load(int Nodes, int Tasks, int Tweens, int Listeners, double Megabytes);

    readonly SimplePlayer player = new(fight);

    public int Purchases => player.Purchases;

    /// <summary>Plays on; a purse that falls below nothing ends the test.</summary>
    public void Play(double hours, double pause)
    {
        for (int i = 0; i < hours * 6; i++)
        {
            player.Play(600, pause);
            if (Data.item_list.Values.FirstOrDefault(item => item.AmountList.Sign < 0) is { } debt) throw new InvalidOperationException($"a debt of {debt.AmountList} {debt.item_id}");
        }
    }

    public Load Measure()
    {
        Host host = fight.Game.Host;
        // Also what he hasn't looked at yet.
        while (host.Stage.PrepareSome()) { }
        SimplePlayer.Builders();
        Scene.uiManager!.AllClose(); // whatever he looked at last
        int tasks = int.MaxValue, tweens = int.MaxValue; // a blow's numbers and coins pass; what is forgotten stays
        for (int i = 0; i < 100; i++)
        {
            fight.Run(0.1);
            (tasks, tweens) = (Math.Min(tasks, host.Routines.Count), Math.Min(tweens, host.Tweens.Count));
        }
        fight.Game.Sent.Clear(); // the test's own notes
        return new(Count(host.Stage.Root), tasks, tweens, Events.Listeners.Count(who => who == null || !IsInList(who.Node)), GC.GetTotalMemory(true) / 1e6);

        // A list keeps its rows for the next time, as many as it has ever shown.
        static int Count(Node node) => 1 + node.Children.Take(node.TryGet<Table>() == null ? int.MaxValue : 1).Sum(Count);

        static bool IsInList(Node node) => node.Parent is { } above && (above.TryGet<Table>() != null || IsInList(above));
    }

    /// <summary>What client and server have different after an upload; "" when they agree.</summary>
    public string Difference()
    {
        string difference = Compare();
        for (int i = 0; difference != "" && i < 5; i++) difference = Compare(); // a quest may have paid in the same step
        return difference;
    }

    string Compare()
    {
        bool arrived = false;
        Data.RefreshPlayerData(_ => arrived = true);
        while (!arrived) fight.Game.Run(1 / 60.0);
        PlayTest server = fight.Test;
        int uid = Data.player_uid;
        var stage = server.Data.Find("p_stage", uid)!;
        var pairs = new List<(string Name, BigInteger Here, BigInteger There)>
        {
            ("chapter", Data.p_stage.Chapter, stage.Int("chapter")),
            ("stage", Data.p_stage.Cur_Stage, stage.Int("cur_stage")),
            ("kills", Data.p_info.monster_kill, server.Data.Find("p_info", uid)!.Big("monster_kill")),
            ("hero", Data.p_tavin.Tavin_Level, server.Data.Find("p_tavin", uid)!.Int("tavin_level")),
            ("level", Data.p_account.Player_Level, server.Data.Find("p_account", uid)!.Int("player_level")),
        };
        pairs.AddRange(Data.item_list.Values.Select(item => ($"item {item.item_id}", item.AmountList, server.Client.Balance(item.item_id))));
        pairs.AddRange(Data.p_quest_list.Values.Select(q => ($"quest {q.quest_id}", (BigInteger)q.quest_level, (BigInteger)server.Data.Find("p_quest", uid, q.quest_id)!.Int("quest_level"))));
        return string.Join(", ", pairs.Where(p => p.Here != p.There).Select(p => $"{p.Name}: {p.Here} here, {p.There} there"));
    }
}
