using System.ComponentModel;
using System.Diagnostics;

namespace Game;

/// <summary>Pages in the system's browser.</summary>
public static class Browser
{
    /// <summary>Opens a page. Anything but a full http or https address is left alone: it comes from outside.</summary>
    public static void Open(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out Uri? page) || page.Scheme is not ("http" or "https"))
        {
            Engine.Host.Current.Log.Info($"not a web address: {address}");
            return;
        }
        try { Process.Start(new ProcessStartInfo(page.AbsoluteUri) { UseShellExecute = true })?.Dispose(); }
        catch (Exception e) when (e is Win32Exception or InvalidOperationException) { Engine.Host.Current.Log.Error("the browser", e); }
    }
}
