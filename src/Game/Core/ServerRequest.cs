using System.Collections;

namespace Game;

/// <summary>How a request makes sure of the server before it is sent.</summary>
public enum Gate
{
    /// <summary>The server must serve this player.</summary>
    Player,

    /// <summary>The server must answer.</summary>
    Server,

    None,
}

/// <summary>Keeps requests of one kind single.</summary>
/// <param name="atOnce">
/// A second request does nothing at all. Otherwise it passes the gate and then gets the answer of a failed one.
/// </param>
public sealed class BusyFlag(bool atOnce = false)
{
    internal bool AtOnce => atOnce;

    public bool IsSet { get; internal set; }
}

/// <summary>
/// One question to the server: gate, sealed packet, reply. When the answer gets lost it is sent again, and still counts once. It ends
/// once, whatever happens, and then frees its flag, the click cover and the button. <see cref="Done"/> runs after that.
/// </summary>
/// <param name="path">Such as "api/User/UseCouponEX".</param>
public sealed class ServerRequest(string path)
{
    const double FirstPause = 0.5, LongestPause = 5;

    /// <summary>Seconds after which an answer counts as lost and is asked for again; each time longer, for very slow lines.</summary>
    const double FirstPatience = 10, LongestPatience = 60;

    readonly List<Node> buttons = [];
    Letter? letter;
    bool wasSent;
    double askedAt;

    /// <summary>What is asked; read at the moment of sending.</summary>
    public Func<Fields> Keys { get; init; } = static () => [];

    /// <summary>The purse from which the keys were worked out; none when that happens at the moment of sending.</summary>
    internal Purse? Purse { get; init; }

    /// <summary>Applies the tables of every reply.</summary>
    public Action<Row>? Replied { get; init; }

    /// <summary>Applies the tables of a reply with the result code 1.</summary>
    public Action<Row>? Accepted { get; init; }

    /// <summary>Gets the result code. Not called when the gate sends the player back to the start.</summary>
    public Action<int>? Done { get; init; }

    /// <summary>The code for <see cref="Done"/> when no reply comes, or when it is given up; none doesn't call it.</summary>
    public int? Failed { get; init; }

    /// <summary>The code for <see cref="Done"/> when the reply can't be used; none doesn't call it.</summary>
    public int? Unreadable { get; init; }

    public BusyFlag? Busy { get; init; }

    /// <summary>The player can't tap anything meanwhile.</summary>
    public bool Covers { get; set; }

    /// <summary>It tells what the player has reached, on which all that he asks next depends: it goes before all others.</summary>
    public bool ComesFirst { get; init; }

    public Gate Gate { get; init; }

    /// <summary>Seconds until the first sending counts as failed; 0 leaves that to the rule for all.</summary>
    public double Timeout { get; init; }

    /// <summary>Asks again even when the server says that it has failed.</summary>
    public bool Again { get; init; }

    /// <summary>A refusal at the gate doesn't disturb the player in the start scene.</summary>
    public bool Quiet { get; init; }

    /// <summary>There may be more or less gold and elixir after the answer, as with all that the player waits for.</summary>
    public bool ChangesPurse { get => field || Covers || Purse != null; init; }

    public bool IsRunning { get; private set; }

    /// <summary>The server may have done already what it is asked.</summary>
    internal bool IsAsked => letter != null;

    /// <summary>The button on which a tap meanwhile counts afterwards.</summary>
    internal Node? Eager { get; set; }

    /// <summary>The running task, for other tasks to wait for.</summary>
    public Routine? Task { get; private set; }

    /// <summary>
    /// Switches a button off until the request has ended. What its answer changes is still shown then: the player can't tap anything
    /// meanwhile, unless it may be asked for very long.
    /// </summary>
    /// <param name="keepsTap">Who taps quickly doesn't wait for answers: a tap on the cover above the button counts when it can be used again.</param>
    public ServerRequest Frees(Node button, bool keepsTap = false)
    {
        if (keepsTap) Eager = button;
        button.Touchable = !IsRunning;
        if (!IsRunning) return this;
        buttons.Add(button);
        if (Covers || Again) return this;
        Covers = true;
        Requests.UpdateCover();
        return this;
    }

    /// <summary>Ends it at once as a failed one, before the server is asked.</summary>
    internal void GiveUp()
    {
        Task!.Stop();
        Tell(Failed);
    }

    internal ServerRequest Start(DataUpdateManager by)
    {
        if (Busy is { AtOnce: true, IsSet: true }) return this;
        IsRunning = true;
        askedAt = Host.Current.Clock.Real;
        by.UnderWay.Add(this);
        Task = by.Run(Run(by));
        return this;
    }

    IEnumerator Run(DataUpdateManager by)
    {
        int? code = null;
        Purse? purse = null;
        int player = Data.player_uid;
        bool owns = Busy is { AtOnce: true };
        if (owns) Busy!.IsSet = true;
        if (Covers) by.UpdateCover();
        try
        {
            for (int tries = 0; ; tries++)
            {
                var state = new Return_status();
                if (Gate != Gate.None)
                {
                    // A task of its own: it must find the server again, also when this request has been given up.
                    yield return by.Run(by.GetNetworkState(state, onlySeverCheck: Gate == Gate.Server, Quiet));
                    if (state.rt_type != 1) yield break;
                }
                if (Busy != null && !owns)
                {
                    code = Failed;
                    if (Busy.IsSet) break;
                    Busy.IsSet = owns = true;
                }
                if (letter == null)
                {
                    yield return LetOthersGo(by);
                    // Somebody else has logged in meanwhile: it wasn't he who asked.
                    if (Gate == Gate.Player && Data.player_uid != player) yield break;
                    Fields keys = Keys();
                    if (Purse?.Changes.ToArray() is { } changes && (changes.Length > 0 || tries > 0)) keys["since"] = changes;
                    purse = new();
                    letter = new Letter(path, keys);
                }
                WebRequest web = letter.Send(Patience(tries));
                yield return web;
                if (letter.Open(web) is { } reply)
                {
                    by.Asked = purse;
                    code = Read(reply);
                    by.Asked = null;
                    by.TellItems();
                    yield return null; // what was read is shown in a step of its own: together they may take longer than one has
                    break;
                }
                code = Failed;
                if (!GoesAgain(web)) break;
                if (tries == 0) Host.Current.Log.Info($"{path} is sent again until the server answers");
                yield return Wait.RealSeconds(Math.Min(FirstPause * Math.Pow(2, tries), LongestPause));
            }
        }
        finally
        {
            if (owns) Busy!.IsSet = false;
            foreach (Node button in buttons) button.Touchable = true;
            IsRunning = false;
            by.UnderWay.Remove(this);
            if (Covers) by.UpdateCover();
        }
        Tell(code);
        if (code == 1 && Eager != null && Scene.WasTouched(Eager)) Eager.Clicked?.Invoke(Eager);
    }

    void Tell(int? code)
    {
        if (code is int answer && Done != null) Host.Current.Log.Guard($"after {path}", () => Done(answer));
    }

    /// <summary>Seconds until an answer counts as lost. What the start asks is long, and isn't always asked again: 0 waits as long as the system does.</summary>
    double Patience(int tries) => Gate != Gate.Player ? Timeout : Math.Min((Timeout > 0 ? Timeout : FirstPatience) * Math.Pow(2, tries), LongestPatience);

    // One question at a time: the server reads what is true, and no answer is older than what is known.
    IEnumerator LetOthersGo(DataUpdateManager by)
    {
        while (by.UnderWay.Exists(other => other != this && (other.IsAsked || GoesFirst(other, by.UnderWay)))) yield return null;
        wasSent = true;
    }

    bool GoesFirst(ServerRequest other, List<ServerRequest> all) => !other.wasSent && other.Place(all).CompareTo(Place(all)) < 0;

    // What he waits for comes before the rest, and of both what was asked first. Who taps without a pause holds up the rest for ten seconds at most.
    (int, int) Place(List<ServerRequest> all) => (ComesFirst ? 0 : Covers || Host.Current.Clock.Real > askedAt + FirstPatience ? 1 : 2, all.IndexOf(this));

    /// <summary>
    /// Whether a request without a usable answer is sent again. What may have been done already is asked for as it was: a purchase must
    /// neither be lost nor be made twice. What the server couldn't save comes again too; only who is kept from tapping hears of it at once.
    /// </summary>
    bool GoesAgain(WebRequest web)
    {
        bool isOpen = Letter.IsOpen(web), unsaved = Data.IsRefusal(web) && !Covers;
        if (!Again && !unsaved && !(isOpen && Gate == Gate.Player)) return false;
        if (!isOpen) letter = null;
        return true;
    }

    int? Read(Row reply)
    {
        try
        {
            int code = reply.Has("rt_type") ? reply.Int("rt_type") : reply.Has("RT") ? reply.Int("RT") : 1;
            Replied?.Invoke(reply);
            if (code == 1) Accepted?.Invoke(reply);
            Data.RefillOptions(reply);
            return code;
        }
        catch (Exception e)
        {
            Host.Current.Log.Error($"the reply of {path}", e);
            return Unreadable;
        }
    }
}
