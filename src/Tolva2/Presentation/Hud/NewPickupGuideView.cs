using Tolva2.ArenaItems;
using Tolva2.Match;
using Tolva2.Powers;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>
/// Shows the player the way to a kind of pickup that they have never taken: an arrow at the edge of the screen points to the
/// nearest one, as soon as a hint has explained it.
/// </summary>
public sealed class NewPickupGuideView(MatchHintView hints) : Element("New Pickup Guide")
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

    SpawnableFollower? _arrow;
    float _nextSearchTime;

    protected override void OnDisabled()
    {
        // The next match needs a new arrow, in the colour that the player has then.
        _arrow.AliveOrNull()?.Object.Destroy();
        _arrow = null;
        base.OnDisabled();
    }

    protected override void OnUpdate()
    {
        if (Clock.UnscaledTime < _nextSearchTime)
            return;
        _nextSearchTime = Clock.UnscaledTime + SecondsBetweenSearches;
        if (
            MatchHintView.CanPlayerRun
            && IGameModeController.Current?.MainPlayer is { } player
            && FindTarget(player.Position.XY()) is { } target
        )
        {
            _arrow ??= SpawnableFollower.Make(
                player,
                hasDynamicScale: false,
                hidesWhileTargetVisible: true
            );
            _arrow?.Follow(target, target.Get<PickupView>()?.BasePicture);
        }
        else
            _arrow?.Hide();
    }

    /// <summary>Returns the nearest pickup of a kind that is new to the player, or null if there is none.</summary>
    Spawnable? FindTarget(Vector2 playerPosition)
    {
        if (_arena.TryGet()?.SpawnedObjects is not { } objects)
            return null;
        var (nearest, minDistance) = ((Spawnable?)null, float.PositiveInfinity);
        for (var i = 0; i < objects.Count; i++)
        {
            if (objects[i].Spawnee?.IsNewToPlayer() != true || !hints.IsExplained(objects[i]))
                continue;
            var distance = Vector2.Distance(objects[i].Position.XY(), playerPosition);
            if (objects[i] == _arrow?.Spawnable)
                distance *= MaxDistanceOfNewTarget;
            if (hints.IsExplaining(objects[i]))
                distance *= DistanceFactorDuringHint;
            if (distance < minDistance)
                (nearest, minDistance) = (objects[i], distance);
        }
        return nearest;
    }
}
