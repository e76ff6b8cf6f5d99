using Tolva2.Boot;
using Tolva2.Tests.Core;
using Tolva2.Ui;

namespace Tolva2.Tests.Ui;

/// <summary>What happens to views, in the order in which it is heard.</summary>
public sealed class ViewTests : GameTest
{
    const int TransitionFrames = 8;

    static readonly List<string> Notes = [];

    readonly UIController _ui;

    public ViewTests()
    {
        Notes.Clear();
        var fade = new UIFadeTransition { Duration = 0.1f };
        _ui = UserInterface
            .AddCanvas("Interface")
            .Object.Add(
                new UIController
                {
                    Configuration =
                    [
                        UIViewConfig.Make<FirstScreen>(UIViewLayerType.MainScreens, fade, true),
                        UIViewConfig.Make<SecondScreen>(UIViewLayerType.Screens, fade),
                        UIViewConfig.Make<FirstPopup>(UIViewLayerType.Popups, fade),
                        UIViewConfig.Make<SecondPopup>(UIViewLayerType.Popups, fade),
                        UIViewConfig.Make<BrokenPopup>(UIViewLayerType.Popups),
                    ],
                }
            );
        _ui.ScreenOpened += screen => Notes.Add($"opened {screen.Name}");
        _ui.ScreenClosed += screen => Notes.Add($"closed {screen.Name}");
        _ui.PopupOpened += popup => Notes.Add($"opened {popup.Name}");
        _ui.PopupClosed += popup => Notes.Add($"closed {popup.Name}");
    }

    bool IsBlocked => PointerRouter.HitTest(Camera.CanvasSize / 2)?.Name == "Raycast Blocker";

    [Fact]
    public void Every_view_of_the_game_stands_in_its_table()
    {
        var views = typeof(UIConfiguration)
            .Assembly.GetTypes()
            .Where(type => type.IsSubclassOf(typeof(UIView)) && !type.IsAbstract);

        Assert.Empty(views.Except(UIConfiguration.Views.Select(view => view.Type)));
    }

    [Fact]
    public void A_screen_replaces_another()
    {
        var first = _ui.OpenScreenSync<FirstScreen>();
        RunFrames(TransitionFrames);
        Notes.Clear();

        var second = _ui.OpenScreenSync<SecondScreen>();

        AssertNotes(
            "FirstScreen.Close",
            "closed FirstScreen",
            "SecondScreen.PreOpen",
            "SecondScreen.Open",
            "opened SecondScreen",
            "SecondScreen.GainFocus"
        );
        Assert.Equal((true, false), (first!.IsOpen, second!.IsOpen));
        RunFrames(TransitionFrames);
        Assert.Equal((false, true), (first.IsOpen, second.IsOpen));

        Notes.Clear();
        _ui.OpenScreenSync<SecondScreen>();
        AssertNotes();
    }

    [Fact]
    public void Only_cached_views_come_back()
    {
        var first = _ui.OpenScreenSync<FirstScreen>();
        var second = _ui.OpenScreenSync<SecondScreen>();
        _ui.OpenScreenSync<FirstScreen>();
        RunFrames(TransitionFrames);

        Assert.Same(first, _ui.CurrentScreen);
        Assert.True(second!.IsDestroyed);
        Assert.False(_ui.CachedScreen<SecondScreen>());
        Assert.NotSame(second, _ui.OpenScreenSync<SecondScreen>());
    }

    [Fact]
    public void A_popup_replaces_another_without_a_word_of_its_closing()
    {
        _ui.OpenScreenSync<FirstScreen>();
        _ui.OpenPopup<FirstPopup>();
        RunFrames(TransitionFrames);
        Notes.Clear();

        var second = _ui.OpenPopup<SecondPopup>();
        _ui.ClosePopup<FirstPopup>(notifyPopupClosed: true, useTransition: true);
        second!.Close();
        second.Close();

        AssertNotes(
            "FirstPopup.Close",
            "FirstScreen.GainFocus",
            "SecondPopup.PreOpen",
            "SecondPopup.Open",
            "opened SecondPopup",
            "SecondPopup.Close",
            "closed SecondPopup",
            "FirstScreen.GainFocus"
        );
        Assert.Null(_ui.CurrentPopup);
    }

    [Theory]
    [InlineData(true)] // it is still on its way out, and turns back
    [InlineData(false)] // it is gone, and another one takes its place
    public void A_popup_that_opens_again_in_the_frame_in_which_it_closed(bool useTransition)
    {
        var first = _ui.OpenPopup<FirstPopup>()!;
        RunFrames(TransitionFrames);

        _ui.ClosePopup(first, notifyPopupClosed: false, useTransition);
        var again = _ui.OpenPopup<FirstPopup>();
        RunFrames(TransitionFrames);

        Assert.Equal(useTransition, first == again);
        Assert.Same(again, _ui.CurrentPopup);
        Assert.True(again!.IsOpen);
        Assert.False(IsBlocked);
    }

    [Fact]
    public void Closing_in_the_middle_of_the_opening()
    {
        var popup = _ui.OpenPopup<FirstPopup>()!;
        popup.Opened += () => Notes.Add("Opened");
        popup.Closed += () => Notes.Add("Closed");
        RunFrames(2);
        Assert.True(IsBlocked);
        Notes.Clear();

        popup.Close();
        RunFrames(TransitionFrames);

        AssertNotes("FirstPopup.Close", "closed FirstPopup", "Closed");
        Assert.False(IsBlocked);
    }

    [Fact]
    public void What_opens_as_a_popup_closes_is_the_current_one()
    {
        var first = _ui.OpenPopup<FirstPopup>()!;
        first.Closed += () => _ui.OpenPopup<SecondPopup>();

        _ui.ClosePopup(first, notifyPopupClosed: true, useTransition: false);

        Assert.IsType<SecondPopup>(_ui.CurrentPopup);
    }

    [Fact]
    public void What_opens_last_lies_on_top_whenever_it_was_made()
    {
        var (first, second) = (_ui.GetPopupSync<FirstPopup>()!, _ui.GetPopupSync<SecondPopup>()!);

        second.Open(useTransition: false);
        first.Open(useTransition: false);

        Assert.True(
            PointerRouter.HitTest(Camera.CanvasSize / 2)!.Object.IsDescendantOf(first.Object)
        );
    }

    [Fact]
    public void What_has_closed_does_not_let_go_of_what_still_opens()
    {
        var screen = _ui.OpenScreenSync<SecondScreen>()!;
        RunFrames(TransitionFrames);
        screen.Close(useTransition: true);
        RunFrames(TransitionFrames / 2);

        _ui.OpenPopup<FirstPopup>();
        RunFrames(TransitionFrames / 2);
        Assert.True(screen.IsDestroyed);
        Assert.True(IsBlocked);

        RunFrames(TransitionFrames / 2);
        Assert.False(IsBlocked);
    }

    [Fact]
    public void A_view_that_is_destroyed_on_its_way_blocks_nothing()
    {
        _ui.OpenPopup<FirstPopup>()!.Object.Destroy();
        RunFrames();

        Assert.False(IsBlocked);
        Assert.Null(_ui.CurrentPopup);
        Assert.NotNull(_ui.OpenPopup<FirstPopup>());
    }

    [Fact]
    public void A_popup_that_fails_or_opens_another_does_not_lock_the_others_out()
    {
        Assert.Throws<NotSupportedException>(() => _ui.OpenPopup<BrokenPopup>());

        ExpectError("OpenPopup already in progress try to open:FirstPopup");
        Assert.NotNull(_ui.OpenPopup<FirstPopup>());
    }

    [Fact]
    public void Escape_takes_the_way_out_of_what_lies_on_top()
    {
        _ui.OpenScreenSync<SecondScreen>();
        _ui.OpenPopup<FirstPopup>();
        RunFrames(TransitionFrames);
        Notes.Clear();

        PressEscape();
        RunFrames(TransitionFrames);
        PressEscape();

        AssertNotes(
            "FirstPopup.Close",
            "closed FirstPopup",
            "SecondScreen.GainFocus",
            "SecondScreen.GoBack"
        );
    }

    static void AssertNotes(params string[] expected) => Assert.Equal(expected, Notes);

    abstract class Screen : UIScreenView
    {
        public override void PreOpen() => Notes.Add($"{Name}.PreOpen");

        public override void GainFocus() => Notes.Add($"{Name}.GainFocus");

        public override void GoBack() => Notes.Add($"{Name}.GoBack");

        public override void Open(bool useTransition, UITransitionParams? transitionParams = null)
        {
            Notes.Add($"{Name}.Open");
            base.Open(useTransition, transitionParams);
        }

        public override void Close(bool useTransition, UITransitionParams? transitionParams = null)
        {
            Notes.Add($"{Name}.Close");
            base.Close(useTransition, transitionParams);
        }
    }

    sealed class FirstScreen : Screen;

    sealed class SecondScreen : Screen;

    abstract class Popup : UIPopupView
    {
        public override void PreOpen() => Notes.Add($"{Name}.PreOpen");

        public override void Open(bool useTransition, UITransitionParams? transitionParams = null)
        {
            Notes.Add($"{Name}.Open");
            base.Open(useTransition, transitionParams);
        }

        public override void Close(bool useTransition, UITransitionParams? transitionParams = null)
        {
            Notes.Add($"{Name}.Close");
            base.Close(useTransition, transitionParams);
        }
    }

    sealed class FirstPopup : Popup;

    sealed class SecondPopup : Popup;

    sealed class BrokenPopup : UIPopupView
    {
        public override void PreOpen()
        {
            UIController.OpenPopup<FirstPopup>();
            throw new NotSupportedException();
        }
    }
}
