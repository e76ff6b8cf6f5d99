using Tolva2.Tests.Engine;
using Tolva2.Ui;

namespace Tolva2.Tests.Ui;

public sealed class UIAnimationTests : EngineTest
{
    static readonly Dictionary<string, (Func<UIAnimation> Make, Func<Element, float> Read)> Kinds =
        new()
        {
            ["bump"] = (() => new UIBumpAnimation(), element => element.AnchoredPosition.Y),
            ["fade"] = (() => new UIFadingAnimation { Alpha = 0 }, element => element.Alpha),
            ["float"] = (() => new UIFloatingAnimation(), element => element.AnchoredPosition.Y),
            ["swing"] = (
                () => new UIRotatingAnimation(),
                element => element.Object.LocalDegreesAboutZ
            ),
            ["pulse"] = (() => new UIScalingAnimation(), element => element.Object.LocalScale.X),
            ["shake"] = (
                () => new UIShakingAnimation(),
                element => element.Object.LocalDegreesAboutZ
            ),
            ["late"] = (
                () => new UIFloatingAnimation { InitialDelay = 1 },
                element => element.AnchoredPosition.Y
            ),
        };

    [Theory]
    [InlineData("bump", 0.25f, 20)]
    [InlineData("bump", 0.5f, 0)]
    [InlineData("bump", 1.9f, 0)] // pause between two bumps
    [InlineData("bump", 2.25f, 20)]
    [InlineData("fade", 0.5f, 0)]
    [InlineData("fade", 1, 1)]
    [InlineData("float", 1, 10)]
    [InlineData("swing", 1, 90)]
    [InlineData("swing", 2, -90)]
    [InlineData("pulse", 1, 1.2f)]
    [InlineData("shake", 2.4f, 0)]
    [InlineData("shake", 2.55f, 7.5f)]
    [InlineData("shake", 3.2f, 0)] // three shakes are over
    [InlineData("late", 1, 0)]
    [InlineData("late", 2, 10)]
    public void An_element_pulses_or_shakes_at_the_configured_times_until_its_animation_is_disabled(
        string kind,
        float seconds,
        float expected
    )
    {
        var (make, read) = Kinds[kind];
        var element = UserInterface.AddCanvas("Canvas").Add(new Element("Icon"));
        var rest = read(element);
        var animation = element.Object.Add(make());

        RunFrames((int)MathF.Round(seconds * Second));
        Assert.Equal(expected, read(element), 0.1f);

        animation.Enabled = false;
        Assert.Equal(rest, read(element), 0.001f);
    }

    [Fact]
    public void An_element_that_starts_to_pulse_while_it_is_shrinking_ends_at_its_normal_size()
    {
        var element = UserInterface.AddCanvas("Canvas").Add(new Element("Icon"));
        var pulse = element.Object.Add(new UIScalingAnimation { Enabled = false });
        element.Object.LocalScale = new(1.5f);

        element.GrowTo(1, 0.1f);
        pulse.Enabled = true;
        RunFrames(Second);
        pulse.Enabled = false;

        Assert.Equal(Vector3.One, element.Object.LocalScale);
    }
}
