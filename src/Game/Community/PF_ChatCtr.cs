using System.Numerics;

namespace Game;

/// <summary>A message in the chat window: the player's own at the right, all others at the left.</summary>
public sealed class PF_ChatCtr : Component
{
    const float WidestText = 750, Above = 46;

    static readonly Vector2 Margin = new(42, 28);

    public p_chat_data? chat_data { get; private set; }

    public p_chat_data? GetData() => chat_data;

    public void SetData(p_chat_data _data)
    {
        if (chat_data == _data) return;
        chat_data = _data;
        bool isMine = _data.player_uid == Data.p_account.player_uid;
        Child("My").Active = isMine;
        Child("Other").Active = !isMine;
        Node side = Child(isMine ? "My" : "Other");

        side.Child<Label>("Title").Text = TitleOf(_data);
        side.Child<Label>("Time").SetText($"{_data.chat_time:HH:mm}");
        ProfileIcon.ShowCostume(side.Child<Sprite>("IconArea/Icon/Sprite"), side.Child<Sprite>("IconArea/Icon"), _data.char_icon);
        Vector2 bubble = Write(side.Child<Label>("Text"), _data.chat_text) + Margin;
        bubble = new(MathF.Truncate(bubble.X), MathF.Truncate(bubble.Y));
        side.Child("BG").Size = bubble;
        Node.Height = bubble.Y + Above;
    }

    /// <summary>A player's name and, behind it, his guild's.</summary>
    public static string TitleOf(p_chat_data said) =>
        $"[F5F5F5]{said.player_name}{(said.guild_name.Length > 1 ? $"  [FFD54F]<{said.guild_name}>" : "")}";

    // As wide as the text, until that is too wide for a line. Gives the printed size.
    static Vector2 Write(Label label, string text)
    {
        label.Overflow = Overflow.Free;
        label.Text = text;
        if (label.PrintedSize.X <= WidestText) return label.PrintedSize;
        label.Overflow = Overflow.Grow;
        label.Node.Width = WidestText;
        label.Node.Width = MathF.Ceiling(label.PrintedSize.X) + 1;
        return label.PrintedSize;
    }
}
