namespace Game;

/// <summary>The three buttons over a list that choose how many levels its rows sell at once.</summary>
sealed class LevelSteps
{
    static readonly (string Name, int Levels)[] Steps = [("LevelUpOne", 1), ("LevelUpTen", 10), ("LevelUpHundred", 100)];

    readonly Node top;

    /// <param name="top">Holds the buttons.</param>
    /// <param name="chosen">Gets the number of levels.</param>
    public LevelSteps(Node top, Action<int> chosen)
    {
        this.top = top;
        foreach ((string name, int levels) in Steps)
            top.Child(name).Clicked = _ =>
            {
                Sound.Click();
                Show(name);
                chosen(levels);
            };
        Show(Steps[0].Name);
    }

    void Show(string chosen)
    {
        foreach ((string name, _) in Steps) Pages.Look.Show(top.Child(name), name == chosen, "btn_division_on2");
    }
}
