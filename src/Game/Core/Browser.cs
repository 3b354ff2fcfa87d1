namespace Game;

/// <summary>Pages in the system's browser.</summary>
public static class Browser
{
    /// <summary>Opens a page. Anything but a full http or https address is left alone: it comes from outside.</summary>
    public static void Open(string address)
    {
        Host host = Host.Current;
        if (Uri.TryCreate(address, UriKind.Absolute, out Uri? page) && page.Scheme is ("http" or "https")) host.OpenPage(page);
        else host.Log.Info($"not a web address: {address}");
    }
}
