/*
 * Stores a figure in a bundle, first its skeleton and then for every skin a packed page of its
 * pieces with a text that leads from the places on the page back to the drawing.
 */
using System.Text;
using Engine;

namespace Studio;

/// <summary>Makes a figure's assets: skeleton, and for each skin a page with the text that says what lies where.</summary>
static class FigureMaker
{
    public static void Add(BundleWriter bundle, string id, Jointed figure, Picture kind)
    {
        AddSkeleton(bundle, id, figure);
        for (int skin = 0; skin < figure.Skins.Length; skin++)
        {
            string page = SkeletonData.PageName(id, skin);
            var pictures = Array.ConvertAll(figure.Skins[skin], p => p.Picture);
            var areas = Array.ConvertAll(pictures, PageMaker.Covered);
            var places = PageMaker.Add(bundle, page, [.. pictures.Select((p, i) => new PageMaker.Shot(areas[i], c => c.DrawPicture(p)))], kind);
            var text = new StringBuilder();
            // One line for each piece, in the skin's order: left, top, width and height on the
            // page, then left and top in the drawing, as in "0 0 40 30 -20 -90".
            for (int i = 0; i < places.Length; i++)
                text.Append(FormattableString.Invariant($"{places[i].Left} {places[i].Top} {places[i].Width} {places[i].Height} {areas[i].Left} {areas[i].Top}\n"));
            bundle.Add(SkeletonData.AtlasName(page), text.ToString());
        }
    }

    public static void AddSkeleton(BundleWriter bundle, string id, Jointed figure) =>
        bundle.Add(AssetKind.Text, SkeletonFile.Asset(id), SkeletonFile.Write(figure.Skeleton));
}
