using Tolva2.Geometry;
using Tolva2.Match;
using Tolva2.Tests.Geometry;
using Tolva2.Tests.Presentation;

namespace Tolva2.Tests.Match;

/// <summary>No ground has two owners, whatever brought the land to them.</summary>
public sealed class LandOwnershipTests : RunningMatchTest
{
    const string Around = "M -15 -15 H 15 V -3 H 8 V -8 H -8 V 8 H 8 V 3 H 15 V 15 H -15";

    const float StepLength = 0.25f;

    readonly Player _third;

    /// <summary>The player in the middle, the bot around him, and a third one in the only way out.</summary>
    public LandOwnershipTests()
    {
        var characters = ServiceController.Get<ZoneManager>();
        Prepare(() => RunUntil(() => characters.Players.Count > 2));
        _third = characters.Players.Find(player => player.IsAI && player != Bot)!;
        foreach (var other in characters.Players.ToArray())
            if (other != Local && other != Bot && other != _third)
                other.Die(countKill: false);
        Settle(Local, "M -4 -4 H 4 V 4 H -4", at: new(0, 0));
        Settle(Bot, Around, at: new(-12, 0));
        Settle(_third, "M 8 -3 H 15 V 3 H 8", at: new(11, 0));
        RunFrames(5);
    }

    static Vector2 Centre => ServiceController.Get<PlaygroundView>().Bounds.Centre;

    Player? Player => ServiceController.Get<ZoneManager>().MainPlayer;

    public enum Gain
    {
        Kill,
        Paint,
        Loop,
    }

    [Theory]
    [InlineData(Gain.Kill)]
    [InlineData(Gain.Paint)]
    [InlineData(Gain.Loop)]
    public void A_player_whose_land_is_enclosed_by_a_bot_dies_and_loses_the_land(Gain gain)
    {
        Close(gain);
        RunFrames(5);

        Assert.Equal(DeathReason.zone_cut, Local.DeathReason);
        Assert.True(Bot.PlayerZone!.IsPointInside(Centre));
        AssertNothingIsShared();
    }

    [Fact]
    public void An_enclosed_player_hiding_in_a_building_survives_with_a_small_piece_of_land()
    {
        Local.SetHidden();

        Close(Gain.Paint);
        RunFrames(5);
        Local.SetVisible();
        RunFrames(5);

        Assert.Equal((false, true), (Local.IsDead, Local.IsPlayerInZone));
        Assert.InRange(Local.PlayerZone!.GetMeshArea(), 25, 30);
        Assert.True(Bot.PlayerZone!.GetMeshArea() > 800);
        AssertNothingIsShared();
    }

    [Theory]
    [InlineData("M -20 -20 H 0 V 20 H -20", true)]
    [InlineData("M -20 -20 H 20 V 20 H -20", false)] // nothing is left to come back to
    public void A_revived_player_has_land_even_if_a_bot_has_taken_all_of_it(
        string won,
        bool keepsLand
    )
    {
        Local.Die(killer: Bot, deathReason: DeathReason.hit_trail);
        RunFrames(5);
        Paint(Bot, won);
        AssertNothingIsShared();

        Local.Respawn();
        RunFrames(Second);

        Assert.Equal(keepsLand, Player == Local);
        Assert.True(Player is { IsDead: false, PlayerZone: { } land } && land.IsAlive());
        AssertNothingIsShared();
    }

    [Theory]
    [InlineData(4)]
    [InlineData(2)] // others took the border where it began
    public void Ground_painted_away_from_the_players_land_becomes_land_only_if_the_trail_leads_there(
        int border
    )
    {
        foreach (var bot in new[] { Bot, _third })
            bot.Die(countKill: false);
        RunFrames(3);
        var before = Local.PlayerZone!.GetMeshArea();
        Paint(Local, "M 12 -3 h 6 v 6 h -6");
        Assert.Equal(before, Local.PlayerZone.GetMeshArea());

        Walk(Local, "M 0 0 H 15");
        Local.PlayerZone.GenerateZoneMesh(Ring($"M -4 -4 H {border} V 4 H -4"));
        var left = Local.PlayerZone.GetMeshArea();
        Paint(Local, "M 12 -3 h 6 v 6 h -6");
        Paint(Local, "M 11 -4 h 8 v 8 h -8");
        RunFrames(10);

        // The square, and a band over the units between.
        Assert.Equal(left + 64 + 11 - border, Local.PlayerZone.GetMeshArea(), 0.5f);
        Assert.False(Local.IsPlayerInZone);
        Walk(Local, "M 15 0 V 10 H 0 V 0");
        Assert.True(Local.IsPlayerInZone);
        Assert.True(Local.PlayerZone.IsPointInside(Centre + new Vector2(8, 8)));
    }

    void Close(Gain gain)
    {
        if (gain == Gain.Kill)
        {
            _third.Die(killer: Bot, deathReason: DeathReason.zone_cut);
            return;
        }
        _third.Die(countKill: false);
        RunFrames(5);
        if (gain == Gain.Paint)
            Paint(Bot, "M 8 -4 H 14 V 4 H 8");
        else
            Walk(Bot, "M 12 -6 V 6");
    }

    static Vector2[] Ring(string path) =>
        Array.ConvertAll(Drawn.Land(path), point => point + Centre);

    static void Settle(Player player, string land, Vector2 at)
    {
        player.SetMovementEnabled(false, "test");
        player.Trail.Clear();
        player.PlayerZone!.GenerateZoneMesh(Ring(land), checkOverflow: false);
        player.Position = (Centre + at).WithZ(0);
    }

    void Walk(Player player, string way)
    {
        var corners = Drawn.Points(way);
        for (var (at, next) = (corners[0], 1); next < corners.Length; RunFrames())
        {
            player.Position = (Centre + at).WithZ(0);
            next += at == corners[next] ? 1 : 0;
            at = at.MoveTowards(corners[Math.Min(next, corners.Length - 1)], StepLength);
        }
    }

    static void Paint(Player player, string shape) =>
        player.DrawGivenShape(
            Ring(shape),
            showFlyingText: false,
            killPlayersInsideCreatedZone: true,
            ignoreTrail: true
        );

    static void AssertNothingIsShared()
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
