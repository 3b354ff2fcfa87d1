using System.Collections;

namespace Game;

// The upload of what the player earns between two actions. One is under way at a time, so an old total never arrives after a new one.
public sealed partial class DataManager
{
    const int Unread = -99;
    const double LastChance = 0.5;

    ServerRequest? upload;

    /// <summary>Who waits for an upload that isn't sent yet, and for the one that is.</summary>
    Action<int>? asking, answering;

    /// <summary>Uploads the player's progress, again and again until it arrives.</summary>
    /// <param name="done">Gets the server's code for an upload that was sent after this call.</param>
    public void RefreshPlayerData(Action<int>? done = null)
    {
        Upload(done);
        Requests.GuildMissionCheckForMonsterKill();
    }

    /// <summary>The same as a task that ends when the progress has arrived, or when the server doesn't take it.</summary>
    public IEnumerator CoRefreshPlayerData(Action<int>? done = null)
    {
        bool ended = false;
        Upload(code =>
        {
            ended = true;
            done?.Invoke(code);
        });
        while (!ended && upload is { IsRunning: true }) yield return upload.Task;
    }

    void Upload(Action<int>? done)
    {
        done ??= static _ => { };
        if (upload is { IsRunning: true })
        {
            asking += done;
            return;
        }
        (asking, answering) = (done, null);
        SendProgress();
    }

    void SendProgress() => upload = Requests.Ask(new("api/User/UpdateUserDataEX")
    {
        Timeout = 3,
        Again = true,
        ComesFirst = true,
        Quiet = true,
        Keys = () =>
        {
            answering += asking;
            asking = null;
            return Progress();
        },
        Replied = OnUploaded,
        Unreadable = Unread,
        Done = code =>
        {
            Action<int>? answer = code == Unread ? null : answering;
            answering = null;
            if (asking != null) SendProgress();
            answer?.Invoke(code);
        },
    });

    Fields Progress()
    {
        p_account account = p_account;
        mission_count missions = mission_count;
        return new()
        {
            account.player_uid, account.account_id, account.pw, account.player_id, account.nickname, account.player_level, account.player_exp,
            account.guild_name, account.store_type,
            p_stage.continent_id, p_stage.chapter, p_stage.cur_stage, p_stage.boss_kill,
            p_info.play_time, p_info.monster_kill, p_info.last_chapter_id, p_info.stage,
            { missions.Today_monster_kill_count, "today_monster_kill" },
            { missions.Total_gold_get_count, "gold_get" },
            { missions.Total_dia_get_count, "dia_get" },
            { missions.Total_elixir_get_count, "elixir_get" },
            { item_list.Values.Where(i => i.item_id is Items.Elixir or Items.Gold).Select(i => new ADD_ITEM_LIST_TABLE(i)), "item" },
        };
    }

    void OnUploaded(Row reply)
    {
        isRefused = false;
        server_state = reply.Last(row => new lx_server_state(row)) ?? server_state;
        maintenance_list = reply.Table(row => new lx_maintenance(row));
        bool mail = reply.Int("RT_Mail") == 1, mission = reply.Int("RT_Mission") > 0;
        if (Scene.uiManager is UIManager ui)
        {
            ui.NewMarkCheck();
            ui.SetMailNew(mail);
            ui.MissionNewMark(mission);
            ui.Renew();
            if (ui.Panel<MissionCtr>() is { Node.IsShown: true } missions) missions.Reload();
        }
        if (Host.Stage.SceneName != SceneManager.S_START_SCENE && (IsServerClosed() || IsMaintained())) Scene.LoadScene(SceneManager.S_START_SCENE);
    }

    bool IsServerClosed()
    {
        int server = Math.Max(Host.Preferences.Int("loginServer"), 1);
        return server_state is { } state && server <= state.server_active.Count && state.server_active[server - 1] != 1;
    }

    bool IsMaintained() => isPass == 0 && maintenance_list.Exists(m => m.store_type == Define.Ins.StoreName && m.is_finish != 1);

    // The program ends: what was earned since the last upload still goes out, if the server answers quickly. The purse stays out of it during
    // a purchase: the game still holds the price. A time away that isn't paid yet is left to the next start, and this upload would end it.
    void UploadAtEnd()
    {
        if (coTimer is not { IsRunning: true } || Scene.IsWaking || offline_time > SceneManager.LongAway) return;
        Fields progress = Progress();
        if (Requests.UnderWay.Exists(request => request.ChangesPurse)) progress["item"] = Array.Empty<Fields>();
        Host.Web.Finish(new Letter("api/User/UpdateUserDataEX", progress).Send(), TimeSpan.FromSeconds(LastChance));
    }
}
