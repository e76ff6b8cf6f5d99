using Tolva2.ArenaItems;
using Tolva2.Characters;
using Tolva2.Economy;
using Tolva2.Match;
using Tolva2.Powers;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.Tests.Powers;

public sealed class PickupPowerTests : PowerTest
{
    static long Coins => CurrenciesController.GetCurrency(Currency.CO);

    [Fact]
    public void Coins_thrown_by_a_power_can_be_collected_only_by_its_owner_and_until_the_power_ends()
    {
        var before = Coins;
        GivePowers(Local, 1, PowerType.CoinDrop).Activate();
        RunFrames(2 * Second);
        var coins = Prizes();
        Assert.NotEmpty(coins);

        var place = coins[0].Position.XY();
        PlaceAt(Bot, place);
        RunFrames(2);
        Assert.Equal(before, Coins);

        PlaceAt(Local, place);
        RunFrames(Second);
        var gained = Coins - before;
        Assert.InRange(gained, 1, coins.Count);

        RunFrames(Duration * Second);
        Assert.Equal((before + gained, 0), (Coins, Prizes().Count));
    }

    [Theory]
    [InlineData(true, 1, 10)]
    [InlineData(true, 20, 25)]
    [InlineData(false, 1, 10)]
    public void The_player_can_collect_a_hidden_treasure_even_if_it_came_from_the_power_of_a_bot(
        bool isPowerOfPlayer,
        int level,
        int coins
    )
    {
        var before = Coins;
        var owner = isPowerOfPlayer ? Local : Bot;
        var powers = GivePowers(owner, level, PowerType.HiddenTreasure);
        powers.Activate();
        RunFrames(2);
        var treasure = Assert.Single(Prizes());
        var place = treasure.Position.XY();
        Assert.True(ServiceController.Get<PlaygroundView>().IsPositionInside(place));

        PlaceAt(Local, place);
        RunFrames(Second);
        Assert.Equal((before + coins, false), (Coins, powers.IsActive));
        Assert.Empty(Prizes());
    }

    [Theory]
    [InlineData(PowerType.CoinDrop)]
    [InlineData(PowerType.HiddenTreasure)]
    public void Prizes_of_a_power_disappear_when_the_match_ends(PowerType power)
    {
        GivePowers(Local, 1, power).Activate();
        RunFrames(2);
        Assert.NotEmpty(Prizes());

        EventBus.FireGameFinishedAllModes(GameMode.Default);
        RunFrames(Second / 2);

        Assert.Empty(Prizes());
    }

    [Fact]
    public void The_Magnet_power_attracts_a_key_pickup_7_units_away_but_not_one_25_units_away()
    {
        var near = SpawnKey(Home + new Vector2(7, 0));
        var far = SpawnKey(Home + new Vector2(-25, 0));
        GivePowers(Local, 1, PowerType.ObjectMagnet).Activate();

        RunFrames(Second / 4);

        Assert.InRange(near.Position.X, Home.X, Home.X + 6);
        Assert.Equal(Home.X - 25, far.Position.X, 0.01f);
    }

    [Fact]
    public void An_arrow_points_to_a_pickup_only_while_the_pickup_is_off_screen_and_stays_on_screen()
    {
        var key = SpawnKey(Home + new Vector2(6, 0));
        var screen = ServiceController.Get<UIController>().GetScreenSync<GameScreenView>()!;
        screen.Content.Object.IsActive = true;
        var pointer = SpawnableFollower.Make(Local, hidesWhileTargetVisible: true)!;
        pointer.Follow(key, icon: null);

        RunFrames(Second);
        Assert.Equal(0, pointer.Alpha);

        key.Position = (Home + new Vector2(40, 60)).WithZ(0);
        RunFrames(Second);
        Assert.Equal(1, pointer.Alpha);
        Assert.True(screen.ScreenRect.CanvasArea.Contains(pointer.CanvasCentre));
    }

    [Fact]
    public void The_Explorer_power_makes_a_character_faster_the_farther_it_is_from_its_land()
    {
        var speed = Local.SpeedModel.GetLinearSpeed();
        var powers = GivePowers(Local, 1, PowerType.Explorer);
        powers.Activate();
        RunFrames();
        Assert.Equal(speed, Local.SpeedModel.GetLinearSpeed());

        WalkTo(Local, Home + new Vector2(0, 12));
        var distance = Vector2.Distance(Local.Position.XY(), Local.Points[0]);
        Assert.True(distance > 3);
        Assert.Equal(
            speed * (1 + distance * 0.015f),
            Local.SpeedModel.GetLinearSpeed(),
            speed * 0.01f
        );

        RunFrames(Duration * Second);
        Assert.Equal((false, speed), (powers.IsActive, Local.SpeedModel.GetLinearSpeed()));
    }

    [Theory]
    [InlineData(1, 1)]
    [InlineData(18, 4)]
    public void The_Tower_Radar_finds_the_nearest_tower_at_level_1_and_the_nearest_4_at_level_18(
        int level,
        int maxTowers
    )
    {
        var towers = StartMatchAndGetTowers()
            .OrderBy(thing => Vector3.Distance(thing.Position, Local.Position))
            .ToArray();
        Assert.NotEmpty(towers);
        var powers = GivePowers(Local, level, PowerType.TowerRadar);
        var radar = (TowerRadarPower)powers.ActivePowers[0];

        powers.Activate();
        Assert.Equal(towers.Take(maxTowers), radar.FoundObjects);

        RunFrames((Duration + 1) * Second);
        Assert.Empty(radar.FoundObjects);
    }

    [Theory]
    [InlineData("flitta_char", true)] // has the Tower Radar
    [InlineData("hoota_char", true)] // has the Map Radar, which also finds towers
    [InlineData("cubby_char", false)]
    public void Bots_can_use_up_all_towers_unless_the_hero_of_the_player_has_a_radar_for_them(
        string hero,
        bool isTowerLeft
    )
    {
        SelectHero(hero);
        var towers = StartMatchAndGetTowers();

        for (var i = 0; i < 8; i++)
        {
            towers.FirstOrDefault()?.Position = Bot.Position;
            RunFrames(4 * Second);
        }

        Assert.Equal(isTowerLeft, towers.Any());
    }

    [Fact]
    public void A_power_up_that_the_quest_asks_for_spawns_before_a_tower_for_the_radar()
    {
        SelectHero("flitta_char");
        var towers = ArenaSpawnees.All.Single(kind => kind.Id == "pumptower");
        Assert.True(towers.IsWanted());

        ServiceController.Get<WorldMapQuestTaskManager>().ActiveTask = new()
        {
            Task = WorldMapQuestTasks.FindAndUseADefencePowerup,
            RequiredCount = 1,
        };

        Assert.False(towers.IsWanted());
    }

    static void SelectHero(string id)
    {
        var characters = ServiceController.Get<CharactersManager>();
        characters.SelectCharacter(characters.GetCharacterById(id)!);
    }

    /// <summary>Starts a match with towers, and returns those that are in the arena whenever they are enumerated.</summary>
    IEnumerable<Spawnable> StartMatchAndGetTowers()
    {
        AnalyticsHelper.SetGameCount(10);
        EventBus.FireGameStartedAllModes(GameMode.Default);
        RunFrames(3 * Second);
        return ServiceController
            .Get<SpawnManager>()
            .SpawnedObjects.Where(thing => thing.Spawnee?.Id == "pumptower");
    }

    static KeyCollectable SpawnKey(Vector2 position)
    {
        var key = KeyCollectable.Template.Instantiate<KeyCollectable>();
        key.OnSpawn(position);
        return key;
    }

    static List<PrizePickup> Prizes() => [.. Scenes.FindComponents<PrizePickup>()];
}
