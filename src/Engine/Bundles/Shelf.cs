using System.Collections.Concurrent;

namespace Engine;

/// <summary>
/// What was read by its name: always the same object for as long as somebody holds it, and kept for the next one who asks until nobody
/// has asked for a while.
/// </summary>
/// <param name="read">Gives none for what is missing or damaged.</param>
sealed class Shelf<T>(Func<string, T?> read) where T : class
{
    sealed class Place
    {
        public T? Kept;
        public WeakReference<T>? Known;
        public bool IsEmpty, IsAskedFor;
    }

    readonly ConcurrentDictionary<string, Place> places = new();

    /// <summary>From any thread.</summary>
    public T? Get(string name)
    {
        Place place = places.GetOrAdd(name, static _ => new());
        lock (place)
        {
            place.IsAskedFor = true;
            if (place.Kept != null || place.IsEmpty) return place.Kept;
            place.Kept = place.Known != null && place.Known.TryGetTarget(out T? known) ? known : read(name);
            place.IsEmpty = place.Kept == null;
            return place.Kept;
        }
    }

    /// <summary>Lets go of what nobody has asked for since the last call.</summary>
    public void ReleaseUnused()
    {
        foreach (Place place in places.Values)
            lock (place)
            {
                if (place is { IsAskedFor: false, Kept: { } kept }) (place.Known, place.Kept) = (new(kept), null);
                place.IsAskedFor = false;
            }
    }
}
