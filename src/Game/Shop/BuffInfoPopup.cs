/*
 * Shows the end and the effects of the current hot time. OpenPopup reads the event from Data, and
 * Effects yields one line for each raise that is set, which are then joined into a single label.
 */
using System.Globalization;

namespace Game;

/// <summary>Tells until when the hot time lasts and what it raises.</summary>
public sealed class BuffInfoPopup : ScreenPopup, IScreen
{
    protected override void OnCreated() => OnClick("CloseButton", Close);

    void IScreen.Open() => OpenPopup();

    public void OpenPopup()
    {
        // Without a hot time the popup stays closed, so the texts below can rely on one.
        if (Data.HotTime is not { } time) return;
        Show();
        Child<Label>("Popup/EndTime").Text = time.Close_Time.ToString("yy-MM-dd HH:mm", CultureInfo.InvariantCulture) + Message.GetMessage("BUFF_END_TIME");
        Child<Label>("Popup/Effect").Text = string.Join('\n', Effects(time));
    }

    static IEnumerable<string> Effects(r_hot_time time)
    {
        // Values are factors, not percentages: 0 leaves the line out, while 1.2 reads as 20%.
        if (time.Increase_Value1 > 0) yield return $"{Message.GetMessage("BUFF_EFFECT_GOLD")} {Percent(time.Increase_Value1)}%";
        if (time.Increase_Value2 > 0) yield return $"{Message.GetMessage("BUFF_EFFECT_ELIXIR")} {Percent(time.Increase_Value2)}%";
    }

    /// <summary>What a factor adds: 1.5 is 50.</summary>
    public static string Percent(float factor) => (factor * 100 - 100).ToString("G7", CultureInfo.InvariantCulture);
}
