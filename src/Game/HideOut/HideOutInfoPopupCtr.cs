/*
 * Shows the progress of the three buildings, the summed effects of all builds and the step of the
 * house. Open asks the server for the buildings' steps first and shows the popup only when they
 * arrive; the rest comes from data already held, through InfoUpdate.
 */
namespace Game;

/// <summary>How far the hide-out and its buildings are, and what all builds together give.</summary>
public sealed class HideOutInfoPopupCtr : ScreenPopup
{
    /// <summary>
    /// The order is that of the lines under BuilderStep/Info.
    /// </summary>
    static readonly int[] Buildings = [531001, 532001, 533001];

    protected override void OnCreated() => OnClick("Close", Close);

    /// <summary>Asks the server how far the buildings are, and opens.</summary>
    /// <param name="button">Can't be tapped meanwhile.</param>
    public void Open(Node button) => Requests.GetBuildStep(steps =>
    {
        // The player may have left the screen while the request was under way.
        if (!Node.Parent!.IsShown) return;
        Show();
        foreach ((int i, int building) in Buildings.Index())
        {
            // A building without a row in the answer is shown at step 1.
            int step = steps.Find(row => row.build_id == building)?.step_id ?? 1;
            string text = Message.GetMessage($"build_id_{building}", [$"{step}"]);
            // The last word moves to a second line: "Old House 3" becomes "Old House" above "3".
            // Text without a blank stays whole.
            int blank = text.LastIndexOf(' ');
            Child("ScrollView/BuilderStep/Info").Children[i].Get<Label>().Text = blank < 0 ? text : $"{text[..blank]}\n{text[(blank + 1)..]}";
        }
        InfoUpdate();
    }).Frees(button);

    void InfoUpdate()
    {
        foreach ((int i, r_build_effect row) in Data.r_build_effect_list.Index())
        {
            // Effects that no build has given yet are listed with 0.
            int sum = Data.p_build_effect_value_list.Find(effect => effect.effect_id == row.effect_id)?.effect_value ?? 0;
            Node line = Child("ScrollView/GetEffect/Info").Children[i];
            (line.Child<Label>("LabelTitle").Text, line.Child<Label>("Label").Text) = BuildPieces.Effect(row.effect_id, sum);
        }

        (int step, int? next) = BuildPieces.HideOutStep;
        int built = BuildPieces.Built;
        Child<Label>("MyRoom/Title/Label").Text = Message.GetMessage("HIDEOUT_STEP", [$"{step}"]);
        Child<Label>("ScrollView/CurStep/LabelStep").Text = Message.GetMessage("STEP", [$"{step}"]);
        Child<Label>("ScrollView/CurStep/LabelCount").Text = next == null ? "MAX" : $"{built}/{next}";
        // The cast keeps the fraction: 3 built of 4 fills 0.75 of the bar, where whole numbers
        // would give 0. Without a next step the bar is full.
        Child<Bar>("ScrollView/CurStep/Bar").Value = next == null ? 1 : (float)built / next.Value;
        Child<Sprite>("MyRoom").ShowRoom(step);
    }
}
