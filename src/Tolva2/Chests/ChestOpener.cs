using Tolva2.Characters;
using Tolva2.Economy;
using Tolva2.Sdk;

namespace Tolva2.Chests;

/// <summary>Opens the chests that the player is given, whoever gives them.</summary>
static class ChestOpener
{
    /// <param name="onClosed">Called when the player has seen what it holds, or at once where it does not open.</param>
    public static void Open(
        CurrencyAmount chest,
        Placement placement,
        string placementId,
        CurrencyHudOptions hudOptions,
        Action? onClosed
    )
    {
        if (!CanPlayerOpen(chest.ChestType))
        {
            var gain = ServiceController
                .Get<PowersChestController>()
                .GetChestFallbackCurrency(chest.ChestType);
            CurrenciesController.AddCurrency(gain, placement, placementId, hudOptions);
            onClosed?.Invoke();
        }
        else if (ServiceController.TryGet<ChestsController>() is not { } chests)
        {
            Log.Error($"There is nobody to open the chest {chest.ChestType}");
            onClosed?.Invoke();
        }
        else if (hudOptions.Delay <= 0)
            chests.Open(chest, $"{placement}", onClosed);
        else
        {
            // What the chest holds is stored now, should the game end before it opens.
            var prize = chests.PreSave(chest.ChestType);
            DelayedCall.After(
                hudOptions.Delay,
                () => chests.Open(chest, $"{placement}", onClosed, prize),
                TimeSource.Unscaled
            );
        }
    }

    /// <summary>Chests with cards are of no use until the player has found a character, in the first chest or any of the plain ones.</summary>
    static bool CanPlayerOpen(ChestType type) =>
        type is ChestType.Coins or ChestType.Gems or ChestType.Skin or ChestType.CommonFtue
        || ServiceController.TryGet<CharactersManager>()
            is not { IsEnabled: true, CanShowPowers: false };
}
