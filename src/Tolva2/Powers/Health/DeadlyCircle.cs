using Tolva2.Match;

namespace Tolva2.Powers;

/// <summary>Kills others at once, wherever its owner lets it be. Shielded areas protect from it.</summary>
sealed class DeadlyCircle(PlayerBase owner, DeathReason reason, bool checkOverlap = false)
{
    readonly CachedService<ZoneManager> _characters = new();

    /// <summary>A death changes the list of all who play.</summary>
    readonly List<Player> _victims = [];

    public void Touch(Vector2 centre, float radius)
    {
        _victims.Clear();
        foreach (var other in _characters.Get().Players)
            if (
                other != owner
                && other is { IsDead: false, IsPumping: false }
                && other.Circle.IsWithin(radius, centre)
                && !ShieldedAreaHelpers.IsProtected(other, owner)
            )
                _victims.Add(other);
        foreach (var victim in _victims)
            victim.Die(
                deathReason: reason,
                killer: owner,
                checkOverlapBeforeTakingZone: checkOverlap
            );
    }
}
