namespace Tolva2.ArenaItems;

/// <summary>The kinds of towers, by the names that the table and the notes use.</summary>
public enum TowerType
{
    ColorPumpTower = 0,
    FreezeTower = 1,
    FireTower = 2,
}

/// <summary>What a kind of towers does; a row of towers.json.</summary>
public sealed record TowerSettings
{
    /// <summary>Countries that the player must have won.</summary>
    public int CountiesCompletedRequired { get; init; }

    /// <summary>Marked on the ground as long as nobody is inside.</summary>
    public float EffectRadius { get; init; }

    /// <summary>Seconds that a wave has an effect on whom it has touched.</summary>
    public float EffectDuration { get; init; }

    /// <summary>Land that the user gets around the tower, to stand on afterwards.</summary>
    public float SafeZoneRadius { get; init; }

    public string ActivationSoundName { get; init; } = "Color_Pump";

    /// <summary>Bots may use it too.</summary>
    public bool IsUseableByOpponents { get; init; }

    public IReadOnlyList<WaveConfiguration> Waves { get; init; } = [];
}

public sealed record WaveConfiguration
{
    public float WaveRadius { get; init; } = 10;

    /// <summary>Others lose their land there.</summary>
    public bool UseCutZone { get; init; }

    /// <summary>The user gets the land there.</summary>
    public bool UseDrawZone { get; init; }

    /// <summary>It does something to those whom it touches.</summary>
    public bool UseCustomPlayerEffect { get; init; }

    /// <summary>Also to those at whose trail it comes along.</summary>
    public bool UseCustomPlayerEffectOnTrailCollision { get; init; }
}
