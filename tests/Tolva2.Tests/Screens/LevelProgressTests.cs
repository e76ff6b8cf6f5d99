using Tolva2.Presentation;
using Tolva2.Tests.Core;
using Tolva2.Ui;

namespace Tolva2.Tests.Screens;

public sealed class LevelProgressTests : GameTest
{
    readonly LevelProgressController _progressBar;

    public LevelProgressTests() =>
        _progressBar = UserInterface
            .AddCanvas("Interface")
            .Add(new LevelProgressController(new UiKit()));

    [Theory]
    [InlineData(0.125f, "12")]
    [InlineData(0.375f, "38")]
    [InlineData(0.57f, "57")]
    [InlineData(1, "100")]
    public void The_progress_bar_of_the_match_rounds_half_a_percent_to_the_nearest_even_number(
        float share,
        string expectedPercent
    )
    {
        _progressBar.View.SetValue(share);

        Assert.StartsWith(expectedPercent + "<", Text);
    }

    [Theory]
    [InlineData(5, false)]
    [InlineData(5.5f, true)]
    [InlineData(100, false)]
    public void The_best_score_is_marked_on_the_progress_bar_only_if_it_is_between_5_and_100_percent(
        float bestPercent,
        bool isMarked
    )
    {
        _progressBar.View.Show(instantly: true);
        _progressBar.View.SetBest(bestPercent, 0);

        Assert.Equal(isMarked, UserInterface.Find("Best Mark") is not null);
    }

    [Fact]
    public async Task Code_that_waits_for_the_progress_bar_continues_when_the_bar_has_reached_its_new_value()
    {
        var filling = _progressBar.View.SetValueAsync(0.8f, 0.5f);
        RunFrames(15);
        Assert.False(filling.IsCompleted);

        RunFrames(20);
        Assert.True(filling.IsCompleted);
        await filling;
        Assert.StartsWith("80<", Text);
    }

    [Fact]
    public void A_progress_bar_shown_again_while_it_slides_out_stays_visible()
    {
        _progressBar.View.Show(instantly: true);
        _progressBar.View.Hide(instantly: false);
        RunFrames(3);
        _progressBar.View.Show(instantly: false);
        RunFrames(30);

        Assert.NotNull(UserInterface.Find("Share"));
    }

    string Text =>
        _progressBar.Object.GetInChildren<PercentageTextView>(includeInactive: true)!.Text.Text;
}
