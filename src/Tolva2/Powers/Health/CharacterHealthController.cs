using Tolva2.Audio;
using Tolva2.Match;

namespace Tolva2.Powers;

/// <summary>Health of a character. Only powers reduce it, and it is full again as soon as no power hurts the character.</summary>
public sealed class CharacterHealthController(PlayerBase owner) : Component
{
    const float PercentagePoint = 0.01f;

    /// <summary>Sound that plays while the player's character is losing health.</summary>
    const string HeartbeatSound = "TR_Health";

    readonly List<ICharacterHealthListener> _listeners = [];

    CharacterHealthbarView? _bar;
    PlayingSound? _heartbeat;

    public float HealthFraction { get; private set; } = 1;

    public static CharacterHealthController GetOrAdd(PlayerBase player) =>
        player.Get<CharacterHealthController>()
        ?? player.Object.Add(new CharacterHealthController(player));

    /// <summary>Reduces the health by this percentage of full health, unless the character is protected.</summary>
    public void RemoveHealth(ICharacterHealthListener listener, float percent)
    {
        if (!owner.CanBeHurt || percent <= 0)
            return;
        if (!_listeners.Contains(listener))
            AddListener(listener);
        HealthFraction = Math.Max(0, HealthFraction - percent * PercentagePoint);
        _bar?.HealthFraction = HealthFraction;
        if (HealthFraction > 0)
            return;
        _listeners[^1].OnHealthDepleted(owner);
        Reset();
    }

    /// <summary>Must be called when the listener no longer hurts the character.</summary>
    public void RemoveListener(ICharacterHealthListener listener)
    {
        if (_listeners.Remove(listener) && _listeners.Count == 0)
            Reset();
    }

    protected override void OnCreated() => owner.Dying += (_, _) => Reset();

    protected override void OnDisabled() => Reset();

    void AddListener(ICharacterHealthListener listener)
    {
        _listeners.Add(listener);
        _bar ??= owner.UIContainer?.GetOrCreateElement<CharacterHealthbarView>(
            CharacterHealthbarView.PoolKey
        );
        _bar?.Show(owner);
        if (owner.IsLocalPlayer)
            _heartbeat ??= Feedback.Play(HeartbeatSound);
    }

    void Reset()
    {
        _listeners.Clear();
        HealthFraction = 1;
        _heartbeat?.Stop();
        _heartbeat = null;
        _bar.AliveOrNull()?.Enabled = false;
        // The bar goes back to a pool after a death, and may then belong to another character.
        _bar = null;
    }
}
