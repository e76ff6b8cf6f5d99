using Tolva2.Match;

namespace Tolva2.Powers;

/// <summary>
/// Kills whoever touches the collider beside it, except the owner of the power and those in shielded areas, and makes foreign
/// mines harmless.
/// </summary>
public class PowerKillerCollider : Component
{
    public required PlayerBase Owner { get; init; }

    public required DeathReason DeathReason { get; init; }

    /// <summary>Who is touched at the trail dies too.</summary>
    public bool KillsOwnersOfTouchedTrails { get; init; }

    /// <summary>The killer only takes land that its own reaches.</summary>
    public bool TakesOnlyConnectedLand { get; init; }

    protected override void OnContactBegan(Collider own, Collider other)
    {
        if (GetVictim(other) is { } victim)
            Kill(
                victim,
                other.Object == victim.Object
                    ? victim.Position.XY()
                    : other.ClosestPoint(Position.XY())
            );
        else if (other.Get<SpawnablePaintMine>() is { } mine && mine.Owner != Owner)
            mine.Defuse();
    }

    PlayerBase? GetVictim(Collider touchedCollider) =>
        touchedCollider.Get<PlayerBase>()
        ?? (
            KillsOwnersOfTouchedTrails
            && touchedCollider.Get<TrailCollider>() is { IsActive: true } trail
                ? trail.Owner
                : null
        );

    /// <param name="position">Where it was touched; a trail may lie far from its owner.</param>
    void Kill(PlayerBase victim, Vector2 position)
    {
        if (
            victim != Owner
            && victim.CanBeHurt
            && !ShieldedAreaHelpers.IsPositionProtectedFrom(position, Owner)
        )
            victim.Die(
                deathReason: DeathReason,
                killer: Owner,
                checkOverlapBeforeTakingZone: TakesOnlyConnectedLand
            );
    }
}
