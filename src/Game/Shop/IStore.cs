namespace Game;

/// <summary>Something that a player has paid for.</summary>
/// <param name="Product">Such as "g_7811002".</param>
/// <param name="Order">The store's name for this one purchase.</param>
public sealed record StorePurchase(string Product, string Order);

/// <summary>Why nothing was sold.</summary>
public enum StoreFailure { Cancelled, Refused, Postponed, DuplicateTransaction }

/// <summary>What hears from the store, on the game's thread.</summary>
public interface IStoreListener
{
    /// <summary>A purchase is paid and waits to be confirmed; it comes again at each start until then.</summary>
    void ProcessPurchase(StorePurchase purchase);

    /// <param name="open">The earlier purchase of a <see cref="StoreFailure.DuplicateTransaction"/> that still waits to be confirmed.</param>
    void OnPurchaseFailed(string product, StoreFailure reason, StorePurchase? open = null);
}

/// <summary>A store that sells for money.</summary>
public interface IStore
{
    /// <summary>Opens with these products, and hands over what was paid earlier and isn't confirmed.</summary>
    void Initialize(IReadOnlyList<string> products, IStoreListener listener);

    /// <summary>Whether it is open and sells this.</summary>
    bool Sells(string product);

    /// <summary>Asks the player to pay.</summary>
    void Buy(string product);

    /// <summary>The player has got what he paid for: the purchase is closed for good.</summary>
    void Confirm(StorePurchase purchase);
}
