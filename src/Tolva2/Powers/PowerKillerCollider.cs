using Tolva2.Match;

namespace Tolva2.Powers;

/// <summary>
/// Kills all characters that touch the colliders of its object, except the owner of the power and those in shielded areas. Also
/// removes other characters' mines.
/// </summary>
public class PowerKillerCollider : Component
{
    public required PlayerBase Owner { get; init; }

    public required DeathReason DeathReason { get; init; }

    /// <summary>Whether a character also dies if only its trail is touched.</summary>
    public bool KillsOwnersOfTouchedTrails { get; init; }

    /// <summary>Whether the killer gets the victim's land only if that land touches the killer's own.</summary>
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

    /// <summary>Kills a character, unless something protects it.</summary>
    /// <param name="position">
    /// Where the victim or its trail was touched. A shielded area must cover this position to protect the victim.
    /// </param>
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
