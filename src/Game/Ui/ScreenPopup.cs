namespace Game;

/// <summary>A screen, or a popup of one. While it is shown, the back key closes it.</summary>
public abstract class ScreenPopup : Component
{
    protected void Show()
    {
        Node.Active = true;
        Scene.PushBack(Close);
    }

    // Also when its screen closes under it.
    protected override void OnHidden()
    {
        Scene.BackButtonList.Remove(Close);
        Node.Active = false;
    }

    /// <param name="clicked">None when the back key does it.</param>
    protected virtual void Close(Node? clicked)
    {
        Sound.Click();
        Node.Active = false;
    }
}
