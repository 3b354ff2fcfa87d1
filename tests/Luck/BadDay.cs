using System.Diagnostics;
using Server;
using TavinRise;

namespace Tests;

/// <summary>
/// Everything goes wrong while somebody plays: his game and the server are killed again and again, the server is away a tenth of the time, the clock jumps, and for a
/// while the disk is full. What was confirmed must be there afterwards, and the game must always go on.
/// </summary>
sealed class BadDay : IDisposable
{
    const double Step = 1 / 60.0, LongestPause = 10 * 60;

    readonly string folder = Directory.CreateTempSubdirectory("badday").FullName;
    readonly DateTime begin = new(2026, 5, 15, 8, 0, 0);
    readonly Random luck;
    readonly double length, meanOutage;
    readonly Queue<(double Time, int Kind)> kills;
    readonly FarServer.Sky sky;
    readonly Ledger ledger;
    readonly PacketKeys keys;
    FarServer? server;
    Road road = null!;
    SimplePlayer? player;
    Exception? fault;
    readonly string address;
    double now, awayUntil, calmSince, dieBefore = double.MaxValue, nextJump, nextRoom;
    TimeSpan wrong;
    int lives, arrived, uid, steps;
    volatile bool struck;

    /// <param name="seed">Decides what happens when.</param>
    public BadDay(int seed, double hours, int kills)
    {
        luck = new Random(seed);
        length = hours * 3600;
        this.kills = new(Enumerable.Range(0, kills).Select(_ => (120 + luck.NextDouble() * (length - 120), luck.Next(5))).Order());
        meanOutage = 0.1 * length / Math.Max(1, this.kills.Count(kill => kill.Kind < 3));
        nextJump = length / 8;
        sky = new FarServer.Sky(Path.Combine(folder, "sky")) { Time = Clock };
        keys = Secrets.Load(Home).Keys;
        ledger = new Ledger(keys);
        server = new FarServer(Home, 0, sky);
        address = server.Address!;
    }

    public int Lives => lives;

    public int Confirmed => ledger.Confirmed;

    public int Purchases => player!.Purchases;

    public List<string> Faults { get; } = [];

    string Home => Path.Combine(folder, "home");

    DateTime Clock => begin.AddSeconds(now) + wrong;

    double RoomAgain => length / 2 + Math.Min(3600, length / 10);

    bool IsFull => now > length / 2 && now < RoomAgain;

    bool IsCalm => server is { Address: not null } && !IsFull && now > calmSince + 30;

    public void Run()
    {
        while (now < length)
        {
            var life = new Thread(Live);
            life.Start();
            life.Join();
            if (fault != null) throw new InvalidOperationException($"after {now / 3600:0.00} hours, in life {lives}: {fault}");
            // Somebody who was thrown out comes back at once, or a little later.
            if (luck.Next(2) == 0) now += luck.NextDouble() * LongestPause;
        }
        Faults.AddRange(ledger.Faults);
    }

    /// <summary>From the start of the game's program to its end, which it doesn't see coming.</summary>
    void Live()
    {
        string profile = Path.Combine(folder, $"life{++lives}");
        Directory.CreateDirectory(profile);
        if (lives > 1) Inherit(profile);
        road = new Road(ledger, lives);
        var game = new Victim(this, new Host(new HostOptions { Profile = profile, Transport = road, StartTime = DateTime.SpecifyKind(Clock, DateTimeKind.Utc), Seed = lives }));
        try
        {
            HomeGame.Begin(game.Host, profile, address, keys);
            game.Enter(isNew: lives == 1);
            uid = Data.player_uid;
            player ??= new SimplePlayer(game);
            player.Arrive(game);
            while (now < length)
            {
                player.Play(300, pause: 20);
                if (IsCalm) Compare(game);
            }
            game.Host.Dispose();
        }
        catch (Killed) { }
        catch (Exception e) { fault = e; }
        road.IsAway = true;
        dieBefore = double.MaxValue;
    }

    // What lies on the disk at this moment is what remains. In this order no file is missed that moves meanwhile.
    void Inherit(string profile)
    {
        string last = Path.Combine(folder, $"life{lives - 1}");
        foreach (string file in Directory.GetFiles(last).OrderBy(f => f.EndsWith(".next", StringComparison.Ordinal) ? 0 : f.EndsWith(".last", StringComparison.Ordinal) ? 2 : 1))
        {
            try { if (!file.EndsWith("log.txt", StringComparison.Ordinal)) File.Copy(file, Path.Combine(profile, Path.GetFileName(file))); }
            catch (FileNotFoundException) { } // it has just moved
        }
    }

    /// <summary>A step's time passes, and whatever is due happens.</summary>
    void Pass()
    {
        now += Step;
        sky.Time = Clock;
        ledger.Step();
        if (struck) Bury();
        if (++steps % 600 == 0 && server is { HasEnded: true } && !struck) throw new InvalidOperationException("the server has ended by itself");
        if (server == null && now >= awayUntil) Revive();
        if (kills.TryPeek(out var kill) && now >= kill.Time)
        {
            kills.Dequeue();
            if (kill.Kind < 3) road.StrikeNext(Strike);
            if (kill.Kind > 1) (dieBefore, arrived) = (now + 90 * luck.NextDouble(), road.Arrived);
        }
        if (now >= nextRoom && (IsFull || nextRoom > 0)) FillDisk();
        if (now >= nextJump)
        {
            nextJump += length / 8;
            wrong = TimeSpan.FromHours(luck.Next(4) switch { 0 => 3, 1 => -3, 2 => 26, _ => 0 });
        }
        // An answer has come that the game hasn't read yet: the worst moment to end.
        if (now >= dieBefore || dieBefore < double.MaxValue && road.Arrived != arrived) throw new Killed();
    }

    /// <summary>For some minutes files can only grow up to a certain length, or the game's can't be written at all. At last there is room again.</summary>
    void FillDisk()
    {
        nextRoom = IsFull ? Math.Min(RoomAgain, now + 60 + 240 * luck.NextDouble()) : 0;
        sky.Room = IsFull ? 1 + luck.Next(luck.Next(2) == 0 ? 10_000 : 2_000_000) : 0;
        Block(IsFull && luck.Next(3) > 0);
        calmSince = now;
        if (!IsFull && server is { Address: null }) Read();
    }

    /// <summary>Nothing can be written where files are written before they take their place.</summary>
    void Block(bool on)
    {
        foreach (string file in (string[])["preferences.json.next", "store.json.next"])
        {
            string path = Path.Combine(folder, $"life{lives}", file);
            if (!on && Directory.Exists(path)) Directory.Delete(path);
            try { if (on) Directory.CreateDirectory(path); }
            catch (IOException) { } // it is just being written
        }
    }

    void Read()
    {
        server!.Read();
        (road.IsAway, calmSince) = (false, now);
    }

    void Strike()
    {
        Thread.SpinWait(luck.Next(200_000));
        server!.Dispose();
        struck = road.IsAway = true;
    }

    void Bury()
    {
        (server, struck) = (null, false);
        awayUntil = now - meanOutage * Math.Log(1 - luck.NextDouble());
    }

    void Revive()
    {
        using (Database data = Copy()) Faults.AddRange(ledger.Missing(data, uid).Select(Tell));
        server = new FarServer(Home, new Uri(address).Port, sky);
        (road.IsAway, calmSince) = (server.Address == null, now);
    }

    /// <summary>Game and server know the same, and what lies in front can be closed.</summary>
    void Compare(Victim game)
    {
        game.GoHome();
        bool arrived = false;
        Data.RefreshPlayerData(_ => arrived = true);
        for (double end = now + 60; !arrived && now < end;) game.Rest(Step);
        if (!IsCalm) return;
        if (!arrived) throw new InvalidOperationException("the progress doesn't reach the server");
        using Database data = Copy();
        Faults.AddRange(SameState.Differences(data).Select(Tell));
    }

    string Tell(string fault) => $"after {now / 3600:0.00} hours, in life {lives}: {fault}";

    Database Copy()
    {
        string copy = Path.Combine(folder, "look.db");
        foreach (string part in (string[])["", "-wal"])
        {
            File.Delete(copy + part);
            if (File.Exists(Path.Combine(Home, "server", "players.db" + part))) File.Copy(Path.Combine(Home, "server", "players.db" + part), copy + part);
        }
        return new Database(copy);
    }

    public void Dispose()
    {
        server?.Dispose();
        sky.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    sealed class Killed : Exception;

    /// <summary>The game's program.</summary>
    sealed class Victim(BadDay day, Host host) : Fight
    {
        public override Host Host => host;

        protected override bool MayStandStill => !day.IsCalm;

        protected override void Pass(double seconds)
        {
            for (double end = host.Clock.Real + seconds - 1e-6; host.Clock.Real < end;)
            {
                host.Web.WaitForAny(TimeSpan.FromSeconds(5));
                day.Pass();
                host.Step();
            }
        }

        /// <summary>From the first picture to the fight.</summary>
        public void Enter(bool isNew)
        {
            if (isNew) Play(HomePlay.First);
            var patience = Stopwatch.StartNew();
            for (; host.Stage.SceneName != SceneManager.S_MAIN_SCENE || Scene.uiManager is not { Node.IsShown: true }; Pass(0.1))
            {
                Thread.Sleep(1); // the files are read beside the game, whose time would fly
                if (!day.IsCalm) patience.Restart();
                if (patience.Elapsed.TotalSeconds > 60) throw new InvalidOperationException($"the game doesn't start: {Words()}");
                if (Button("CloseButton") is { } close) close.Clicked!(close);
                else if (host.Stage.Scene?.Find("UI Root/BoxCollider") is { Touchable: true, Clicked: not null } start) start.Clicked(start);
            }
            Watch();
        }

        void Play(string steps)
        {
            var script = new Script(host, steps.Split('\n'));
            Routine playing = host.Routines.Start(script.Run());
            while (playing.IsRunning) Pass(Step);
            if (script.Error != null) throw new InvalidOperationException(script.Error);
        }

        string Words() => string.Join(" / ", host.Stage.Root.All<Label>().Where(label => label.Node.IsShown && label.Text != "").Select(label => label.Text))
            + " after " + string.Join(", ", host.Web.Latest().Select(web => $"{new Uri(web.Url).AbsolutePath} {(web.IsDone ? web.Status : "under way")}"));

        /// <summary>What a finger would reach now.</summary>
        Node? Button(string name) => host.Stage.Root.All<Widget>().Select(widget => widget.Node)
            .FirstOrDefault(node => node.Name == name && node is { IsShown: true, Clicked: not null, Touchable: true });

        /// <summary>Nothing may lie over the foot of the screen for good.</summary>
        public void GoHome()
        {
            for (double patience = 30; day.IsCalm; patience -= 0.5)
            {
                // Rewards that are still appearing only hurry.
                for (; Scene.BackButtonList.Count > 0 && patience > 0; patience -= 0.1)
                {
                    Scene.BackButtonList[^1](null);
                    Rest(0.1);
                }
                Node foot = Scene.uiManager!.Child("BottomUI/Button/ButtonQuest");
                var middle = System.Numerics.Vector2.Transform(foot.Corner + foot.Size / 2, foot.World);
                if (Input.Hit(host.Stage, middle) is { } hit && hit.IsBelow(foot)) return;
                if (patience < 0) throw new InvalidOperationException($"{Input.Hit(host.Stage, middle)?.Path} lies over everything");
                Rest(0.5);
            }
        }
    }
}
