using Tolva2.Audio;
using Tolva2.Breaks;
using Tolva2.Sdk;
using Tolva2.Ui;
using Tolva2.World;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.WorldUi;

/// <summary>
/// Panel on the map with the player's shields, the time until the next one, and a button to get one at once. The screen sets the
/// number of shields, because it shows attacks later than they happen.
/// </summary>
public sealed class WorldShieldCollectionPanelView : Element
{
    const float PanelWidth = 204;
    const float PanelHeight = 76;
    const float PanelSide = 5;
    const float ShieldSize = 50;
    const float ShieldDistance = 60;
    const float FreeShieldButtonWidth = 280;
    const float ClockSize = 48;
    const float RefreshSeconds = 0.5f;

    /// <summary>Scale of a new shield in the middle of the screen, before it flies to its place in the panel.</summary>
    const float WonScale = 4;
    const float WonSeconds = 0.35f;
    const float LookedAtSeconds = 0.5f;
    const float FlightSeconds = 0.5f;

    readonly CachedService<WorldSimulationController> _simulation = new();
    readonly CachedService<WorldGoldenShieldController> _goldenShield = new();
    readonly Image[] _shields = new Image[WorldV3PlayerModel.MaxShields];

    readonly Button _panel;
    readonly Image _clock;

    /// <summary>Time until the next shield, or until the golden shield ends.</summary>
    readonly Label _countdown;
    readonly RaisedButton _freeShieldButton;
    int _count;
    bool _isGolden;
    float _nextRefresh;

    public WorldShieldCollectionPanelView(UiKit kit)
        : base("Shield panel")
    {
        SetSize(new(PanelWidth, PanelHeight));
        _panel = new Button("Shields");
        _panel.SetSize(Size);
        _panel.Click += () => Safely.Raise(ShieldClick);
        _panel.Object.Add(new UIButtonView());
        for (var i = 0; i < _shields.Length; i++)
        {
            var aside = (i - (_shields.Length - 1) / 2f) * ShieldDistance;
            _shields[i] = kit.Icon(Icons.Shield, ShieldSize).On(Middle, aside, PanelSide / 2);
            _panel.Add(_shields[i]);
        }
        var row = kit.Row();
        row.Spacing = 10;
        row.Padding = new(12, 0, 12, 0);
        row.AddBackground(
            ControlPictures.Pill(Palette.Ink.WithAlpha(0.82f), PanelHeight, PanelSide)
        );
        row.Add(_clock = kit.Icon(Icons.Stopwatch, ClockSize));
        row.Add(_countdown = kit.PlainText("", TextStyles.Numbers with { Size = 30 }));
        row.Add(_panel);
        _freeShieldButton = kit.Button(
                "Free",
                Palette.Green,
                () => Safely.Raise(RvClick),
                FreeShieldButtonWidth,
                height: 100
            )
            .With(kit.Icon(Icons.Shield, ClockSize))
            .With(RvOrSkipitIconView.MakeIcon(kit, 54));
        Add(row.At(TopRight));
        Add(_freeShieldButton.At(TopRight, y: -PanelHeight - 16));
    }

    /// <summary>Raised when the player clicks the shields, which opens or closes the log of attacks.</summary>
    public event Action? ShieldClick;

    /// <summary>Raised when the player wants a shield in return for waiting a few seconds.</summary>
    public event Action? RvClick;

    /// <summary>
    /// Sets whether a click on the shields opens the log of attacks. Turn this off until the player is attacked for the first time.
    /// </summary>
    public void SetInteractable(bool isInteractable) => _panel.IsInteractive = isInteractable;

    /// <summary>Shows this number of shields.</summary>
    /// <param name="instantly">False animates the shields that were added since the last call.</param>
    public void SetShields(int count, bool instantly)
    {
        for (var i = 0; i < _shields.Length; i++)
        {
            _shields[i].Picture = i < count ? Full : Icons.LostShield;
            if (!instantly && i >= _count && i < count)
                Solidify(_shields[i]);
        }
        _count = count;
        _isGolden = IsGoldenShieldActive;
        _freeShieldButton.Object.IsActive =
            count < _shields.Length
            && IsAnyShieldMissing
            && (
                !FeatureManager.Configuration.RvUxImprovements.IsEnabled
                || ServiceController.Get<ZandorHalvexWrapper>().IsRVOrSkipItsAvailable
            );
        UpdateCountdown();
    }

    /// <summary>Shows that the player loses a shield.</summary>
    public void DecrementShields()
    {
        if (_count == 0)
            return;
        var lost = _shields[_count - 1];
        SetShields(_count - 1, instantly: true);
        Tweens.Kill(lost, complete: true);
        lost.PunchScale(0.5f, 0.4f).On(TimeSource.Unscaled);
    }

    /// <summary>Shows a new shield in the middle of the screen, then lets it fly to its place. It is already saved.</summary>
    public async Task PlayAddShieldFromRv()
    {
        var place = _shields[Math.Min(_count, _shields.Length - 1)];
        var won = new Image("Won shield");
        won.Picture = Icons.Shield;
        won.SetSize(new(ShieldSize));
        Add(won);
        won.Position = _freeShieldButton.Position;
        _count = Math.Min(_count + 1, _shields.Length);
        // Hidden at once, so that a double click gives only one shield. SetShields shows the button again if needed.
        _freeShieldButton.Object.IsActive = false;
        _ = won.GrowTo(WonScale, WonSeconds, Ease.OutBack);
        await won.MoveTo(
                UserInterface.CanvasToWorld(Camera.CanvasSize / 2),
                WonSeconds,
                Ease.OutQuad
            )
            .On(TimeSource.Unscaled);
        await Wait.Seconds(LookedAtSeconds, TimeSource.Unscaled);
        _ = won.GrowTo(1, FlightSeconds, Ease.InQuad);
        await won.FlyTo(place, bendFraction: 0.2f, FlightSeconds);
        // The panel is destroyed if the game restarts during the animation.
        if (!this.IsAlive())
            return;
        won.Object.Destroy();
        SetShields(_count, instantly: true);
        Solidify(place);
    }

    protected override void OnUpdate()
    {
        if (Clock.UnscaledTime < _nextRefresh)
            return;
        if (_isGolden != IsGoldenShieldActive)
            SetShields(_count, instantly: true);
        UpdateCountdown();
    }

    void UpdateCountdown()
    {
        _nextRefresh = Clock.UnscaledTime + RefreshSeconds;
        var timeLeft = TimeLeft;
        _clock.Object.IsActive = _countdown.Object.IsActive = timeLeft is not null;
        if (timeLeft is { } time)
            _countdown.Text = TextFormatHelper.TimeSpanToString(time);
    }

    /// <summary>Time until the golden shield ends, or else until the next shield comes. Null if none is missing.</summary>
    TimeSpan? TimeLeft =>
        _goldenShield.Get() is { IsGoldenShieldActive: true } golden ? golden.MissingTime
        : _count < _shields.Length && IsAnyShieldMissing
            ? _simulation.Get().RemainingShieldReplenishTime
        : null;

    /// <summary>Whether the player lacks a shield now. The panel may show fewer, because it shows attacks later.</summary>
    bool IsAnyShieldMissing =>
        _simulation.Get().LocalPlayer.Shields < WorldV3PlayerModel.MaxShields;

    bool IsGoldenShieldActive => _goldenShield.Get().IsGoldenShieldActive;

    Picture Full => IsGoldenShieldActive ? Icons.GoldenShield : Icons.Shield;

    static void Solidify(Image shield)
    {
        Feedback.Play("Coin_Counter");
        Feedback.Play(HapticGroups.Impact);
        Tweens.Kill(shield, complete: true);
        shield.PunchScale(0.4f, 0.35f).On(TimeSource.Unscaled);
    }
}
