using Tolva2.ArenaItems;
using Tolva2.Match;
using Tolva2.Sdk;
using Tolva2.Tests.Match;
using Tolva2.World;

namespace Tolva2.Tests.ArenaItems;

/// <summary>Tests for which objects spawn in the arena, and where.</summary>
public sealed class PickupSpawnTests : SquareArenaTest
{
    const int FramesUntilSpawned = 400;

    SpawnManager? _spawnManager;

    public PickupSpawnTests()
    {
        Features.ColorPumpBuilding.Config.IsEnabled = false;
        Features.SpawnBalance.Config.PowerUpsPerGame = 0;
        Features.SpawnBalance.Config.KeysPerGame = 0;
        Features.KeySpawnLogic.Config.IsEnabled = false;
        AddCharacterWithLand(id: 1, "M -5 -5 H 5 V 5 H -5", position: default);
    }

    static FeatureConfiguration Features => FeatureManager.Configuration;

    [Theory]
    [InlineData(false, false, 8, 3)]
    [InlineData(false, false, 7, 0)]
    [InlineData(true, false, 8, 0)] // some of those prizes are power-ups, so none spawn in the arena
    [InlineData(true, true, 8, 3)] // matches for a quest have no such prizes
    public void Power_ups_spawn_in_the_arena_unless_the_progress_bar_of_the_match_has_prizes(
        bool hasPrizesOnProgressBar,
        bool isQuest,
        int matchesPlayed,
        int expected
    )
    {
        ServiceController.Get<WorldMapQuestTaskManager>().ActiveTask = isQuest ? new() : null;
        Features.GameplayMilestones.Initialize(
            new() { IsEnabled = hasPrizesOnProgressBar, FirstTimeAppearance = 0 }
        );
        Features.SpawnBalance.Config.PowerUpsPerGame = 3;

        Assert.Equal(expected, StartMatchAndGetPickups(matchesPlayed).Count);
    }

    [Fact]
    public void The_same_random_seed_spawns_the_same_power_ups()
    {
        var kind = ArenaSpawnees.All.Single(kind => kind.Id == "powerup");

        Assert.Equal(Draw(), Draw());

        BonusBase[] Draw()
        {
            Dice.Seed(7);
            return
            [
                .. Enumerable
                    .Range(0, 5)
                    .Select(_ => kind.PickTemplate().Instantiate<VisualBonusItem>().BonusData),
            ];
        }
    }

    [Theory]
    [InlineData("FR", "FR", true)]
    [InlineData("FR", "IT", false)]
    public void An_uncollected_key_pickup_lies_in_the_same_place_in_the_next_match_in_that_country(
        string country,
        string nextCountry,
        bool isSamePlace
    )
    {
        Features.KeySpawnLogic.Initialize(new() { FirstTimeAppearance = 0 });
        SetCountryToPlay(country);
        var place = Assert.Single(StartMatchAndGetPickups()).Position;

        SetCountryToPlay(nextCountry);

        Assert.Equal(isSamePlace, Assert.Single(StartMatchAndGetPickups()).Position == place);
    }

    [Fact]
    public void A_key_pickup_spawns_in_every_second_match_if_half_a_key_per_match_is_configured()
    {
        Features.SpawnBalance.Config.KeysPerGame = 0.5f;

        Assert.Equal(
            [0, 1, 0, 1],
            Enumerable.Range(0, 4).Select(_ => StartMatchAndGetPickups(3).Count)
        );
    }

    [Fact]
    public void Only_pickups_of_a_respawnable_kind_spawn_again_after_a_character_has_taken_them()
    {
        Features.SpawnBalance.Config.KeysPerGame = 1;
        StartMatchAndGetPickups();
        _spawnManager!.RegisterSpawnee(
            new("respawnable", KeyCollectable.Template) { CountPerLevel = 1, Respawnable = true }
        );
        var pickups = StartMatchAndGetPickups(3);
        Assert.Equal(2, pickups.Count);

        foreach (var pickup in pickups)
            pickup.Position = Characters.MainPlayer!.Position;
        RunFrames(FramesUntilSpawned);

        Assert.Equal("respawnable", Assert.Single(_spawnManager.SpawnedObjects).Spawnee?.Id);
        Assert.All(pickups, pickup => Assert.False(pickup.IsAlive()));
    }

    [Fact]
    public void The_only_object_in_a_small_country_is_always_one_that_the_quest_asks_for()
    {
        Features.SpawnBalance.Config.MinimumDistance = 300;
        Features.SpawnBalance.Config.KeysPerGame = 5;
        StartMatchAndGetPickups();
        _spawnManager!.RegisterSpawnee(
            new("wanted", KeyCollectable.Template) { CountPerLevel = 1, IsWanted = () => true }
        );

        var first = Assert.Single(StartMatchAndGetPickups(3));
        first.Position = Characters.MainPlayer!.Position;
        RunFrames(FramesUntilSpawned);

        Assert.Equal("wanted", first.Spawnee?.Id);
        Assert.Equal("wanted", Assert.Single(_spawnManager.SpawnedObjects).Spawnee?.Id);
    }

    [Fact]
    public void Checking_in_each_frame_what_the_quest_asks_for_allocates_no_memory()
    {
        Spawnee[] kinds = [.. ArenaSpawnees.All];
        Assert.DoesNotContain(kinds, static kind => kind.IsWanted());

        var before = GC.GetAllocatedBytesForCurrentThread();
        foreach (var kind in kinds)
            kind.IsWanted();

        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Fact]
    public void If_bots_own_the_whole_country_only_what_the_quest_asks_for_spawns()
    {
        StartMatchAndGetPickups();
        _spawnManager!.RegisterSpawnee(
            new("other", KeyCollectable.Template)
            {
                CountPerLevel = 1,
                KeepLastGameSpawnPosition = true,
            }
        );
        Assert.Single(StartMatchAndGetPickups(3));
        AddCharacterWithLand(id: 2, "M -100 -100 H 100 V 100 H -100", position: default);
        _spawnManager.RegisterSpawnee(
            new("wanted", KeyCollectable.Template) { CountPerLevel = 1, IsWanted = () => true }
        );

        Assert.Equal("wanted", Assert.Single(StartMatchAndGetPickups(3)).Spawnee?.Id);
    }

    [Fact]
    public void Unregistering_a_kind_of_pickup_removes_all_pickups_of_that_kind_from_the_arena()
    {
        Features.SpawnBalance.Config.KeysPerGame = 2;
        var keys = StartMatchAndGetPickups(3);
        Assert.Equal(2, keys.Count);

        var kind = _spawnManager!.UnregisterSpawnee("key")!;
        Assert.Empty(_spawnManager.SpawnedObjects);
        Assert.All(keys, key => Assert.False(key.IsAlive()));

        _spawnManager.RegisterSpawnee(kind);
        Assert.Equal(2, StartMatchAndGetPickups(3).Count);
    }

    [Fact]
    public void A_key_pickup_pulled_by_a_magnet_moves_to_the_magnet_and_stays_there()
    {
        var key = KeyCollectable.Template.Instantiate<AttractableSpawnable>();
        key.Position = new(0, 30, 0);

        key.ApplyAttractionForce(Vector2.Zero, force: 10);
        RunFrames(60);
        Assert.Equal(20, key.Position.Y, 0.5f);
        RunFrames(240);
        Assert.Equal(Vector3.Zero, key.Position);
    }

    /// <summary>Starts a match and returns the objects that have spawned in its arena after a few seconds.</summary>
    List<Spawnable> StartMatchAndGetPickups(int matchesPlayed = 0)
    {
        if (_spawnManager is null)
        {
            _spawnManager = new SceneObject("Things").Add<SpawnManager>();
            _spawnManager.OnServiceInitialize();
        }
        EventBus.FireGameFinishedAllModes(GameMode.Default);
        AnalyticsHelper.SetGameCount(matchesPlayed);
        EventBus.FireGameStartedAllModes(GameMode.Default);
        RunFrames(FramesUntilSpawned);
        return [.. _spawnManager.SpawnedObjects];
    }

    static void SetCountryToPlay(string countryCode)
    {
        var world = WorldDataModel.Instance;
        (world.OverrideFillingCountryTarget, world.IsOverrideFillingCountryActive) = (
            countryCode,
            true
        );
    }
}
