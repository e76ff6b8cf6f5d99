using Tolva2.Characters;

namespace Tolva2.Powers;

/// <summary>The powers of one character: how far they are charged, and that they begin and end together.</summary>
public sealed class PowersController(CharacterConfig config)
{
    readonly List<PowerBase> _powers = [];

    /// <summary>Long before the game began.</summary>
    float _activationTime = float.NegativeInfinity;

    /// <summary>The first of them began, or the last one ended.</summary>
    public event Action<bool>? PowersActivated;

    /// <summary>How far they are charged now, from 0 to 1.</summary>
    public event Action<float>? PowerChargeUpdated;

    /// <summary>All that the character has, also those that do nothing now.</summary>
    public IReadOnlyList<PowerBase> ActivePowers => _powers;

    public float ChargeFraction { get; private set; }

    public bool IsCharged => ChargeFraction >= 1;

    /// <summary>When they became ready; that counts while they are.</summary>
    public float ChargeCompleteTime { get; private set; }

    /// <summary>At least one of them works.</summary>
    public bool IsActive { get; private set; }

    /// <summary>In seconds.</summary>
    public float ActivePowerDuration => config.ActiveDuration;

    public float ActivePowerTimeLeft =>
        Math.Max(0, ActivePowerDuration - (Clock.Time - _activationTime));

    /// <summary>Of their whole time, from 1 to 0.</summary>
    public float ActiveTimeLeftFraction => ActivePowerTimeLeft / ActivePowerDuration;

    /// <summary>Who is killed now has to blame them.</summary>
    public bool HasRecentlyUsedPower
    {
        get
        {
            // Asked in each frame, when a lambda would leave garbage.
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

    /// <summary>Adds a part of what the character has to gather.</summary>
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
            Safely.Run(() => power.Activate(false), $"The end of {power.Type}");
        power.PowerActivated -= OnPowerActivated;
        _powers.Remove(power);
        Safely.Run(power.OnPowerDestroyed, $"Taking {power.Type} away");
        RefreshIsActive();
    }

    public void ClearPowers()
    {
        for (var i = _powers.Count - 1; i >= 0; i--)
            RemovePower(_powers[i]);
    }

    /// <summary>They were charged in this frame.</summary>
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

    /// <summary>In the order in which they came. One that fails is taken away, and the others go on.</summary>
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
                Log.Error($"{power.Type} fails and is taken away", fault);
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
