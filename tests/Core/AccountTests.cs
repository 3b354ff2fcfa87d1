using System.Numerics;

namespace Tests;

/// <summary>The player leaves his account in the settings, and somebody else plays on the same device.</summary>
public sealed class AccountTests : GameTest
{
    [Theory]
    [InlineData("LogoutButton")]
    [InlineData("SecessButton")]
    public void The_next_account_begins_with_nothing_of_the_one_before_but_the_language(string way)
    {
        BigInteger riches = BigInteger.Pow(10, 30);
        test.SetItem(Items.Gold, riches);
        test.SetItem(Items.Elixir, riches);
        Begin();
        game.Host.Preferences.Set("Translation", "JP");
        string others = $"99 {MissionId.HornsGained} 3 7"; // what the server hasn't heard yet of somebody else who plays here
        game.Host.Preferences.Set("mission_counts", others);
        Ui.settingCtr!.Open();
        Script.Play(game.Host, "click Tap/Preference\nclick Chatting/Normal/Button\nclick Tap/Account");
        Assert.False(Data.optionChat);
        Data.AddGold(riches / 100_000); // too little to show yet
        Data.AddElixir(riches / 100_000);
        Data.GuildMissionMonsterKill = 3;
        Script.Play(game.Host, $"click {way}\nclick ConfirmPopup/Popup/ConfirmButton\nwait 1");
        Assert.Equal(SceneManager.S_START_SCENE, game.Host.Stage.SceneName);
        Assert.Equal(("JP", others), (game.Host.Preferences.Text("Translation"), game.Host.Preferences.Text("mission_counts")));
        Assert.True(Data.optionChat);

        // Whoever reads the start scene for hours is away.
        game.Sent.Clear();
        game.Run(200);
        Assert.DoesNotContain("api/User/UpdateUserDataEX", game.Sent);

        LoginDataManager.Ins.Secret = PlayTest.SecretOf("second");
        Requests.Login("second", LoginDataManager.Password, login_server: 1, _ => { });
        game.Run(1);
        BigInteger gold = Data.GetMarkItemAmount(Items.Gold), elixir = Data.GetMarkItemAmount(Items.Elixir);
        Assert.InRange(gold, 0, 1_000_000);
        Data.AddGold(1);
        Data.AddElixir(1);
        Assert.Equal((gold + 1, elixir + 1, 0), (Data.GetMarkItemAmount(Items.Gold), Data.GetMarkItemAmount(Items.Elixir), Data.GuildMissionMonsterKill));
    }
}
