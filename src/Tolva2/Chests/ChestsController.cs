using Tolva2.Economy;

namespace Tolva2.Chests;

/// <summary>Keeps the chests that were won, and opens one after the other.</summary>
[StandIn("the chests")]
public sealed class ChestsController : IService
{
    /// <summary>Draws what the chest holds and stores it, to be opened later.</summary>
    public Prize PreSave(ChestType type) => new();

    public void Open(
        CurrencyAmount amount,
        string source,
        Action? onCompleted = null,
        Prize? forcePrize = null
    ) => onCompleted?.Invoke();

    public void OnServiceInitialize() { }

    /// <summary>One chest with what it holds.</summary>
    public sealed class Prize;
}
