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
                        UIViewConfig.Make<Left>(UIViewLayerType.MainScreens, SlideTransition, true),
                        UIViewConfig.Make<Right>(
                            UIViewLayerType.MainScreens,
                            SlideTransition,
                            true
                        ),
                        UIViewConfig.Make<ConditionalTransitionScreen>(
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

    static UISlideTransition SlideTransition => new() { Duration = 0.1f, EaseType = Ease.Linear };

    [Theory]
    [InlineData(1, 3, 1080)] // the new tab is on the right, so its screen comes from there
    [InlineData(3, 1, -1080)]
    [InlineData(2, 2, 0)]
    [InlineData(-1, 2, 0)] // no tab was open before, so the screen does not slide
    public void A_screen_slides_in_from_the_side_on_which_its_tab_lies(
        int fromTabIndex,
        int toTabIndex,
        float expectedStartX
    )
    {
        var left = _ui.OpenScreenSync<Left>()!;

        var right = _ui.OpenScreenSync<Right>(
            transitionParams: new UISlideTransitionParams(fromTabIndex, toTabIndex)
        )!;

        Assert.Equal(expectedStartX, right.AnchoredPosition.X);
        RunFrames(10);
        Assert.Equal(0, right.AnchoredPosition.X);
        Assert.Equal(fromTabIndex == -1 ? -1080 : -expectedStartX, left.AnchoredPosition.X);
        Assert.Equal((false, true), (left.IsOpen, right.IsOpen));

        _ui.OpenScreenSync<Left>();
        Assert.Equal(0, left.AnchoredPosition.X);
    }

    [Theory]
    [InlineData("side", 0, -700, 0)] // stays until it is closed
    [InlineData("side", 1, -700, 0)] // leaves by itself after a second
    [InlineData("top", 0, 0, 900)]
    [InlineData("top", 1, 0, 900)]
    public void A_view_that_slides_in_from_an_edge_leaves_after_its_display_time_if_it_has_one(
        string side,
        float displaySeconds,
        float hiddenX,
        float hiddenY
    )
    {
        var (outside, calls) = (new Vector2(hiddenX, hiddenY), 0);
        var (here, away) = (MakeMarker(Vector2.Zero), MakeMarker(outside));
        UITransition transition =
            side == "side"
                ? new UISidePopUpTransition { Duration = 0.2f, ShowDuration = displaySeconds }
                : new UITopPopUpTransition { Duration = 0.2f };
        UITransitionParams marks =
            side == "side"
                ? new UISidePopUpTransitionParams(here, away)
                : new UITopPopUpTransitionParams(here, away)
                {
                    ShowDuration = displaySeconds,
                    CallBack = () => calls++,
                };
        var view = _ui.OpenScreenSync<Left>()!;

        transition.InTransitionSequence(view, marks);

        RunFrames(Second * 4 / 10); // the view waits for half a second before it slides in
        Assert.Equal(outside, view.AnchoredPosition);
        RunFrames(Second * 4 / 10);
        Assert.Equal(Vector2.Zero, view.AnchoredPosition);
        RunFrames(Second * 3 / 2);
        Assert.Equal(displaySeconds == 0 ? Vector2.Zero : outside, view.AnchoredPosition);
        Assert.Equal(side == "side" ? 0 : 1, calls);

        transition.OutTransitionSequence(view, marks);
        RunFrames(Second * 3 / 2);
        Assert.Equal(outside, view.AnchoredPosition);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_screen_uses_its_alternative_transition_effect_only_if_characters_have_powers(
        bool hasPowers
    )
    {
        var loading = UserInterface.AddCanvas("Cover").Add(new LoadingView(new UiKit()));
        StartServices(loading);
        FeatureManager.Configuration.CharacterPowers.Config.IsEnabled = hasPowers;
        var view = _ui.OpenScreenSync<ConditionalTransitionScreen>()!;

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
    [InlineData(2)] // the wave is still spreading over the screen
    [InlineData(45)] // the wave covers the screen
    public void A_screen_reopened_during_its_closing_transition_is_visible_and_interactive(
        int framesUntilReopened
    )
    {
        StartServices(UserInterface.AddCanvas("Cover").Add(new LoadingView(new UiKit())));
        FeatureManager.Configuration.CharacterPowers.Config.IsEnabled = true;
        var view = _ui.OpenScreenSync<ConditionalTransitionScreen>()!;
        RunFrames(Second * 3);

        _ui.OpenScreenSync<Left>();
        RunFrames(framesUntilReopened);
        _ui.OpenScreenSync<ConditionalTransitionScreen>();
        RunFrames(Second * 3);

        Assert.True(view.IsOpen && view.Object.IsActive && view.IsInteractive);
        Assert.Equal(1, view.Alpha);
    }

    static Element MakeMarker(Vector2 position)
    {
        var mark = new Element("Mark");
        UserInterface.Find("Interface")!.Add(mark.On(ElementLayout.Middle, position.X, position.Y));
        return mark;
    }

    sealed class Left : EmptyScreen;

    sealed class Right : EmptyScreen;

    sealed class ConditionalTransitionScreen : EmptyScreen;
}
