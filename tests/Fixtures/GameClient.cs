using System.Net.WebSockets;
using System.Numerics;

namespace Tests;

/// <summary>
/// The game itself, without a window, logged in at a test's server. It belongs to the thread that made it; a second one needs a thread
/// of its own. The server's clock follows the game's.
/// </summary>
public sealed class GameClient : ITransport, IDisposable
{
    readonly PlayTest test;
    DateTime start;

    /// <param name="device">11 letters or more.</param>
    /// <param name="store">Sells for money; none for one that remembers nothing.</param>
    /// <param name="profile">Folder of the device's files, which the next game finds there; none for one that keeps nothing.</param>
    /// <param name="luck">Which of all courses chance takes in the game.</param>
    /// <param name="bundles">Folders of bundles to open. With figures in them, the hero fights.</param>
    public GameClient(PlayTest test, string account = "first", string device = "device-of-the-game", IStore? store = null, string? profile = null, int luck = 1, params string[] bundles)
    {
        (this.test, start) = (test, test.Now);
        Host = new Host(new HostOptions { Profile = profile, Transport = this, Seed = luck, StartTime = DateTime.SpecifyKind(start, DateTimeKind.Utc) });
        PrefabManager.Provide(Host);
        Define.Ins.Keys = PlayTest.Keys;
        Define.Ins.DeviceId = device;
        if (store != null) IAPManager.Ins.Service = store;
        foreach (string bundle in bundles.SelectMany(folder => Directory.EnumerateFiles(folder, "*" + Bundle.Suffix))) Host.Service<Bundles>().Open(bundle);
        Data.Load(Row.Parse(PlayTest.World.Document));
        LoginDataManager.Ins.deviceID = LoginDataManager.Password;
        LoginDataManager.Ins.Secret = PlayTest.SecretOf(account);
        Requests.Login(account, LoginDataManager.Password, login_server: 1, code =>
        {
            LoginCode = code;
            Requests.GuildDataGet(() => Scene.LoadScene(SceneManager.S_MAIN_SCENE));
        });
        Run(1);
    }

    public Host Host { get; }

    public int? LoginCode { get; private set; }

    /// <summary>Nothing reaches the server.</summary>
    public bool Offline { get; set; }

    /// <summary>The server does what it is asked, but its answers get lost.</summary>
    public bool LosesAnswers { get; set; }

    /// <summary>What a request waits for on its way to the server, and its answer on the way back; none for nothing.</summary>
    public Func<string, bool, Task?>? Way { get; set; }

    /// <summary>The game finds the server's chat; otherwise there is none.</summary>
    public bool Chats { get; set; }

    /// <summary>
    /// The test gives one side what the other doesn't know, or loses an answer for good. Otherwise game and server must agree in the end
    /// on everything that both hold.
    /// </summary>
    public bool MayDiffer { get; set; }

    /// <summary>Requests that were sent, also those that didn't arrive.</summary>
    public List<string> Sent { get; } = [];

    /// <summary>Lets time pass. It stands still while the server thinks.</summary>
    public void Run(double seconds)
    {
        for (double end = Host.Clock.Real + seconds - 1e-6; Host.Clock.Real < end;)
        {
            if (Way == null) Host.Web.WaitForAll();
            Host.Step();
            test.Now = start.AddSeconds(Host.Clock.Real);
        }
        if (Way == null) Host.Web.WaitForAll(); // the test may read the server's data now
    }

    /// <summary>A finger comes down on the middle of a node and goes up again, whatever lies there.</summary>
    public void Touch(Node node, double wait = 0.1)
    {
        Vector2 at = Middle(node);
        Host.Input.Add(new(InputKind.Down, at));
        Run(2 / 60.0);
        Host.Input.Add(new(InputKind.Up, at));
        Run(wait);
    }

    public static Vector2 Middle(Node node) => Vector2.Transform(node.Corner + node.Size / 2, node.World);

    /// <summary>The machine sleeps, and wakes up with the game open.</summary>
    public void Sleep(TimeSpan time)
    {
        start += time;
        test.Now += time;
        Host.PauseAndResume(time);
    }

    public bool AnswersAtOnce => true;

    public async Task<WebReply> Send(WebRequest request, CancellationToken stop)
    {
        string path = new Uri(request.Url).AbsolutePath[1..];
        lock (Sent) Sent.Add(path);
        if (Offline) return new(0, [], "no route");
        if (Way?.Invoke(path, false) is { } there) await Arrival(there);
        Server.Answer answer = test.Server.Handle(path, request.Body, request.Header?.Value ?? "");
        if (Way?.Invoke(path, true) is { } back) await Arrival(back);
        if (LosesAnswers && !path.EndsWith("verifyNetworkStateEX", StringComparison.Ordinal)) return new(0, [], "connection lost");
        return new(answer.Status, System.Text.Encoding.UTF8.GetBytes(answer.Body));
    }

    // Several requests may wait for the same: all of them go on at once, none on another thread while the game's time flies.
    static Task Arrival(Task task) => task.ContinueWith(static _ => { }, default, TaskContinuationOptions.ExecuteSynchronously, TaskScheduler.Default);

    public Task<WebSocket?> Connect(string url, CancellationToken stop) => Task.FromResult(Chats ? ChatPlayer.Connect(test.Server) : null);

    public void Dispose()
    {
        // As a warning, which fails the test too, it hides no exception that is on its way.
        if (LoginCode == 1 && !MayDiffer && !Offline && !LosesAnswers) foreach (string fault in SameState.Differences(test)) TestContext.Current.AddWarning(fault);
        Host.End();
    }
}
