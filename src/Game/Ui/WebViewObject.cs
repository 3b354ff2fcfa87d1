using System.Globalization;

namespace Game;

/// <summary>Shows the pages that come with the game. Every other address opens in the system's browser.</summary>
public sealed class WebViewObject : Component
{
    const string HelpPages = "help.localhost";

    /// <summary>Leaves so much of the screen free around the page.</summary>
    public void SetMargins(int left, int top, int right, int bottom)
    {
        Node page = Child("Page");
        page.Size = Host.Screen.Size - new System.Numerics.Vector2(left + right, top + bottom);
        page.Position = new System.Numerics.Vector2(left - right, bottom - top) / 2;
    }

    public void LoadURL(string url)
    {
        if (!Uri.TryCreate(url, UriKind.Absolute, out Uri? address) || address.Host != HelpPages || !int.TryParse(address.AbsolutePath[1..], NumberStyles.None, CultureInfo.InvariantCulture, out int id))
        {
            Browser.Open(url);
            return;
        }
        PackagedPage page = PackagedPage.Read($"help/{id}");
        Child<Label>("Page/Ribbon/Title").Text = page.Title;
        Child<Label>("Page/ScrollView/Table/Text").Text = page.Text;
        Child<Table>("Page/ScrollView/Table").LayOut();
        Child<Scroll>("Page/ScrollView").Reset();
    }
}
