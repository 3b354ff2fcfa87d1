/*
 * Checks that requests and replies survive sealing and opening, and that damaged ones are refused
 * in one known way. Envelope and OpenEnvelope are the two ends of a request, Reply and OpenReply
 * those of an answer, and both ends must hold the same keys. Whatever cannot be read has to end in
 * InvalidDataException, since another exception would fail these tests.
 */
using System.Text;

namespace Tests;

public sealed class PacketTests
{
    /// <summary>
    /// One set of keys serves all tests of the class, while each test gets its own packet, whose
    /// keys have gone through JSON and back. Opening with a packet made from Keys itself thus also
    /// proves that the JSON loses nothing.
    /// </summary>
    static readonly PacketKeys Keys = PacketKeys.Create();
    static readonly DateTime Midnight = new(2024, 1, 5);
    readonly Packet packet = new(PacketKeys.Parse(Keys.ToJson()));

    /// <summary>
    /// The two times are the first and last millisecond of a day, hours 0 and 23.
    /// </summary>
    [Theory]
    [InlineData("2024-01-05T00:00:00.000")]
    [InlineData("2024-01-05T23:59:59.999")]
    public void A_request_and_its_reply_arrive_whole_and_in_order(string time)
    {
        var sendTime = DateTime.Parse(time, null);
        string longText = string.Concat(Enumerable.Range(0, 3000).Select(i => (char)('가' + i)));
        byte[] body = packet.Envelope(new Fields { ["b"] = 1, ["a"] = longText, ["list"] = new[] { new Fields { ["x"] = 2L } } }, sendTime);

        var (keys, read) = new Packet(Keys).OpenEnvelope(body, 20_000);
        Assert.Equal((sendTime, 1, longText, 2), (read, keys.Int("b"), keys.Text("a"), keys.Rows("list").Single().Int("x")));

        // Reply writes a single value as a list of one, and Int("rt_type") reads it back from that
        // list.
        string reply = packet.Reply(new Fields { ["rt_type"] = new[] { 1 }, ["t"] = new[] { new Fields { ["q"] = "a\"b" } } }, sendTime);
        var tables = packet.OpenReply(reply, sendTime);
        Assert.Equal((1, "a\"b"), (tables.Int("rt_type"), tables.Rows("t").Single().Text("q")));
        Assert.Equal("{\"rt_type\":[1],\"t\":[{\"q\":\"a\\\"b\"}]}", packet.Open(reply.Trim('"'), sendTime));
        Assert.Equal("{}", packet.Open(packet.Seal(Json.Text(new Fields()))));
    }

    [Fact]
    public void What_was_cut_flipped_or_invented_is_refused()
    {
        byte[] body = packet.Envelope(new Fields { ["player_uid"] = 7, ["text"] = new string('x', 500) }, Midnight);
        var random = new Random(1);
        // Every third body is cut at a random length, and i % 4 random bytes are overwritten. Some
        // stay whole, such as i = 4, so opening may succeed; the fixed seed makes a failure
        // repeatable.
        for (int i = 0; i < 3000; i++)
        {
            byte[] bad = body[..(i % 3 == 0 ? random.Next(body.Length) : body.Length)];
            for (int n = i % 4; n > 0 && bad.Length > 0; n--) bad[random.Next(bad.Length)] = (byte)random.Next(256);
            try { packet.OpenEnvelope(bad, 10_000); }
            catch (InvalidDataException) { }
        }
        // Refused in turn are a bare object with a number as its ts, escapes with half a surrogate
        // pair, text that is no reply, and a good body opened with other keys.
        Assert.Throws<InvalidDataException>(() => packet.OpenEnvelope("{\"ts\":1}"u8.ToArray(), 10_000));
        Assert.Throws<InvalidDataException>(() => packet.OpenEnvelope("{\"\\ud800x\":1,\"ts\":\"\\ud800\"}"u8.ToArray(), 10_000));
        Assert.Throws<InvalidDataException>(() => packet.OpenReply("<html>", Midnight));
        Assert.Throws<InvalidDataException>(() => new Packet(PacketKeys.Create()).OpenEnvelope(body, 10_000));
    }

    [Fact]
    public void A_text_that_swells_is_stopped()
    {
        byte[] bomb = packet.Envelope(new Fields { ["text"] = new string('x', 50_000_000) }, Midnight);
        // The count covers this thread only. Staying under 10 MB for a text of 50 million
        // characters means that unpacking stops near the limit, not after the whole text is there.
        long before = GC.GetAllocatedBytesForCurrentThread();
        Assert.Throws<InvalidDataException>(() => packet.OpenEnvelope(bomb, 1_000_000));
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 10_000_000);
        string reply = packet.Reply(new Fields { ["text"] = new string('x', 50_000_000) }, Midnight);
        Assert.Throws<InvalidDataException>(() => packet.OpenReply(reply, Midnight));
    }

    [Fact]
    public void Damaged_keys_are_noticed()
    {
        string json = Keys.ToJson();
        Assert.Throws<InvalidDataException>(() => PacketKeys.Parse(json.Replace(Keys.saltByHour[5], "x")));
        // Swapping one character for a non-ASCII one keeps the length, so a check of length alone
        // would not notice it.
        Assert.Throws<InvalidDataException>(() => PacketKeys.Parse(json.Replace(Keys.salt, "é" + Keys.salt[1..])));
        Assert.Equal(json, Encoding.UTF8.GetString(Encoding.ASCII.GetBytes(json)));
    }
}
