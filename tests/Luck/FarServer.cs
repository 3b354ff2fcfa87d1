using System.Diagnostics;
using System.IO.MemoryMappedFiles;
using System.Runtime.InteropServices;
using Server;

namespace Tests;

/// <summary>The server as a program of its own, which can be killed. Its clock and its disk are the test's.</summary>
sealed partial class FarServer : IDisposable
{
    /// <summary>The command with which this program is that server: profile, port, file of the sky.</summary>
    public const string Command = "server";

    /// <summary>What it says at first instead of its address when its files can't be opened.</summary>
    const string Closed = "closed";

    readonly Process process;

    /// <param name="port">0 takes a free one.</param>
    public FarServer(string profile, int port, Sky sky)
    {
        process = Process.Start(new ProcessStartInfo("dotnet", [typeof(FarServer).Assembly.Location, Command, profile, $"{port}", sky.File])
        {
            RedirectStandardInput = true, RedirectStandardOutput = true,
        })!;
        Read();
    }

    /// <summary>None while it can't open its files.</summary>
    public string? Address { get; private set; }

    public bool HasEnded => process.HasExited;

    /// <summary>Waits for its next word.</summary>
    public void Read() => Address = process.StandardOutput.ReadLine() switch
    {
        null => throw new InvalidOperationException("the server has ended by itself"),
        Closed => null,
        var address => address,
    };

    public void Dispose()
    {
        process.Kill();
        process.WaitForExit();
        process.Dispose();
    }

    /// <summary>Serves until nobody holds the standard input any more.</summary>
    public static void Serve(string[] args, TextWriter said)
    {
        using var sky = new Sky(args[2]);
        using HomeServer home = Open(args[0], sky, said);
        said.WriteLine(home.Listen(int.Parse(args[1], System.Globalization.CultureInfo.InvariantCulture)));
        Console.In.ReadToEnd();
    }

    static HomeServer Open(string profile, Sky sky, TextWriter said)
    {
        for (bool told = false; ; told = true)
        {
            try { return new HomeServer(profile, Places.Data, sky.Look, Console.Error.WriteLine); }
            catch (ProfileClosedException e)
            {
                if (!told) Console.Error.WriteLine(e.Message);
                if (!told) said.WriteLine(Closed);
                Thread.Sleep(20);
                sky.Look();
            }
        }
    }

    /// <summary>What the test decides for the server: the time, and how long a file can get on its disk.</summary>
    public sealed partial class Sky : IDisposable
    {
        const int FileSize = 1, TooLong = 25; // the numbers of the limit and of the signal that would end who reaches it

        readonly MemoryMappedFile map;
        readonly MemoryMappedViewAccessor view;
        long room;

        public Sky(string file)
        {
            File = file;
            map = MemoryMappedFile.CreateFromFile(file, FileMode.OpenOrCreate, null, 16);
            view = map.CreateViewAccessor();
        }

        public string File { get; }

        public DateTime Time { set => view.Write(0, value.Ticks); }

        /// <summary>Bytes; 0 for as long as one likes.</summary>
        public long Room { set => view.Write(8, value); }

        /// <summary>For the server: obeys, and gives the time.</summary>
        public DateTime Look()
        {
            long now = view.ReadInt64(8);
            if (now != room && !OperatingSystem.IsWindows())
            {
                room = now;
                Handle(TooLong, Ignore);
                GetLimit(FileSize, out Limit limit);
                limit.Soft = now == 0 ? limit.Hard : (nuint)now;
                if (SetLimit(FileSize, limit) != 0) throw new InvalidOperationException("the disk can't be filled");
            }
            return new DateTime(view.ReadInt64(0));
        }

        public void Dispose()
        {
            view.Dispose();
            map.Dispose();
        }

        const nint Ignore = 1;

        [LibraryImport("libc", EntryPoint = "signal")]
        private static partial nint Handle(int signal, nint by);

        struct Limit
        {
            public nuint Soft, Hard;
        }

        [LibraryImport("libc", EntryPoint = "getrlimit")]
        private static partial int GetLimit(int which, out Limit limit);

        [LibraryImport("libc", EntryPoint = "setrlimit")]
        private static partial int SetLimit(int which, in Limit limit);
    }
}
