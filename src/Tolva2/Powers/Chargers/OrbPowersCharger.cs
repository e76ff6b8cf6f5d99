namespace Tolva2.Powers;

/// <summary>Charges the powers with orbs that the character collects in the arena.</summary>
public sealed class OrbPowersCharger(CharacterController character) : IPowersCharger
{
    public float Multiplier { get; set; } = 1;

    /// <summary>Number of orbs since the powers were last activated.</summary>
    public int OrbsCollected { get; private set; }

    PowersController Powers => character.PowerController;

    /// <summary>Whether an orb would count now. Orbs are wasted while the powers are charged or active.</summary>
    bool CanCollectOrbs =>
        character.Player is { IsStarted: true, IsDead: false }
        && Powers is { IsActive: false, IsCharged: false };

    static int NumOrbsForCharge =>
        FeatureManager.Configuration.CharacterPowers.Config.NumOrbsForCharge;

    public void HandleOrbsCollected(int count)
    {
        if (count < 1)
            Log.Warning($"Orb collection ignored: Invalid count ({count})");
        else if (CanCollectOrbs)
            OrbsCollected += count;
    }

    public void Update()
    {
        var charge = Math.Min(1, OrbsCollected * Multiplier / NumOrbsForCharge);
        if (charge != Powers.ChargeFraction && CanCollectOrbs)
            Powers.SetPowersCharge(charge);
    }

    public void Reset()
    {
        OrbsCollected = 0;
        Powers.SetPowersCharge(0);
    }

    public void Dispose() { }
}
