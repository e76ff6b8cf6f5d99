using Tolva2.Characters;
using Tolva2.Economy;
using Tolva2.Sdk;

namespace Tolva2.Chests;

/// <summary>Opens chests that the player receives. Until the player has a hero, chests with cards become coins or gems.</summary>
static class ChestOpener
{
    /// <summary>Opens a chest, after the delay in <paramref name="hudOptions"/>.</summary>
    /// <param name="onClosed">Called when the player has closed the chest, or at once if no chest opens.</param>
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
            Log.Error(
                $"The chest {chest.ChestType} is lost, because there is no ChestsController to open it"
            );
            onClosed?.Invoke();
        }
        else if (hudOptions.Delay <= 0)
            chests.Open(chest, $"{placement}", onClosed);
        else
        {
            // The contents are saved now, in case the game ends before the chest opens.
            var prize = chests.PreSave(chest.ChestType);
            DelayedCall.After(
                hudOptions.Delay,
                () => chests.Open(chest, $"{placement}", onClosed, prize),
                TimeSource.Unscaled
            );
        }
    }

    /// <summary>Whether the chest can open. Before the player has a hero, only chests that can hold the first one do.</summary>
    static bool CanPlayerOpen(ChestType type) =>
        type is ChestType.Coins or ChestType.Gems or ChestType.Skin or ChestType.CommonFtue
        || ServiceController.Get<CharactersManager>()
            is not { IsEnabled: true, CanShowPowers: false };
}
