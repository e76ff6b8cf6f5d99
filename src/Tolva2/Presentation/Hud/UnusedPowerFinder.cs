using Tolva2.Characters;
using Tolva2.Match;
using Tolva2.Powers;

namespace Tolva2.Presentation;

/// <summary>Finds a charged power that the player has never used in any match. Saves when they use one.</summary>
sealed class UnusedPowerFinder : Component
{
    /// <summary>The power for which <see cref="_wasUsed"/> was read, or null if it must be read again.</summary>
    PowerBase? _checkedPower;
    bool _wasUsed;

    static CharacterController? PlayerPowers =>
        IGameModeController.Current?.MainPlayer?.Get<CharacterController>();

    /// <summary>Returns the player's first power if it waits for a click or key for the first time, or null.</summary>
    public PowerBase? FindCharged() =>
        PlayerPowers
            is {
                PowersTrigger: ManualTrigger,
                PowerController: { IsCharged: true, ActivePowers: [var power, ..] }
            }
        && !WasUsed(power)
            ? power
            : null;

    protected override void OnEnabled() => EventBus.PowersActivated += SaveUse;

    protected override void OnDisabled() => EventBus.PowersActivated -= SaveUse;

    void SaveUse(CharacterModel? character, int powerCount)
    {
        _checkedPower = null;
        if (PlayerPowers is { PowerController.ActivePowers: [var power, ..] })
            TolvaStorage.SetInt(GetStorageKey(power), 1);
    }

    /// <summary>Reads the saved progress only if the power is another one than before, because this is called in each frame.</summary>
    bool WasUsed(PowerBase power)
    {
        if (power == _checkedPower)
            return _wasUsed;
        _checkedPower = power;
        return _wasUsed = TolvaStorage.HasKey(GetStorageKey(power));
    }

    static string GetStorageKey(PowerBase power) => $"MatchHint.{power.Type}.Uses";
}
