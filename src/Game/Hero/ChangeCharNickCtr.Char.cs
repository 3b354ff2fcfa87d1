/*
 * Lets the player pick one of two figures and, for a change, confirm it. CharPopUpSetting opens
 * the choice, a tap goes through Select, and EnableChar decides whether the button works. A new
 * player goes on to the name with selectedGender kept, to be sent along with it; otherwise the
 * confirm popup sends the change alone. Popups in change mode stand on the back-button list, so
 * showing and hiding them must keep that list in step.
 */
namespace Game;

// Who carries the lantern: two figures, of which the chosen one runs.
public sealed partial class ChangeCharNickCtr
{
    /// <summary>
    /// One past the last index of Genders, so that no card matches it in Select. It must not be
    /// passed to Card or ShowFigure, which index the array.
    /// </summary>
    const int None = 2;

    /// <summary>
    /// The index is the gender itself, as compared with the account and sent to the server, so the
    /// order must stay.
    /// </summary>
    static readonly (string Card, int Figure)[] Genders = [("Boy", 100001), ("Girl", 110001)];

    int selectedGender = None;

    void BindChar()
    {
        foreach ((string card, _) in Genders) charPopup.Child("Popup/" + card).Clicked = ClickUnitChar;
        charPopup.Child("Popup/First/Select").Clicked = _ =>
        {
            Sound.Click();
            NickPopUpSetting(first: true);
            // Needs no Hide, because Show puts nothing on the back-button list for a new player.
            charPopup.Active = false;
        };
        charPopup.Child("Popup/Change/Change").Clicked = _ =>
        {
            Sound.Click();
            Show(charConfirmPopup, first: false, CloseCharConfirmPopup);
            ShowFigure(charConfirmPopup.Child<FigureView>("Popup/Figure"), selectedGender);
            Hide(charPopup, CloseCharPopup);
        };
        charPopup.Child("Popup/Change/CloseButton").Clicked = CloseCharPopup;
        charConfirmPopup.Child("Popup/Change/CloseButton").Clicked = CloseCharConfirmPopup;
        charConfirmPopup.Child("Popup/Change/Complete").Clicked = button =>
        {
            Sound.Click();
            Requests.UpdateGender(NameRule.ChangePrice, selectedGender, UpdateGenderResult).Frees(button!);
        };
    }

    /// <summary>Opens the choice of the gender.</summary>
    /// <param name="first">The player is new: it is free, and the name follows.</param>
    public void CharPopUpSetting(bool first)
    {
        Node.Active = true;
        Show(charPopup, first, CloseCharPopup);
        for (int i = 0; i < Genders.Length; i++)
        {
            ShowFigure(Card(i).Child<FigureView>("Figure"), i);
            Card(i).Child("InUse").Active = !first && i == Data.p_account.gender;
        }
        // Comes after Show, since Select ends in EnableChar, which reads from the popup whether
        // the player is new.
        Select(first ? None : Data.p_account.gender);
    }

    Node Card(int gender) => charPopup.Child("Popup/" + Genders[gender].Card);

    static void ShowFigure(FigureView view, int gender)
    {
        string name = $"{Genders[gender].Figure}";
        view.Show(LoadAssetBundle.GetSkeletonData("Unit", name) ?? StandIn.New(), "default", 1);
        view.Play("Idle", loop: true);
    }

    void ClickUnitChar(Node? card)
    {
        Sound.Click();
        int gender = Array.FindIndex(Genders, g => g.Card == card!.Name);
        // A second tap on the chosen card takes the choice back, which disables the button.
        Select(gender == selectedGender ? None : gender);
    }

    void Select(int gender)
    {
        selectedGender = gender;
        for (int i = 0; i < Genders.Length; i++)
        {
            bool on = i == gender;
            Node card = Card(i);
            card.Child("Mark").Active = on;
            card.Get<Sprite>().Image = on ? "name_card_on" : "name_card";
            var figure = card.Child<FigureView>("Figure");
            string move = on ? "Run" : "Idle";
            // A figure already in the right move is left alone, so that its loop doesn't start
            // over.
            if (figure.Current != move) figure.Play(move, loop: true, mix: 0.1f);
        }
        EnableChar();
    }

    void EnableChar()
    {
        // The gender that the account already has is no change, so it can't be paid for.
        if (IsFirst(charPopup)) Enable(charPopup.Child("Popup/First/Select"), selectedGender != None);
        else EnableChange(charPopup.Child("Popup/Change/Change"), selectedGender != None && selectedGender != Data.p_account.gender);
    }

    void UpdateGenderResult(int code)
    {
        if (code != 1)
        {
            Refuse(code, paid: true);
            return;
        }
        RefreshAccount(paid: true);
        Scene.BackButtonList.Remove(CloseCharPopup);
        Hide(charConfirmPopup, CloseCharConfirmPopup);
        // The costume rows answer by switching to the same costume of the account's gender. As the
        // sender is no costume row, CostumeCtr doesn't open its large picture.
        Dress();
    }

    void CloseCharPopup(Node? clicked)
    {
        if (clicked != null) Sound.Click();
        Hide(charPopup, CloseCharPopup);
    }

    /// <summary>
    /// Goes back one step: the choice returns with its selection, and its own close action is put
    /// back, which was removed when the confirm popup opened.
    /// </summary>
    void CloseCharConfirmPopup(Node? clicked)
    {
        if (clicked != null) Sound.Click();
        Hide(charConfirmPopup, CloseCharConfirmPopup);
        charPopup.Active = true;
        Scene.PushBack(CloseCharPopup);
    }
}
