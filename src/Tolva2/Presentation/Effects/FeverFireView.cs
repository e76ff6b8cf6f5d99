using Tolva2.Match;

namespace Tolva2.Presentation;

/// <summary>Base class for fire that burns while a character is in Fever.</summary>
public abstract class FeverFireView : Visual
{
    const float FadeSeconds = 0.3f;

    public required PlayerBase Player { get; init; }

    /// <summary>How far the fire has grown, from 0 (there is none) to 1.</summary>
    protected float Presence { get; private set; }

    /// <summary>Puts out the fire of a character that died in Fever and comes back.</summary>
    protected override void OnEnabled()
    {
        base.OnEnabled();
        Presence = 0;
    }

    protected override void OnUpdate() =>
        Presence = Presence.MoveTowards(
            Player is { IsInFever: true, IsDead: false, IsPumping: false } ? 1 : 0,
            Clock.Delta / FadeSeconds
        );
}
