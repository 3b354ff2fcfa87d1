namespace Server;

/// <summary>A channel: who listens, and under which name; and what was said last.</summary>
sealed class ChatRoom
{
    const int Kept = 100;

    public Dictionary<ChatGuest, string> Listeners { get; } = [];

    public Queue<string> Said { get; } = [];

    public void Add(string message)
    {
        if (Said.Count == Kept) Said.Dequeue();
        Said.Enqueue(message);
    }
}
