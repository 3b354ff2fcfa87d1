namespace Game;

/// <summary>The quiet word that progress can't be saved, for as long as that is so.</summary>
public sealed class UnsavedCtr : Component
{
    const double Fading = 0.4;

    Node paper = null!;
    bool isShown;

    protected override void OnCreated() => paper = Child("Paper");

    protected override void OnStep()
    {
        if (Data.IsUnsaved == isShown) return;
        isShown = !isShown;
        paper.Active = true;
        paper.FadeTo(isShown ? 1 : 0, Fading).RealTime().OnDone(() => paper.Active = isShown);
    }
}
