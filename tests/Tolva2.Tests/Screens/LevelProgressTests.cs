using Tolva2.Presentation;
using Tolva2.Tests.Core;
using Tolva2.Ui;

namespace Tolva2.Tests.Screens;

public sealed class LevelProgressTests : GameTest
{
    readonly LevelProgressController _bar;

    public LevelProgressTests() =>
        _bar = LevelProgressController.Make(new Kit(), UserInterface.AddCanvas("Interface").Object);

    [Theory]
    [InlineData(0.125f, "12")]
    [InlineData(0.375f, "38")]
    [InlineData(0.57f, "57")]
    [InlineData(1, "100")]
    public void Halves_go_to_the_even_neighbour(float share, string percent)
    {
        _bar.View.SetValue(share);

        Assert.StartsWith(percent + "<", Text);
    }

    [Theory]
    [InlineData(5, false)]
    [InlineData(5.5f, true)]
    [InlineData(100, false)]
    public void The_best_score_is_marked_where_it_can_still_be_beaten(float best, bool isMarked)
    {
        _bar.View.Show(instantly: true);
        _bar.View.SetBest(best, 0);

        Assert.Equal(isMarked, UserInterface.Find("Best Mark") is not null);
    }

    [Fact]
    public async Task Whoever_waits_for_the_bar_waits_until_it_is_full()
    {
        var filling = _bar.View.SetValueAsync(0.8f, 0.5f);
        RunFrames(15);
        Assert.False(filling.IsCompleted);

        RunFrames(20);
        Assert.True(filling.IsCompleted);
        await filling;
        Assert.StartsWith("80<", Text);
    }

    [Fact]
    public void A_bar_that_slides_out_can_be_called_back()
    {
        _bar.View.Show(instantly: true);
        _bar.View.Hide(instantly: false);
        RunFrames(3);
        _bar.View.Show(instantly: false);
        RunFrames(30);

        Assert.NotNull(UserInterface.Find("Share"));
    }

    string Text => _bar.Object.GetInChildren<PercentageTextView>(includeInactive: true)!.Text.Text;
}
