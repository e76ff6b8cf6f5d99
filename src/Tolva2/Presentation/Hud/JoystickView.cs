using Tolva2.Match;
using Tolva2.Sdk;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Presentation;

/// <summary>
/// The on-screen joystick under the pointer, with hints for new players: how to steer, how to win land, and what is deadly.
/// </summary>
public sealed class JoystickView : FullWidthElement
{
    const float RingSize = 184;
    const float KnobSize = 84;

    /// <summary>Radius of the circle in which the knob moves to show new players how to steer, in canvas units.</summary>
    const float TurnRadius = 50;
    const float SecondsPerTurn = 1.8f;

    /// <summary>Number of matches after which only the hint about steering can appear.</summary>
    const int MatchesToLearn = 3;

    /// <summary>How long each of the two hints about dangers is shown after the player's first loop of a match.</summary>
    const float DangerHintSeconds = 6;

    /// <summary>Translation keys of the hints about dangers: two for each match, in the order in which a new player sees them.</summary>
    static readonly (string First, string Second)[] DangerHints =
    [
        ("RivalsCutTrails", "Tip/OwnTrail"),
        ("RivalsCloseLoops", "Tip/LongTrail"),
        ("Tip/TakeLand", "Tip/SmallLoops"),
    ];

    /// <summary>New players who have not caught anybody in a match are told how to, if a rival's trail is this close.</summary>
    const float NearbyTrailDistance = 18;

    /// <summary>How long that hint stays after the trail was close, so that it does not flicker.</summary>
    const float CatchHintSeconds = 3;

    /// <summary>Opacity of the joystick while the player steers with it and looks at the arena.</summary>
    const float AlphaWhenHeld = 0.5f;

    /// <summary>Position of the joystick while nobody holds it. There it covers neither the character nor the minimap.</summary>
    static readonly Vector2 RestingPlace = new(Camera.CanvasSize.X / 2, 500);

    /// <summary>Height of the hint above the lower edge. In a narrow window, it must be above the minimap.</summary>
    const float HintY = 355;
    const float HintYInWideWindow = 215;
    const float HintHeight = 96;
    const float MaxHintLineWidth = 860;

    /// <summary>In a wide window, everything is smaller, but there is more room for the hint.</summary>
    const float HintScaleInWideWindow = 1.4f;

    readonly Image _ring;
    readonly Image _knob;
    readonly PillLabel _hint;
    PlayerBase? _subscribedPlayer;
    string? _shownHint;
    bool _showsSteeringHint;
    bool _isLearning;
    bool _isWaitingForLoop;

    /// <summary>
    /// Number of pairs of <see cref="DangerHints"/> that were shown since the game was started. Each begins with a loop, so the
    /// player knows how to win land if this is not 0.
    /// </summary>
    int _shownDangerHints;
    float _dangerHintsStartTime;
    float _catchHintEndTime;

    public JoystickView(UiKit kit)
        : base("Joystick")
    {
        FillParent();
        Add(_ring = kit.Icon(Ring, RingSize).On(Vector2.Zero));
        Add(_knob = kit.Icon(Knob, KnobSize).On(Vector2.Zero));
        Add(
            _hint = kit.PillLabel("", Palette.Ink.WithAlpha(0.82f), HintHeight).On(Bottom, y: HintY)
        );
        _hint.Padding = new(44, 22, 44, 22);
        _hint.Object.IsActive = false;
    }

    static bool IsPlayerSteering =>
        Input.GetAxis("Horizontal") != 0 || Input.GetAxis("Vertical") != 0;

    /// <summary>Text about powers that are charged, or else about the active power-up. Null for experienced players.</summary>
    static string? AbilityHint =>
        IGameModeController.Current?.MainPlayer is { } player
            ? player.PowersHint ?? player.PowerUpHint
            : null;

    static Vector2 DemoKnobOffset
    {
        get
        {
            var (sin, cos) = MathF.SinCos(Clock.UnscaledTime * MathF.Tau / SecondsPerTurn);
            return new Vector2(cos, sin) * TurnRadius;
        }
    }

    /// <summary>Keeps the size of the canvas in a wide window, because the joystick is placed by canvas coordinates.</summary>
    protected override void OnExtraWidthChanged(float extraPerSide) => FillParent();

    protected override void OnEnabled()
    {
        base.OnEnabled();
        _showsSteeringHint = AnalyticsHelper.GetGameCount() <= 1;
        _isLearning = _isWaitingForLoop = AnalyticsHelper.GetGameCount() <= MatchesToLearn;
        _dangerHintsStartTime = _catchHintEndTime = float.NegativeInfinity;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        _showsSteeringHint &= !IsPlayerSteering;
        if (_isWaitingForLoop)
            SubscribeToLoopClosed();
        var isRunning =
            IGameModeController.Current is { IsPaused: false, MainPlayer.IsDead: false };
        var isHeld = Input.VirtualStickCentre is not null;
        _ring.Alpha = _knob.Alpha = _showsSteeringHint ? 1 : AlphaWhenHeld;
        UpdateHint(isRunning ? FindHint() : null);
        _ring.Object.IsActive = _knob.Object.IsActive = isRunning && (_showsSteeringHint || isHeld);
        _ring.AnchoredPosition = Input.VirtualStickCentre ?? RestingPlace;
        _knob.AnchoredPosition = Input.VirtualStickCentre is null
            ? RestingPlace + DemoKnobOffset
            : Input.PointerPosition;
    }

    /// <summary>
    /// Returns the translation key of the hint that the player needs now, or the <see cref="AbilityHint"/>, or null.
    /// </summary>
    string? FindHint()
    {
        if (_showsSteeringHint)
            return InputDeviceText.Find("HowToSteer");
        if (AbilityHint is { } abilityHint)
            return abilityHint;
        if (_isWaitingForLoop)
            return _shownDangerHints > 0 ? null : "Tip/Loop";
        var (first, second) = DangerHints[
            Math.Clamp(_shownDangerHints - 1, 0, DangerHints.Length - 1)
        ];
        return (Clock.Time - _dangerHintsStartTime) switch
        {
            < DangerHintSeconds => first,
            < 2 * DangerHintSeconds => second,
            _ => ShouldExplainCatching() ? "Tip/CutTrail" : null,
        };
    }

    /// <summary>Whether a new player could catch a rival now, but has not done so in this match.</summary>
    bool ShouldExplainCatching()
    {
        if (
            !_isLearning
            || ServiceController.TryGet<ZoneManager>()
                is not { MainPlayer: { KillCount: 0 } player } characters
        )
            return false;
        var position = player.Position.XY();
        foreach (var rival in characters.Players)
            if (
                rival is { IsAI: true, IsDead: false, Trail.Collider: { Enabled: true } trail }
                && Vector2.Distance(trail.ClosestPoint(position), position) < NearbyTrailDistance
            )
                _catchHintEndTime = Clock.Time + CatchHintSeconds;
        return Clock.Time < _catchHintEndTime;
    }

    /// <param name="hint">Result of <see cref="FindHint"/>, or null to hide the hint.</param>
    void UpdateHint(string? hint)
    {
        if (hint == _shownHint)
            return;
        _shownHint = hint;
        _hint.Object.IsActive = hint is not null;
        if (hint is null)
            return;
        var isWide = FullWidthElement.WindowWidth > Camera.CanvasSize.Y;
        _hint.On(Bottom, y: isWide ? HintYInWideWindow : HintY);
        _hint.Object.LocalScale = new(isWide ? HintScaleInWideWindow : 1);
        if (hint == AbilityHint)
            _hint.Label.Text = hint;
        else
            _hint.Label.TranslationKey = hint;
        _hint.WrapText(MaxHintLineWidth);
    }

    /// <summary>Called in each frame, because the player's character may be created after this view opens.</summary>
    void SubscribeToLoopClosed()
    {
        if (
            IGameModeController.Current?.MainPlayer is not { } player
            || player == _subscribedPlayer
        )
            return;
        _subscribedPlayer = player;
        player.LoopClosed += _ =>
        {
            if (!_isWaitingForLoop)
                return;
            _isWaitingForLoop = false;
            _shownDangerHints++;
            _dangerHintsStartTime = Clock.Time;
        };
    }

    static Picture Ring => Picture.GetOrMake("Joystick", 100, 100, drawing =>
        {
            drawing.Fill(Shape.Circle(50, 50, 48), Palette.Ink.WithAlpha(0.28f));
            drawing.Fill(Shape.Circle(50, 50, 43), Palette.Ink.WithAlpha(0.12f));
        });

    static Picture Knob => Picture.GetOrMake("Joystick knob", 100, 100, drawing =>
        {
            drawing.Fill(Shape.Circle(50, 50, 48), Palette.Ink.WithAlpha(0.4f));
            drawing.Fill(Shape.Circle(50, 52, 42), Colour.White);
        });
}
