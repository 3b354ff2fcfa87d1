using SkiaSharp;

namespace Game;

/// <summary>What many buttons do, and how they look.</summary>
public static class Buttons
{
    /// <summary>Makes a button open a screen of the frame.</summary>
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
}
