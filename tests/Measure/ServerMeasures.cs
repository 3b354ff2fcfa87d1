/*
 * Times the server's work against yardsticks: reading reference data against the allowed start
 * time, sealed messages against clear ones, and a saved action against a bare SQLite commit.
 * BareHost, a loopback server that hands each POST body to a function, carries the yardsticks, so
 * that both sides of a ratio pay for HTTP. Ratio compares two actions in turns and Median times
 * one alone.
 */
using System.Diagnostics;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;
using Microsoft.Data.Sqlite;
using Microsoft.Extensions.Hosting;
using Server;

namespace Tests;

/// <summary>What the server and its data cost.</summary>
public static class ServerMeasures
{
    const double StartMilliseconds = 2000;
    const int Rounds = 7, Requests = 200;

    /// <summary>Reading the reference data, as a part of the time that the game may take until "tap to start".</summary>
    public static IEnumerable<(string Name, double Value, string Goal, bool Ok)> ReferenceData()
    {
        byte[] document = PlayTest.World.Document;
        // The document is fetched before the clock runs, so only parsing and building count; 0.05
        // of 2000 ms allows 100 ms.
        double part = Median(() => new ReferenceData(Row.Parse(document))) / StartMilliseconds;
        yield return ("reference data of the start", part, "at most 0.05", part <= 0.05);
    }

    /// <summary>A request and its reply, sealed and opened at both ends, over the same exchange in the clear.</summary>
    public static IEnumerable<(string Name, double Value, string Goal, bool Ok)> Sealing()
    {
        var packet = new Packet(PacketKeys.Create());
        var keys = new Fields { ["player_uid"] = 1, ["quest_id"] = 410001, ["cur_level"] = 12, ["level"] = 10, ["gold"] = "123456789012", ["log_gold"] = "123.4c" };
        var reply = new Fields { ["rt_type"] = new[] { 1 }, ["p_quest"] = new[] { keys }, ["p_item"] = new[] { keys }, ["r_quest_cost"] = new[] { keys } };
        using var host = new BareHost(body =>
        {
            // A leading '[' marks a request in the clear and is cut off before parsing; any other
            // body is opened as an envelope. Both ways read the request and write the same reply,
            // so the ratio shows what sealing adds.
            if (body[0] == '[') return Parsed(body[1..], reply);
            var (_, time) = packet.OpenEnvelope(body, GameServer.Longest);
            return packet.Reply(reply, time);
        });

        double ratio = Ratio(
            () =>
            {
                var time = DateTime.UtcNow;
                // The reply is opened with the time of its own request, which the host read from
                // the envelope and passed to Reply.
                packet.OpenReply(host.Post(packet.Envelope(keys, time)), time);
            },
            () => Row.Parse(host.Post([(byte)'[', .. Json.Bytes(keys)])));
        yield return ("sealed exchange over clear", ratio, "reported", true);

        static string Parsed(byte[] body, Fields reply)
        {
            Row.Parse(body);
            return Json.Text(reply);
        }
    }

    /// <summary>From request to reply: an action that changes one row, over a bare endpoint that commits one row. And eight clients side by side.</summary>
    public static IEnumerable<(string Name, double Value, string Goal, bool Ok)> Actions()
    {
        string profile = Directory.CreateTempSubdirectory("measure").FullName;
        try
        {
            using var home = new HomeServer(profile, Places.Data, () => DateTime.Now, _ => { }, trustsGames: true);
            using var client = new WireClient(home.Listen(), home.Secrets.Keys);
            client.Login().Wait();

            using var file = new SqliteConnection($"Data Source={Path.Combine(profile, "bare.db")};Pooling=False");
            file.Open();
            // In WAL mode FULL syncs the log at every commit; with less, the yardstick would not
            // wait for the disk and the ratio would rise.
            new SqliteCommand("PRAGMA journal_mode=WAL; PRAGMA synchronous=FULL; CREATE TABLE t (id INTEGER PRIMARY KEY, value TEXT)", file).ExecuteNonQuery();
            using var write = new SqliteCommand("INSERT INTO t VALUES (1, $0) ON CONFLICT DO UPDATE SET value=$0", file);
            var value = write.Parameters.Add("$0", SqliteType.Text);
            // One command and one parameter serve all requests without a lock, which holds because
            // Ratio posts them one at a time.
            using var host = new BareHost(body =>
            {
                value.Value = Convert.ToHexString(body);
                write.ExecuteNonQuery();
                return "1";
            });

            // Each time another value: SQLite writes nothing when a row stays as it is.
            int saves = 0;
            // The queue's constructor runs the whole query, so sealing is over before the timing
            // begins. It makes (7 + 1) * 200 = 1600 messages, one for each of Ratio's 200 warm-up
            // and 1400 counted calls.
            var sealedSaves = new Queue<(byte[] Body, string Sender)>(Enumerable.Range(0, (Rounds + 1) * Requests)
                .Select(_ => client.Seal(WireClient.SavePath, client.SaveKeys(++saves), DateTime.UtcNow)));
            double ratio = Ratio(() => Send(client.Http, WireClient.Message(WireClient.SavePath, sealedSaves.Dequeue())), () => host.Post(BitConverter.GetBytes(++saves)));
            yield return ("action over bare commit", ratio, "at most 1.5", ratio <= 1.5);

            // Eight loops share the counter, hence Interlocked. Median answers milliseconds: 800
            // ms would be 0.8 s, and 1600 saves in that time 2000 a second.
            double second = Median(() => Parallel.For(0, 8, new ParallelOptions { MaxDegreeOfParallelism = 8 }, i =>
            {
                for (int k = 0; k < Requests; k++) client.Save(Interlocked.Increment(ref saves)).Wait();
            })) / 1000;
            yield return ("actions a second, 8 clients", 8 * Requests / second, "reported", true);
        }
        finally
        {
            // The using variables are disposed when the try block ends, and without pooling the
            // connection closes its file then, so nothing above still holds the directory.
            Directory.Delete(profile, recursive: true);
        }
    }

    /// <summary>How much longer the first takes: each many times, in turns. The quickest tenth counts, which nothing else on the machine disturbed.</summary>
    static double Ratio(Action first, Action second)
    {
        var times = (First: new List<double>(), Second: new List<double>());
        // Rounds below zero warm up and are dropped. The two actions alternate, so that a slow
        // spell of the machine falls on both.
        for (int i = -Requests; i < Rounds * Requests; i++)
        {
            double one = Time(first), other = Time(second);
            if (i < 0) continue;
            times.First.Add(one);
            times.Second.Add(other);
        }
        return Quick(times.First) / Quick(times.Second);

        // Of 1400 sorted times this is the one at index 140.
        static double Quick(List<double> times) => times.Order().ElementAt(times.Count / 10);
    }

    /// <summary>Milliseconds, after one time to warm up.</summary>
    static double Median(Action action)
    {
        action();
        // With 7 rounds this is index 3, the fourth of the sorted times.
        return Enumerable.Range(0, Rounds).Select(_ => Time(action)).Order().ElementAt(Rounds / 2);
    }

    static double Time(Action action)
    {
        long start = Stopwatch.GetTimestamp();
        action();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    static string Send(HttpClient http, HttpRequestMessage message)
    {
        using var reply = http.SendAsync(message).Result;
        return reply.Content.ReadAsStringAsync().Result;
    }

    /// <summary>The smallest host that answers a POST.</summary>
    sealed class BareHost : IDisposable
    {
        readonly WebApplication web;
        readonly HttpClient http;

        public BareHost(Func<byte[], string> answer)
        {
            var builder = WebApplication.CreateEmptyBuilder(new());
            builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel => kestrel.Listen(System.Net.IPAddress.Loopback, 0));
            web = builder.Build();
            web.Run(async context =>
            {
                using var body = new MemoryStream();
                await context.Request.Body.CopyToAsync(body);
                await context.Response.WriteAsync(answer(body.ToArray()));
            });
            web.Start();
            // Port 0 lets the system choose, and the address is known only after Start, so the
            // client is made last.
            http = new HttpClient { BaseAddress = new Uri(web.Urls.Single()) };
        }

        public string Post(byte[] body) => Send(http, new HttpRequestMessage(HttpMethod.Post, "") { Content = new ByteArrayContent(body) });

        public void Dispose()
        {
            http.Dispose();
            web.StopAsync().Wait();
            ((IDisposable)web).Dispose();
        }
    }
}
