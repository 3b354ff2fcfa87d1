namespace Tests;

static class Ending
{
    /// <summary>Ends a test's game. An error that the game has logged fails the test; a test that provokes one says <c>host.Log.ForgetErrors()</c>.</summary>
    public static void End(this Host host)
    {
        host.Dispose();
        // As a warning, which fails the test too, it hides no exception that is on its way.
        if (host.Log.FirstError is { } error) TestContext.Current.AddWarning($"{host.Log.Errors} errors were logged, the first: {error}");
    }
}
