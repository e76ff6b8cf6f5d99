using Tolva2.ArenaItems;
using Tolva2.Match;
using Tolva2.Sdk;
using Tolva2.Tests.Match;
using Tolva2.World;

namespace Tolva2.Tests.ArenaItems;

/// <summary>What lies in the arena, and where.</summary>
public sealed class ArenaKindTests : MatchTest
{
    const int LongEnough = 400;

    SpawnManager? _things;

    public ArenaKindTests()
    {
        Features.ColorPumpBuilding.Config.IsEnabled = false;
        Features.SpawnBalance.Config.PowerUpsPerGame = 0;
        Features.SpawnBalance.Config.KeysPerGame = 0;
        Features.KeySpawnLogic.Config.IsEnabled = false;
        Settle(id: 1, "M -5 -5 H 5 V 5 H -5", at: default);
    }

    static FeatureConfiguration Features => FeatureManager.Configuration;

    [Theory]
    [InlineData(false, false, 8, 3)]
    [InlineData(false, false, 7, 0)]
    [InlineData(true, false, 8, 0)] // they stand on the way of the match then
    [InlineData(true, true, 8, 3)] // but not on that of a quest, which may ask for one
    public void Power_ups_lie_in_the_arena(
        bool hasPrizesOnTheWay,
        bool isQuest,
        int matches,
        int expected
    )
    {
        Serve(
            ServiceControllerIds.SceneSuperGoal,
            new WorldMapQuestTaskManager { ActiveTask = isQuest ? new() : null }
        );
        Features.GameplayMilestones.Initialize(
            new() { IsEnabled = hasPrizesOnTheWay, FirstTimeAppearance = 0 }
        );
        Features.SpawnBalance.Config.PowerUpsPerGame = 3;

        Assert.Equal(expected, PlayMatch(matches).Count);
    }

    [Fact]
    public void A_seed_always_brings_the_same_power_ups()
    {
        var kind = ArenaKinds.All.Single(kind => kind.Id == "powerup");

        Assert.Equal(Draw(), Draw());

        BonusBase[] Draw()
        {
            Dice.Seed(7);
            return
            [
                .. Enumerable
                    .Range(0, 5)
                    .Select(_ => kind.DrawTemplate().Instantiate<VisualBonusItem>().BonusData),
            ];
        }
    }

    [Theory]
    [InlineData("FR", "FR", true)]
    [InlineData("FR", "IT", false)]
    public void A_key_that_nobody_took_waits_for_the_next_match(
        string country,
        string next,
        bool isSamePlace
    )
    {
        Features.KeySpawnLogic.Initialize(new() { FirstTimeAppearance = 0 });
        PlayFor(country);
        var place = Assert.Single(PlayMatch()).Position;

        PlayFor(next);

        Assert.Equal(isSamePlace, Assert.Single(PlayMatch()).Position == place);
    }

    [Fact]
    public void Half_a_key_a_match_is_one_in_every_second()
    {
        Features.SpawnBalance.Config.KeysPerGame = 0.5f;

        Assert.Equal([0, 1, 0, 1], Enumerable.Range(0, 4).Select(_ => PlayMatch(3).Count));
    }

    [Fact]
    public void A_kind_can_be_taken_out_with_all_that_lies_there()
    {
        Features.SpawnBalance.Config.KeysPerGame = 2;
        var keys = PlayMatch(3);
        Assert.Equal(2, keys.Count);

        var kind = _things!.UnregisterSpawnee("key")!;
        Assert.Empty(_things.SpawnedObjects);
        Assert.All(keys, key => Assert.False(key.IsAlive()));

        _things.RegisterSpawnee(kind);
        Assert.Equal(2, PlayMatch(3).Count);
    }

    [Fact]
    public void What_is_pulled_comes_to_the_middle_and_stays_there()
    {
        var key = KeyCollectable.Template.Instantiate<AttractableSpawnable>();
        key.Position = new(0, 30, 0);

        key.ApplyAttractionForce(Vector2.Zero, force: 10);
        Run(60);
        Assert.Equal(20, key.Position.Y, 0.5f);
        Run(240);
        Assert.Equal(Vector3.Zero, key.Position);
    }

    /// <summary>What lay in the arena of a match, so many having been begun.</summary>
    List<Spawnable> PlayMatch(int matches = 0)
    {
        if (_things is null)
        {
            _things = new SceneObject("Things").Add<SpawnManager>();
            _things.OnServiceInitialize();
        }
        EventBus.FireGameFinishedAllModes(GameMode.Default);
        AnalyticsHelper.SetGameCount(matches);
        EventBus.FireGameStartedAllModes(GameMode.Default);
        Run(LongEnough);
        return [.. _things.SpawnedObjects];
    }

    static void PlayFor(string code)
    {
        var world = WorldDataModel.Instance;
        (world.OverrideFillingCountryTarget, world.IsOverrideFillingCountryActive) = (code, true);
    }
}
