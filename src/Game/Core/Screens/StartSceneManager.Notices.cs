/*
 * Holds the start back by showing one of two notices, whose buttons lead to the store, the
 * community page or out of the game. Boot asks StopsHere once it has the version, which must be
 * there by then, and ends when the answer is true. OnLogin also uses Stop when the login reports
 * maintenance.
 */
namespace Game;

// What stops the start: a maintenance, or a client that is too old.
public sealed partial class StartSceneManager
{
    void BindNotices()
    {
        foreach (string button in (string[])["PopUp_GameCheck/BtnOkCommunity", "PopUp_GameCheck/BtnOkQuit", "PopUp_Update/BtnMoveStore", "PopUp_Update/BtnMoveCommunity"])
            OnClick("AnchorCenter/" + button, ClickPopUpClose);
    }

    bool StopsHere()
    {
        // Maintenance goes first, so only one notice appears. The minor numbers must be equal: a
        // client with a higher one is stopped as well.
        if (Data.isPass == 2) Stop("PopUp_GameCheck", Data.maintenance_text?.maintenance);
        else if (Define.Ins.client_minor_version != version!.minor_no) Stop("PopUp_Update", Data.maintenance_text?.version_up);
        else return false;
        return true;
    }

    void Stop(string notice, string? text)
    {
        Child<Label>($"AnchorCenter/{notice}/LabelMessage").Text = Message.GetMessage(text);
        Child("AnchorCenter/" + notice).Active = true;
    }

    void ClickPopUpClose(Node? clicked)
    {
        Sound.Click();
        switch (clicked?.Name)
        {
            case "BtnMoveStore": Browser.Open(Data.linkUrlNew?.playstore_url ?? ""); break;
            case "BtnOkQuit": Requests.GameQuit(); break;
            // Both community buttons end here.
            default: Browser.Open(Data.linkUrlNew?.cafe_url ?? ""); break;
        }
    }
}
