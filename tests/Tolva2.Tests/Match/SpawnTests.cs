using Tolva2.ArenaItems;
using Tolva2.Match;
using Tolva2.Sdk;
using Tolva2.Tests.Geometry;
using Tolva2.World;

namespace Tolva2.Tests.Match;

public sealed class SpawnTests : SquareArenaTest
{
    [Fact]
    public void Bots_spawn_on_free_ground_and_never_close_to_the_player()
    {
        var (player, _) = AddCharacterWithLand(id: 1, "M -5 -5 H 5 V 5 H -5", position: default);
        var (_, taken) = AddCharacterWithLand(
            id: 2,
            "M 20 -100 H 100 V 100 H 20",
            position: new(60, 0)
        );
        RunFrames();

        var places = Enumerable
            .Range(0, 200)
            .Select(_ => Characters.GetAvailablePosition(radius: 3, safeZoneRadius: 0))
            .Where(place => place != Vector2.Zero)
            .ToArray();
        Assert.NotEmpty(places);
        Assert.All(places, place =>
        {
            Assert.True(Vector2.Distance(place, player.Position.XY()) > 20);
            Assert.True(!taken.ZoneCollider.Contains(place) && place.X < 17);
        });
    }

    [Fact]
    public void A_bot_is_removed_if_the_arena_has_no_room_for_the_player()
    {
        var (owner, _) = AddCharacterWithLand(
            id: 2,
            "M -100 -100 H 100 V 100 H -100",
            position: default
        );
        RunFrames();

        Characters.SpawnPlayer(new());
        Assert.Null(Characters.MainPlayer);
        RunFrames(count: 10);

        Assert.True(owner.IsDestroyed);
        Assert.NotNull(Characters.MainPlayer);
    }

    [Fact]
    public void The_player_spawns_on_dry_ground_even_if_the_centre_of_the_country_is_water()
    {
        FeatureManager.Configuration.StartingShapes.Initialize(new() { IsEnabled = true });
        ServiceController.Get<StartingShapesController>().OnServiceInitialize();
        Arena.SetOutline(TestShapes.Points("M -50 -50 H 50 V 50 H 20 V -20 H -20 V 50 H -50"));

        Characters.SpawnPlayer(new());

        var player = Characters.MainPlayer!;
        Assert.True(player.PlayerZone!.IsPointInside(player.Position.XY()));
    }

    [Theory]
    [InlineData(0, 1)]
    [InlineData(1, 1.25f)]
    [InlineData(8, 3)]
    public void Upgrading_the_territory_power_up_gives_the_player_more_land_at_the_start(
        int upgrades,
        float landFactor
    )
    {
        PowerUps.Get(PowerUpType.BonusTerritory).CurrentUpgradeTier = upgrades;

        Characters.SpawnPlayer(new());

        var usual = MathF.PI * 3 * 3;
        Assert.Equal(usual * landFactor, Characters.MainPlayer!.PlayerZone!.GetMeshArea(), 0.3f);
    }

    [Theory]
    [InlineData(0, 2, 6)]
    [InlineData(5, 2, 8)]
    [InlineData(40, 2, 14)]
    [InlineData(40, 0, 6)]
    public void Matches_have_more_bots_the_more_matches_the_player_has_played(
        int matchesPlayed,
        int matchesPerAddedBot,
        int expected
    )
    {
        AnalyticsHelper.SetGameCount(matchesPlayed);
        FeatureManager.Configuration.LimitBots.Initialize(
            new() { LimitBots_LevelsPerAddedBot = matchesPerAddedBot }
        );

        Assert.Equal(expected, new DefaultBotsController().GetMaxBotCount());
    }

    [Theory]
    [InlineData(0, 1)]
    [InlineData(25, 2)]
    [InlineData(60, 3)]
    [InlineData(80, 4)]
    public void The_first_country_gets_more_bots_as_its_progress_grows(int progress, int expected)
    {
        WorldDataModel.Instance.CurrentCountryProgressInt = progress;
        FeatureManager.Configuration.LimitBots.Initialize(
            new()
            {
                OpponentIntroduction = true,
                PercentageSteps = [0, 25, 50, 75],
                Opponents = [1, 2, 3, 4],
            }
        );

        Assert.Equal(expected, new DefaultBotsController().GetMaxBotCount());
    }

    [Theory]
    [InlineData(0, 0.5f)]
    [InlineData(20_000, 50.5f)]
    [InlineData(39_800, 100)]
    [InlineData(60_000, 100)]
    public void Land_area_is_converted_to_a_percentage_of_the_arena_and_capped_at_100(
        float area,
        float percent
    ) => Assert.Equal(percent, Arena.GetPercent(area), 0.001f);
}
