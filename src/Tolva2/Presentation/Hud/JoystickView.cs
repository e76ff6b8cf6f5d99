using Tolva2.Match;
using Tolva2.Sdk;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Presentation;

/// <summary>
/// The on-screen joystick under the pointer, with hints for new players: first how to steer, then how to win land, and then that
/// their own trail is dangerous.
/// </summary>
public sealed class JoystickView : FullWidthElement
{
    const float RingSize = 184;
    const float KnobSize = 84;

    /// <summary>Radius of the circle in which the knob moves to show new players how to steer, in canvas units.</summary>
    const float TurnRadius = 50;
    const float SecondsPerTurn = 1.8f;

    /// <summary>Number of matches after which the hint about winning land no longer appears.</summary>
    const int MatchesToLearn = 3;

    const float TrailHintSeconds = 6;

    /// <summary>Opacity of the joystick while the player steers with it and looks at the arena.</summary>
    const float AlphaWhenHeld = 0.5f;

    /// <summary>Position of the joystick while nobody holds it. There it covers neither the character nor the minimap.</summary>
    static readonly Vector2 RestingPlace = new(Camera.CanvasSize.X / 2, 500);

    static readonly Vector2 HintSize = new(900, 130);

    static readonly TextStyle HintStyle = TextStyles.Caption with
    {
        Size = 42,
        OutlineColour = Palette.Ink,
        OutlineWidth = 9,
    };

    readonly Image _ring;
    readonly Image _knob;
    readonly Label _hint;
    PlayerBase? _subscribedPlayer;
    bool _showsSteeringHint;
    bool _showsLoopHint;
    bool _hasWonLand;
    float _trailHintEndTime;

    public JoystickView(UiKit kit)
        : base("Joystick")
    {
        FillParent();
        Add(_ring = kit.Icon(Ring, RingSize).On(Vector2.Zero));
        Add(_knob = kit.Icon(Knob, KnobSize).On(Vector2.Zero));
        Add(_hint = kit.Text("HowToSteer", HintStyle, HintSize.X, HintSize.Y).On(Bottom, y: 355));
    }

    static bool IsPlayerSteering =>
        Input.GetAxis("Horizontal") != 0 || Input.GetAxis("Vertical") != 0;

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
        _showsLoopHint = !_hasWonLand && AnalyticsHelper.GetGameCount() <= MatchesToLearn;
        _trailHintEndTime = 0;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        _showsSteeringHint &= !IsPlayerSteering;
        if (_showsLoopHint)
            SubscribeToLoopClosed();
        var isRunning =
            IGameModeController.Current is { IsPaused: false, MainPlayer.IsDead: false };
        var isHeld = Input.VirtualStickCentre is not null;
        _ring.Alpha = _knob.Alpha = _showsSteeringHint ? 1 : AlphaWhenHeld;
        _hint.TranslationKey =
            _showsSteeringHint ? InputDeviceText.Find("HowToSteer")
            : _showsLoopHint ? "Tip/Loop"
            : "Tip/OwnTrail";
        _hint.Object.IsActive =
            isRunning && (_showsSteeringHint || _showsLoopHint || Clock.Time < _trailHintEndTime);
        _ring.Object.IsActive = _knob.Object.IsActive = isRunning && (_showsSteeringHint || isHeld);
        _ring.AnchoredPosition = Input.VirtualStickCentre ?? RestingPlace;
        _knob.AnchoredPosition = Input.VirtualStickCentre is null
            ? RestingPlace + DemoKnobOffset
            : Input.PointerPosition;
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
            if (_showsLoopHint)
                _trailHintEndTime = Clock.Time + TrailHintSeconds;
            (_showsLoopHint, _hasWonLand) = (false, true);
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
