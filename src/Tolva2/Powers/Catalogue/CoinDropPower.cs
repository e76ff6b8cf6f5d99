using Newtonsoft.Json;
using Tolva2.Characters;
using Tolva2.Match;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.Powers;

public enum CoinDropPrizeType
{
    Coins = 0,
    Gems = 1,
}

/// <summary>Kind of prize to throw. Its amount is in data/economy.json, in the entry with this TapId.</summary>
public sealed record CoinDropTapId(
    [property: JsonProperty("ty")] CoinDropPrizeType Type,
    [property: JsonProperty("ti")] string TapId
);

public sealed class CoinDropPowerSettings : PowerSettingsBase
{
    [JsonProperty("ms")]
    public int MinSpawnCount { get; init; } = 2;

    [JsonProperty("msc")]
    public int MaxSpawnCount { get; init; } = 7;

    /// <summary>Random change to the direction of each throw: up to this many degrees to either side.</summary>
    [JsonProperty("arv")]
    public int AngleRandomVariation { get; init; } = 5;

    /// <summary>How far beyond <see cref="MinSpawnDistanceFromPlayer"/> prizes can land, in world units.</summary>
    [JsonProperty("sr")]
    public float SpawnRadius { get; init; } = 15;

    [JsonProperty("msd")]
    public float MinSpawnDistanceFromPlayer { get; init; } = 2;

    /// <summary>How fast the prizes fly, in world units per second.</summary>
    [JsonProperty("pv")]
    public float PrizeVelocity { get; init; } = 10;

    /// <summary>Kinds of prizes. Each thrown prize is one of them, picked at random.</summary>
    [JsonProperty("t")]
    public IReadOnlyList<CoinDropTapId> Taps { get; init; } = [];

    public override string UpgradableParameterValue => Format(MaxSpawnCount);
}

/// <summary>Power that throws coins or gems around its owner, who alone can collect them for a few seconds.</summary>
public sealed class CoinDropPower : PowerBase<CoinDropPowerSettings>
{
    const float JumpHeight = 2;

    readonly CachedService<PlaygroundView> _playground = new();

    readonly SceneObject _thrown = new("Thrown Coins");

    public CoinDropPower(CharacterController character, CoinDropPowerSettings settings)
        : base(character, settings) => EventBus.GameFinishedAllModes += OnGameFinished;

    public override PowerType Type => PowerType.CoinDrop;

    public override PowerEffectType EffectType => PowerEffectType.Instance;

    protected override void OnPowerActivated(bool isActive)
    {
        if (!isActive || Settings.Taps.Count == 0)
            return;
        var count = Dice.Game.Next(Settings.MinSpawnCount, Settings.MaxSpawnCount + 1);
        for (var i = 0; i < count; i++)
        {
            var place = PickPrizePosition(360f / count * i);
            if (_playground.Get().IsPositionInside(place))
                ThrowPrize(Dice.Game.Pick(Settings.Taps), place);
        }
    }

    protected internal override void OnPowerDestroyed()
    {
        EventBus.GameFinishedAllModes -= OnGameFinished;
        _thrown.Destroy();
    }

    void OnGameFinished(GameMode mode)
    {
        foreach (var prize in _thrown.GetAll<PrizePickup>())
            prize.OnDespawn();
    }

    Vector2 PickPrizePosition(float directionDegrees)
    {
        var variation = Settings.AngleRandomVariation;
        var distance =
            Settings.MinSpawnDistanceFromPlayer + Dice.Game.Next() * Settings.SpawnRadius;
        return OwnerPosition
            + Maths.Direction(directionDegrees + Dice.Game.Next(-variation, variation + 1))
                * distance;
    }

    /// <summary>Throws a prize to the given position. The prize can be collected only after it has landed.</summary>
    void ThrowPrize(CoinDropTapId prizeKind, Vector2 position)
    {
        var prize = PrizePickup.Spawn(
            _thrown,
            prizeKind.Type == CoinDropPrizeType.Gems ? Icons.Gem : Icons.Coin,
            Character.MainColor,
            OwnerPosition,
            taker => taker == Owner
        );
        prize.IsOpen = false;
        if (Owner.IsLocalPlayer)
            prize.Collected += _ =>
                PrizePickup.GrantPrize(prizeKind.TapId, Placement.power_coin_drop);
        var seconds =
            Vector2.Distance(prize.Position.XY(), position) / MathF.Max(1, Settings.PrizeVelocity);
        prize.JumpTo(position.WithZ(0), JumpHeight, seconds).OnComplete(() => prize.IsOpen = true);
        DelayedCall.After(seconds + Character.Config.ActiveDuration, prize.OnDespawn, owner: prize);
    }
}
