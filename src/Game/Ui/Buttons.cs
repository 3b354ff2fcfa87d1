using Engine;
using SkiaSharp;

namespace Game;

/// <summary>What many buttons do, and how one looks that can't be used.</summary>
public static class Buttons
{
    const string Sign = "Locked";

    static readonly SKColor Dim = new(120, 112, 140);

    const float Edge = 12;

    /// <summary>Makes a button open a screen of the frame. Without that screen it is locked.</summary>
    /// <param name="clicks">The button is heard; some screens make a sound themselves.</param>
    public static void Opens(this Node button, string screen, bool clicks = true)
    {
        UIManager ui = Scene.uiManager!;
        button.Clicked = _ =>
        {
            if (clicks) Sound.Click();
            ui.OpenScreen(screen);
        };
        // Between the finger's coming and going there is time for the screen's pictures.
        button.Pressed = (_, down) =>
        {
            if (down && ui.Find<IScreen>(screen) is Component soon) Sprite.DecodeAhead(soon.Node);
        };
        button.SetLocked(ui.Find<IScreen>(screen) == null);
    }

    /// <summary>Gives a button its picture, and its label "Label" the colours that go with it.</summary>
    public static void Look(this Node button, string image, SKColor text, SKColor outline)
    {
        button.Get<Sprite>().Image = image;
        button.Child<Label>("Label").Ink(text, outline);
    }

    /// <summary>The same for a button with a price.</summary>
    public static void Look(this Node button, string image, bool able, SKColor text, SKColor price)
    {
        button.Look(image, text, SKColors.White);
        button.Child<Sprite>("PriceBG").Image = able ? "panel_btn_strength_on" : "panel_btn_strength_off";
        button.Child<Label>("PriceBG/Label").Colour = price;
    }

    /// <summary>Lets a button be touched, and look like it.</summary>
    public static void SetReady(this Node button, bool ready, string image = "btn_up_on")
    {
        button.Touchable = ready;
        button.Get<Sprite>().Image = ready ? image : "btn_up_off";
    }

    public static void Ink(this Label label, SKColor text, SKColor outline) => (label.Colour, label.Outline) = (text, outline);

    /// <summary>Locks a button, or leaves it as it is. A locked one is dim, carries a lock and takes no touch.</summary>
    /// <param name="beside">The lock stands before the button's name instead of on its picture.</param>
    public static void SetLocked(this Node button, bool locked, bool beside = false)
    {
        if (!locked || button.Find(Sign) != null) return;
        button.Touchable = false;
        foreach (Sprite picture in button.All<Sprite>())
        {
            picture.Colour = Dim;
            if (picture.Image == "ui_dot") picture.Node.Alpha = 0;
        }
        foreach (Label text in button.All<Label>()) text.Node.Alpha = 0.75f;
        Node sign = Host.Current.Service<Layouts>().Make("PF_Lock", button);
        sign.Name = Sign;
        if (beside) sign.Position = new(button.Corner.X + sign.Width / 2 + Edge, Edge / 2);
    }
}
