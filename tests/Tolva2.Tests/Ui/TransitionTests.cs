using Tolva2.Screens;
using Tolva2.Tests.Core;
using Tolva2.Ui;

namespace Tolva2.Tests.Ui;

public sealed class TransitionTests : GameTest
{
    readonly UIController _ui;

    public TransitionTests() =>
        _ui = UserInterface
            .AddCanvas("Interface")
            .Object.Add(
                new UIController
                {
                    Configuration =
                    [
                        UIViewConfig.Make<Left>(UIViewLayerType.MainScreens, Slide, true),
                        UIViewConfig.Make<Right>(UIViewLayerType.MainScreens, Slide, true),
                        UIViewConfig.Make<Behind>(
                            UIViewLayerType.MainScreens,
                            new UIConditionalTransition(
                                new UIFadeTransition { Duration = 0.1f },
                                new UIMaskedTransition()
                            ),
                            true
                        ),
                    ],
                }
            );

    static UISlideTransition Slide => new() { Duration = 0.1f, EaseType = Ease.Linear };

    [Theory]
    [InlineData(1, 3, 1080)] // the next tab comes from the right
    [InlineData(3, 1, -1080)]
    [InlineData(2, 2, 0)]
    [InlineData(-1, 2, 0)] // there was no tab before: it is there at once
    public void Screens_slide_like_their_tabs(int from, int to, float start)
    {
        var left = _ui.OpenScreenSync<Left>()!;

        var right = _ui.OpenScreenSync<Right>(
            transitionParams: new UISlideTransitionParams(from, to)
        )!;

        Assert.Equal(start, right.AnchoredPosition.X);
        RunFrames(10);
        Assert.Equal(0, right.AnchoredPosition.X);
        Assert.Equal(from == -1 ? -1080 : -start, left.AnchoredPosition.X);
        Assert.Equal((false, true), (left.IsOpen, right.IsOpen));

        _ui.OpenScreenSync<Left>();
        Assert.Equal(0, left.AnchoredPosition.X);
    }

    [Theory]
    [InlineData("side", 0, -700, 0)] // it stays
    [InlineData("side", 1, -700, 0)] // it leaves by itself
    [InlineData("top", 0, 0, 900)]
    [InlineData("top", 1, 0, 900)]
    public void A_visitor_slides_in_and_leaves_after_its_time(
        string from,
        float seconds,
        float x,
        float y
    )
    {
        var (outside, calls) = (new Vector2(x, y), 0);
        var (here, away) = (Mark(Vector2.Zero), Mark(outside));
        UITransition transition =
            from == "side"
                ? new UISidePopUpTransition { Duration = 0.2f, ShowDuration = seconds }
                : new UITopPopUpTransition { Duration = 0.2f };
        UITransitionParams marks =
            from == "side"
                ? new UISidePopUpTransitionParams(here, away)
                : new UITopPopUpTransitionParams(here, away)
                {
                    ShowDuration = seconds,
                    CallBack = () => calls++,
                };
        var view = _ui.OpenScreenSync<Left>()!;

        transition.InTransitionSequence(view, marks);

        RunFrames(Second * 4 / 10); // it waits for half a second
        Assert.Equal(outside, view.AnchoredPosition);
        RunFrames(Second * 4 / 10);
        Assert.Equal(Vector2.Zero, view.AnchoredPosition);
        RunFrames(Second * 3 / 2);
        Assert.Equal(seconds == 0 ? Vector2.Zero : outside, view.AnchoredPosition);
        Assert.Equal(from == "side" ? 0 : 1, calls);

        transition.OutTransitionSequence(view, marks);
        RunFrames(Second * 3 / 2);
        Assert.Equal(outside, view.AnchoredPosition);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)] // characters have powers: the second of the two
    public void A_wave_hides_the_change_where_the_condition_holds(bool hasPowers)
    {
        var loading = LoadingView.Make(new Kit(), UserInterface.AddCanvas("Cover").Object);
        StartServices(loading);
        FeatureManager.Configuration.CharacterPowers.Config.IsEnabled = hasPowers;
        var view = _ui.OpenScreenSync<Behind>()!;

        RunFrames(Second / 2);
        Assert.Equal((!hasPowers, !hasPowers), (view.Object.IsActive, view.IsOpen));
        RunFrames(Second / 5);
        Assert.Equal((true, true, 1f), (view.Object.IsActive, view.IsOpen, view.Alpha));
        RunFrames(Second);

        _ui.OpenScreenSync<Left>();
        RunFrames(Second / 2);
        Assert.Equal(hasPowers, view.Alpha == 1);
        RunFrames(Second / 5);
        Assert.Equal((false, 0f), (view.IsOpen, view.Alpha));
    }

    [Theory]
    [InlineData(2)] // the wave is still on its way
    [InlineData(45)] // it covers the screen
    public void A_view_that_is_called_back_while_it_leaves_is_alive(int frames)
    {
        StartServices(LoadingView.Make(new Kit(), UserInterface.AddCanvas("Cover").Object));
        FeatureManager.Configuration.CharacterPowers.Config.IsEnabled = true;
        var view = _ui.OpenScreenSync<Behind>()!;
        RunFrames(Second * 3);

        _ui.OpenScreenSync<Left>();
        RunFrames(frames);
        _ui.OpenScreenSync<Behind>();
        RunFrames(Second * 3);

        Assert.True(view.IsOpen && view.Object.IsActive && view.IsInteractive);
        Assert.Equal(1, view.Alpha);
    }

    static Element Mark(Vector2 place)
    {
        var mark = Element.New<Element>("Mark");
        UserInterface.Find("Interface")!.Add(mark.On(ElementLayout.Middle, place.X, place.Y));
        return mark;
    }

    sealed class Left : UIScreenView;

    sealed class Right : UIScreenView;

    sealed class Behind : UIScreenView;
}
