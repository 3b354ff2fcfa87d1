/*
 * Tests the art tools from three sides: the check that finds faults in figures, the drawing of a
 * picture, and the packing of boxes onto a page. The project's own art must pass the check, while
 * short figures written here must each bring up a certain fault. Drawing is judged by a pixel,
 * packing by geometry.
 */
using System.Xml.Linq;
using SkiaSharp;
using Studio;

namespace Tests;

public class ArtTests
{
    /// <summary>
    /// Loaded once and used as the background for the snippets, which take rigs such as beast and
    /// biped from it.
    /// </summary>
    static readonly ArtLibrary Library = new(Project.Content("art/lib"));

    [Fact]
    public void The_art_has_no_fault() => Assert.Empty(ArtCheck.Faults());

    [Theory]
    [InlineData("<figure id='x' rig='beast' colour='red'/>", "has no colour=")]
    [InlineData("<figure id='x' rig='beast'><skin name='Char_2' moss='#123456'/></figure>", "colour 'moss' is not used")]
    [InlineData("<figure id='x' rig='beast'><f b='tusk' oval='0,0,5' c='ink'/></figure>", "no bone 'tusk'")]
    [InlineData("<figure id='x' rig='beast' role='companion'/>", "no animation 2_Music")]
    [InlineData("<figure id='x' rig='beast'><anim name='Attack' dur='500' event='90:Atack'/></figure>", "never hits")]
    [InlineData("<figure id='x' rig='biped' role='hero'><anim name='Attack_Critical' dur='980' event='500:Attack'/></figure>", "takes 980 ms")]
    public void The_check_names_what_an_artist_overlooked(string figure, string fault)
    {
        string file = Path.GetTempFileName();
        File.WriteAllText(file, figure);
        // Looks for one fault containing the text, since so short a figure may have others too.
        // The detour by a file is needed because Load reads from a path.
        Assert.Contains(ArtCheck.Faults(Library, ArtLibrary.Load(file).Single()), f => f.Contains(fault, StringComparison.Ordinal));
        File.Delete(file);
    }

    /// <summary>
    /// Both shapes fill the same box, blue after red. Were both drawn, blue would cover red and the
    /// first row would fail. Without a usual look the open eyes are shown; eyes='shut' picks the
    /// other shape.
    /// </summary>
    [Theory]
    [InlineData("", "#FF0000")]
    [InlineData("eyes='shut'", "#0000FF")]
    public void A_still_picture_shows_one_look_of_a_face(string usual, string colour)
    {
        var icon = XElement.Parse($"<icon id='x' {usual}><f state='eyes:open,angry' box='0,0,100,100' c='#FF0000'/><f state='eyes:happy,shut' box='0,0,100,100' c='#0000FF'/></icon>");
        using var bitmap = new SKBitmap(100, 100);
        using var canvas = new SKCanvas(bitmap);
        new Drawing(Library, icon, []).Draw(canvas);
        Assert.Equal(SKColor.Parse(colour), bitmap.GetPixel(50, 50));
    }

    [Fact]
    public void Boxes_are_packed_closely_and_never_overlap()
    {
        // The fixed seed gives the same boxes at each run, so a failure can be repeated. The sides
        // are even numbers from 8 to 178.
        var random = new Random(5);
        SKSizeI[] boxes = [.. Enumerable.Range(0, 60).Select(_ => new SKSizeI(2 * random.Next(4, 90), 2 * random.Next(4, 90)))];
        var (places, page) = Packer.Pack(boxes);
        var areas = places.Zip(boxes, (p, b) => SKRectI.Create(p.X, p.Y, b.Width, b.Height)).ToArray();
        Assert.All(areas, a => Assert.True(new SKRectI(0, 0, page.Width, page.Height).Contains(a)));
        // Compares each box with those after it, so none meets itself. Boxes that merely touch
        // share no area and are allowed.
        Assert.DoesNotContain(areas.SelectMany((a, i) => areas[(i + 1)..].Select(b => SKRectI.Intersect(a, b))), both => both.Width > 0 && both.Height > 0);
        // Without this a page far too large would pass: more than 80% of it has to be covered.
        Assert.True(boxes.Sum(b => b.Width * b.Height) > .8 * page.Width * page.Height);
    }
}
