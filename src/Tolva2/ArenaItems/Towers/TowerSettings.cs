namespace Tolva2.ArenaItems;

/// <summary>The kinds of towers. Do not rename them, because towers.json and analytics use these names.</summary>
public enum TowerType
{
    ColorPumpTower = 0,
    FreezeTower = 1,
    FireTower = 2,
}

/// <summary>Settings of one kind of tower, read from towers.json.</summary>
public sealed record TowerSettings
{
    /// <summary>How many countries the player must have conquered to unlock the tower. The typo comes from towers.json.</summary>
    public int CountiesCompletedRequired { get; init; }

    /// <summary>Radius of the circle on the ground that shows the tower's reach before anybody enters, in world units.</summary>
    public float EffectRadius { get; init; }

    /// <summary>Seconds for which a character stays frozen or stained with paint after a wave has touched it.</summary>
    public float EffectDuration { get; init; }

    /// <summary>Radius of the land that a character gets around the tower, so that it comes out on its own land.</summary>
    public float SafeZoneRadius { get; init; }

    public string ActivationSoundName { get; init; } = "Color_Pump";

    /// <summary>Whether bots can use the tower too.</summary>
    public bool IsUseableByOpponents { get; init; }

    public IReadOnlyList<WaveConfiguration> Waves { get; init; } = [];
}

public sealed record WaveConfiguration
{
    public float WaveRadius { get; init; } = 10;

    /// <summary>Whether everybody except the character inside the tower loses the land that the tower's wave covers.</summary>
    public bool UseCutZone { get; init; }

    /// <summary>Whether the character inside the tower gets the land that the tower's wave covers.</summary>
    public bool UseDrawZone { get; init; }

    /// <summary>Whether the wave stains, freezes or kills the characters that it touches, depending on the tower.</summary>
    public bool UseCustomPlayerEffect { get; init; }

    /// <summary>Whether the tower's wave affects a character even if it touches only the character's trail.</summary>
    public bool UseCustomPlayerEffectOnTrailCollision { get; init; }
}
