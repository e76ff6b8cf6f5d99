using Tolva2.Audio;
using Tolva2.Match;

namespace Tolva2.Powers;

/// <summary>The health of a character. It matters only while something hurts it, and is full again as soon as nothing does.</summary>
public sealed class CharacterHealthController : Component
{
    const float PercentagePoint = 0.01f;

    /// <summary>The player hears it as long as something hurts.</summary>
    const string Heartbeat = "TR_Health";

    readonly List<ICharacterHealthListener> _listeners = [];

    PlayerBase _owner = null!;
    CharacterHealthbarView? _bar;
    PlayingSound? _heartbeat;

    /// <summary>From 0 to 1.</summary>
    public float HealthFraction { get; private set; } = 1;

    public static CharacterHealthController GetOrAdd(PlayerBase player) =>
        player.Get<CharacterHealthController>()
        ?? player.Object.Add(new CharacterHealthController());

    /// <summary>Takes so many percent of full health away; nothing from whom nothing can kill.</summary>
    public void RemoveHealth(ICharacterHealthListener listener, float percent)
    {
        if (!_owner.CanBeHurt || percent <= 0)
            return;
        if (!_listeners.Contains(listener))
            AddListener(listener);
        HealthFraction = Math.Max(0, HealthFraction - percent * PercentagePoint);
        _bar?.HealthFraction = HealthFraction;
        if (HealthFraction > 0)
            return;
        _listeners[^1].OnHealthDepleted(_owner);
        Reset();
    }

    /// <summary>This does not hurt it any more.</summary>
    public void RemoveListener(ICharacterHealthListener listener)
    {
        if (_listeners.Remove(listener) && _listeners.Count == 0)
            Reset();
    }

    protected override void OnCreated()
    {
        _owner = Get<PlayerBase>()!;
        _owner.Dying += (_, _) => Reset();
    }

    protected override void OnDisabled() => Reset();

    void AddListener(ICharacterHealthListener listener)
    {
        _listeners.Add(listener);
        _bar ??= _owner.UIContainer?.GetOrCreateElement<CharacterHealthbarView>(
            CharacterHealthbarView.PoolKey
        );
        _bar?.Activate(true);
        if (_owner.IsLocalPlayer)
            _heartbeat ??= Feedback.Play(Heartbeat);
    }

    void Reset()
    {
        _listeners.Clear();
        HealthFraction = 1;
        _heartbeat?.Stop();
        _heartbeat = null;
        _bar.AliveOrNull()?.Activate(false);
        // What hangs above a character may belong to another one after its death.
        _bar = null;
    }
}
