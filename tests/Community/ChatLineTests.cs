/*
 * Checks which message the chat's button shows after blocking, leaving a guild or switching the
 * chat off. Hear hands a message straight to ChatManager, without the server, and makes sure that
 * the button shows it, so a later change comes from the test's own step. Begin comes before Hear,
 * because the game has to be running.
 */
using Server;

namespace Tests;

/// <summary>The chat's button goes on showing what the player no longer wants to read, or may, and hides what he wants to read again.</summary>
public sealed class ChatLineTests : GameTest
{
    const string Said = "도토리: 안녕";

    static string Line => Ui.Child<Label>("ChatPanel/ChatBtn/Txt").Text;

    /// <summary>Somebody says something in the first channel, or in the guild's.</summary>
    void Hear(int speaker = 0, string guild = "")
    {
        (int place, int number) = guild == "" ? (0, 1) : (3, ChatRule.Guild);
        var message = new p_chat_data { player_uid = speaker, player_name = "도토리", guild_name = guild, chat_text = "안녕", chat_time = test.Now, channel_num = number };
        ChatManager.Ins.ShowChannel(ChatManager.Ins.channelList[place], Json.Text(new Fields { ["chatSend"] = new[] { message } }));
        Assert.Equal(Said, Line);
    }

    [Fact]
    public void Who_is_blocked_is_gone_from_the_button_too()
    {
        int other = test.Join("other").Uid;
        Begin();
        Hear(other);
        Ui.OpenChat(null);
        game.Run(0.5);
        ChatWindow.Click(game, "ScrollView/Table/PF_Chat/Other/IconArea", "UserInfo/Panel/banBtn", "UserInfo/chattingUserBanPopup/Panel/BtnConfirm", "CloseButton");
        Assert.Equal("", Line);
    }

    [Fact]
    public void Who_is_blocked_drives_nobody_elses_words_away()
    {
        int other = test.Join("other").Uid;
        Begin();
        Hear();
        Data.p_chat_blacklist_list.Add(new(Row.Blank) { ban_user_uid = other });
        // Speaker and text look the same on the button whoever is heard, so the proof is the list
        // below: 300 blocked messages must not push out the one from player 0.
        for (int i = 0; i < 300; i++) Hear(other);
        Assert.Contains(ChatManager.Ins.chat_data_list_1, said => said.player_uid == 0);
        // Data is static, so the test removes its entry itself.
        Data.p_chat_blacklist_list.Clear();
    }

    [Fact]
    public void Who_was_sent_away_reads_no_more_of_his_guild()
    {
        Guild guild = GuildHome.Join(test);
        Begin();
        Hear(guild: guild.Name);
        // Leaves on the server only; the next line makes the client ask.
        guild.Leave(test.Client.Uid);
        Ui.Panel<GuildCtr>()!.CheckMembership(); // as the server says
        game.Run(0.5);
        Assert.Equal("", Line);
    }

    [Fact]
    public void The_chat_is_back_as_soon_as_the_server()
    {
        Begin();
        game.Chats = game.Offline = true;
        Data.RefreshPlayerData();
        // Stays offline for ten seconds, so the chat has to connect anew afterwards.
        game.Run(10);
        game.Offline = false;
        ChatPlayer.Until(() => ChatManager.Ins.IsConnected, () => game.Run(0.02));
    }

    [Fact]
    public void The_last_message_is_back_when_the_chat_is_on_again()
    {
        Begin();
        Hear();
        Ui.settingCtr!.Open();
        Script.Play(game.Host, "wait 0.3\nclick Tap/Preference\nclick Chatting/Normal/Button");
        Assert.Equal("", Line);
        Script.Play(game.Host, "click Chatting/ReturnButton");
        // Nobody has spoken since, so the message was kept while the chat was off.
        Assert.Equal(Said, Line);
    }
}
