namespace Tests;

/// <summary>The main scene with all its panels, and a player who has got a little way.</summary>
public abstract class MainSceneTest : CoreTest
{
    protected static readonly DateTime Noon = new(2026, 5, 15, 12, 0, 0);

    protected MainSceneTest()
    {
        Data.Load(Row.Parse(PlayTest.World.Document));
        Data.serverTime = new p_reset(Noon);
        Data.p_stage = new p_stage(Row.Blank) { continent_id = Data.r_continent_list[0].continent_id, chapter = 1, cur_stage = 7 };
        Data.p_special_gift = new p_special_gift(Row.Blank) { reward_time = Noon.AddSeconds(90.5) };
        (Data.p_tavin, Data.r_tavin_level_cost, Data.p_attendance) = (new(Row.Blank), new(Row.Blank), new(Row.Blank));
        host.Service<Layouts>().ShowScene(SceneManager.S_MAIN_SCENE);
        BattleSceneManager.Ins.Child("Unit").Destroy(); // nobody fights
        Run(0.1);
    }

    protected static UIManager Ui => Scene.uiManager!;

    /// <summary>Plays the steps of a script, one after the other with "; " between them.</summary>
    protected void Play(string steps) => Script.Play(host, steps.Replace("; ", "\n"));
}
