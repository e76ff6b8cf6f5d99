using Newtonsoft.Json;
using Tolva2.Characters;
using Tolva2.Economy;
using Tolva2.Match;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.Powers;

public sealed class HiddenTreasurePowerSettings : PowerSettingsBase
{
    /// <summary>Ids of the entries in data/economy.json that say what the treasure contains.</summary>
    [JsonProperty("t")]
    public IReadOnlyList<string> TapIds { get; init; } = [];

    public override string UpgradableParameterValue =>
        Format(ServiceController.Get<EconomyController>().GetTaps(TapIds).Sum(tap => tap.Quantity));
}

/// <summary>
/// Power that hides a treasure far away for a limited time. Only the player can collect it, even if a bot has hidden it.
/// </summary>
public sealed class HiddenTreasurePower(
    CharacterController character,
    HiddenTreasurePowerSettings settings
) : PowerBase<HiddenTreasurePowerSettings>(character, settings)
{
    /// <summary>Side length of the square around the owner in which no treasure is hidden, in world units.</summary>
    const float ExcludedSquareSize = 50;
    const float EdgeOffset = 4;

    /// <summary>How far away treasures may be, as a fraction of the way that the owner can run in the given time.</summary>
    const float ReachableFraction = 0.6f;

    static readonly Colour Wood = "#C9752B";

    readonly CachedService<PlaygroundView> _playground = new();
    readonly SpawnableFollower? _arrowToTreasure = SpawnableFollower.Make(
        character.Player,
        hasDynamicScale: false
    );

    PrizePickup? _treasure;

    public override PowerType Type => PowerType.HiddenTreasure;

    public override PowerEffectType EffectType => PowerEffectType.Timer;

    protected override void OnPowerActivated(bool isActive)
    {
        EventBus.GameFinishedAllModes -= OnGameFinished;
        RemoveTreasure();
        if (isActive)
        {
            HideTreasure(PickTreasurePosition());
            EventBus.GameFinishedAllModes += OnGameFinished;
        }
        else
            _arrowToTreasure.AliveOrNull()?.Hide();
    }

    protected override void OnPowerUpdated(float deltaTime) =>
        _arrowToTreasure.AliveOrNull()?.TimeLeft = Character.PowerController.ActiveTimeLeftFraction;

    protected internal override void OnPowerDestroyed() =>
        _arrowToTreasure.AliveOrNull()?.Object.Destroy();

    void OnGameFinished(GameMode mode) => RemoveTreasure();

    void RemoveTreasure()
    {
        _treasure.AliveOrNull()?.OnDespawn();
        _treasure = null;
    }

    void HideTreasure(Vector2 position)
    {
        _treasure = PrizePickup.Spawn(
            _playground.Get().Object,
            Icons.Chest(Wood),
            Character.MainColor,
            position,
            taker => taker.IsLocalPlayer
        );
        _treasure.Collected += OnCollected;
        _arrowToTreasure.AliveOrNull()?.Follow(_treasure, Icons.Chest(Wood));
    }

    /// <summary>Returns a place that is far away but can be reached in time, or any place if none is found.</summary>
    Vector2 PickTreasurePosition()
    {
        var playground = _playground.Get();
        var reachableDistance = Owner.SpeedModel.BaseLinearSpeed * Character.Config.ActiveDuration;
        var place = playground.GetAvailablePositionAroundTarget(
            Bounds.Around(
                OwnerPosition,
                MathF.Max(reachableDistance * ReachableFraction, ExcludedSquareSize)
            ),
            Bounds.Around(OwnerPosition, ExcludedSquareSize / 2),
            EdgeOffset
        );
        if (place == Vector2.Zero)
            place = playground.GetAvailablePosition(EdgeOffset);
        return playground.IsPositionInside(place) ? place : OwnerPosition;
    }

    void OnCollected(Spawnable treasure)
    {
        foreach (var tap in Settings.TapIds)
            PrizePickup.GrantPrize(tap, Placement.bonus_game);
        Activate(false);
    }
}
