/*
 * Builds a crowded screen from fixed numbers and then drives it step by step. The constructor
 * hangs ground, pictures, texts, figures and coins under one root, which it hands to the stage
 * last, when the tree is complete. Positions follow from the index alone, so the layout is the
 * same in each run. Step changes some of the labels kept from the constructor and then advances
 * the host.
 */
using System.Numerics;
using Engine;
using SkiaSharp;

namespace Bench;

/// <summary>A screen as full as the game's fullest: 300 pictures, 120 texts, 5 figures and 100 particles.</summary>
public sealed class BusyScene
{
    /// <summary>
    /// The ground counts as a picture, so the loop adds 299 sprites. Changing must divide Texts
    /// evenly for the changing labels to spread over the whole list.
    /// </summary>
    public const int Pictures = 300, Texts = 120, Changing = 20, Particles = 100;
    public static readonly string[] Figures = ["1000012", "111001", "111002", "191001", "191002"];
    public static readonly string[] Images = ["ui_card", "ok_btn2", "btn_up_on", "ui_round", "ui_pill", "item_box", "item_box4", "ui_square"];

    readonly Host host;
    readonly List<Label> labels = [];

    /// <summary>Shows the scene with the pictures of one bundle.</summary>
    public BusyScene(Host host, string bundle, Styles styles)
    {
        this.host = host;
        host.Provide(styles);
        Bundle art = host.Service<Bundles>().Open(bundle);
        // Asks for the figures' textures on other threads while this one goes on building nodes.
        foreach (string figure in Figures) Task.Run(() => art.Texture(figure)?.Image);
        var root = new Node("Busy") { Size = host.Screen.Size };
        Add(root, "Ground", 0, 0, 1080, 1920).Add<Plain>().Colour = SKColor.Parse("#F2DFBE");
        for (int i = 1; i < Pictures; i++)
        {
            // For 1 to 299 this gives 19 wide cards, 80 middle ones and 200 small ones.
            Vector2 size = (i % 15) switch { 0 => new(500, 112), < 5 => new(222, 92), _ => new(72, 72) };
            var sprite = Add(root, "Picture" + i, Column(i, 12), Row(i, 12, 25), size.X, size.Y).Add<Sprite>();
            sprite.Image = Images[size.X > 400 ? 0 : i % Images.Length];
        }
        for (int i = 0; i < Texts; i++)
        {
            var label = Add(root, "Text" + i, Column(i, 6), Row(i, 6, 20), 220, 50).Add<Label>();
            (label.Style, label.Text) = (i % 3 == 0 ? "Button" : i % 3 == 1 ? "HudValue" : "Name", "레벨 업 +" + i);
            labels.Add(label);
        }
        for (int i = 0; i < Figures.Length; i++)
        {
            var figure = Add(root, Figures[i], -400 + 200 * i, 300, 0, 0).Add<FigureView>();
            figure.Data = art.Skeleton(Figures[i]);
            figure.Play(i % 2 == 0 ? "Run" : "Attack", loop: true);
        }
        var coins = Add(root, "Coins", 0, 500, 0, 0).Add<Effect>();
        (coins.Image, coins.Burst, coins.Rate, coins.Duration, coins.Life) = ("ui_round", Particles, Particles, 0, new(1));
        (coins.Sizes, coins.Speed, coins.Force, coins.Spin) = (new(0.3f, 0.6f), new(200, 700), new(0, -900), new(-200, 200));
        host.Stage.Show(root, "Busy");
    }

    /// <summary>
    /// Centre of a column, with zero in the middle of a 1080 wide screen: of 12 columns the first
    /// lies at 45 - 540 = -495, the last at 495.
    /// </summary>
    static float Column(int i, int columns) => (i % columns + 0.5f) * 1080 / columns - 540;
    /// <summary>
    /// The division i / columns is a whole one, so a row shares one height. Of 25 rows the first
    /// lies at 960 - 38.4 = 921.6, the last at -921.6.
    /// </summary>
    static float Row(int i, int columns, int rows) => 960 - (i / columns + 0.5f) * 1920 / rows;

    static Node Add(Node under, string name, float x, float y, float width, float height) =>
        new(name, under) { Position = new(x, y), Size = new(width, height) };

    /// <summary>One step, in which twenty texts change.</summary>
    public void Step()
    {
        // Takes labels 0, 6, 12 up to 114, which all have the style "Button". The number of steps
        // is part of the text: at step 2 label 6 reads "+75".
        for (int i = 0; i < Changing; i++) labels[i * (Texts / Changing)].SetText($"+{host.Clock.Steps * 37 + i}");
        host.Step();
    }
}
