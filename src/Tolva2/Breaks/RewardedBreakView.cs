using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.Breaks;

/// <summary>
/// Popup that shows a tip about the game for a few seconds. Players who wait until the end get a reward. The popup covers all
/// others and pauses the game.
/// </summary>
public sealed class RewardedBreakView : UIPopupView
{
    /// <summary>How long the player waits. <see cref="Icons.FiveSeconds"/> shows this number on buttons.</summary>
    const float Seconds = 5;
    const int BeginnerMatches = 5;
    const float RingSize = 190;

    const float FadeSeconds = 0.15f;

    readonly List<string> _unreadTips = [];

    Action<bool>? _onAnswer;
    readonly AutoNavigateView _time;
    readonly WaitPanel _waitPanel = new();
    readonly Label _tipText;

    /// <summary>
    /// The popup below this one, or null. It is invisible while the player waits. A popup as high as the canvas stays visible
    /// instead, because it hides what lies below it.
    /// </summary>
    Element? _popupBelow;

    public RewardedBreakView()
    {
        var kit = new UiKit();
        var secondsLeft = kit.PlainText("", TextStyles.Strong with { Size = 90 });
        var ring = kit.ProgressRing(RingSize, Palette.Green, secondsLeft);
        _time = ring.Object.Add(
            new AutoNavigateView
            {
                StartsCountdownWhenEnabled = false,
                FillImage = ring.Fill,
                FillsUp = true,
                SecondsLabel = secondsLeft,
            }
        );
        _time.Initialize(Seconds, () => EndBreak(isCompleted: true));
        var leave = kit.QuietButton("LeaveBreak", GoBack);
        // Leaving early costs the player the reward, so Enter must not press this button by accident.
        leave.IsCostlyToPress = true;
        _waitPanel.Add(ring);
        SetContent(
            kit.Popup(
                kit.PopupTitle("ShortBreak"),
                close: null,
                _tipText = kit.Text("", TextStyles.BodyText with { Size = 46 }, 760, 170),
                _waitPanel,
                leave
            )
        );
    }

    protected override bool PausesGame => true;

    protected override Element DefaultFocus => _waitPanel;

    /// <summary>Opens the popup. If it is open already, calls onAnswer with false instead.</summary>
    /// <param name="onAnswer">Called once: with true when the time is over, or with false if the player leaves earlier.</param>
    /// <param name="tipTranslationKey">The tip to show, or null for a random one.</param>
    public void Show(Action<bool>? onAnswer, string? tipTranslationKey = null)
    {
        if (_onAnswer is not null)
        {
            onAnswer?.Invoke(false);
            return;
        }
        _onAnswer = onAnswer ?? (static _ => { });
        try
        {
            _tipText.TranslationKey = tipTranslationKey ?? PickTip();
            Open(useTransition: true);
            var popup = UIController.CurrentPopup?.Popup;
            _popupBelow = popup?.Height < Camera.CanvasSize.Y ? popup : null;
            _popupBelow?.FadeTo(0, FadeSeconds).On(TimeSource.Unscaled);
            _time.Play();
        }
        catch (Exception e)
        {
            Log.Error("The break cannot be shown", e);
            EndBreak(isCompleted: false);
        }
    }

    public override void GoBack() => EndBreak(isCompleted: false);

    /// <summary>Discards the callback without calling it. The popup is destroyed only when the game restarts or ends.</summary>
    protected override void OnDestroyed()
    {
        _onAnswer = null;
        Clock.ReleasePause(this);
        base.OnDestroyed();
    }

    /// <summary>Returns a random tip. No tip repeats until all have been shown. New players see the rules first.</summary>
    string PickTip()
    {
        if (_unreadTips.Count == 0)
        {
            _unreadTips.AddRange(GameplayTips.All);
            Dice.Effects.Shuffle(_unreadTips);
            if (AnalyticsHelper.GetGameCount() < BeginnerMatches)
            {
                _unreadTips.RemoveAll(GameplayTips.RuleTips.Contains);
                _unreadTips.AddRange(GameplayTips.RuleTips.Reverse());
            }
        }
        var tip = _unreadTips[^1];
        _unreadTips.RemoveAt(_unreadTips.Count - 1);
        return tip;
    }

    protected override void OnClosed()
    {
        _popupBelow.AliveOrNull()?.FadeTo(1, FadeSeconds).On(TimeSource.Unscaled);
        base.OnClosed();
    }

    void EndBreak(bool isCompleted)
    {
        if (_onAnswer is not { } answer)
            return;
        _onAnswer = null;
        _time.Stop();
        Close(useTransition: true);
        answer(isCompleted);
    }

    /// <summary>
    /// Holds the countdown. It has the focus at first, so that Enter does nothing until the player moves the focus to the button.
    /// </summary>
    sealed class WaitPanel() : StackPanel("Wait")
    {
        protected override bool IsFocusable => true;
    }
}
