using Tolva2.Geometry;
using Tolva2.Match;
using Tolva2.Tests.Geometry;
using Tolva2.Tests.Presentation;

namespace Tolva2.Tests.Match;

/// <summary>Tests that no ground belongs to two characters, in whatever way they have won it.</summary>
public sealed class LandOwnershipTests : RunningMatchTest
{
    const string LandAroundPlayer = "M -15 -15 H 15 V -3 H 8 V -8 H -8 V 8 H 8 V 3 H 15 V 15 H -15";

    const float StepLength = 0.25f;

    readonly Player _otherBot;

    /// <summary>Surrounds the player with the land of a bot. A second bot owns the only gap in it.</summary>
    public LandOwnershipTests()
    {
        var characters = ServiceController.Get<ZoneManager>();
        SetUpOrDispose(() => RunUntil(() => characters.Players.Count > 2));
        _otherBot = characters.Players.Find(player => player.IsAI && player != Bot)!;
        foreach (var other in characters.Players.ToArray())
            if (other != Local && other != Bot && other != _otherBot)
                other.Die(countKill: false);
        SetLandAndPosition(Local, "M -4 -4 H 4 V 4 H -4", position: new(0, 0));
        SetLandAndPosition(Bot, LandAroundPlayer, position: new(-12, 0));
        SetLandAndPosition(_otherBot, "M 8 -3 H 15 V 3 H 8", position: new(11, 0));
        RunFrames(5);
    }

    static Vector2 Centre => ServiceController.Get<PlaygroundView>().Bounds.Centre;

    Player? Player => ServiceController.Get<ZoneManager>().MainPlayer;

    public enum LandGain
    {
        Kill,
        Paint,
        Loop,
    }

    [Theory]
    [InlineData(LandGain.Kill)]
    [InlineData(LandGain.Paint)]
    [InlineData(LandGain.Loop)]
    public void A_player_whose_land_is_enclosed_by_a_bot_dies_and_loses_the_land(LandGain gain)
    {
        Close(gain);
        RunFrames(5);

        Assert.Equal(DeathReason.zone_cut, Local.DeathReason);
        Assert.True(Bot.PlayerZone!.IsPointInside(Centre));
        AssertNoLandOverlaps();
    }

    [Fact]
    public void An_enclosed_player_hiding_in_a_building_survives_with_a_small_piece_of_land()
    {
        Local.SetHidden();

        Close(LandGain.Paint);
        RunFrames(5);
        Local.SetVisible();
        RunFrames(5);

        Assert.Equal((false, true), (Local.IsDead, Local.IsPlayerInZone));
        Assert.InRange(Local.PlayerZone!.GetMeshArea(), 25, 30);
        Assert.True(Bot.PlayerZone!.GetMeshArea() > 800);
        AssertNoLandOverlaps();
    }

    [Theory]
    [InlineData("M -20 -20 H 0 V 20 H -20", true)]
    [InlineData("M -20 -20 H 20 V 20 H -20", false)] // the player has no land left to revive on
    public void A_revived_player_has_land_even_if_a_bot_has_taken_all_of_it(
        string wonLandPath,
        bool keepsSomeLand
    )
    {
        Local.Die(killer: Bot, deathReason: DeathReason.hit_trail);
        RunFrames(5);
        Paint(Bot, wonLandPath);
        AssertNoLandOverlaps();

        Local.Respawn();
        RunFrames(Second);

        Assert.Equal(keepsSomeLand, Player == Local);
        Assert.True(Player is { IsDead: false, PlayerZone: { } land } && land.IsAlive());
        AssertNoLandOverlaps();
    }

    [Theory]
    [InlineData(4)]
    [InlineData(2)] // the land has shrunk, so the trail no longer starts at its border
    public void Painting_distant_ground_wins_land_only_if_the_trail_of_the_player_leads_there(
        int borderX
    )
    {
        foreach (var bot in new[] { Bot, _otherBot })
            bot.Die(countKill: false);
        RunFrames(3);
        var before = Local.PlayerZone!.GetMeshArea();
        Paint(Local, "M 12 -3 h 6 v 6 h -6");
        Assert.Equal(before, Local.PlayerZone.GetMeshArea());

        WalkAlong(Local, "M 0 0 H 15");
        Local.PlayerZone.GenerateZoneMesh(GetOutline($"M -4 -4 H {borderX} V 4 H -4"));
        var left = Local.PlayerZone.GetMeshArea();
        Paint(Local, "M 12 -3 h 6 v 6 h -6");
        Paint(Local, "M 11 -4 h 8 v 8 h -8");
        RunFrames(10);

        // The painted square has 64 units. A strip that is 1 unit wide connects it to the border of the land.
        Assert.Equal(left + 64 + 11 - borderX, Local.PlayerZone.GetMeshArea(), 0.5f);
        Assert.False(Local.IsPlayerInZone);
        WalkAlong(Local, "M 15 0 V 10 H 0 V 0");
        Assert.True(Local.IsPlayerInZone);
        Assert.True(Local.PlayerZone.IsPointInside(Centre + new Vector2(8, 8)));
    }

    void Close(LandGain gain)
    {
        if (gain == LandGain.Kill)
        {
            _otherBot.Die(killer: Bot, deathReason: DeathReason.zone_cut);
            return;
        }
        _otherBot.Die(countKill: false);
        RunFrames(5);
        if (gain == LandGain.Paint)
            Paint(Bot, "M 8 -4 H 14 V 4 H 8");
        else
            WalkAlong(Bot, "M 12 -6 V 6");
    }

    static Vector2[] GetOutline(string path) =>
        Array.ConvertAll(TestShapes.Land(path), point => point + Centre);

    static void SetLandAndPosition(Player player, string landPath, Vector2 position)
    {
        player.SetMovementEnabled(false, "test");
        player.Trail.Clear();
        player.PlayerZone!.GenerateZoneMesh(GetOutline(landPath), checkOverflow: false);
        player.Position = (Centre + position).WithZ(0);
    }

    void WalkAlong(Player player, string path)
    {
        var corners = TestShapes.Points(path);
        for (var (at, next) = (corners[0], 1); next < corners.Length; RunFrames())
        {
            player.Position = (Centre + at).WithZ(0);
            next += at == corners[next] ? 1 : 0;
            at = at.MoveTowards(corners[Math.Min(next, corners.Length - 1)], StepLength);
        }
    }

    static void Paint(Player player, string shapePath) =>
        player.DrawGivenShape(
            GetOutline(shapePath),
            showFlyingText: false,
            killPlayersInsideCreatedZone: true,
            ignoreTrail: true
        );

    static void AssertNoLandOverlaps()
    {
        var lands = ServiceController.Get<GameplayZonesManager>().GetZones();
        foreach (var land in lands)
        foreach (var other in lands)
            if (land != other)
                Assert.False(
                    TolvaClipper.TryGetOverlapSurfaceArea(
                        land.ZonePoints,
                        other.ZonePoints,
                        out var area
                    )
                        && area > 0.01f,
                    $"{area} units belong to {land.OwnerID} and {other.OwnerID}"
                );
    }
}
