using Tolva2.Match;
using Tolva2.Presentation;

namespace Tolva2.Powers;

/// <summary>Base class for powers that affect all other characters in an area for as long as they stay there.</summary>
public abstract class AreaOfEffectPower<TSettings>(
    CharacterController character,
    TSettings settings
) : PowerBase<TSettings>(character, settings)
    where TSettings : PowerSettingsBase
{
    readonly CachedService<ZoneManager> _characters = new();
    readonly List<Player> _affectedPlayers = [];
    readonly Dictionary<Player, PlayerVfxInstanceView> _targetEffects = [];

    public override PowerEffectType EffectType => PowerEffectType.Timer;

    /// <summary>Particles around each affected character, in the colour of the power's owner.</summary>
    protected abstract Template TargetParticlesTemplate { get; }

    /// <summary>Effect on the owner's land if the power acts there, or null if it acts in another area.</summary>
    private protected OwnLandEffect? OwnLandEffect { get; init; }

    protected virtual bool IsInAffectedArea(Player other) =>
        OwnLandEffect?.IsPlayerOnLand(other) is true;

    /// <summary>Called in every frame for each character in the area.</summary>
    protected abstract void ApplyEffect(Player other, float deltaTime);

    /// <summary>Called when the power no longer affects a character: it has left the area, or the power has ended.</summary>
    protected abstract void RemoveEffect(Player other);

    protected override void OnPowerActivated(bool isActive)
    {
        if (isActive)
        {
            OwnLandEffect?.Show();
            UpdateAffectedPlayers();
            return;
        }
        OwnLandEffect?.Hide();
        for (var i = _affectedPlayers.Count - 1; i >= 0; i--)
            StopAffecting(i);
    }

    protected override void OnPowerUpdated(float deltaTime)
    {
        OwnLandEffect?.Show();
        UpdateAffectedPlayers();
        for (var i = 0; i < _affectedPlayers.Count; i++)
            ApplyEffect(_affectedPlayers[i], deltaTime);
    }

    protected internal override void OnPowerDestroyed()
    {
        foreach (var particles in _targetEffects.Values)
            particles.AliveOrNull()?.Object.Destroy();
        _targetEffects.Clear();
        OwnLandEffect?.Destroy();
    }

    void UpdateAffectedPlayers()
    {
        for (var i = _affectedPlayers.Count - 1; i >= 0; i--)
            if (!CanAffect(_affectedPlayers[i]))
                StopAffecting(i);
        foreach (var other in _characters.Get().Players)
            if (other != Owner && !_affectedPlayers.Contains(other) && CanAffect(other))
                StartAffecting(other);
    }

    bool CanAffect(Player other) =>
        other.IsAlive() && other is { IsDead: false, IsPumping: false } && IsInAffectedArea(other);

    void StartAffecting(Player other)
    {
        _affectedPlayers.Add(other);
        if (!_targetEffects.TryGetValue(other, out var particles))
        {
            _targetEffects[other] = particles =
                TargetParticlesTemplate.Instantiate<PlayerVfxInstanceView>(other.Object);
            particles.SetColor(Character.MainColor);
        }
        particles.SetEmissionEnabled(true);
    }

    void StopAffecting(int affectedPlayerIndex)
    {
        var other = _affectedPlayers[affectedPlayerIndex];
        _affectedPlayers.RemoveAt(affectedPlayerIndex);
        if (!other.IsAlive())
        {
            _targetEffects.Remove(other);
            return;
        }
        _targetEffects[other].SetEmissionEnabled(false);
        RemoveEffect(other);
    }
}
