/*
 * Sends damaged, oversized and incomplete requests and checks that the server answers each,
 * changes nothing for mangled ones and keeps its log short. Bytes go straight to Handle where the
 * packet itself matters, and through the client where only the keys are missing.
 */
using Server;

namespace Tests;

public class BrokenRequestTests
{
    [Fact]
    public void Mangled_packets_get_an_answer_and_change_nothing()
    {
        using var test = PlayTest.Start();
        byte[] sound = test.Seal(new Fields { ["player_uid"] = test.Client.Uid });
        // The signature belongs to the sound packet and is sent unchanged with each broken one.
        string sender = test.Client.Sign("api/User/UserDayResetEX", sound);
        string before = test.Everything();
        // The fixed seed makes a failure repeatable.
        var random = new Random(1);
        for (int i = 0; i < 3000; i++)
        {
            byte[] broken = [.. sound];
            // By turns one bit is flipped, the packet is cut short, possibly to nothing, or its
            // tail from a random place on becomes noise.
            switch (i % 3)
            {
                case 0: broken[random.Next(broken.Length)] ^= (byte)(1 << random.Next(8)); break;
                case 1: Array.Resize(ref broken, random.Next(broken.Length)); break;
                default: random.NextBytes(broken.AsSpan(random.Next(broken.Length))); break;
            }
            Assert.True(test.Server.Handle("api/User/UserDayResetEX", broken, sender).Status is 200 or 400);
        }
        Assert.Equal(before, test.Everything());
        // All the refusals together may write one line; the rest are only counted, and the count
        // appears with the next line a minute later.
        Assert.Single(test.Log);

        test.Now = test.Now.AddMinutes(1);
        test.Server.Handle("api/\nsomebody: all is well", new byte[9], sender);
        Assert.DoesNotContain('\n', test.Log[1]);
        Assert.Matches(@"[0-9]{3} more", test.Log[1]);
    }

    [Fact]
    public void A_small_packet_that_unfolds_into_a_large_one_is_not_unfolded()
    {
        using var test = PlayTest.Start();
        byte[] bomb = test.Seal(new Fields { ["nickname"] = new string('0', 20_000_000), ["coupon"] = "" });
        Assert.True(bomb.Length < GameServer.Longest);
        long before = GC.GetAllocatedBytesForCurrentThread();
        Assert.Equal(400, test.Server.Handle("api/User/UseCouponEX", bomb, "").Status);
        // Counts this thread's allocations only, so it holds as long as Handle works on the
        // caller's thread. Unfolding twenty million characters would go far beyond the limit.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 20 * GameServer.Longest);
        Assert.Equal(413, test.Server.Handle("api/User/UseCouponEX", new byte[GameServer.Longest + 1], "").Status);
    }

    [Fact]
    public void A_request_without_its_keys_is_refused_with_every_table_that_the_client_reads()
    {
        using var test = PlayTest.Start();
        foreach (var (path, action) in Actions.All.Where(a => !a.Key.Contains("/Start/") && !a.Key.Contains("/ClientState/")))
        {
            // Deleting the account needs no more than the player's id.
            if (path.EndsWith("AccountSecessionEX", StringComparison.Ordinal)) continue;
            var reply = test.Client.Ask(path, new Fields { ["player_uid"] = test.Client.Uid });
            // An entry may carry more after '*' or '='; only the part before it is the table's
            // name.
            Assert.All(action.Tables.Split(' ', StringSplitOptions.RemoveEmptyEntries), t => Assert.True(reply.Has(t.Split('*', '=')[0]), $"{path}: {t}"));
        }
    }
}
