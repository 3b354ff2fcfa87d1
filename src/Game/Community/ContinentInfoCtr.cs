using Engine;
using Model;
using SkiaSharp;

namespace Game;

/// <summary>The button of a land, above its chapters.</summary>
public sealed class ContinentInfoCtr : Component
{
    static readonly SKColor COLOR_ON = SKColors.White, COLOR_OFF = new(222, 224, 221), COLOR_LINE_ON = new(218, 64, 10), COLOR_LINE_OFF = new(38, 41, 60);

    r_continent land = null!;

    public void init(r_continent continent, Action<int> actionClick)
    {
        land = continent;
        Child<Label>("Label").Text = Message.GetMessage(land.continent_name_tk);
        Node.Clicked = _ => actionClick(land.continent_id);
    }

    /// <param name="id">The land whose chapters are shown.</param>
    public void SetBtnState(int id)
    {
        if (id == land.continent_id) Node.Look("btn_division_on2", COLOR_ON, COLOR_LINE_ON);
        else Node.Look("btn_division_off2", COLOR_OFF, COLOR_LINE_OFF);
    }
}
