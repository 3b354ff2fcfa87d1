using Engine;
using Game;
using Model;
using Xunit;
using static Game.Here;

namespace Tests;

/// <summary>The fight that never ends, at a real server.</summary>
public sealed class FightTests : IDisposable
{
    readonly FightClient fight = new();

    public void Dispose() => fight.Dispose();

    static void Post(EVENT_TYPE type, params object?[] values) => Events.PostNotification(type, null, values);

    /// <summary>What can come between two steps of the fight.</summary>
    static readonly (string Name, Action<FightClient> Do)[] Interruptions =
    [
        ("the boss button", f => { Data.StageBossKillChage(1 - Data.p_stage.boss_kill); Post(EVENT_TYPE.BOSS_KILL_CHANGE); }),
        ("the curtain", _ => Post(EVENT_TYPE.MAP_CHANGE, Data.p_stage.Continent_Id)),
        ("other clothes", _ => Post(EVENT_TYPE.COSTUME_WEAR)),
        ("a level", _ => Post(EVENT_TYPE.TAVIN_LEVEL_UP)),
        ("the anima rise", _ => Post(EVENT_TYPE.ANIMARISE_READY)),
        ("another chapter", _ => Data.StageMove()),
        ("no server", f => { f.Game.Offline = true; f.Rest(5); f.Game.Offline = false; f.Rest(5); }),
        ("the quarry", f => { Post(EVENT_TYPE.GOLEMDUNGEON_JOIN, Data.r_dungeon_list[0], 10, 30f, 1); f.Run(10); Post(EVENT_TYPE.GOLEMDUNGEON_BATTLE_END); f.Rest(2); Post(EVENT_TYPE.GOLEMDUNGEON_END); }),
        ("the expedition", f => { Post(EVENT_TYPE.EXPEDITION_JOIN, Data.r_expedition_list[0]); f.Run(3); Post(EVENT_TYPE.EXPEDITION_TIMEOVER); f.Rest(2); Post(EVENT_TYPE.EXPEDITION_END); }),
        ("a nap", f => f.Game.Host.PauseAndResume()),
    ];

    [Fact]
    public void No_interruption_at_any_moment_stops_the_fight()
    {
        var random = new Random(7);
        for (int i = 0; i < 400; i++)
        {
            fight.Run(random.NextDouble() * 3);
            var interruption = Interruptions[random.Next(Interruptions.Length)];
            interruption.Do(fight);
        }
        fight.Run(60);
    }
}
