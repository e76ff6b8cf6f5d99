using Tolva2.Ui;

namespace Tolva2.Skins;

/// <summary>
/// A character that stands among the elements as a real body: it breathes, looks at the pointer, cheers, and turns under the hand if
/// that is wanted. Its cube takes as much of the element as in the pictures of its skin.
/// </summary>
public sealed partial class CharacterFigure : Element
{
    /// <summary>It is seen a little from above.</summary>
    const float Tilt = -5;
    const float PedestalTilt = -13;

    /// <summary>A whole turn for a pull across the element, and a little more.</summary>
    const float DegreesPerWidth = 400;
    const float ArrowKeySpinSpeed = 260;
    const float Friction = 2.6f;
    const float MaxSpinSpeed = 1100;

    const float RestSeconds = 1.5f;
    const float AutoSpinSpeed = 15;

    /// <summary>In widths of the cube; whoever reaches further is smaller on a pedestal, so that no wing is cut off when it turns.</summary>
    const float MaxRadiusOnPedestal = 1.18f;

    const float BreathSeconds = 2.6f;
    const float Breath = 0.018f;

    /// <summary>Of the eyes, in widths of the cube, and of the body, in degrees, for a pointer far away.</summary>
    const float MaxPupilOffset = 0.042f;
    const float MaxLeanDegrees = 12;
    const float FullLookDistance = 500;
    const float LookSpeed = 9;

    static readonly Vector3 BottomCentre = new(
        0,
        -CharacterCube.HalfSize.Y / SkinPictures.CubeWidth,
        0
    );

    /// <summary>Has the jumps for its own, so that the element can pop in meanwhile.</summary>
    CharacterFigureVisual _body = null!;

    PremiumSkinVfxHelper _effects = null!;
    SkinModel? _skin;
    SkinOutfitData? _outfit;
    Vector2 _lookDirection;
    float _spinSpeed;
    float _heightAboveGround;
    float _squash;
    float _secondsSinceHeld;
    bool _isHeld;

    /// <summary>Whom it shows; whoever was asked for last stands there at once.</summary>
    public SkinModel? Skin
    {
        get => _skin;
        set => Show(value, value?.WornOutfit);
    }

    /// <summary>The particles of the finest skins rise around it all the time; otherwise it throws some when it lands.</summary>
    public bool EmitsParticlesContinuously { get; init; }

    /// <summary>Where it faces, in degrees; at 0 it looks out of the screen.</summary>
    public float FacingDegrees { get; set; }

    /// <summary>The hand, the arrows and the pad turn it.</summary>
    public bool IsRotatableByPlayer
    {
        get => IsPointerTarget;
        init => IsPointerTarget = value;
    }

    /// <summary>Shows itself from all sides, until a hand turns it.</summary>
    public bool SpinsAutomatically { get; set; }

    public bool LooksAtPointer { get; set; } = true;

    /// <summary>An edge that keeps it apart from land of its own colour.</summary>
    public Colour? OutlineColour { get; set; }

    public bool HasCrown { get; set; }

    /// <summary>It stands on one where there is a colour.</summary>
    public Colour? PedestalColour { get; set; }

    protected override bool IsFocusable => IsRotatableByPlayer;

    /// <summary>Around the pedestal alone, the frame crosses neither ears nor wings.</summary>
    protected override Rect FocusFrameArea
    {
        get
        {
            var area = CanvasArea;
            if (PedestalColour is null)
                return area;
            var front = Pedestal.VisibleArea.Scaled(area.Width / SkinPictures.Size);
            return front with { X = area.X + front.X, Y = area.Y + front.Y };
        }
    }

    internal SkinMeshes? Meshes { get; private set; }

    internal CrownPlacement? Crown =>
        HasCrown ? _outfit?.Pictures.Crown ?? CrownPlacement.Default : null;

    internal Colour BodyColour => _outfit?.Body ?? Palette.PlayerBlue;

    /// <summary>From the middle of the cube to the pupils' place.</summary>
    internal Vector2 PupilOffset => _lookDirection * MaxPupilOffset;

    internal Matrix4x4 PedestalPose => GetPoseInElement(Maths.EulerRotation(PedestalTilt, 0, 0));

    internal Matrix4x4 Pose
    {
        get
        {
            var breath = Breath * MathF.Sin(Clock.UnscaledTime * MathF.Tau / BreathSeconds);
            var height = 1 + breath - _squash;
            var lean = Maths.EulerRotation(
                -_lookDirection.Y * MaxLeanDegrees / 2,
                FacingDegrees - _lookDirection.X * MaxLeanDegrees,
                0
            );
            return Matrix4x4.CreateScale(2 - height, height, 2 - height, BottomCentre)
                * Matrix4x4.CreateFromQuaternion(lean)
                * Matrix4x4.CreateTranslation(0, _heightAboveGround + LegHeight, 0)
                * Matrix4x4.CreateScale(ScaleOnPedestal, BottomCentre)
                * GetPoseInElement(Maths.EulerRotation(Tilt, 0, 0));
        }
    }

    /// <summary>On a pedestal it stands on its legs; elsewhere they reach down before the ground.</summary>
    float LegHeight =>
        PedestalColour is null ? 0 : (_outfit?.Pictures.LegHeight ?? 0) / SkinPictures.CubeWidth;

    float ScaleOnPedestal =>
        PedestalColour is null || Meshes is null
            ? 1
            : Math.Min(1, MaxRadiusOnPedestal / Meshes.Radius);

    /// <summary>The width of its cube.</summary>
    float CubeWidth => Width * SkinPictures.CubeWidth / SkinPictures.Size;

    /// <summary>Tilts it about that on which it stands, and puts it into the element.</summary>
    Matrix4x4 GetPoseInElement(Quaternion tilt) =>
        Matrix4x4.CreateTranslation(-BottomCentre)
        * Matrix4x4.CreateFromQuaternion(tilt)
        * Matrix4x4.CreateTranslation(BottomCentre)
        * Matrix4x4.CreateScale(CubeWidth)
        * Matrix4x4.CreateTranslation(LocalArea.Centre.WithZ(0));

    public static CharacterFigure Make(
        float size,
        bool isRotatableByPlayer = false,
        bool emitsParticlesContinuously = false
    )
    {
        var figure = new CharacterFigure
        {
            IsRotatableByPlayer = isRotatableByPlayer,
            EmitsParticlesContinuously = emitsParticlesContinuously,
        };
        figure._effects = new SceneObject("Figure")
            .Add(figure)
            .Object.Add(new PremiumSkinVfxHelper());
        figure.SetSize(new(size));
        figure._body = figure.Object.Add(new CharacterFigureVisual(figure));
        return figure;
    }

    /// <summary>Shows somebody in an outfit, whatever he wears elsewhere.</summary>
    public void Show(SkinModel? skin, SkinOutfitData? outfit)
    {
        (_skin, _outfit, Meshes) = (skin, outfit, outfit?.Pictures.Meshes);
        _effects.Initialize(
            outfit,
            EmitsParticlesContinuously ? SkinVfxType.Slow : SkinVfxType.Idle
        );
    }

    protected override void Draw(Painter painter)
    {
        if (PedestalColour is not null)
            return;
        var size = new Vector2(1.1f, 0.36f) * CubeWidth * (1 - _heightAboveGround * 0.5f);
        var place = LocalArea.Centre + new Vector2(0.04f, -0.5f) * CubeWidth;
        painter.Add(
            Shadow,
            new(place.X - size.X / 2, place.Y - size.Y / 2, size.X, size.Y),
            Colour.White
        );
    }

    protected override bool HandlesDrag(Vector2 movement) =>
        IsRotatableByPlayer && MathF.Abs(movement.X) > MathF.Abs(movement.Y);

    protected override void OnPointerDown(Vector2 canvasPosition) =>
        (_isHeld, _spinSpeed) = (true, 0);

    protected override void OnPointerUp(Vector2 canvasPosition, bool isInside) => _isHeld = false;

    protected override void OnPointerCancelled() => _isHeld = false;

    protected override void OnDrag(Vector2 canvasPosition, Vector2 movement)
    {
        var turn = -movement.X / Width * DegreesPerWidth;
        SpinsAutomatically = false;
        FacingDegrees += turn;
        if (Clock.UnscaledDelta > 0)
            _spinSpeed = Maths.Lerp(
                _spinSpeed,
                turn / Clock.UnscaledDelta,
                PointerRouter.DragSpeedLerpFactor
            );
    }

    protected override bool OnArrowKey(Vector2 direction)
    {
        if (direction.X == 0 || SplitView.ArrowKeyLeadsToDetails(this, direction))
            return false;
        SpinsAutomatically = false;
        _spinSpeed = -direction.X * ArrowKeySpinSpeed;
        return true;
    }

    protected override void OnUpdate()
    {
        var seconds = Clock.UnscaledDelta;
        UpdateSpin(seconds);
        var aim = LooksAtPointer
            ? (Input.PointerPosition - CanvasCentre) / FullLookDistance
            : default;
        if (aim.LengthSquared() > 1)
            aim = Vector2.Normalize(aim);
        _lookDirection += (aim - _lookDirection) * Math.Min(1, LookSpeed * seconds);
    }

    void UpdateSpin(float deltaTime)
    {
        _secondsSinceHeld = _isHeld ? 0 : _secondsSinceHeld + deltaTime;
        if (_isHeld)
        {
            // A hand that rests throws nothing.
            _spinSpeed *= MathF.Exp(-8 * deltaTime);
            return;
        }
        _spinSpeed =
            Math.Clamp(_spinSpeed, -MaxSpinSpeed, MaxSpinSpeed) * MathF.Exp(-Friction * deltaTime);
        FacingDegrees += _spinSpeed * deltaTime;
        if (SpinsAutomatically && _secondsSinceHeld > RestSeconds)
            FacingDegrees += AutoSpinSpeed * deltaTime;
    }

    protected override void OnResized() => _effects.Scale = CubeWidth / CharacterView.Width;

    static Picture Shadow { get; } =
        Picture.GetOrMake("Shadow of a figure", 110, 36, drawing =>
            drawing.DrawShadow(Shape.Ellipse(55, 18, 48, 12), Palette.Ink.WithAlpha(0.34f), 5, 0)
        );
}
