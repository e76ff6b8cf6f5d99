using Tolva2.Boot;
using Tolva2.Tests.Core;
using Tolva2.Ui;

namespace Tolva2.Tests.Ui;

/// <summary>Tests for opening and closing views, and for the order of the calls and events that follow.</summary>
public sealed class ViewTests : GameTest
{
    const int TransitionFrames = 8;

    static readonly List<string> RecordedCalls = [];

    readonly UIController _ui;

    public ViewTests()
    {
        RecordedCalls.Clear();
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
                        UIViewConfig.Make<ButtonPopup>(
                            UIViewLayerType.Popups,
                            new UIPopupTransition { Duration = 0.3f },
                            isCached: true
                        ),
                        UIViewConfig.Make<BrokenPopup>(UIViewLayerType.Popups),
                    ],
                }
            );
        _ui.ScreenOpened += screen => RecordedCalls.Add($"opened {screen.Name}");
        _ui.ScreenClosed += screen => RecordedCalls.Add($"closed {screen.Name}");
        _ui.PopupOpened += popup => RecordedCalls.Add($"opened {popup.Name}");
        _ui.PopupClosed += popup => RecordedCalls.Add($"closed {popup.Name}");
    }

    bool IsInputBlocked => PointerRouter.HitTest(Camera.CanvasSize / 2)?.Name == "Raycast Blocker";

    [Fact]
    public void Every_screen_and_popup_of_the_game_is_listed_in_the_UI_configuration()
    {
        var views = typeof(UIConfiguration)
            .Assembly.GetTypes()
            .Where(type => type.IsSubclassOf(typeof(UIView)) && !type.IsAbstract);

        Assert.Empty(views.Except(UIConfiguration.Views.Select(view => view.Type)));
    }

    [Fact]
    public void Confetti_continues_when_a_popup_opens_but_ends_when_another_screen_opens()
    {
        StartServices(_ui);
        var confetti = ServiceController.Get<PersistentConfettiView>();
        var pieces = confetti.Object.GetAll<ParticleEmitter>().Single();
        _ui.OpenScreenSync<FirstScreen>();

        confetti.Play();
        _ui.OpenPopup<FirstPopup>();
        RunFrames(Second / 2);
        Assert.True(pieces.Count > 0);

        _ui.OpenScreenSync<SecondScreen>();
        RunFrames(Second / 2);
        Assert.Equal(0, pieces.Count);
    }

    [Fact]
    public void Confetti_can_play_again_after_the_screen_that_contained_it_has_closed()
    {
        StartServices(_ui);
        var confetti = ServiceController.Get<PersistentConfettiView>();
        var screen = _ui.OpenScreenSync<FirstScreen>()!;
        confetti.PlayBehind(screen.Content);
        Assert.True(confetti.Object.SiblingIndex < screen.Content.Object.SiblingIndex);
        _ui.OpenScreenSync<SecondScreen>();
        RunFrames(Second);

        confetti.Play();

        Assert.True(confetti.IsActiveAndEnabled);
        Assert.NotEqual(screen, confetti.ParentElement);
    }

    [Fact]
    public void The_current_screen_closes_before_the_next_screen_opens()
    {
        var first = _ui.OpenScreenSync<FirstScreen>();
        RunFrames(TransitionFrames);
        RecordedCalls.Clear();

        var second = _ui.OpenScreenSync<SecondScreen>();

        AssertRecordedCalls(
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

        RecordedCalls.Clear();
        _ui.OpenScreenSync<SecondScreen>();
        AssertRecordedCalls();
    }

    [Fact]
    public void Only_a_cached_screen_is_reused_when_it_is_opened_again()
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
    public void A_popup_that_is_replaced_by_another_popup_raises_no_closed_event()
    {
        _ui.OpenScreenSync<FirstScreen>();
        _ui.OpenPopup<FirstPopup>();
        RunFrames(TransitionFrames);
        RecordedCalls.Clear();

        var second = _ui.OpenPopup<SecondPopup>();
        _ui.ClosePopup<FirstPopup>(notifyPopupClosed: true, useTransition: true);
        second!.Close();
        second.Close();

        AssertRecordedCalls(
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
    [InlineData(true)] // the popup is still closing, and opens again
    [InlineData(false)] // the popup is gone, so a new one is created
    public void A_popup_can_be_reopened_in_the_frame_in_which_it_was_closed(bool useTransition)
    {
        var first = _ui.OpenPopup<FirstPopup>()!;
        RunFrames(TransitionFrames);

        _ui.ClosePopup(first, notifyPopupClosed: false, useTransition);
        var again = _ui.OpenPopup<FirstPopup>();
        RunFrames(TransitionFrames);

        Assert.Equal(useTransition, first == again);
        Assert.Same(again, _ui.CurrentPopup);
        Assert.True(again!.IsOpen);
        Assert.False(IsInputBlocked);
    }

    [Fact]
    public void A_popup_closed_during_its_opening_transition_raises_Closed_but_not_Opened()
    {
        var popup = _ui.OpenPopup<FirstPopup>()!;
        popup.Opened += () => RecordedCalls.Add("Opened");
        popup.Closed += () => RecordedCalls.Add("Closed");
        RunFrames(2);
        Assert.True(IsInputBlocked);
        RecordedCalls.Clear();

        popup.Close();
        RunFrames(TransitionFrames);

        AssertRecordedCalls("FirstPopup.Close", "closed FirstPopup", "Closed");
        Assert.False(IsInputBlocked);
    }

    [Fact]
    public void A_popup_opened_by_the_Closed_event_of_another_popup_becomes_the_current_popup()
    {
        var first = _ui.OpenPopup<FirstPopup>()!;
        first.Closed += () => _ui.OpenPopup<SecondPopup>();

        _ui.ClosePopup(first, notifyPopupClosed: true, useTransition: false);

        Assert.IsType<SecondPopup>(_ui.CurrentPopup);
    }

    [Fact]
    public void The_popup_opened_last_is_on_top_even_if_it_was_created_first()
    {
        var (first, second) = (_ui.GetPopupSync<FirstPopup>()!, _ui.GetPopupSync<SecondPopup>()!);

        second.Open(useTransition: false);
        first.Open(useTransition: false);

        Assert.True(
            PointerRouter.HitTest(Camera.CanvasSize / 2)!.Object.IsDescendantOf(first.Object)
        );
    }

    [Fact]
    public void Input_stays_blocked_while_a_popup_opens_even_if_a_screen_finishes_closing()
    {
        var screen = _ui.OpenScreenSync<SecondScreen>()!;
        RunFrames(TransitionFrames);
        screen.Close(useTransition: true);
        RunFrames(TransitionFrames / 2);

        _ui.OpenPopup<FirstPopup>();
        RunFrames(TransitionFrames / 2);
        Assert.True(screen.IsDestroyed);
        Assert.True(IsInputBlocked);

        RunFrames(TransitionFrames / 2);
        Assert.False(IsInputBlocked);
    }

    [Fact]
    public void A_popup_destroyed_while_it_opens_does_not_block_input_or_other_popups()
    {
        _ui.OpenPopup<FirstPopup>()!.Object.Destroy();
        RunFrames();

        Assert.False(IsInputBlocked);
        Assert.Null(_ui.CurrentPopup);
        Assert.NotNull(_ui.OpenPopup<FirstPopup>());
    }

    [Fact]
    public void A_popup_can_still_be_opened_after_another_popup_failed_to_open()
    {
        Assert.Throws<NotSupportedException>(() => _ui.OpenPopup<BrokenPopup>());

        ExpectError("OpenPopup already in progress try to open:FirstPopup");
        Assert.NotNull(_ui.OpenPopup<FirstPopup>());
    }

    [Fact]
    public void Escape_closes_the_popup_first_and_then_goes_back_from_the_screen()
    {
        _ui.OpenScreenSync<SecondScreen>();
        _ui.OpenPopup<FirstPopup>();
        RunFrames(TransitionFrames);
        RecordedCalls.Clear();

        PressEscape();
        RunFrames(TransitionFrames);
        PressEscape();

        AssertRecordedCalls(
            "FirstPopup.Close",
            "closed FirstPopup",
            "SecondScreen.GainFocus",
            "SecondScreen.GoBack"
        );
    }

    static void AssertRecordedCalls(params string[] expected) =>
        Assert.Equal(expected, RecordedCalls);

    abstract class Screen : EmptyScreen
    {
        public override void PreOpen() => RecordedCalls.Add($"{Name}.PreOpen");

        public override void GainFocus() => RecordedCalls.Add($"{Name}.GainFocus");

        public override void GoBack() => RecordedCalls.Add($"{Name}.GoBack");

        public override void Open(bool useTransition, UITransitionParams? transitionParams = null)
        {
            RecordedCalls.Add($"{Name}.Open");
            base.Open(useTransition, transitionParams);
        }

        public override void Close(bool useTransition, UITransitionParams? transitionParams = null)
        {
            RecordedCalls.Add($"{Name}.Close");
            base.Close(useTransition, transitionParams);
        }
    }

    sealed class FirstScreen : Screen;

    sealed class SecondScreen : Screen;

    [Fact]
    public void A_button_is_in_its_final_place_when_its_popup_accepts_clicks_even_after_closing_halfway()
    {
        const float tolerance = 3;
        var popup = _ui.OpenPopup<ButtonPopup>()!;
        RunFrames(10);
        _ui.ClosePopup(popup, notifyPopupClosed: true, useTransition: false);

        _ui.OpenPopup<ButtonPopup>();
        RunUntil(() => popup.IsOpen);
        var (first, alpha) = (popup.Button.CanvasArea, popup.Button.Alpha);
        RunFrames(Second);
        var final = popup.Button.CanvasArea;

        Assert.Equal(1, alpha);
        Assert.Equal(final.Y, first.Y, tolerance);
        Assert.Equal(final.Width, first.Width, tolerance * 4);
        Assert.Equal(popup.Button.Width, final.Width, tolerance);
    }

    abstract class Popup : UIPopupView
    {
        protected Popup() => SetContent(new());

        public override void PreOpen() => RecordedCalls.Add($"{Name}.PreOpen");

        public override void Open(bool useTransition, UITransitionParams? transitionParams = null)
        {
            RecordedCalls.Add($"{Name}.Open");
            base.Open(useTransition, transitionParams);
        }

        public override void Close(bool useTransition, UITransitionParams? transitionParams = null)
        {
            RecordedCalls.Add($"{Name}.Close");
            base.Close(useTransition, transitionParams);
        }
    }

    sealed class FirstPopup : Popup;

    sealed class SecondPopup : Popup;

    sealed class ButtonPopup : UIPopupView
    {
        public ButtonPopup()
        {
            var kit = new UiKit();
            Button = kit.Button("Play", Palette.Amber);
            SetContent(kit.Popup("Title", close: null, kit.Paragraph(""), Button));
        }

        public RaisedButton Button { get; }
    }

    sealed class BrokenPopup : UIPopupView
    {
        public BrokenPopup() => SetContent(new());

        public override void PreOpen()
        {
            UIController.OpenPopup<FirstPopup>();
            throw new NotSupportedException();
        }
    }
}
