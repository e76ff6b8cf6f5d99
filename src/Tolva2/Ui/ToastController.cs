using Tolva2.Sdk;

namespace Tolva2.Ui;

/// <summary>Where a toast appears in a wide window, seen from the button that was just clicked.</summary>
public enum ToastPlace
{
    /// <summary>Above the button and the amount that often stands over it.</summary>
    HighAbove = 0,

    /// <summary>Directly above the button, for example between a tab of the nav bar and the cards of a screen.</summary>
    JustAbove = 1,
    Below = 2,
}

/// <summary>
/// Shows toasts: short messages that rise over the interface and fade by themselves. In a wide window, a toast appears above the
/// button that was just clicked, or below it, otherwise in the middle. A new toast replaces the old one.
/// </summary>
public sealed class ToastController : Element, IService
{
    /// <summary>Drawing order above all screens and popups.</summary>
    const int OrderOnTop = 240;

    const float ToastHeight = 110;

    /// <summary>Space between the text and the edges of the toast.</summary>
    static readonly Insets Margin = new(50, 25, 50, 25);

    const float MaxLineWidth = 920;

    const float FadeSeconds = 0.3f;
    const float GrowSeconds = 0.4f;
    const float Seconds = 2.5f;
    const float RiseDistance = 160;

    /// <summary>Distance from the clicked button to a toast that has risen high above it.</summary>
    const float HighGapAboveButton = 210;

    /// <summary>Distance from the clicked button to a toast that has risen just above it.</summary>
    const float GapAboveButton = 30;
    const float MinDistanceFromWindowEdge = 24;
    const float RiseNearButton = 60;

    /// <summary>Distance from the clicked button to a toast that has risen below it.</summary>
    const float GapBelowButton = 40;

    /// <summary>A toast that appears later than this has nothing to do with the last clicked button.</summary>
    const float MaxSecondsSinceClick = 0.5f;

    const float TicketSize = 130;
    const float TicketRise = 100;
    const float TicketSeconds = 1;

    readonly PillLabel _toast;
    readonly Image _ticket;
    bool _isHiding;
    Button? _clickedButton;
    double _clickTime;

    public ToastController(UiKit kit)
        : base("Toasts")
    {
        Order = OrderOnTop;
        _toast = kit.PillLabel("", Palette.Ink.WithAlpha(0.92f), ToastHeight);
        _toast.Object.Name = "Toast";
        _toast.Padding = Margin;
        // In a wide window, the clicked button may be outside the canvas.
        var frame = Add(new FullWidthElement("Frame"));
        frame.Add(_toast);
        frame.Add(_ticket = kit.Icon(Icons.Ticket, TicketSize));
        _toast.Object.IsActive = _ticket.Object.IsActive = false;
    }

    public bool IsToastVisible => _toast.Object.IsActive;

    public void OnServiceInitialize()
    {
        EventBus.GameStartedAllModes += OnGameStarted;
        Button.AnyClicked += OnAnyButtonClicked;
        ServiceController.Get<UIController>().ViewOpening += OnViewOpening;
    }

    /// <summary>Shows a toast with a text that is already translated.</summary>
    /// <param name="offsetY">Height above the middle of the canvas. 0 chooses the position automatically.</param>
    public void Show(string text, float offsetY = 0, ToastPlace place = ToastPlace.HighAbove)
    {
        _toast.Label.Text = text;
        _toast.WrapText(MaxLineWidth);
        _isHiding = false;
        _toast.Object.IsActive = true;
        Tweens.Kill(_toast);
        _toast.Object.LocalScale = Vector3.Zero;
        _toast.Alpha = 0;
        var (from, to) = GetRisePath(offsetY, place);
        _toast.AnchoredPosition = from;
        _toast.GrowTo(1, GrowSeconds, Ease.OutBack);
        _toast.GlideTo(to, Seconds);
        _toast.FadeTo(1, FadeSeconds);
        _toast.FadeTo(0, FadeSeconds).Delay(Seconds - FadeSeconds).OnComplete(Disable);
    }

    /// <summary>Shows a toast with the translation of a key.</summary>
    /// <param name="fallbackText">The text to show if there is no translation.</param>
    public void ShowLocalizedToast(
        string localizationKey,
        string fallbackText,
        ToastPlace place = ToastPlace.HighAbove
    )
    {
        var words = LocalizationManager.GetTranslation(localizationKey);
        Show(string.IsNullOrWhiteSpace(words) ? fallbackText : words, place: place);
    }

    /// <summary>
    /// Shows that the player has spent a ticket to skip a wait. The ticket rises from this world position or, if null, from the
    /// last clicked button.
    /// </summary>
    public void ShowSkipItsRemoval(Vector3? position)
    {
        _ticket.Object.IsActive = true;
        Tweens.Kill(_ticket);
        _ticket.Position = position
            ?? UserInterface.CanvasToWorld(
                _clickedButton.AliveOrNull()?.CanvasCentre ?? Camera.CanvasSize / 2
            );
        _ticket.Object.LocalScale = Vector3.Zero;
        _ticket.Alpha = 0;
        _ticket.GrowTo(1, FadeSeconds, Ease.OutBack);
        _ticket.GlideTo(_ticket.AnchoredPosition + new Vector2(0, TicketRise), TicketSeconds);
        _ticket.FadeTo(1, FadeSeconds);
        _ticket
            .FadeTo(0, FadeSeconds)
            .Delay(TicketSeconds - FadeSeconds)
            .OnComplete(() => _ticket.Object.IsActive = false);
    }

    public void Hide(bool animated)
    {
        if (_isHiding || !_toast.Object.IsActive)
            return;
        Tweens.Kill(_toast);
        if (!animated)
        {
            Disable();
            return;
        }
        _isHiding = true;
        _toast.FadeTo(0, FadeSeconds * 0.8f).Ease(Ease.OutCubic);
        _toast.GrowTo(0, FadeSeconds, Ease.OutSine).OnComplete(Disable);
    }

    protected override void OnDestroyed()
    {
        EventBus.GameStartedAllModes -= OnGameStarted;
        Button.AnyClicked -= OnAnyButtonClicked;
        ServiceController.TryGet<UIController>()?.ViewOpening -= OnViewOpening;
        base.OnDestroyed();
    }

    (Vector2 From, Vector2 To) GetRisePath(float offsetY, ToastPlace place)
    {
        if (
            offsetY != 0
            || !SplitView.FitsSideBySide(FullWidthElement.WindowWidth)
            || !_clickedButton.IsAlive()
            || Clock.RealTime > _clickTime + MaxSecondsSinceClick
            || _clickedButton.CanvasArea is not { Width: < MaxLineWidth } area
        )
            return (new(0, offsetY - RiseDistance), new(0, offsetY));
        UserInterface.UpdateLayout();
        var maxOffset =
            (new Vector2(FullWidthElement.WindowWidth, Camera.CanvasSize.Y) - _toast.Size) / 2
            - new Vector2(MinDistanceFromWindowEdge);
        var endY = place switch
        {
            ToastPlace.Below => area.Y - GapBelowButton - _toast.Height / 2,
            ToastPlace.JustAbove => area.Top + GapAboveButton + _toast.Height / 2,
            _ => area.Top + HighGapAboveButton + _toast.Height / 2,
        };
        var end = CanvasToLocal(new(area.Centre.X, endY));
        var start = end - new Vector2(0, RiseNearButton);
        return (
            Vector2.Clamp(start, -maxOffset, maxOffset),
            Vector2.Clamp(end, -maxOffset, maxOffset)
        );
    }

    void OnAnyButtonClicked(Button button) =>
        (_clickedButton, _clickTime) = (button, Clock.RealTime);

    /// <summary>Hides the toast and the spent ticket at once, because they would cover the match.</summary>
    void OnGameStarted(GameMode gameMode)
    {
        Hide(animated: false);
        Tweens.Kill(_ticket);
        _ticket.Object.IsActive = false;
    }

    void OnViewOpening(UIView view) => Hide(animated: true);

    void Disable()
    {
        _isHiding = false;
        _toast.Object.IsActive = false;
    }
}
