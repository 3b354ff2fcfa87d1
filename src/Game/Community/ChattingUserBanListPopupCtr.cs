using Engine;
using Model;

namespace Game;

/// <summary>The players whose messages are hidden, and the way to read them again.</summary>
public sealed class ChattingUserBanListPopupCtr : ScreenPopup
{
    ChatPopupSimpleCtr question = null!;
    Table grid = null!;

    protected override void OnCreated()
    {
        question = Child<ChatPopupSimpleCtr>("chattingUserBanCancelPopup");
        grid = Child<Table>("Panel/ScrollView/Grid");
        OnClick("Panel/BtnClose", Close);
    }

    public void OpenPopup()
    {
        Show();
        Refresh();
    }

    void Refresh()
    {
        List<p_chat_blacklist> blocked = Data.p_chat_blacklist_list;
        for (int i = 0; i < blocked.Count; i++)
        {
            Node row = i < grid.Node.Children.Count ? grid.Node.Children[i] : Child("Panel/goBanlist").Copy(grid.Node);
            row.Active = true;
            row.Get<PF_BanListCtr>().SetAction(Ask);
            row.Get<PF_BanListCtr>().SetData(blocked[i], _lined: i > 0);
        }
        for (int i = blocked.Count; i < grid.Node.Children.Count; i++) grid.Node.Children[i].Active = false;
        Child("Panel/Empty").Active = blocked.Count == 0;
        grid.LayOut();
        Child<Scroll>("Panel/ScrollView").Reset();
    }

    void Ask(p_chat_blacklist blocked) => question.OpenPopup(
        Message.GetMessage("COMMON_USERBAN_CANCEL_INFO_01", [blocked.ban_user_nickname]),
        button => Requests.ChatUserBanCancel(blocked.ban_user_uid, code =>
        {
            question.Close();
            if (code != 1 || !Node.IsShown) return;
            Refresh();
            Scene.uiManager!.Panel<ChattingCtr>()!.Refresh(0);
        }).Frees(button!));
}
