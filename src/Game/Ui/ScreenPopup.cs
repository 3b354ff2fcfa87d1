namespace Game;

/// <summary>A screen, or a popup of one. While it is shown, the back key closes it.</summary>
public abstract class ScreenPopup : Component
{
    /// <summary>Opens it, unless the player has closed the screen that it belongs to.</summary>
    protected void Show()
    {
        Node.Active = true;
        if (Node.IsShown) Scene.PushBack(Close);
        else Node.Active = false;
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
