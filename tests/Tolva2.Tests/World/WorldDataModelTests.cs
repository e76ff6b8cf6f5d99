using Tolva2.Tests.Core;
using Tolva2.World;

namespace Tolva2.Tests.World;

public class WorldDataModelTests : GameTest
{
    static WorldDataModel World => WorldDataModel.Instance;

    [Theory]
    [InlineData(0.425f, 42)]
    [InlineData(0.435f, 44)]
    public void Country_progress_from_an_old_save_is_converted_to_whole_percent(
        float share,
        int percent
    )
    {
        TolvaStorage.SetFloat("Zandor_WorldV3_CurrentCountryProgress", share);

        Assert.Equal(percent, World.CurrentCountryProgressInt);
        Assert.Equal(percent, TolvaStorage.GetInt("Zandor_WorldV3_CurrentCountryProgressInt"));
    }

    [Fact]
    public void Country_and_world_progress_outside_the_valid_range_is_set_to_the_nearest_valid_value()
    {
        World.CurrentCountryProgressInt = 150;
        World.WorldDominationProgress = -3;

        Assert.Equal((100, 0f), (World.CurrentCountryProgressInt, World.WorldDominationProgress));
    }

    [Fact]
    public void Loading_a_snapshot_brings_back_the_world_from_before_a_reset()
    {
        World.CurrentCountryCode = "fr";
        World.LastFillingCountryCode = "es";
        World.FixedOrderCountryHash = "0f";
        World.CurrentCountryProgressInt = 62;
        World.WorldDominationProgress = 0.25f;
        World.IsGoldenShieldActive = true;
        World.IsFixedOrderEnabled = true;
        World.LastClaimDate = new DateTimeOffset(2026, 5, 4, 12, 0, 0, TimeSpan.Zero);
        var snapshot = Json.Serialize(World.GetWorldState());

        World.ClearPersistence();
        Assert.Null(World.CurrentCountryCode);
        Assert.Equal(0, World.CurrentCountryProgressInt);
        Assert.True(World.IsFixedOrderEnabled);

        World.ApplyWorldState(snapshot);
        Assert.Equal(snapshot, Json.Serialize(World.GetWorldState()));
        Assert.Equal(("fr", 62), (World.CurrentCountryCode, World.CurrentCountryProgressInt));
    }

    [Fact]
    public void A_world_snapshot_can_be_loaded_with_unknown_entries_but_not_with_invalid_values()
    {
        World.ApplyWorldState(
            """{ "Unknown": [], "CurrentCountryProgressInt": 30, "CurrentCountryProgress": 60 }"""
        );

        Assert.Equal(60, World.CurrentCountryProgressInt);
        Assert.Throws<FormatException>(() => World.ApplyWorldState("""{ "QuestIndex": "many" }"""));
    }
}
