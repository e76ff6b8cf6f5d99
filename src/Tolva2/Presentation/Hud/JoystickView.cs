using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>
/// The on-screen joystick under the pointer. It also shows new players how to steer, and the hints of a match.
/// </summary>
public sealed class JoystickView : FullWidthElement
{
    const float RingSize = 184;
    const float KnobSize = 84;

    /// <summary>Radius of the circle in which the knob moves to show new players how to steer, in canvas units.</summary>
    const float TurnRadius = 50;
    const float SecondsPerTurn = 1.8f;

    /// <summary>Opacity of the joystick while the player steers with it and looks at the arena.</summary>
    const float AlphaWhenHeld = 0.5f;

    /// <summary>Position of the joystick while nobody holds it. There it covers neither the character nor the minimap.</summary>
    static readonly Vector2 RestingPlace = new(Camera.CanvasSize.X / 2, 500);

    readonly Image _ring;
    readonly Image _knob;

    public JoystickView(UiKit kit)
        : base("Joystick")
    {
        FillParent();
        Add(_ring = kit.Icon(Ring, RingSize).On(Vector2.Zero));
        Add(_knob = kit.Icon(Knob, KnobSize).On(Vector2.Zero));
        Add(Hints = new MatchHintView(kit));
    }

    public MatchHintView Hints { get; }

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

    protected override void OnUpdate()
    {
        base.OnUpdate();
        var isDemo = Hints.IsExplainingSteering;
        var isHeld = Input.VirtualStickCentre is not null;
        _ring.Alpha = _knob.Alpha = isDemo ? 1 : AlphaWhenHeld;
        _ring.Object.IsActive = _knob.Object.IsActive =
            MatchHintView.CanPlayerRun && (isDemo || isHeld);
        _ring.AnchoredPosition = Input.VirtualStickCentre ?? RestingPlace;
        _knob.AnchoredPosition = Input.VirtualStickCentre is null
            ? RestingPlace + DemoKnobOffset
            : Input.PointerPosition;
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
