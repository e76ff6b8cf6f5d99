using Tolva2.Profiles;
using Tolva2.Standard;
using Tolva2.Tests.Core;
using Tolva2.Ui;

namespace Tolva2.Tests.Standard;

/// <summary>Examples for good tests: the name says what should happen, and each test can find a real fault.</summary>
public sealed class CodingStandardTests : GameTest
{
    static readonly SimpleDataStructure Data = new(SimpleEnum.Second, Value: 3, "Sample");

    [Fact]
    public void The_example_element_for_developers_greets_a_player_by_name()
    {
        StartServices(new ProfileController());

        var sample = new TolvaCodingStandard(new UiKit(), Data);

        Assert.True(sample.IsInitialized);
        Assert.Matches("^Hello .+", sample.TitleText);
    }

    [Fact]
    public void The_example_element_for_developers_logs_an_error_if_the_profile_service_is_missing()
    {
        var sample = new TolvaCodingStandard(new UiKit(), Data);
        RunFrames();

        ExpectError("Sample knows nobody to greet");
        Assert.False(sample.IsInitialized);
    }

    /// <summary>A forgotten event handler would move the destroyed object and keep it in memory.</summary>
    [Fact]
    public void The_example_element_for_developers_ignores_events_after_it_was_destroyed()
    {
        StartServices(new ProfileController());
        var sample = new TolvaCodingStandard(new UiKit(), Data);
        UserInterface.AddCanvas("Interface").Add(sample);
        sample.Object.Destroy();
        RunFrames();

        ServiceController.Get<SimpleManagerService>().Update();

        Assert.False(Tweens.IsTweening(sample));
    }
}
