using Tolva2.Tests.Core;
using Tolva2.World;

namespace Tolva2.Tests.World;

public class WorldDataModelTests : GameTest
{
    static WorldDataModel World => WorldDataModel.Instance;

    [Theory]
    [InlineData(0.425f, 42)]
    [InlineData(0.435f, 44)]
    public void The_progress_of_an_old_save_is_taken_over(float share, int percent)
    {
        TolvaStorage.SetFloat("Zandor_WorldV3_CurrentCountryProgress", share);

        Assert.Equal(percent, World.CurrentCountryProgressInt);
        Assert.Equal(percent, TolvaStorage.GetInt("Zandor_WorldV3_CurrentCountryProgressInt"));
    }

    [Fact]
    public void Progress_stays_within_its_limits()
    {
        World.CurrentCountryProgressInt = 150;
        World.WorldDominationProgress = -3;

        Assert.Equal((100, 0f), (World.CurrentCountryProgressInt, World.WorldDominationProgress));
    }

    [Fact]
    public void A_snapshot_brings_back_every_value_but_the_switch_of_the_order()
    {
        World.CurrentCountryCode = "fr";
        World.LastFillingCountryCode = "es";
        World.FixedOrderCountryHash = "0f";
        World.CurrentCountryProgressInt = 62;
        World.WorldDominationProgress = 0.25f;
        World.IsGoldenShieldActive = true;
        World.IsFixedOrderEnabled = true;
        World.LastClaimDate = new DateTimeOffset(2026, 5, 4, 12, 0, 0, TimeSpan.Zero);
        var snapshot = Json.Write(World.GetWorldState());

        World.ClearPersistence();
        Assert.Null(World.CurrentCountryCode);
        Assert.Equal(0, World.CurrentCountryProgressInt);
        Assert.True(World.IsFixedOrderEnabled);

        World.ApplyWorldState(snapshot);
        Assert.Equal(snapshot, Json.Write(World.GetWorldState()));
        Assert.Equal(("fr", 62), (World.CurrentCountryCode, World.CurrentCountryProgressInt));
    }

    [Fact]
    public void A_snapshot_is_applied_in_its_own_order_and_unknown_names_are_passed_over()
    {
        World.ApplyWorldState(
            """{ "Unknown": [], "CurrentCountryProgressInt": 30, "CurrentCountryProgress": 60 }"""
        );

        Assert.Equal(60, World.CurrentCountryProgressInt);
        Assert.Throws<FormatException>(() => World.ApplyWorldState("""{ "QuestIndex": "many" }"""));
    }
}
