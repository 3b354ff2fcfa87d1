namespace Tests;

/// <summary>The game in its main scene, logged in at a server of its own.</summary>
public abstract class GameTest : IDisposable
{
    private protected readonly PlayTest test;
    private protected GameClient game = null!;

    /// <param name="isNamed">The player has introduced himself.</param>
    protected GameTest(DateTime? at = null, bool isNamed = true)
    {
        test = PlayTest.Start(at: at);
        if (isNamed) test.Client.Play("api/User/SetNicknameGenderEX", ("gender", "1"), ("nickname", "Tavin"));
    }

    protected static UIManager Ui => Scene.uiManager!;

    /// <summary>Starts the game, once the server has all that the player shall own.</summary>
    /// <param name="fights">The hero fights; otherwise nobody earns anything meanwhile.</param>
    private protected void Begin(GameClient? client = null, bool fights = false)
    {
        game = client ?? new GameClient(test);
        BattleSceneManager.Ins.Node.Active = fights;
        game.Run(2);
    }

    /// <summary>Taps a button as a player can, and says yes if he is asked.</summary>
    protected void Tap(Node button, double wait = 0.1)
    {
        Assert.True(button is { IsShown: true, Touchable: true }, button.Path);
        Click(button, wait);
    }

    /// <summary>The same, whether he can or not.</summary>
    protected void Click(Node button, double wait = 0.1)
    {
        button.Clicked!(button);
        if (Scene.popup_top.Find("PF_CommonYesNo") != null) Script.Play(game.Host, "click YesButton");
        game.Run(wait);
    }

    /// <summary>The server gives nothing for this, and takes nothing.</summary>
    /// <param name="keys">As "quest_id=1 level=10".</param>
    protected void IsRefused(string path, string keys)
    {
        test.Client.State();
        string before = test.Everything();
        Row reply = test.Client.Play(path, [.. keys.Split(' ').Select(key => key.Split('=')).Select(key => (key[0], (object?)key[1]))]);
        Assert.NotEqual(1, reply.Int("rt_type"));
        Assert.Equal(before, test.Everything());
    }

    public virtual void Dispose()
    {
        game.Dispose();
        test.Dispose();
        GC.SuppressFinalize(this);
    }
}
