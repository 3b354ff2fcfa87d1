using System.Text.Json;

namespace Game;

/// <summary>The game's texts by keyword, in the player's language.</summary>
public static class Message
{
    public enum TRANSLATION { KR, JP, TW }

    public const string GUEST_LOGIN = "GUEST로 로그인", GUEST_LOGIN_JP = "GUEST로 로그인_jp";
    public const string GOOGLE_LOGIN = "GOOGLE로 로그인", GOOGLE_LOGIN_JP = "GOOGLE로 로그인_jp";
    public const string APPLE_LOGIN = "APPLE로 로그인", APPLE_LOGIN_JP = "APPLE로 로그인_jp";
    public const string LOGIN = "로그인", LOGIN_JP = "로그인_jp";
    public const string GAME_CHECK = "점검", GAME_CHECK_JP = "점검_jp";
    public const string CONFIRM = "확 인", CONFIRM_JP = "확 인_jp";
    public const string UPDATE = "업데이트", UPDATE_JP = "업데이트_jp";
    public const string MOVE = "이동", MOVE_JP = UPDATE_JP;
    public const string CONECT_ERROR = "네트워크 연결이 끊어졌거나 불안정합니다.\n다시 연결을 시도합니다.", CONECT_ERROR_JP = CONECT_ERROR + "_jp";

    /// <summary>When the companion link opens.</summary>
    public const string LINK_GUIDE_KR = "동료의 강화레벨이 100이 될 경우\n링크 버튼이 활성화 됩니다.";
    public const string LINK_GUIDE_JP = "仲間の強化レベルが100になると\nリンクボタンが使えます。";

    /// <summary>The ways to sign in, as they are stored.</summary>
    public const string loginGuest = "guest", loginGoogle = "google", loginApple = "apple";

    /// <summary>The choice of the language: KR or JP.</summary>
    public const string Language = "Translation";

    sealed class LastLanguage
    {
        public TRANSLATION Current;
    }

    /// <summary>The language of the last text.</summary>
    public static TRANSLATION Translation => Host.Current.Service<LastLanguage>().Current;

    /// <summary>
    /// The text of a keyword with "#value1", "#value2" and so on filled in. What is no keyword comes back as it is, so a finished text
    /// may be passed too.
    /// </summary>
    public static string GetMessage(string? aKeyword, IReadOnlyList<string?>? valueList = null)
    {
        var language = Host.Current.Service<LastLanguage>();
        language.Current = Host.Current.Preferences.Text(Language, "KR") switch
        {
            "KR" => TRANSLATION.KR,
            "JP" => TRANSLATION.JP,
            _ => language.Current,
        };
        bool japanese = language.Current == TRANSLATION.JP;
        if (BuiltIn(aKeyword, japanese) is string text) return text;
        if (aKeyword == null || !Data.r_translation_dic.TryGetValue(aKeyword, out r_translation? row)) return aKeyword ?? "";
        text = japanese ? row.jp : row.kr;
        for (int i = 0; i < valueList?.Count; i++) text = text.Replace($"#value{i + 1}", valueList[i]);
        return text;
    }

    /// <summary>Takes the words that are needed before any table is there.</summary>
    public static void LoadStartTexts()
    {
        if (Data.r_translation_dic.Count > 0) return;
        using JsonDocument words = JsonDocument.Parse(File.ReadAllBytes(Path.Combine(Places.Data, "texts", "start.json")));
        foreach (JsonProperty word in words.RootElement.EnumerateObject())
            Data.r_translation_dic[word.Name] = new r_translation(Row.Blank)
            {
                keyword = word.Name, kr = word.Value.GetProperty("kr").GetString()!, jp = word.Value.GetProperty("jp").GetString()!,
            };
    }

    /// <summary>A guild's name; for who is in none, the words that say so.</summary>
    public static string Guild(string guild_name) => guild_name == "" ? GetMessage("INDEPENDENT") : guild_name;

    /// <summary>A stat option with its value: "Attack 5%".</summary>
    public static string GetOptionMsg(r_option _option, int _val) =>
        $"{GetMessage(_option.option_text_tk)} {_val}{(_option.option_value > 0 ? "%" : "")}";

    // The start scene shows these before any table is loaded.
    static string? BuiltIn(string? keyword, bool japanese) => keyword switch
    {
        "GUEST_LOGIN" => japanese ? GUEST_LOGIN_JP : GUEST_LOGIN,
        "GOOGLE_LOGIN" => japanese ? GOOGLE_LOGIN_JP : GOOGLE_LOGIN,
        "APPLE_LOGIN" => japanese ? APPLE_LOGIN_JP : APPLE_LOGIN,
        "START_LOGIN" => japanese ? LOGIN_JP : LOGIN,
        "START_GAME_CHECK" => japanese ? GAME_CHECK_JP : GAME_CHECK,
        "START_CONFIRM" => japanese ? CONFIRM_JP : CONFIRM,
        "START_UPDATE" => japanese ? UPDATE_JP : UPDATE,
        "START_MOVE" => japanese ? MOVE_JP : MOVE,
        "CONECT_ERROR" => japanese ? CONECT_ERROR_JP : CONECT_ERROR,
        _ => null,
    };
}
