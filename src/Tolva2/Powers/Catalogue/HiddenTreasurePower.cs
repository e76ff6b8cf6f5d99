using Newtonsoft.Json;
using Tolva2.Characters;
using Tolva2.Economy;
using Tolva2.Match;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.Powers;

public sealed class HiddenTreasurePowerSettings : PowerSettingsBase
{
    /// <summary>What lies in it, as data/economy.json says.</summary>
    [JsonProperty("t")]
    public IReadOnlyList<string> TapIds { get; init; } = [];

    public override string UpgradableParameterValue =>
        Format(ServiceController.Get<EconomyController>().GetTaps(TapIds).Sum(tap => tap.Quantity));
}

/// <summary>A treasure lies far away for a while. Whoever brought it, only the player can take it.</summary>
public sealed class HiddenTreasurePower : PowerBase<HiddenTreasurePowerSettings>
{
    /// <summary>No treasure lies in a square of this size around its owner.</summary>
    const float NearSide = 50;
    const float EdgeOffset = 4;

    /// <summary>Of the way that its owner can run in the time; nobody runs quite straight.</summary>
    const float ReachableFraction = 0.6f;

    static readonly Colour Wood = "#C9752B";

    readonly CachedService<PlaygroundView> _playground = new();

    PrizePickup? _treasure;
    SpawnableFollower? _arrowToTreasure;

    public override PowerType Type => PowerType.HiddenTreasure;

    public override PowerEffectType EffectType => PowerEffectType.Timer;

    protected override void OnPowerInitialized() =>
        _arrowToTreasure = SpawnableFollower.Make(Character, hasDynamicScale: false);

    protected override void OnPowerActivated(bool isActive)
    {
        _treasure.AliveOrNull()?.OnDespawn();
        _treasure = null;
        if (isActive)
            Hide(PickTreasurePosition());
        else
            _arrowToTreasure.AliveOrNull()?.Hide();
    }

    protected override void OnPowerUpdated(float deltaTime) =>
        _arrowToTreasure.AliveOrNull()?.TimeLeft = Character.PowerController.ActiveTimeLeftFraction;

    protected internal override void OnPowerDestroyed() =>
        _arrowToTreasure.AliveOrNull()?.Object.Destroy();

    void Hide(Vector2 position)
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

    /// <summary>Far away, but near enough to get there in time; or else anywhere in the arena.</summary>
    Vector2 PickTreasurePosition()
    {
        var playground = _playground.Get();
        var way = Owner.SpeedModel.BaseLinearSpeed * Character.Config.ActiveDuration;
        var place = playground.GetAvailablePositionAroundTarget(
            Bounds.Around(OwnerPosition, MathF.Max(way * ReachableFraction, NearSide)),
            Bounds.Around(OwnerPosition, NearSide / 2),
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
