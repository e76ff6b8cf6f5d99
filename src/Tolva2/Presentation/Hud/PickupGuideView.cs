using Tolva2.ArenaItems;
using Tolva2.Match;
using Tolva2.Powers;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>
/// Shows the player the way to pickups with two arrows at the edge of the screen. A golden one points to the nearest important
/// pickup, such as a key. The other one points to the nearest pickup of a kind that the player has never taken, or that the quest
/// asks for. Both ignore pickups that a hint has yet to explain.
/// </summary>
public sealed class PickupGuideView(MatchHintView hints) : Element("Pickup Guide")
{
    const float SecondsBetweenSearches = 0.25f;

    /// <summary>
    /// Distance at which the arrow turns to another pickup, as a fraction of the distance to the current one. If this were 1, the
    /// arrow could jump back and forth between two pickups.
    /// </summary>
    const float MaxDistanceOfNewTarget = 0.8f;

    /// <summary>
    /// Factor for the distance of pickups that a hint explains right now. The arrow points to one of them, even if others are nearer.
    /// </summary>
    const float DistanceFactorDuringHint = 0.001f;

    readonly CachedService<SpawnManager> _arena = new();

    SpawnableFollower? _importantArrow;
    SpawnableFollower? _newKindArrow;
    float _nextSearchTime;

    protected override void OnDisabled()
    {
        // The next match needs new arrows, because these belong to the player of this match.
        _importantArrow.AliveOrNull()?.Object.Destroy();
        _newKindArrow.AliveOrNull()?.Object.Destroy();
        (_importantArrow, _newKindArrow) = (null, null);
        base.OnDisabled();
    }

    protected override void OnUpdate()
    {
        if (Clock.UnscaledTime < _nextSearchTime)
            return;
        _nextSearchTime = Clock.UnscaledTime + SecondsBetweenSearches;
        UpdateArrow(ref _importantArrow, isImportant: true);
        UpdateArrow(ref _newKindArrow, isImportant: false);
    }

    void UpdateArrow(ref SpawnableFollower? arrow, bool isImportant)
    {
        if (
            MatchHintView.CanPlayerRun
            && IGameModeController.Current?.MainPlayer is { } player
            && FindTarget(player.Position.XY(), arrow?.Spawnable, isImportant) is { } target
        )
        {
            arrow ??= SpawnableFollower.Make(
                player,
                hasDynamicScale: false,
                hidesWhileTargetVisible: true,
                isImportant
            );
            arrow?.Follow(target, SpawnableFollower.GetIcon(target));
        }
        else
            arrow?.Hide();
    }

    /// <summary>Returns the nearest pickup that is important, or of a kind that is new to the player. Null if there is none.</summary>
    Spawnable? FindTarget(Vector2 playerPosition, Spawnable? currentTarget, bool isImportant)
    {
        if (_arena.TryGet()?.SpawnedObjects is not { } objects)
            return null;
        var (nearest, minDistance) = ((Spawnable?)null, float.PositiveInfinity);
        for (var i = 0; i < objects.Count; i++)
        {
            if (
                objects[i].Spawnee is not { } kind
                || kind.IsImportant != isImportant
                || !(isImportant || kind.IsWanted())
                || !hints.IsExplained(objects[i])
            )
                continue;
            var distance = Vector2.Distance(objects[i].Position.XY(), playerPosition);
            if (objects[i] == currentTarget)
                distance *= MaxDistanceOfNewTarget;
            if (hints.IsExplaining(objects[i]))
                distance *= DistanceFactorDuringHint;
            if (distance < minDistance)
                (nearest, minDistance) = (objects[i], distance);
        }
        return nearest;
    }
}
