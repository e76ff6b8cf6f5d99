using Tolva2.Match;
using Tolva2.Presentation;

namespace Tolva2.Powers;

/// <summary>Acts on all others who stand on a certain ground, as long as it lasts.</summary>
public abstract class AreaOfEffectPower<TSettings> : PowerBase<TSettings>
    where TSettings : PowerSettingsBase
{
    readonly CachedService<ZoneManager> _characters = new();
    readonly List<Player> _affectedPlayers = [];
    readonly Dictionary<Player, PlayerVfxInstanceView> _targetEffects = [];

    public override PowerEffectType EffectType => PowerEffectType.Timer;

    /// <summary>Surrounds everybody on this ground, in the colour of the owner.</summary>
    protected abstract Template TargetParticlesTemplate { get; }

    /// <summary>The land on which it acts, unless it says itself whom it reaches.</summary>
    private protected OwnLandEffect? OwnLandEffect { get; set; }

    protected virtual bool IsInAffectedArea(Player other) =>
        OwnLandEffect?.IsPlayerOnLand(other) is true;

    /// <summary>In each frame that somebody spends there.</summary>
    protected abstract void ApplyEffect(Player other, float deltaTime);

    /// <summary>It left, or the power ended.</summary>
    protected abstract void Release(Player other);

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
        foreach (var mark in _targetEffects.Values)
            mark.AliveOrNull()?.Object.Destroy();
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
        if (!_targetEffects.TryGetValue(other, out var mark))
        {
            _targetEffects[other] = mark =
                TargetParticlesTemplate.Instantiate<PlayerVfxInstanceView>(other.Object);
            mark.SetColor(Character.MainColor);
        }
        mark.SetEmissionEnabled(true);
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
        Release(other);
    }
}
