namespace Game;

/// <summary>Rewarded advertisements, and the loading indicator that all screens share.</summary>
public sealed partial class AdsManager : Manager<AdsManager>
{
    public bool IsLoading { get; private set; }

    /// <summary>Shows the loading indicator.</summary>
    public void LoadEffect() => IsLoading = true;

    public void EndLoadingEffect() => IsLoading = false;
}
