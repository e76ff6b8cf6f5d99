using Tolva2.Economy;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.EconomyUi;

/// <summary>The balances at the top of the menu, and beside them the way to the settings.</summary>
[UnusedInGame(
    nameof(WillDisplay),
    nameof(WillHide),
    Reason = "nothing moves along with the header"
)]
public sealed class HeaderView : Element, IService
{
    const float Margin = 40;
    const float Top = 58;
    const float Spacing = 20;
    const float SpacingWithPlus = 62;
    const float HiddenBy = 220;
    const float Seconds = 0.2f;
    const float GearAngle = -160;
    const float GearSize = 96;
    const float GearSeconds = 0.3f;
    const int OrderOnTop = 100;
    const string KnowsTicketsKey = "Header.KnowsTickets";

    readonly CachedService<UIController> _ui = new();

    CurrencyView[] _views = [];
    StackPanel _balances = null!;
    RaisedButton _settingsButton = null!;
    DelayedCall? _pendingHide;
    bool _isHeld;

    /// <summary>The header comes: in so many seconds, and whether it fades.</summary>
    public event Action<float, bool>? WillDisplay;

    public event Action<float, bool>? WillHide;

    /// <summary>The player wants more of this.</summary>
    public event Action<Currency>? PlusClick;

    public bool IsActive { get; private set; }

    /// <summary>Whether each balance has a way into the shop.</summary>
    public bool VisiblePlus { get; private set; }

    public static HeaderView Make(Kit kit, SceneObject parent)
    {
        var header = New<HeaderView>("Header", parent);
        header.FillParent();
        header._balances = kit.Row();
        header._views =
        [
            header.MakeView(kit, Currency.CO, 250),
            header.MakeView(kit, Currency.GE, 220),
            header.MakeView(kit, Currency.SK, 190),
        ];
        foreach (var view in header._views)
            header._balances.Add(view.Counter);
        TicketHint.Make(kit, below: header.ViewOf(Currency.SK)!.Counter);
        var frame = New<FullWidthElement>("Frame", header.Object);
        frame.Add(header._balances.At(TopLeft, Margin, -Top));
        frame.Add(
            header._settingsButton = kit.SettingsButton(GearSize).At(TopRight, -Margin, -Top + 8)
        );
        return header;
    }

    public void OnServiceInitialize()
    {
        // Who had tickets before they were explained has found out.
        if (!KnowsTickets && CurrenciesController.GetCurrency(Currency.SK) > 0)
            TicketHint.IsRead = true;
        ShowBalances();
        Show();
        CurrenciesController.OnCurrencyChanged += OnCurrencyChanged;
        Localization.Changed += ShowBalances;
        _ui.Get().ScreenOpened += OnScreenOpen;
    }

    public void Show(
        bool showPlus = true,
        bool instantly = false,
        bool fade = false,
        float duration = Seconds
    )
    {
        _pendingHide?.Cancel();
        Safely.Raise(WillDisplay, instantly ? 0 : duration, fade);
        SetPlus(showPlus && FeatureManager.Configuration.IAPStore.IsEnabled);
        if (IsActive)
            return;
        IsActive = true;
        Tweens.Kill(this);
        Object.IsActive = true;
        Alpha = fade ? 0 : 1;
        this.FadeTo(1, duration);
        this.GlideTo(Vector2.Zero, instantly || fade ? 0 : duration);
    }

    public void Hide(bool instantly = false, bool fade = false, float duration = Seconds)
    {
        Safely.Raise(WillHide, instantly ? 0 : duration, fade);
        IsActive = false;
        Tweens.Kill(this);
        var leaving = fade
            ? (Tween)this.FadeTo(0, duration)
            : this.GlideTo(new(0, HiddenBy), instantly ? 0 : duration);
        leaving.OnComplete(() =>
        {
            AnchoredPosition = new(0, HiddenBy);
            Object.IsActive = false;
        });
        ShowBalances();
    }

    /// <summary>Hides the header after a while, unless it is shown again or the player is at home by then.</summary>
    public void HideWithDelay(float delay)
    {
        _pendingHide?.Cancel();
        _pendingHide = DelayedCall.After(
            delay,
            () =>
            {
                if (_ui.Get().CurrentScreen is not { IsHome: true })
                    Hide();
            },
            TimeSource.Unscaled,
            owner: this
        );
    }

    /// <summary>The gear stands turned while the settings are open.</summary>
    public void TurnGear(bool isOpen) =>
        _settingsButton
            .ContentPanel.RotateTo(isOpen ? GearAngle : 0, GearSeconds)
            .On(TimeSource.Unscaled);

    /// <summary>Lays the header over popups, so that one sees what arrives there. Its buttons still belong to what is below.</summary>
    public void BringToTop() => (Order, IsInteractive) = (OrderOnTop, false);

    public void BringBack() => (Order, IsInteractive) = (null, true);

    /// <summary>
    /// The balances stand still until they are released: what is earned is counted only when <see cref="ShowGain"/> lets it fly
    /// in.
    /// </summary>
    /// <param name="owed">Is in the wallet already, and not to be seen there yet.</param>
    public void Hold(params ReadOnlySpan<CurrencyAmount> owed)
    {
        ShowBalances();
        _isHeld = true;
        foreach (var gain in owed)
            if (ViewOf(gain.Currency) is { } view)
                view.Counter.Show(view.Counter.Value - gain.Quantity);
    }

    /// <summary>What did not fly in is counted now.</summary>
    public void Release()
    {
        if (!_isHeld)
            return;
        _isHeld = false;
        foreach (var view in _views)
            view.CountToBalance(Seconds);
    }

    /// <summary>A gain that is in the wallet already flies in, and is counted then.</summary>
    public void ShowGain(CurrencyAmount gain, Vector3 from)
    {
        if (ViewOf(gain.Currency) is not { } view)
            return;
        // Others may be on their way already.
        if (!_isHeld)
            view.Counter.Show(view.Counter.Value - gain.Quantity);
        view.FlyIn(gain.Quantity, from, CurrencyHudOptions.Default);
    }

    protected override void OnDestroyed()
    {
        CurrenciesController.OnCurrencyChanged -= OnCurrencyChanged;
        Localization.Changed -= ShowBalances;
        if (_ui.TryGet() is { } ui)
            ui.ScreenOpened -= OnScreenOpen;
        base.OnDestroyed();
    }

    CurrencyView? ViewOf(Currency currency) =>
        Array.Find(_views, view => view.Currency == currency);

    CurrencyView MakeView(Kit kit, Currency currency, float width)
    {
        var counter = kit.Counter($"{currency}", Kit.GetCurrencyIcon(currency), width);
        var plus = kit.IconButton(
            "Plus",
            Plus,
            Palette.Green,
            () => PlusClick?.Invoke(currency),
            60
        );
        counter.Add(plus.On(new(1, 0.5f), x: 20));
        return new(currency, counter, plus);
    }

    void SetPlus(bool isVisible)
    {
        VisiblePlus = isVisible;
        _balances.Spacing = isVisible ? SpacingWithPlus : Spacing;
        foreach (var view in _views)
            view.Plus.Object.IsActive = isVisible;
    }

    void ShowBalances()
    {
        foreach (var view in _views)
            view.ShowBalance();
        HideUnknown();
    }

    /// <summary>Nobody needs to know of tickets before the first one.</summary>
    void HideUnknown()
    {
        if (!KnowsTickets && CurrenciesController.GetCurrency(Currency.SK) > 0)
            TolvaStorage.SetInt(KnowsTicketsKey, 1);
        ViewOf(Currency.SK)!.Counter.Object.IsActive = KnowsTickets;
    }

    void OnScreenOpen(UIScreenView screen) => _settingsButton.Object.IsActive = screen.IsHome;

    void OnCurrencyChanged(CurrencyChange change)
    {
        if (ViewOf(change.Currency) is not { } view)
            return;
        HideUnknown();
        if (_isHeld && change.Amount != 0)
        {
            // What is paid is gone at once; what is gained is still to fly in.
            view.Counter.Show(view.Counter.Value + Math.Min(change.Amount, 0));
            return;
        }
        var options = change.HudOptions;
        var count = (int)Math.Min(change.Amount, int.MaxValue);
        if (!options.Animated || !IsActive)
            view.ShowBalance();
        else if (options is { IsBurst: true } && options.ParticleStartPos != Vector3.Zero)
            view.FlyIn(count, options.ParticleStartPos, options);
        else if (options is { IsBurst: false, ParticleSource: { } source })
            view.StreamIn(count, source, options);
        else
            view.CountToBalance(options.Duration);
    }

    static bool KnowsTickets => TolvaStorage.GetInt(KnowsTicketsKey) == 1;

    static Picture Plus => Picture.GetOrMake("Icon Plus", 100, 100, drawing =>
        {
            drawing.Stroke(Shape.Polygon(new(50, 22), new(50, 78)), Colour.White, 20);
            drawing.Stroke(Shape.Polygon(new(22, 50), new(78, 50)), Colour.White, 20);
        });
}
