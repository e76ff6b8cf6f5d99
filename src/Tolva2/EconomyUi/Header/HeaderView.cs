using Tolva2.Economy;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.EconomyUi;

/// <summary>The player's balances at the top of the screen, and the button for the settings beside them.</summary>
[UnusedInGame(
    nameof(WillDisplay),
    nameof(WillHide),
    Reason = "no other element has to move when the header does"
)]
public sealed class HeaderView : Element, IService
{
    const float SideMargin = 40;
    const float TopMargin = 58;
    const float Spacing = 20;
    const float SpacingWithPlus = 62;
    const float HiddenOffsetY = 220;
    const float Seconds = 0.2f;
    const float OpenGearAngle = -160;
    const float GearSize = 96;

    /// <summary>Scale of the balances and of the settings button in a wide window.</summary>
    const float MaxScale = 1.25f;
    const float GearTurnSeconds = 0.3f;
    const int OrderOnTop = 100;
    const string HadTicketsKey = "Header.KnowsTickets";

    readonly CachedService<UIController> _ui = new();

    readonly CurrencyView[] _views;
    readonly StackPanel _balanceRow;
    readonly RaisedButton _settingsButton;

    DelayedCall? _pendingHide;
    bool _areBalancesFrozen;

    public HeaderView(UiKit kit)
        : base("Header")
    {
        FillParent();
        _balanceRow = kit.Row();
        _views =
        [
            MakeCurrencyView(kit, Currency.CO, 250),
            MakeCurrencyView(kit, Currency.GE, 220),
            MakeCurrencyView(kit, Currency.SK, 190),
        ];
        foreach (var view in _views)
            _balanceRow.Add(view.Counter);
        GetCurrencyView(Currency.SK)!.Counter.Add(new TicketHint(kit));
        var frame = Add(new FullWidthElement("Frame"));
        frame.Add(_balanceRow.At(TopLeft, SideMargin, -TopMargin).ScaleInWideWindow(MaxScale));
        frame.Add(
            _settingsButton = kit.SettingsButton(GearSize)
                .At(TopRight, -SideMargin, -TopMargin + 8)
                .ScaleInWideWindow(MaxScale)
        );
    }

    /// <summary>Raised when the header appears, with the seconds that this takes and whether it fades in.</summary>
    public event Action<float, bool>? WillDisplay;

    public event Action<float, bool>? WillHide;

    /// <summary>Raised when the player clicks the plus button beside a balance to get more of that currency.</summary>
    public event Action<Currency>? PlusClick;

    public bool IsActive { get; private set; }

    /// <summary>Whether there are plus buttons beside the balances, which open the shop.</summary>
    public bool VisiblePlus { get; private set; }

    public void OnServiceInitialize()
    {
        // In old saves, the player may have tickets already. They need no explanation any more.
        if (!HasEverHadTickets && CurrenciesController.GetCurrency(Currency.SK) > 0)
            TicketHint.AreTicketsExplained = true;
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
        SetPlusButtonsVisible(showPlus && FeatureManager.Configuration.IAPStore.IsEnabled);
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
            : this.GlideTo(new(0, HiddenOffsetY), instantly ? 0 : duration);
        leaving.OnComplete(() =>
        {
            AnchoredPosition = new(0, HiddenOffsetY);
            Object.IsActive = false;
        });
        ShowBalances();
    }

    /// <summary>Hides the header after a delay in seconds, unless it is shown again or the home screen is open by then.</summary>
    public void HideWithDelay(float delay)
    {
        _pendingHide?.Cancel();
        _pendingHide = DelayedCall.After(
            delay,
            () =>
            {
                if (_ui.Get().CurrentScreen is not { IsHomeScreen: true })
                    Hide();
            },
            TimeSource.Unscaled,
            owner: this
        );
    }

    /// <summary>Turns the gear on the settings button when the settings open, and back when they close.</summary>
    public void RotateSettingsIcon(bool areSettingsOpen) =>
        _settingsButton
            .ContentPanel.RotateTo(areSettingsOpen ? OpenGearAngle : 0, GearTurnSeconds)
            .On(TimeSource.Unscaled);

    /// <summary>
    /// Shows the header above popups, so that the player sees coins arrive there. Its buttons cannot be clicked until
    /// <see cref="BringBack"/>.
    /// </summary>
    public void BringToTop() => (Order, IsInteractive) = (OrderOnTop, false);

    public void BringBack() => (Order, IsInteractive) = (null, true);

    /// <summary>
    /// Stops updating the balances until <see cref="Release"/> is called, so that gains only count when <see cref="AnimateGain"/>
    /// makes them fly to the header.
    /// </summary>
    /// <param name="hiddenGains">Gains that are already in the wallet, but should not be visible in the header yet.</param>
    public void FreezeShownBalances(params ReadOnlySpan<CurrencyAmount> hiddenGains)
    {
        Release();
        _areBalancesFrozen = true;
        foreach (var gain in hiddenGains)
            GetCurrencyView(gain.Currency)?.HiddenGains += gain.Quantity;
        ShowBalances();
    }

    /// <summary>Ends <see cref="FreezeShownBalances"/>. Each balance counts to its real value.</summary>
    public void Release()
    {
        if (!_areBalancesFrozen)
            return;
        _areBalancesFrozen = false;
        foreach (var view in _views)
        {
            view.HiddenGains = 0;
            view.AnimateNumberToBalance(Seconds);
        }
    }

    /// <summary>Makes a gain that is already in the wallet fly to the header, where it is then added to the balance.</summary>
    public void AnimateGain(CurrencyAmount gain, Vector3 startPosition)
    {
        if (GetCurrencyView(gain.Currency) is not { } view)
            return;
        // Subtract from the number in the header, not from the wallet, because other gains may still be flying.
        if (!_areBalancesFrozen)
            view.Counter.Show(view.Counter.Value - gain.Quantity);
        view.HiddenGains = Math.Max(0, view.HiddenGains - gain.Quantity);
        view.PlayIconBurst(gain.Quantity, startPosition, CurrencyHudOptions.Default);
    }

    protected override void OnDestroyed()
    {
        CurrenciesController.OnCurrencyChanged -= OnCurrencyChanged;
        Localization.Changed -= ShowBalances;
        if (_ui.TryGet() is { } ui)
            ui.ScreenOpened -= OnScreenOpen;
        base.OnDestroyed();
    }

    CurrencyView? GetCurrencyView(Currency currency) =>
        Array.Find(_views, view => view.Currency == currency);

    CurrencyView MakeCurrencyView(UiKit kit, Currency currency, float width)
    {
        var counter = kit.Counter($"{currency}", UiKit.GetCurrencyIcon(currency), width);
        var plus = kit.IconButton(
            "Plus",
            PlusIcon,
            Palette.Green,
            () =>
            {
                // While the header slides away, a match may have started already, and the shop would cover it.
                if (IsActive)
                    PlusClick?.Invoke(currency);
            },
            60
        );
        counter.Add(plus.On(new(1, 0.5f), x: 20));
        return new(currency, counter, plus);
    }

    void SetPlusButtonsVisible(bool isVisible)
    {
        VisiblePlus = isVisible;
        _balanceRow.Spacing = isVisible ? SpacingWithPlus : Spacing;
        foreach (var view in _views)
            view.PlusButton.Object.IsActive = isVisible;
    }

    void ShowBalances()
    {
        foreach (var view in _views)
            view.ShowBalance();
        RefreshTicketCounterVisibility();
    }

    /// <summary>Hides the balance of tickets until the player has had their first ticket.</summary>
    void RefreshTicketCounterVisibility()
    {
        if (!HasEverHadTickets && CurrenciesController.GetCurrency(Currency.SK) > 0)
            TolvaStorage.SetInt(HadTicketsKey, 1);
        GetCurrencyView(Currency.SK)!.Counter.Object.IsActive = HasEverHadTickets;
    }

    void OnScreenOpen(UIScreenView screen) => _settingsButton.Object.IsActive = screen.IsHomeScreen;

    void OnCurrencyChanged(CurrencyChange change)
    {
        if (GetCurrencyView(change.Currency) is not { } view)
            return;
        RefreshTicketCounterVisibility();
        if (_areBalancesFrozen && change.Amount > 0)
        {
            // The gain will fly to the header later.
            view.HiddenGains += change.Amount;
            return;
        }
        var options = change.HudOptions;
        var count = (int)Math.Min(change.Amount, int.MaxValue);
        if (!options.IsAnimated || !IsActive)
            view.ShowBalance();
        else if (
            options is { UsesParticleBurst: true }
            && options.ParticleBurstPosition != Vector3.Zero
        )
            view.PlayIconBurst(count, options.ParticleBurstPosition, options);
        else if (options is { UsesParticleBurst: false, ParticleStreamSource: { } source })
            view.PlayIconStream(count, source, options);
        else
            view.AnimateNumberToBalance(options.Duration);
    }

    static bool HasEverHadTickets => TolvaStorage.GetInt(HadTicketsKey) == 1;

    static Picture PlusIcon => Picture.GetOrMake("Icon Plus", 100, 100, drawing =>
        {
            drawing.Stroke(Shape.Polygon(new(50, 22), new(50, 78)), Colour.White, 20);
            drawing.Stroke(Shape.Polygon(new(22, 50), new(78, 50)), Colour.White, 20);
        });
}
