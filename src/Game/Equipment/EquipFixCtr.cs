/*
 * Keeps one row for each remodeling in the data, built once on creation. Each showing takes the
 * chosen piece from the EquipCtr on the parent node, and the rows of other pieces switch
 * themselves off.
 */
namespace Game;

/// <summary>What the chosen piece can be remodeled into.</summary>
public sealed class EquipFixCtr : Component
{
    readonly List<EquipFixInfoCtr> equipFixInfoCtr = [];

    protected override void OnCreated()
    {
        var table = Child<Table>("ScrollView/Table");
        foreach (r_equip_remodeling remodeling in Data.r_equip_remodeling_list)
        {
            var row = table.Row(equipFixInfoCtr.Count).Get<EquipFixInfoCtr>();
            row.init(remodeling);
            equipFixInfoCtr.Add(row);
        }
    }

    protected override void OnShown() => Open();

    /// <summary>Shows the piece that is chosen now.</summary>
    public void Open()
    {
        r_equip piece = Node.Parent!.Get<EquipCtr>().Chosen;
        foreach (EquipFixInfoCtr row in equipFixInfoCtr) row.Open(piece);
        // Comes after the loop, which settles which rows are active.
        Child<Table>("ScrollView/Table").LayOut();
        Child<Scroll>("ScrollView").Reset();
    }
}
