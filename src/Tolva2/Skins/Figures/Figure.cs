using Tolva2.Ui;

namespace Tolva2.Skins;

/// <summary>
/// A character that stands among the elements as a real body: it breathes, looks at the pointer, cheers, and turns under the hand if
/// that is wanted. Its cube takes as much of the element as in the pictures of its skin.
/// </summary>
public sealed partial class Figure : Element
{
    /// <summary>It is seen a little from above.</summary>
    const float Tilt = -5;
    const float TiltOfPedestal = -13;

    /// <summary>A whole turn for a pull across the element, and a little more.</summary>
    const float TurnPerWidth = 400;
    const float TurnPerArrow = 260;
    const float Friction = 2.6f;
    const float FastestSpin = 1100;

    const float RestSeconds = 1.5f;
    const float IdleSpin = 15;

    /// <summary>In widths of the cube; whoever reaches further is smaller on a pedestal, so that no wing is cut off when it turns.</summary>
    const float RoomOnPedestal = 1.18f;

    const float BreathSeconds = 2.6f;
    const float Breath = 0.018f;

    /// <summary>Of the eyes, in widths of the cube, and of the body, in degrees, for a pointer far away.</summary>
    const float LookFar = 0.042f;
    const float LeanFar = 12;
    const float FarAway = 500;
    const float LookSpeed = 9;

    static readonly Vector3 Foot = new(0, -ClayCube.HalfSize.Y / SkinPictures.CubeWidth, 0);

    /// <summary>Has the jumps for its own, so that the element can pop in meanwhile.</summary>
    FigureBody _body = null!;

    PremiumSkinVfxHelper _effects = null!;
    SkinModel? _skin;
    SkinOutfitData? _outfit;
    Vector2 _look;
    float _spin;
    float _lift;
    float _squash;
    float _restedFor;
    bool _isHeld;

    /// <summary>Whom it shows; whoever was asked for last stands there at once.</summary>
    public SkinModel? Skin
    {
        get => _skin;
        set => Show(value, value?.Outfit);
    }

    /// <summary>The particles of the finest skins rise around it all the time; otherwise it throws some when it lands.</summary>
    public bool IsOnShow { get; init; }

    /// <summary>Where it faces, in degrees; at 0 it looks out of the screen.</summary>
    public float Facing { get; set; }

    /// <summary>The hand, the arrows and the pad turn it.</summary>
    public bool IsTurnable
    {
        get => IsPointerTarget;
        init => IsPointerTarget = value;
    }

    /// <summary>Shows itself from all sides, until a hand turns it.</summary>
    public bool TurnsByItself { get; set; }

    public bool LooksAtPointer { get; set; } = true;

    /// <summary>An edge that keeps it apart from land of its own colour.</summary>
    public Colour? RimColour { get; set; }

    public bool HasCrown { get; set; }

    /// <summary>It stands on one where there is a colour.</summary>
    public Colour? PedestalColour { get; set; }

    protected override bool IsFocusable => IsTurnable;

    /// <summary>Around the pedestal alone, the frame crosses neither ears nor wings.</summary>
    protected override Area FocusFrameArea
    {
        get
        {
            var area = CanvasArea;
            if (PedestalColour is null)
                return area;
            var front = Pedestal.Front.Scaled(area.Width / SkinPictures.Size);
            return front with { X = area.X + front.X, Y = area.Y + front.Y };
        }
    }

    internal SkinSculpture? Sculpture { get; private set; }

    internal CrownSeat? Crown => HasCrown ? _outfit?.Pictures.Crown ?? CrownSeat.Usual : null;

    internal Colour Colour => _outfit?.Body ?? Palette.PlayerBlue;

    /// <summary>From the middle of the cube to the pupils' place.</summary>
    internal Vector2 Look => _look * LookFar;

    internal Matrix4x4 PoseOfPedestal => OnFoot(Maths.Turn(TiltOfPedestal, 0, 0));

    internal Matrix4x4 Pose
    {
        get
        {
            var breath = Breath * MathF.Sin(Clock.UnscaledTime * MathF.Tau / BreathSeconds);
            var height = 1 + breath - _squash;
            var lean = Maths.Turn(-_look.Y * LeanFar / 2, Facing - _look.X * LeanFar, 0);
            return Matrix4x4.CreateScale(2 - height, height, 2 - height, Foot)
                * Matrix4x4.CreateFromQuaternion(lean)
                * Matrix4x4.CreateTranslation(0, _lift + Legs, 0)
                * Matrix4x4.CreateScale(Fit, Foot)
                * OnFoot(Maths.Turn(Tilt, 0, 0));
        }
    }

    /// <summary>On a pedestal it stands on its legs; elsewhere they reach down before the ground.</summary>
    float Legs =>
        PedestalColour is null ? 0 : (_outfit?.Pictures.Legs ?? 0) / SkinPictures.CubeWidth;

    float Fit =>
        PedestalColour is null || Sculpture is null
            ? 1
            : Math.Min(1, RoomOnPedestal / Sculpture.Reach);

    /// <summary>The width of its cube.</summary>
    float Unit => Width * SkinPictures.CubeWidth / SkinPictures.Size;

    /// <summary>Tilts it about that on which it stands, and puts it into the element.</summary>
    Matrix4x4 OnFoot(Quaternion tilt) =>
        Matrix4x4.CreateTranslation(-Foot)
        * Matrix4x4.CreateFromQuaternion(tilt)
        * Matrix4x4.CreateTranslation(Foot)
        * Matrix4x4.CreateScale(Unit)
        * Matrix4x4.CreateTranslation(LocalArea.Centre.WithZ(0));

    public static Figure Make(float size, bool isTurnable = false, bool isOnShow = false)
    {
        var figure = new Figure { IsTurnable = isTurnable, IsOnShow = isOnShow };
        figure._effects = new SceneObject("Figure")
            .Add(figure)
            .Object.Add(new PremiumSkinVfxHelper());
        figure.SetSize(new(size));
        figure._body = figure.Object.Add(new FigureBody(figure));
        return figure;
    }

    /// <summary>Shows somebody in an outfit, whatever he wears elsewhere.</summary>
    public void Show(SkinModel? skin, SkinOutfitData? outfit)
    {
        (_skin, _outfit, Sculpture) = (skin, outfit, outfit?.Pictures.Sculpture);
        _effects.Initialize(outfit, IsOnShow ? SkinVfxType.Slow : SkinVfxType.Idle);
    }

    protected override void Draw(Painter painter)
    {
        if (PedestalColour is not null)
            return;
        var size = new Vector2(1.1f, 0.36f) * Unit * (1 - _lift * 0.5f);
        var place = LocalArea.Centre + new Vector2(0.04f, -0.5f) * Unit;
        painter.Add(
            Shadow,
            new(place.X - size.X / 2, place.Y - size.Y / 2, size.X, size.Y),
            Colour.White
        );
    }

    protected override bool HandlesDrag(Vector2 movement) =>
        IsTurnable && MathF.Abs(movement.X) > MathF.Abs(movement.Y);

    protected override void OnPointerDown(Vector2 place) => (_isHeld, _spin) = (true, 0);

    protected override void OnPointerUp(Vector2 place, bool isInside) => _isHeld = false;

    protected override void OnPointerCancelled() => _isHeld = false;

    protected override void OnDrag(Vector2 place, Vector2 by)
    {
        var turn = -by.X / Width * TurnPerWidth;
        TurnsByItself = false;
        Facing += turn;
        if (Clock.UnscaledDelta > 0)
            _spin = Maths.Lerp(
                _spin,
                turn / Clock.UnscaledDelta,
                PointerRouter.DragSpeedLerpFactor
            );
    }

    protected override bool OnArrowKey(Vector2 direction)
    {
        if (direction.X == 0 || SplitView.ArrowLeadsToDetails(this, direction))
            return false;
        TurnsByItself = false;
        _spin = -direction.X * TurnPerArrow;
        return true;
    }

    protected override void OnUpdate()
    {
        var seconds = Clock.UnscaledDelta;
        Spin(seconds);
        var aim = LooksAtPointer ? (Input.Pointer - CanvasCentre) / FarAway : default;
        if (aim.LengthSquared() > 1)
            aim = Vector2.Normalize(aim);
        _look += (aim - _look) * Math.Min(1, LookSpeed * seconds);
    }

    void Spin(float seconds)
    {
        _restedFor = _isHeld ? 0 : _restedFor + seconds;
        if (_isHeld)
        {
            // A hand that rests throws nothing.
            _spin *= MathF.Exp(-8 * seconds);
            return;
        }
        _spin = Math.Clamp(_spin, -FastestSpin, FastestSpin) * MathF.Exp(-Friction * seconds);
        Facing += _spin * seconds;
        if (TurnsByItself && _restedFor > RestSeconds)
            Facing += IdleSpin * seconds;
    }

    protected override void OnResized() => _effects.Scale = Unit / CharacterView.Width;

    static Picture Shadow { get; } =
        Picture.Of("Shadow of a figure", 110, 36, drawing =>
            drawing.Shadow(Shape.Ellipse(55, 18, 48, 12), Palette.Ink.WithAlpha(0.34f), 5, 0)
        );
}
