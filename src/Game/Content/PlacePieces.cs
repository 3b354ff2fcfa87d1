using SkiaSharp;

namespace Game;

/// <summary>What the screens of golems and expedition show alike.</summary>
static class PlacePieces
{
    const float Size = 0.4f;

    static readonly SKColor Off = new(52, 52, 52);

    /// <summary>Shows a button that takes tickets, also when there are too few.</summary>
    /// <param name="lack">The colour of a number of tickets that the player hasn't got.</param>
    public static void ShowTickets(this Node button, bool able, string on, SKColor ink, string off, SKColor lack)
    {
        button.Get<Sprite>().Image = able ? on : off;
        button.Child<Label>("Label").Colour = able ? ink : Off;
        button.Child<Label>("LabelAmount").Colour = able ? ink : lack;
    }

    /// <summary>Shows who waits there.</summary>
    public static void ShowFoe(this FigureView figure, int id)
    {
        figure.Show(LoadAssetBundle.GetSkeletonData("Unit", $"{id}") ?? StandIn.New(), "Char_1", Size);
        figure.Play("Idle", loop: true);
    }

    /// <summary>Shows a quarry with those who live there, and the hero if he has a place in the picture.</summary>
    public static void ShowQuarry(this Node view, r_dungeon quarry)
    {
        view.Child<Sprite>("Land").Image = $"{quarry.continent_id}";
        view.Child<FigureView>("Golem").ShowFoe(quarry.foe1);
        view.Child<FigureView>("Crystal").ShowFoe(quarry.foeboss1);
        if (view.Find<FigureView>("Hero") is not { } hero) return;
        hero.Show(CostumeLook.Own(), "default", Size);
        hero.Play("Idle", loop: true);
    }

    /// <summary>Shows the golems' three gifts; one of which there is nothing is left out, unless it is the first or second.</summary>
    public static void ShowGifts(this Table table, IReadOnlyList<string> amounts)
    {
        for (int i = 0; i < amounts.Count; i++)
        {
            Node gift = table.Node.Child($"Reward{i + 1}");
            gift.Child<Label>("LabelBG/Label").Text = amounts[i];
            gift.Active = i < 2 || amounts[i] != "x0";
        }
        table.LayOut();
    }

    /// <summary>Shows the three bosses of a step.</summary>
    public static void ShowBosses(this Node bosses, r_expedition step)
    {
        int[] figures = [step.foe1, step.foe2, step.foe3];
        for (int i = 0; i < figures.Length; i++) bosses.Children[i].Child<FigureView>("Boss").ShowFoe(figures[i]);
    }

    /// <summary>Marks who of them is beaten, who fights and who still waits.</summary>
    public static void MarkBosses(this Node bosses, int beaten)
    {
        for (int i = 0; i < FightPay.Bosses; i++)
        {
            Node marks = bosses.Children[i].Child("Panel");
            marks.Child("Kill").Mark(i < beaten);
            marks.Child("Battle").Active = i == beaten;
            marks.Child("Wating").Active = i > beaten;
        }
    }
}
