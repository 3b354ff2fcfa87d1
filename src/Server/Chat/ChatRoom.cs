using Model;

namespace Server;

/// <summary>A channel: who listens, and under which name; and what was said last.</summary>
sealed class ChatRoom
{
    const int Kept = 100;

    readonly List<(int Speaker, string Message)> said = [];

    public Dictionary<ChatGuest, string> Listeners { get; } = [];

    /// <summary>The oldest first.</summary>
    public string[] Said => [.. said.Select(one => one.Message)];

    /// <summary>Who has said more than half of it makes room with his own oldest words: those who have blocked him still find what others said.</summary>
    public void Add(string message)
    {
        said.Add((Row.Parse(message).Rows("chatSend").LastOrDefault()?.Int("player_uid") ?? 0, message));
        if (said.Count <= Kept) return;
        var (loudest, times) = said.CountBy(one => one.Speaker).MaxBy(one => one.Value);
        said.RemoveAt(times > Kept / 2 ? said.FindIndex(one => one.Speaker == loudest) : 0);
    }
}
