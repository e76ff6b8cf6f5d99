using Tolva2.Match;
using Tolva2.Sdk;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Presentation;

/// <summary>
/// The stick below the hand that holds the mouse. It shows newcomers how to steer until they do, and then what for, until they win
/// land. Then it warns them of their own trail.
/// </summary>
public sealed class JoystickView : FullWidthElement
{
    const float RingSize = 184;
    const float KnobSize = 84;

    /// <summary>How far the knob turns about the middle where nobody holds it.</summary>
    const float TurnRadius = 50;
    const float SecondsPerTurn = 1.8f;

    /// <summary>Whoever has won no land by then is left alone.</summary>
    const int MatchesToLearn = 3;

    const float TrailHintSeconds = 6;

    /// <summary>Whoever holds it looks at the arena.</summary>
    const float AlphaWhenHeld = 0.5f;

    /// <summary>Clear of the character and of the map.</summary>
    static readonly Vector2 RestingPlace = new(Camera.CanvasSize.X / 2, 500);

    static readonly Vector2 HintSize = new(900, 130);

    static readonly TextStyle HintStyle = TextStyles.Caption with
    {
        Size = 42,
        OutlineColour = Palette.Ink,
        OutlineWidth = 9,
    };

    Image _ring = null!;
    Image _knob = null!;
    Label _hint = null!;
    PlayerBase? _subscribedPlayer;
    bool _showsSteeringHint;
    bool _showsLoopHint;
    bool _hasWonLand;
    float _trailHintEndTime;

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

    public static JoystickView Make(UiKit kit)
    {
        var view = New<JoystickView>("Joystick");
        view.FillParent();
        view.Add(view._ring = kit.Icon(Ring, RingSize).On(Vector2.Zero));
        view.Add(view._knob = kit.Icon(Knob, KnobSize).On(Vector2.Zero));
        view.Add(
            view._hint = kit.Text("HowToSteer", HintStyle, HintSize.X, HintSize.Y)
                .On(Bottom, y: 355)
        );
        return view;
    }

    /// <summary>Places on it are those of the canvas, also beside that.</summary>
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

    /// <summary>The character of the next match may come after its screen.</summary>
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
