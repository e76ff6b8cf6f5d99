using Tolva2.Characters;

namespace Tolva2.Powers;

/// <summary>Manages the powers of one character, which are charged and activated together.</summary>
public sealed class PowersController(CharacterConfig config)
{
    readonly List<PowerBase> _powers = [];

    /// <summary>When the powers were last activated. Negative infinity means never.</summary>
    float _activationTime = float.NegativeInfinity;

    /// <summary>Raised with true when the first power has started, and with false when the last one has ended.</summary>
    public event Action<bool>? PowersActivated;

    /// <summary>Raised with the new charge whenever the charge is set. 1 means fully charged.</summary>
    public event Action<float>? PowerChargeUpdated;

    /// <summary>All powers of the character, even those that are not active now.</summary>
    public IReadOnlyList<PowerBase> ActivePowers => _powers;

    public float ChargeFraction { get; private set; }

    public bool IsCharged => ChargeFraction >= 1;

    /// <summary>When the powers were last fully charged.</summary>
    public float ChargeCompleteTime { get; private set; }

    /// <summary>Whether at least one of the powers is active.</summary>
    public bool IsActive { get; private set; }

    /// <summary>How long the powers stay active, in seconds.</summary>
    public float ActivePowerDuration => config.ActiveDuration;

    public float ActivePowerTimeLeft =>
        Math.Max(0, ActivePowerDuration - (Clock.Time - _activationTime));

    /// <summary>How much of the active time is left, as a fraction from 1 to 0.</summary>
    public float ActiveTimeLeftFraction => ActivePowerTimeLeft / ActivePowerDuration;

    /// <summary>Whether a kill made now would be reported as made with powers.</summary>
    public bool HasRecentlyUsedPower
    {
        get
        {
            // This is not a lambda, because it runs in every frame and a lambda would allocate memory.
            foreach (var power in _powers)
                if (power.IsActive || Clock.Time - _activationTime <= power.TrackingDelay)
                    return true;
            return false;
        }
    }

    public void SetPowersCharge(float charge)
    {
        if (charge >= 1 && !IsCharged)
            ChargeCompleteTime = Clock.Time;
        ChargeFraction = charge;
        Safely.Raise(PowerChargeUpdated, charge);
    }

    /// <summary>Adds to the charge. The hero's configuration says which amount makes a full charge.</summary>
    public void ChargePowers(float amount) =>
        SetPowersCharge(ChargeFraction + amount / Math.Max(config.ChargeRequirement, 1));

    public bool HasPower(PowerType type) => _powers.Exists(power => power.Type == type);

    public void AddPower(PowerBase power)
    {
        power.PowerActivated += OnPowerActivated;
        _powers.Add(power);
    }

    public void RemovePower(PowerBase power)
    {
        if (power.IsActive)
            Safely.Run(() => power.Activate(false), $"Deactivating the power {power.Type}");
        power.PowerActivated -= OnPowerActivated;
        _powers.Remove(power);
        Safely.Run(power.OnPowerDestroyed, $"Cleaning up after the removed power {power.Type}");
        RefreshIsActive();
    }

    public void ClearPowers()
    {
        for (var i = _powers.Count - 1; i >= 0; i--)
            RemovePower(_powers[i]);
    }

    public void OnChargeComplete() => ForEach(static power => power.OnChargeComplete());

    public void Activate()
    {
        _activationTime = Clock.Time;
        ForEach(static power => power.Activate(true));
    }

    public void Pause(bool isPaused)
    {
        foreach (var power in _powers)
            power.Pause(isPaused);
    }

    public void Update()
    {
        if (!IsActive)
            return;
        ForEach(static power => power.Update(Clock.Delta));
        if (ActivePowerTimeLeft <= 0)
            ForEach(DeactivateUnlessPaused);
    }

    static void DeactivateUnlessPaused(PowerBase power)
    {
        if (power is { IsActive: true, IsPaused: false })
            power.Activate(false);
    }

    /// <summary>Runs an action for each power. A power that throws an exception is removed, so that the others go on.</summary>
    void ForEach(Action<PowerBase> act)
    {
        for (var i = 0; i < _powers.Count; i++)
        {
            var power = _powers[i];
            try
            {
                act(power);
            }
            catch (Exception fault)
            {
                Log.Error(
                    $"The power {power.Type} failed and is removed from its character",
                    fault
                );
                RemovePower(power);
                i--;
            }
        }
    }

    void OnPowerActivated(PowerBase power, bool isActive)
    {
        RefreshIsActive();
        if (isActive && power.EffectType == PowerEffectType.Instance)
            power.Activate(false);
    }

    void RefreshIsActive()
    {
        var isActive = false;
        foreach (var power in _powers)
            isActive |= power.IsActive;
        if (isActive == IsActive)
            return;
        IsActive = isActive;
        Safely.Raise(PowersActivated, isActive);
    }
}
