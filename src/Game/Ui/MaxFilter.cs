using SkiaSharp;

namespace Game;

/// <summary>The switch over a list that sells levels: whether what is at its highest level is in the list too. The device remembers it.</summary>
sealed class MaxFilter
{
    static readonly SKColor On = new(255, 213, 79), Off = new(184, 180, 198);

    readonly string key;
    readonly Label label;
    readonly Node tick;

    /// <param name="key">The name under which it is remembered.</param>
    /// <param name="changed">Called when the player has changed it.</param>
    public MaxFilter(string key, Node button, Label label, Node tick, Action changed)
    {
        (this.key, this.label, this.tick) = (key, label, tick);
        button.Clicked = _ =>
        {
            Sound.Click();
            Host.Current.Preferences.Set(key, IsOn(key) ? 0 : 1);
            Show();
            changed();
        };
        Show();
    }

    public static bool IsOn(string key) => Host.Current.Preferences.Int(key, 1) == 1;

    void Show() => (label.Colour, tick.Active) = IsOn(key) ? (On, true) : (Off, false);
}
