using System.Collections;

namespace Game;

/// <summary>The foot of a fight that a ticket has opened, in place of the bottom bar. At its end it reports the result and shows it.</summary>
public abstract class OtherFightCtr : Component
{
    /// <summary>Seconds in which the last blow is still seen, and after which the player needn't wait for the server any more.</summary>
    const double Breath = 0.8, Patience = 2;

    /// <summary>The last blow is seen, and nobody waits long for a server that is away: it gets the result later.</summary>
    public static IEnumerator LastBlow(Func<bool> isAnswered)
    {
        double begin = Host.Clock.Real;
        while (Host.Clock.Real < begin + (isAnswered() ? Breath : Patience)) yield return null;
    }

    protected void Begin()
    {
        UIManager ui = Scene.uiManager!;
        ui.OnOffChatBtn(false);
        ui.AllClose();
        Node.Active = true;
        ui.BGPanel.Active = false;
    }

    protected void End()
    {
        Scene.uiManager!.OnOffChatBtn(true);
        Node.Active = false;
        Scene.uiManager.BGPanel.Active = true;
    }

    /// <summary>Sends the result and opens its popup, which says so if the server hasn't taken it.</summary>
    /// <param name="send">Sends it, and calls back with the server's code.</param>
    /// <param name="note">What the popup says otherwise.</param>
    protected void Report(Action<Action<int>> send, FightResultCtr popup, string note)
    {
        int? code = null;
        send(answer =>
        {
            code = answer;
            if (!popup.IsDestroyed && popup.Node.IsShown) Say();
        });
        Run(Show());

        IEnumerator Show()
        {
            yield return LastBlow(() => code != null);
            popup.Open();
            Say();
        }

        void Say()
        {
            popup.Child<Label>("Note").Text = code == 1 ? note : Message.GetMessage(code == null ? "FIGHT_RESULT_KEPT" : "FIGHT_RESULT_REFUSED");
            popup.Child(popup.Gifts).Active = code is 1 or null;
        }
    }
}

/// <summary>The popup at the end of such a fight. Closing it leads back to the stage.</summary>
public abstract class FightResultCtr : ScreenPopup
{
    /// <summary>What tells everybody that the fight is over.</summary>
    protected abstract EVENT_TYPE Over { get; }

    /// <summary>Where it shows what was won.</summary>
    public abstract string Gifts { get; }

    protected override void OnCreated() => OnClick("ButtonConfirm", Close);

    public void Open()
    {
        Show();
        Fill();
    }

    protected abstract void Fill();

    protected override void Close(Node? clicked)
    {
        Node.Active = false;
        Events.PostNotification(Over, this);
    }
}
