using Tolva2.Match;

namespace Tolva2.BattleRoyale;

/// <summary>Steers a bot in a battle royale. Its loops lead towards ground that stays free of lava, and become smaller.</summary>
public sealed class BattleRoyaleAiController(PlayerBase player) : AIController(player)
{
    /// <summary>How directly a corner of the land must face the safe area, as the cosine of the angle between them.</summary>
    const float MinFacingDot = 0.2f;

    readonly CachedService<BattleRoyaleController> _match = new();
    readonly List<Vector2> _corners = [];

    static BattleRoyaleConfig Config => FeatureManager.Configuration.BattleRoyale.Config;

    protected override float ForwardSeeDistance => Config.BotForwardSightDistance;

    DangerZone DangerZone => _match.Get().DangerZone;

    float Seconds => _match.Get().MatchDurationInSeconds;

    /// <summary>Keeps the bot on its route when it enters its own land. In other modes, it then picks a new one.</summary>
    public override void ChooseDestinations(ChooseDestinationReasons reason)
    {
        if (reason != ChooseDestinationReasons.OnZoneEnter || Waypoints.Count == 0)
            base.ChooseDestinations(reason);
    }

    protected override void AddLoopWaypoints()
    {
        var share = Math.Clamp(
            (Seconds - Config.BotIncreaseLoopToSafeZoneChanceDelaySeconds)
                / Config.BotIncreaseLoopTowardsSafeZoneChanceDurationSeconds,
            0,
            1
        );
        var isTowardsSafety = Dice.Game.Chance(
            Maths.Lerp(Config.BotLoopToSafeZoneChance, 1, share)
        );
        var from = PickLandCorner(isTowardsSafety);
        var to = PickLandCorner(isTowardsSafety, excludedCorner: from);
        var chord = (to - from).NormalizedOrZero();
        var safety = (DangerZone.FinalSafeCentre - (from + to) / 2).NormalizedOrZero();
        var bulge = Maths.Cross(chord, safety) * new Vector2(-chord.Y, chord.X);
        Waypoints.Add(from);
        Waypoints.Add(Vector2.Lerp(from, to, 0.33f) + bulge * RollLoopDistanceFromLand());
        Waypoints.Add(Vector2.Lerp(from, to, 0.66f) + bulge * RollLoopDistanceFromLand());
        Waypoints.Add(to);
    }

    protected override void FollowPath()
    {
        base.FollowPath();
        // The lava has reached the next waypoint.
        if (Waypoints is [var next, ..] && DangerZone.Contains(next))
            ChooseDestinations(ChooseDestinationReasons.Default);
    }

    float RollLoopDistanceFromLand()
    {
        var share = Math.Clamp(
            (Seconds - Config.BotReduceWanderDelaySeconds) / Config.BotReduceWanderDurationSeconds,
            0,
            1
        );
        return Dice.Game.Between(
            Config.BotMinLoopDistance,
            Maths.Lerp(Config.BotMaxLoopDistance, Config.BotMinLoopDistance, share)
        );
    }

    /// <summary>Returns a random corner of the bot's land outside the lava. If there is none, returns a safe point.</summary>
    Vector2 PickLandCorner(bool mustFaceSafeArea, Vector2? excludedCorner = null)
    {
        _corners.Clear();
        var centre = Vector2.Zero;
        foreach (var corner in Player.OwnZone?.ZonePoints ?? [])
        {
            centre += corner;
            if (corner != excludedCorner && !DangerZone.Contains(corner))
                _corners.Add(corner);
        }
        if (_corners.Count == 0)
            return DangerZone.FinalSafeCentre
                + Dice.Game.PickPointInUnitCircle() * Config.DangerMinRadius;
        if (mustFaceSafeArea)
        {
            centre /= Player.OwnZone!.ZonePoints.Length;
            var directionToSafety = (DangerZone.FinalSafeCentre - centre).NormalizedOrZero();
            for (var i = 0; i < _corners.Count; i++)
            {
                var corner = Dice.Game.Pick(_corners);
                if (
                    Vector2.Dot(directionToSafety, (corner - centre).NormalizedOrZero())
                    > MinFacingDot
                )
                    return corner;
            }
        }
        return Dice.Game.Pick(_corners);
    }
}
