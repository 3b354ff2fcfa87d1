/*
 * Redeems coupons through the client and checks both the answer code and the number of letters in
 * the mail, since a coupon pays by letter.
 */
namespace Tests;

public class CouponTests
{
    const string Coupon = "LANTERN";

    /// <summary>
    /// Case and a trailing space do not matter. An unknown or empty name gives -1, a day too late
    /// -2 and a day too early -5.
    /// </summary>
    [Theory]
    [InlineData("lantern ", "2026-05-15", 1)]
    [InlineData("LAMP", "2026-05-15", -1)]
    [InlineData("", "2026-05-15", -1)]
    [InlineData(Coupon, "2100-01-01", -2)]
    [InlineData(Coupon, "2025-12-31", -5)]
    public void A_coupon_is_good_in_its_time(string name, string day, int code)
    {
        using var test = PlayTest.Start(at: DateTime.Parse(day));
        int letters = test.Data.Rows("p_mail").Count;
        Assert.Equal(code, Use(test, name));
        Assert.Equal(code == 1 ? letters + 1 : letters, test.Data.Rows("p_mail").Count);
    }

    /// <summary>Eight hands press the button at the same moment.</summary>
    [Fact]
    public void A_coupon_pays_once()
    {
        using var test = PlayTest.Start();
        int letters = test.Data.Rows("p_mail").Count;
        int[] codes = [.. Enumerable.Range(0, 8).AsParallel().WithDegreeOfParallelism(8).Select(_ => Use(test, Coupon))];
        // Sorted, because any of the eight may win: one gets 1, the others -3, and only one letter
        // is added.
        Assert.Equal([-3, -3, -3, -3, -3, -3, -3, 1], codes.Order());
        Assert.Equal(letters + 1, test.Data.Rows("p_mail").Count);
    }

    static int Use(PlayTest test, string name) =>
        test.Client.Ask("api/User/UseCouponEX", new Fields { ["nickname"] = test.Client.Nickname, ["coupon"] = name }).Int("rt_type");
}
