using Tolva2.ArenaItems;
using Tolva2.Characters;
using Tolva2.Economy;
using Tolva2.Match;
using Tolva2.Powers;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.Tests.Powers;

public sealed class PrizePowerTests : PowerTest
{
    static long Coins => CurrenciesController.GetCurrency(Currency.CO);

    [Fact]
    public void Thrown_coins_are_paid_once_and_only_to_who_threw_them()
    {
        var before = Coins;
        Give(Local, 1, PowerType.CoinDrop).Activate();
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
    [InlineData(true, 1, 6)]
    [InlineData(true, 20, 15)]
    [InlineData(false, 1, 6)]
    public void The_player_finds_a_treasure_whoever_brought_it(bool isOwn, int level, int worth)
    {
        var before = Coins;
        var owner = isOwn ? Local : Bot;
        var powers = Give(owner, level, PowerType.HiddenTreasure);
        powers.Activate();
        RunFrames(2);
        var treasure = Assert.Single(Prizes());
        var place = treasure.Position.XY();
        Assert.True(ServiceController.Get<PlaygroundView>().IsPositionInside(place));

        PlaceAt(Local, place);
        RunFrames(Second);
        Assert.Equal((before + worth, false), (Coins, powers.IsActive));
        Assert.Empty(Prizes());
    }

    [Fact]
    public void A_magnet_pulls_what_lies_in_its_reach()
    {
        var near = LayKey(Home + new Vector2(7, 0));
        var far = LayKey(Home + new Vector2(-25, 0));
        Give(Local, 1, PowerType.ObjectMagnet).Activate();

        RunFrames(Second / 4);

        Assert.InRange(near.Position.X, Home.X, Home.X + 6);
        Assert.Equal(Home.X - 25, far.Position.X, 0.01f);
    }

    [Fact]
    public void A_pointer_stays_on_the_screen_and_off_the_small_map()
    {
        var key = LayKey(Home);
        var screen = ServiceController.Get<UIController>().GetScreenSync<GameScreenView>()!;
        var map = screen.Object.GetInChildren<GameplayMinimapView>()!;
        screen.Content.Object.IsActive = true;
        var pointer = SpawnableFollower.Make(Local.Get<CharacterController>()!)!;
        pointer.Follow(key, icon: null);

        for (var degrees = 0; degrees < 360; degrees += 5)
        {
            key.Position = (Local.Position.XY() + Maths.Direction(degrees) * 60).WithZ(0);
            RunFrames(2);
            var place = pointer.CanvasCentre;
            Assert.True(Camera.CanvasArea.Contains(place), $"{degrees}: {place}");
            Assert.True(
                Vector2.Distance(place, map.CanvasCentre) > (map.Width + pointer.Width) / 2 - 1,
                $"{degrees}: {place}"
            );
        }
    }

    [Fact]
    public void An_explorer_is_faster_the_farther_it_goes()
    {
        var speed = Local.SpeedModel.GetLinearSpeed();
        var powers = Give(Local, 1, PowerType.Explorer);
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
    public void A_tower_radar_points_to_the_nearest_towers(int level, int most)
    {
        AnalyticsHelper.SetGameCount(10);
        EventBus.FireGameStartedAllModes(GameMode.Default);
        RunFrames(3 * Second);
        var towers = ServiceController
            .Get<SpawnManager>()
            .SpawnedObjects.Where(thing => thing.Spawnee?.Id == "pumptower")
            .OrderBy(thing => Vector3.Distance(thing.Position, Local.Position))
            .ToArray();
        Assert.NotEmpty(towers);
        var powers = Give(Local, level, PowerType.TowerRadar);
        var radar = (TowerRadarPower)powers.ActivePowers[0];

        powers.Activate();
        Assert.Equal(towers.Take(most), radar.FoundObjects);

        RunFrames((Duration + 1) * Second);
        Assert.Empty(radar.FoundObjects);
    }

    static KeyCollectable LayKey(Vector2 place)
    {
        var key = KeyCollectable.Template.Instantiate<KeyCollectable>();
        key.OnSpawn(place);
        return key;
    }

    static List<PrizePickup> Prizes() => [.. Scenes.FindComponents<PrizePickup>()];
}
