using Tolva2.Match;
using Tolva2.Skins;

namespace Tolva2.Presentation;

/// <summary>Gives the character a crown while it owns the most land.</summary>
public sealed class CrownController : Component
{
    /// <summary>How long a character must have played before it can get a crown. At first, the lead changes too often.</summary>
    const float CrownDelay = 3;
    const float ReturnCrownDelay = 1;

    readonly CachedService<CrownViewsPool> _pool = new();

    CrownView? _crown;
    float _secondsPlayed;

    public required PlayerBase Player { get; init; }

    public required CharacterView CharacterView { get; init; }

    public bool IsCrowned => _crown.IsAlive();

    protected override void OnLateUpdate()
    {
        _secondsPlayed = Player.IsStarted ? _secondsPlayed + Clock.Delta : 0;
        if (Player is { IsKing: true, IsCrownHidden: false } && _secondsPlayed > CrownDelay)
            _crown ??= PutOnCrown();
        else if (_crown is not null)
            TakeOffCrown();
    }

    protected override void OnDisabled()
    {
        _secondsPlayed = 0;
        TakeOffCrown();
    }

    CrownView? PutOnCrown()
    {
        var crown = _pool.Get().Get();
        crown?.AttachTo(CharacterView);
        crown?.SetShown(true, instant: false);
        return crown;
    }

    void TakeOffCrown()
    {
        if (_crown.AliveOrNull() is { } crown)
            ReturnToPool(crown);
        _crown = null;
    }

    void ReturnToPool(CrownView crown)
    {
        if (_pool.TryGet() is not { } pool)
            return;
        crown.SetShown(false, instant: false);
        DelayedCall.After(ReturnCrownDelay, () => pool.Return(crown), owner: crown);
    }
}
