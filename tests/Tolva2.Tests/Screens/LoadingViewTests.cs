using Tolva2.Screens;
using Tolva2.Tests.Core;
using Tolva2.Ui;

namespace Tolva2.Tests.Screens;

public sealed class LoadingViewTests : GameTest
{
    const int FramesToCover = 20;

    readonly LoadingView _loading;

    public LoadingViewTests() =>
        _loading = LoadingView.Make(new(), UserInterface.AddCanvas("Interface").Object);

    [Fact]
    public void Nobody_waits_for_ever_when_two_take_the_cover_away()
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
    public void A_cover_that_is_taken_away_half_way_lets_the_one_who_asked_go_on()
    {
        var isCovered = _loading.ShowAsync(LoadingView.LoadingViewType.CloudTransition);
        RunFrames(2);

        _loading.Hide();

        Assert.True(isCovered.IsCompleted);
    }

    [Fact]
    public void What_is_below_the_clouds_can_be_pressed_as_soon_as_they_leave()
    {
        _loading.Show(LoadingView.LoadingViewType.CloudTransition);
        RunFrames(2);
        Assert.NotNull(PointerRouter.HitTest(Camera.CanvasSize / 2));

        _loading.Hide();

        Assert.Null(PointerRouter.HitTest(Camera.CanvasSize / 2));
    }

    [Fact]
    public void Another_cover_stays_when_the_old_one_is_gone()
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
    public void A_cover_goes_by_itself_when_its_condition_holds()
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
