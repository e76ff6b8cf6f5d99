using Tolva2.Screens;
using Tolva2.Tests.Core;

namespace Tolva2.Tests.Screens;

public sealed class LoadingViewTests : GameTest
{
    const int FramesToCover = 20;

    readonly LoadingView _loading;

    public LoadingViewTests() =>
        _loading = UserInterface.AddCanvas("Interface").Add(new LoadingView(new()));

    [Fact]
    public void Hiding_the_loading_overlay_twice_completes_both_calls()
    {
        var isCovered = _loading.ShowAsync();
        RunFrames(FramesToCover);
        Assert.True(isCovered.IsCompleted);

        var first = _loading.HideAsync();
        var second = _loading.HideAsync();
        RunFrames(FramesToCover);

        Assert.True(first.IsCompleted && second.IsCompleted);
        Assert.True(_loading.HideAsync().IsCompleted);
    }

    [Fact]
    public void Code_that_waits_for_the_loading_overlay_continues_if_the_overlay_is_hidden_early()
    {
        var isCovered = _loading.ShowAsync(LoadingView.LoadingViewType.CloudTransition);
        RunFrames(2);

        _loading.Hide();

        Assert.True(isCovered.IsCompleted);
    }

    [Fact]
    public void Buttons_below_the_loading_clouds_can_be_clicked_as_soon_as_the_clouds_begin_to_leave()
    {
        _loading.Show(LoadingView.LoadingViewType.CloudTransition);
        RunFrames(2);
        Assert.NotNull(PointerRouter.HitTest(Camera.CanvasSize / 2));

        _loading.Hide();

        Assert.Null(PointerRouter.HitTest(Camera.CanvasSize / 2));
    }

    [Fact]
    public void A_second_loading_overlay_stays_when_the_first_one_has_finished_hiding()
    {
        _loading.Show();
        RunFrames(FramesToCover);
        var isGone = _loading.HideAsync();
        _loading.Show(LoadingView.LoadingViewType.MaskedTransition);
        Assert.True(isGone.IsCompleted);
        RunFrames(FramesToCover * 4);

        var last = _loading.HideAsync();
        Assert.False(last.IsCompleted);
        RunFrames(FramesToCover * 4);
        Assert.True(last.IsCompleted);
    }

    [Fact]
    public void The_loading_overlay_hides_by_itself_when_its_condition_is_met()
    {
        var notes = new List<string>();
        var isFinished = false;
        _loading.Show(
            onCovered: () => notes.Add("covered"),
            isFinished: () => isFinished,
            onHidden: () => notes.Add("gone")
        );
        RunFrames(FramesToCover * 2);
        Assert.Equal(["covered"], notes);

        isFinished = true;
        RunFrames(FramesToCover);

        Assert.Equal(["covered", "gone"], notes);
    }
}
