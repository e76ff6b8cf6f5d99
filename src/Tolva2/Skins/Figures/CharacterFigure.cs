using Tolva2.Ui;

namespace Tolva2.Skins;

/// <summary>
/// An element that shows a character in 3D. The character breathes and looks at the pointer, and the player can turn it if
/// <see cref="IsRotatableByPlayer"/> is set. The character is as large as a picture of its skin in an element of the same size.
/// </summary>
public sealed partial class CharacterFigure : Element
{
    /// <summary>Angle by which the character leans forwards, in degrees, so that it is seen slightly from above.</summary>
    const float TiltDegrees = -5;
    const float PedestalTilt = -13;

    /// <summary>How far the character turns when the player drags across the whole width of the element, in degrees.</summary>
    const float DegreesPerWidth = 400;
    const float ArrowKeySpinSpeed = 260;
    const float SpinFriction = 2.6f;
    const float MaxSpinSpeed = 1100;

    const float RestSeconds = 1.5f;
    const float AutoSpinSpeed = 15;

    /// <summary>
    /// How far a character on a pedestal may reach from its vertical axis, in widths of its cube. A character with larger wings
    /// is shrunk, so that they are not cut off when it turns.
    /// </summary>
    const float MaxRadiusOnPedestal = 1.18f;

    const float BreathSeconds = 2.6f;
    const float BreathStretch = 0.018f;

    /// <summary>How far the pupils move towards a pointer that is far away, in widths of the cube.</summary>
    const float MaxPupilOffset = 0.042f;
    const float MaxLeanDegrees = 12;
    const float FullLookDistance = 500;
    const float LookSpeed = 9;

    static readonly Vector3 BottomCentre = new(0, CharacterCube.BottomY, 0);

    /// <summary>Draws the character. Jumps animate this object, so that animations of the element do not stop them.</summary>
    readonly CharacterFigureVisual _body;

    readonly PremiumSkinVfxHelper _effects;
    SkinModel? _skin;
    SkinOutfitData? _outfit;
    Vector2 _lookDirection;
    float _spinSpeed;
    float _heightAboveGround;

    /// <summary>How far a jump has turned the character away from <see cref="FacingDegrees"/>. 0 on the ground.</summary>
    float _jumpTurnDegrees;

    float _squash;
    Tween? _flash;
    float _secondsSinceHeld;
    bool _isHeld;

    public CharacterFigure(
        float size,
        bool isRotatableByPlayer = false,
        bool emitsParticlesContinuously = false
    )
        : base("Figure")
    {
        IsRotatableByPlayer = isRotatableByPlayer;
        EmitsParticlesContinuously = emitsParticlesContinuously;
        _effects = Object.Add(new PremiumSkinVfxHelper());
        SetSize(new(size));
        _body = Object.Add(new CharacterFigureVisual(this));
    }

    /// <summary>The skin to show, in the outfit that the player has chosen for it. Null shows a plain cube.</summary>
    public SkinModel? Skin
    {
        get => _skin;
        set => Show(value, value?.WornOutfit);
    }

    /// <summary>Whether skins with particles emit them all the time. If false, they emit them only after a jump.</summary>
    public bool EmitsParticlesContinuously { get; }

    /// <summary>Direction in which the character faces, in degrees. At 0, it looks out of the screen.</summary>
    public float FacingDegrees { get; set; }

    /// <summary>Whether the player can turn the character by dragging, with the arrow keys or with a gamepad.</summary>
    public bool IsRotatableByPlayer
    {
        get => IsPointerTarget;
        private init => IsPointerTarget = value;
    }

    /// <summary>Whether the character slowly turns by itself. Switched off when the player turns it.</summary>
    public bool SpinsAutomatically { get; set; }

    public bool LooksAtPointer { get; set; } = true;

    /// <summary>Colour of the outline, or null for none. It is needed in front of land of the same colour.</summary>
    public Colour? OutlineColour { get; set; }

    public bool HasCrown { get; set; }

    /// <summary>Colour of the pedestal below the character, or null for none.</summary>
    public Colour? PedestalColour { get; set; }

    /// <summary>Name in front of the pedestal, or null for none. The focus frame surrounds both.</summary>
    public Label? NameLabel { get; set; }

    /// <summary>
    /// Whether the figure can get the focus, so that arrow keys turn it. If details are beside it, arrow keys skip the figure.
    /// Otherwise, they could not reach the buttons on its other side.
    /// </summary>
    protected override bool IsFocusable => IsRotatableByPlayer && !SplitView.IsBesideDetails(this);

    /// <summary>
    /// The focus frame surrounds only the pedestal and the name if there is a pedestal, so that it does not cross ears and wings.
    /// </summary>
    protected override Rect FocusFrameArea
    {
        get
        {
            var area = CanvasArea;
            if (PedestalColour is null)
                return area;
            var front = Pedestal.VisibleArea.Scaled(area.Width / SkinPictures.Size);
            var (y, top) = (area.Y + front.Y, area.Y + front.Top);
            if (NameLabel is not null)
                y = Math.Min(y, NameLabel.CanvasArea.Y);
            return new(area.X + front.X, y, front.Width, top - y);
        }
    }

    internal SkinMeshes? Meshes { get; private set; }

    internal CrownPlacement? Crown =>
        HasCrown ? _outfit?.Pictures.Crown ?? CrownPlacement.Default : null;

    /// <summary>How high the crown is above its place on the head, in widths of the cube. 0 unless it is falling.</summary>
    internal float CrownHeight { get; private set; }

    internal Colour BodyColour => _outfit?.Body ?? Palette.PlayerBlue;

    /// <summary>How far the pupils have moved from the middle of the eyes, in widths of the cube.</summary>
    internal Vector2 PupilOffset => _lookDirection * MaxPupilOffset;

    internal Matrix4x4 PedestalPose => GetPoseInElement(Maths.EulerRotation(PedestalTilt, 0, 0));

    internal Matrix4x4 Pose
    {
        get
        {
            var breath = BreathStretch * MathF.Sin(Clock.UnscaledTime * MathF.Tau / BreathSeconds);
            var height = 1 + breath - _squash;
            var lean = Maths.EulerRotation(
                -_lookDirection.Y * MaxLeanDegrees / 2,
                FacingDegrees + _jumpTurnDegrees - _lookDirection.X * MaxLeanDegrees,
                0
            );
            return Matrix4x4.CreateScale(2 - height, height, 2 - height, BottomCentre)
                * Matrix4x4.CreateFromQuaternion(lean)
                * Matrix4x4.CreateTranslation(0, _heightAboveGround + HeightOnPedestal, 0)
                * Matrix4x4.CreateScale(ScaleOnPedestal, BottomCentre)
                * GetPoseInElement(Maths.EulerRotation(TiltDegrees, 0, 0));
        }
    }

    /// <summary>
    /// How high the cube is above a pedestal, in widths of the cube, so that legs and scarves do not sink into the pedestal. Without
    /// a pedestal, the cube keeps its height, and they reach further down.
    /// </summary>
    float HeightOnPedestal => PedestalColour is null ? 0 : Meshes?.DepthBelowCube ?? 0;

    float ScaleOnPedestal =>
        PedestalColour is null || Meshes is null
            ? 1
            : Math.Min(1, MaxRadiusOnPedestal / Meshes.Radius);

    /// <summary>Width of the character's cube in canvas units.</summary>
    float CubeWidth => Width * SkinPictures.CubeWidth / SkinPictures.Size;

    /// <summary>Returns a matrix that tilts the character about the middle of its bottom, and places it in the element.</summary>
    Matrix4x4 GetPoseInElement(Quaternion tilt) =>
        Matrix4x4.CreateTranslation(-BottomCentre)
        * Matrix4x4.CreateFromQuaternion(tilt)
        * Matrix4x4.CreateTranslation(BottomCentre)
        * Matrix4x4.CreateScale(CubeWidth)
        * Matrix4x4.CreateTranslation(LocalArea.Centre.WithZ(0));

    /// <summary>Shows a skin in any outfit, even if the player has chosen another one for it. Null shows a plain cube.</summary>
    public void Show(SkinModel? skin, SkinOutfitData? outfit)
    {
        _skin = skin;
        _outfit = outfit;
        Meshes = outfit?.Pictures.Meshes;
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
        painter.Add(Shadow, Rect.Around(place, size), Colour.White);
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
        if (direction.X == 0)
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
            // If the pointer rests before it is released, the character must not go on spinning.
            _spinSpeed *= MathF.Exp(-8 * deltaTime);
            return;
        }
        _spinSpeed =
            Math.Clamp(_spinSpeed, -MaxSpinSpeed, MaxSpinSpeed)
            * MathF.Exp(-SpinFriction * deltaTime);
        FacingDegrees += _spinSpeed * deltaTime;
        if (SpinsAutomatically && _secondsSinceHeld > RestSeconds)
            FacingDegrees += AutoSpinSpeed * deltaTime;
    }

    protected override void OnResized() => _effects.Scale = CubeWidth / CharacterView.Width;

    static Picture Shadow { get; } =
        Picture.GetOrMake(
            "Shadow of a figure",
            110,
            36,
            drawing =>
                drawing.DrawShadow(
                    Shape.Ellipse(55, 18, 48, 12),
                    Palette.Ink.WithAlpha(0.45f),
                    5,
                    0
                ),
            overhang: 16
        );
}
