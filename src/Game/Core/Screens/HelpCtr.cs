/*
 * Fills a table from the help data at each opening and gives every row its entry and the list
 * itself. A row's button hands the entry back to the list, which loads its URL into a web view
 * made from a prefab. The list holds one page at most, and the page has its own action on the back
 * key's stack.
 */
namespace Game;

/// <summary>The list of help pages.</summary>
public sealed class HelpCtr : ScreenPopup, IScreen
{
    Scroll scrollView = null!;
    Table table = null!;
    Node? webViewObject;

    protected override void OnCreated()
    {
        OnClick("Popup/CloseButton", Close);
        scrollView = Child<Scroll>("Popup/ScrollView");
        table = Child<Table>("Popup/ScrollView/Table");
    }

    void IScreen.Open() => Init();

    public void Init()
    {
        Show();
        SettingHelpPrefab();
    }

    void SettingHelpPrefab()
    {
        table.Fill(Data.r_help_list, (row, help) => row.Get<PF_HelpCtr>().Init(help, this));
        scrollView.Reset();
    }

    /// <summary>Opens the page of an entry.</summary>
    public void WebViewObjectSetting(r_help help)
    {
        // Pushing removes an equal action first, so opening a second page over the first leaves
        // one entry, not two.
        Scene.PushBack(ClickWebviewBG);
        webViewObject?.Destroy();
        webViewObject = PrefabManager.Ins.PF_Webview!.Make(Node);
        webViewObject.Child("BlackBG").Clicked = webViewObject.Child("Page/CloseButton").Clicked = ClickWebviewBG;
        // Halved in whole numbers first: 1080 by 1920 gives margins of 27 and 192.
        int sides = (int)((int)Screen.Width / 2 * 0.05f), ends = (int)((int)Host.Screen.Height / 2 * 0.2f);
        WebViewObject page = webViewObject.Get<WebViewObject>();
        page.SetMargins(sides, ends, sides, ends);
        page.LoadURL(help.url_kr);
    }

    /// <summary>
    /// Runs with no node from the back key, so it must not rely on the argument.
    /// </summary>
    void ClickWebviewBG(Node? clicked)
    {
        Scene.BackButtonList.Remove(ClickWebviewBG);
        Sound.Click();
        webViewObject?.Destroy();
        webViewObject = null;
    }
}

/// <summary>One entry of the help.</summary>
public sealed class PF_HelpCtr : Component
{
    public void Init(r_help help, HelpCtr helpCtr)
    {
        // Only the last two digits are shown: 203 becomes 3.
        Child<Label>("LabelNum").Text = $"{help.help_id % 100}";
        Child<Label>("LabelHelpName").Text = Message.GetMessage(help.help_name_tk);
        OnClick("BtnShortcut", _ =>
        {
            Sound.Click();
            helpCtr.WebViewObjectSetting(help);
        });
    }
}
