using System.Globalization;
using System.Net;
using System.Net.Sockets;
using System.Runtime.InteropServices;
using Model;

namespace Server;

/// <summary>The server alone: <c>dotnet run --project src/Server -- [--profile DIR] [--port N] [--listen ADDRESS] [--developer]</c>.</summary>
static class Program
{
    const string Port = "10000";

    static int Main(string[] args)
    {
        string Option(string name, string otherwise) => args.SkipWhile(a => a != name).Skip(1).FirstOrDefault() ?? otherwise;
        try
        {
            using var home = new HomeServer(Option("--profile", Places.Profile), Places.Data, () => TimeProvider.System.GetLocalNow().LocalDateTime, Console.Error.WriteLine,
                developer: args.Contains("--developer"));
            var listen = IPAddress.Parse(Option("--listen", "127.0.0.1"));
            string address = home.Listen(int.Parse(Option("--port", Port), CultureInfo.InvariantCulture), listen);
            using var end = new ManualResetEventSlim();
            using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, End);
            using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, End);
            Console.WriteLine($"The game server is at {address}");
            Console.WriteLine($"It listens on {listen}{(IPAddress.IsLoopback(listen) ? ", for this machine alone; with --listen 0.0.0.0 also for others" : "")}. A friend joins with:");
            Console.WriteLine($"./play --server '{new Invitation(address, home.Secrets.Keys.aesKey)}'");
            end.Wait();
            return 0;

            void End(PosixSignalContext signal)
            {
                signal.Cancel = true;
                end.Set();
            }
        }
        catch (Exception e) when (e is ProfileInUseException or SocketException or FormatException or OverflowException or ArgumentException or IOException or UnauthorizedAccessException)
        {
            Console.Error.WriteLine(e.Message);
            return 1;
        }
    }
}
