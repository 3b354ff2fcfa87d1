namespace Game;

/// <summary>Chooses how many, with buttons for one more, one less, the least and the most.</summary>
sealed class CountStepper
{
    readonly Node node;
    int min, max;

    /// <param name="node">Holds the buttons and the number.</param>
    /// <param name="changed">Called with every new choice.</param>
    public CountStepper(Node node, Action changed)
    {
        this.node = node;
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

    /// <summary>Chooses so many, as far as there are.</summary>
    public void Set(int count)
    {
        Count = Math.Min(Math.Max(count, min), max);
        node.Child<Label>("Amount/Label").Text = $"{Count}";
    }
}
