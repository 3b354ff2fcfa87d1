/*
 * Works the chat window from a test: Open connects and waits, Say writes and sends, Shows waits
 * for the expected rows, Click goes through a chain of buttons. All reach the game through Scene
 * and ChatManager of the calling thread, so a second game's window has to be used on that game's
 * own thread. The value 0 that three of them return lets them be passed to GameThread.Do, which
 * wants a result.
 */
namespace Tests;

/// <summary>The chat window of this thread's game, as its player uses it.</summary>
static class ChatWindow
{
    public static int Open(GameClient game)
    {
        game.Chats = true;
        ChatManager.Ins.Connect();
        Scene.uiManager!.OpenChat(null);
        ChatPlayer.Until(() => ChatManager.Ins.IsConnected, () => game.Run(0.02));
        return 0;
    }

    public static int Say(string text)
    {
        Node window = Scene.uiManager!.Child("Chatting");
        window.Child<Field>("Input").Value = text;
        // Calls the handler directly and runs no frame; the caller has to run the game before a
        // new row can show.
        window.Child("SendButton").Clicked!(window.Child("SendButton"));
        return 0;
    }

    public static int Shows(GameClient game, string messages)
    {
        string now = "";
        try { ChatPlayer.Until(() => (now = string.Join("|", Rows())) == messages, () => game.Run(0.02)); }
        catch (TimeoutException) { Assert.Equal(messages, now); }
        return 0;
    }

    static IEnumerable<string> Rows() => Scene.uiManager!.Child("Chatting/ScrollView/Table").Children.Where(row => row.IsShown)
        .Select(row => row.Get<PF_ChatCtr>().GetData()!).Select(said => $"{said.player_name}: {said.chat_text}");

    public static void Click(GameClient game, params string[] buttons)
    {
        foreach (string path in buttons)
        {
            Node button = Scene.uiManager!.Child("Chatting/" + path);
            Assert.True(button.IsShown, path);
            button.Clicked!(button);
            // Gives the window opened by this button time to appear, since the next path often
            // lies inside it.
            game.Run(0.5);
        }
    }
}
