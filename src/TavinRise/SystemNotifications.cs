/*
 * Shows reminders on the desktop while the game runs. Schedule starts a routine on the host for
 * each, which waits in real time and then calls the tool of Linux or macOS; on other systems it
 * ends silently. CancelAll stops the routines that Schedule has gathered.
 */
using System.Collections;
using System.ComponentModel;
using System.Diagnostics;
using Engine;
using Game;

namespace TavinRise;

/// <summary>Reminders as the desktop shows them, with the tool that it has for this. Where there is none, nothing comes.</summary>
sealed class SystemNotifications(Host host) : INotificationService
{
    /// <summary>
    /// Title and text come as arguments of the script, so quotes in them can't break it.
    /// </summary>
    const string Apple = "on run texts\ndisplay notification (item 2 of texts) with title (item 1 of texts)\nend run";

    readonly List<Routine> waiting = [];

    /// <summary>
    /// A time that has already passed gives a wait of 0.
    /// </summary>
    public void Schedule(string title, string text, DateTime at) =>
        waiting.Add(host.Routines.Start(Remind(Math.Max(0, Here.Data.SecondsUntil(at)), title, text)));

    public void CancelAll()
    {
        waiting.ForEach(reminder => reminder.Stop());
        waiting.Clear();
    }

    IEnumerator Remind(double seconds, string title, string text)
    {
        yield return Wait.RealSeconds(seconds);
        string[]? command = OperatingSystem.IsLinux() ? ["notify-send", "--app-name=Tavin Rise", "--", title, text]
            : OperatingSystem.IsMacOS() ? ["osascript", "-e", Apple, title, text] : null;
        if (command == null) yield break;
        // Dispose only lets go of the handle; the tool runs on.
        try { Process.Start(command[0], command[1..])?.Dispose(); }
        catch (Win32Exception) { host.Log.Info($"no reminder without {command[0]}: {title}"); }
    }
}
