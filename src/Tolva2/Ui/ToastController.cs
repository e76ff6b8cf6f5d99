using Tolva2.Sdk;

namespace Tolva2.Ui;

/// <summary>Shows toasts: short messages that rise in the middle of the screen and fade by themselves. A new one replaces the old one.</summary>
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

    const float TicketSize = 130;
    const float TicketRise = 100;
    const float TicketSeconds = 1;

    readonly PillLabel _toast;
    readonly Image _ticket;
    bool _isHiding;

    public ToastController(UiKit kit)
        : base("Toasts")
    {
        Order = OrderOnTop;
        _toast = kit.PillLabel("", Palette.Ink.WithAlpha(0.92f), ToastHeight);
        _toast.Object.Name = "Toast";
        _toast.Padding = Margin;
        Add(_toast);
        // In a wide window, the place where a ticket was spent may be outside the canvas.
        Add(new FullWidthElement("Frame")).Add(_ticket = kit.Icon(Icons.Ticket, TicketSize));
        _toast.Object.IsActive = _ticket.Object.IsActive = false;
    }

    public bool IsToastVisible => _toast.Object.IsActive;

    public void OnServiceInitialize()
    {
        EventBus.GameStartedAllModes += OnGameStarted;
        ServiceController.Get<UIController>().ViewOpening += OnViewOpening;
    }

    /// <summary>Shows a toast with a text that is already translated.</summary>
    public void Show(string text)
    {
        _toast.Label.Text = text;
        _toast.WrapText(MaxLineWidth);
        _isHiding = false;
        _toast.Object.IsActive = true;
        Tweens.Kill(_toast);
        _toast.Object.LocalScale = Vector3.Zero;
        _toast.Alpha = 0;
        _toast.AnchoredPosition = new(0, -RiseDistance);
        _toast.GrowTo(1, GrowSeconds, Ease.OutBack);
        _toast.GlideTo(Vector2.Zero, Seconds);
        _toast.FadeTo(1, FadeSeconds);
        _toast.FadeTo(0, FadeSeconds).Delay(Seconds - FadeSeconds).OnComplete(Disable);
    }

    /// <summary>Shows a toast with the translation of a key.</summary>
    /// <param name="fallbackText">The text to show if there is no translation.</param>
    public void ShowLocalizedToast(string localizationKey, string fallbackText)
    {
        var words = LocalizationManager.GetTranslation(localizationKey);
        Show(string.IsNullOrWhiteSpace(words) ? fallbackText : words);
    }

    /// <summary>
    /// Shows that the player has spent a ticket to skip a wait. The ticket rises from this world position or, if null, from the
    /// middle of the screen.
    /// </summary>
    public void ShowSkipItsRemoval(Vector3? position)
    {
        _ticket.Object.IsActive = true;
        Tweens.Kill(_ticket);
        _ticket.Position = position ?? Vector3.Zero;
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
        ServiceController.TryGet<UIController>()?.ViewOpening -= OnViewOpening;
        base.OnDestroyed();
    }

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
