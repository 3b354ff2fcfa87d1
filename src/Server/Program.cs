/*
 * Runs the game server from a terminal until the system asks it to end. Main reads the options,
 * opens the home server on the profile folder, lets it listen and prints the line with which a
 * friend joins. Then it blocks, while the server works on other threads. The exit code is 0 after
 * an ordinary end and 1 after a failure that the catch names.
 */
using System.Net;
using System.Net.Sockets;
using Model;

namespace Server;

/// <summary>The server alone: <c>./serve</c>.</summary>
static class Program
{
    static int Main(string[] args)
    {
        if (args is ["--help"])
        {
            Console.WriteLine(Options.Help);
            return 0;
        }
        try
        {
            var options = Options.Read(args);
            using var home = new HomeServer(options.Profile, Places.Data, Now, line => Console.Error.WriteLine($"{Now():yyyy-MM-dd HH:mm:ss} {line}"), developer: options.Developer);
            string address = home.Listen(options.Port, options.Listen);
            using var end = new ManualResetEventSlim();
            // Declared after the event and therefore disposed before it, so that a late signal
            // doesn't set an event that is gone. The home server, declared first, is closed last.
            using var signals = new SystemEnd(end.Set);
            Console.WriteLine($"The game server is at {address}");
            Console.WriteLine($"It listens on {options.Listen}{(IPAddress.IsLoopback(options.Listen) ? ", for this machine alone; with --listen 0.0.0.0 also for others" : "")}. A friend joins with:");
            Console.WriteLine($"./play --server '{new Invitation(address, home.Secrets.Keys.aesKey)}'");
            // The "is var" always matches; it only gives the parsed address a name for the text
            // below.
            if (!IPAddress.IsLoopback(options.Listen) && new Uri(address) is var here)
                Console.WriteLine($"Your firewall must let port {here.Port} in. For a friend elsewhere put your public address in place of {here.Host}, and have your router pass the port on to this machine.");
            // The full path lets the line work from another folder as well. A separator at its end
            // goes, because on Windows a backslash before the closing quote could be taken as
            // escaping it.
            string own = options.Profile == Places.Profile ? "" : $" and --profile {Quoted(Path.TrimEndingDirectorySeparator(Path.GetFullPath(options.Profile)))}";
            Console.WriteLine($"With the released program it is TavinRise in place of ./play. You play along with the same line{own}, as who you are.");
            end.Wait();
            return 0;
        }
        catch (Exception e) when (e is ProfileInUseException or SocketException or FormatException or OverflowException or ArgumentException or IOException or UnauthorizedAccessException)
        {
            // These failures are told by their message alone; any other exception ends the program
            // with its stack trace.
            Console.Error.WriteLine(e.Message);
            return 1;
        }
    }

    static DateTime Now() => TimeProvider.System.GetLocalNow().LocalDateTime;

    // As a terminal takes it. The older one of Windows knows no other quotes.
    static string Quoted(string folder) => OperatingSystem.IsWindows() ? $"\"{folder}\"" : $"'{folder.Replace("'", @"'\''")}'";
}
