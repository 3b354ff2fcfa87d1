/*
 * Turns the command line into the settings that Main hands to the server. Read begins with the
 * defaults and goes through the arguments from left to right, so the last one wins when an option
 * is repeated. The setters are private, so nothing outside can change the settings afterwards.
 */
using System.Globalization;
using System.Net;
using Model;

namespace Server;

/// <summary>What a server alone was started with.</summary>
sealed record Options
{
    public const string Help = """
        --profile DIR      folder of all the players' data
        --port N           where it listens, 10000 unless told otherwise
        --listen ADDRESS   with 0.0.0.0 others can join, not this machine alone
        --developer        takes the prices and values that ./play --developer sends
        Days begin at five in the morning by this machine's clock; on Linux and macOS "TZ=Asia/Seoul ./serve" keeps Korea's.
        """;

    public string Profile { get; private set; } = Places.Profile;
    public int Port { get; private set; } = 10000;
    public IPAddress Listen { get; private set; } = IPAddress.Loopback;
    public bool Developer { get; private set; }

    /// <summary>An <see cref="ArgumentException"/> or <see cref="FormatException"/> says what can't be understood.</summary>
    public static Options Read(string[] args)
    {
        var options = new Options();
        for (int i = 0; i < args.Length; i++)
        {
            string name = args[i];
            // Moves the loop's own counter on, so that a value isn't read as an option next: with
            // "--port 9000" i goes from 0 to 1 here, and the loop continues at 2. Whatever follows
            // counts as the value, even another option's name.
            string Value() => ++i < args.Length ? args[i] : throw new ArgumentException($"{name} needs a value.");
            switch (name)
            {
                case "--profile": options.Profile = Value(); break;
                case "--port": options.Port = int.Parse(Value(), CultureInfo.InvariantCulture); break;
                case "--listen": options.Listen = IPAddress.Parse(Value()); break;
                case "--developer": options.Developer = true; break;
                // A --help beside other options also ends here, since Main answers it only when it
                // stands alone.
                default: throw new ArgumentException($"{name} is no option.\n{Help}");
            }
        }
        return options;
    }
}
