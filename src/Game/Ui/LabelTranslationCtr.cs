namespace Game;

/// <summary>Shows the text of a keyword on a label, again in the new language when that changes.</summary>
public sealed class LabelTranslationCtr : Component
{
    /// <summary>None is the label of the same node.</summary>
    public Label? translationLabel;

    public string keyword = "";
    public IReadOnlyList<string?>? valueList;

    protected override void OnCreated()
    {
        if (translationLabel == null) Show();
        Events.AddListener(EVENT_TYPE.LANGUAGE_CHANGE, OnEvent);
    }

    /// <summary>Shows another text. An empty keyword changes nothing.</summary>
    public void SetTranslation(string? _keyword, IReadOnlyList<string?>? _valueList = null)
    {
        if (string.IsNullOrEmpty(_keyword)) return;
        (keyword, valueList) = (_keyword, _valueList);
        Show();
    }

    void OnEvent(EVENT_TYPE type, Component? sender, object?[] values) => Show();

    void Show()
    {
        translationLabel ??= Node.Get<Label>();
        if (keyword != "") translationLabel.Text = Message.GetMessage(keyword, valueList);
    }
}
