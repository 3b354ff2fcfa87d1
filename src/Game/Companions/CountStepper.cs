namespace Game;

/// <summary>Chooses how many, with buttons for one more, one less, the least and the most.</summary>
sealed class CountStepper
{
    readonly Node node;
    readonly Action changed;
    int min, max;

    /// <param name="node">Holds the buttons and the number.</param>
    /// <param name="changed">Called with every new choice.</param>
    public CountStepper(Node node, Action changed)
    {
        (this.node, this.changed) = (node, changed);
        foreach (string step in (ReadOnlySpan<string>)["Minus", "MinusMax", "Plus", "PlusMax"])
            node.Child(step).Clicked = button =>
            {
                Sound.Click();
                Set(button!.Name switch { "Minus" => Count - 1, "MinusMax" => min, "Plus" => Count + 1, _ => max });
                changed();
            };
        node.Child("Minus").Add<Repeating>();
        node.Child("Plus").Add<Repeating>();
    }

    public int Count { get; private set; }

    /// <summary>Begins with the most that there is.</summary>
    public void Begin(int most)
    {
        (min, max) = (Math.Min(1, most), most);
        Set(most);
    }

    /// <summary>Goes on with as many as something was just done with, not with all that are left. A double click was for those alone.</summary>
    public void Repeat(int count)
    {
        Set(count);
        changed();
        Host.Current.Input.Meant = node;
    }

    void Set(int count)
    {
        Count = Math.Min(Math.Max(count, min), max);
        node.Child<Label>("Amount/Label").Text = $"{Count}";
    }
}
