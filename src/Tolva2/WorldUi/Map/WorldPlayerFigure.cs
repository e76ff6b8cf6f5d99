using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.WorldUi;

/// <summary>
/// Draws the player's character on the map, with shadow and crown. It breathes and looks at the pointer. If it would hide the country
/// that it marks, it is on a pin that points there.
/// </summary>
sealed class WorldPlayerFigure : Visual
{
    /// <summary>Size in world units if the camera is at <see cref="MapStyle.ReferenceCameraHeight"/>.</summary>
    const float Size = 13.5f;

    /// <summary>How much the character grows when the camera rises, to stay easy to find. At 0, its size is fixed.</summary>
    const float SizeExponent = 0.65f;

    const float Tilt = -12 - WorldCameraController.Tilt;

    const float Breath = 0.02f;
    const float BreathSeconds = 2.4f;
    const float FullLookDistance = 500;
    const float MaxEyeOffset = 0.042f;
    const float MaxLeanDegrees = 14;

    /// <summary>Height above the ground at which the character's shadow would disappear, in world units.</summary>
    const float ShadowHeight = 28;

    /// <summary>
    /// Sizes of the character from which it begins to move onto a pin, and from which it is all the way up, as fractions of the diagonal
    /// of its country. It would hide the country otherwise.
    /// </summary>
    static readonly (float Min, float Max) PinSizes = (0.2f, 0.26f);

    /// <summary>Size of the pin, and height of its middle above its tip, as multiples of the character's size.</summary>
    const float PinSize = 1.7f;
    const float PinHeight = 1.3f;

    /// <summary>How far north the tip of the pin is: 0 at the object's position, 1 at the northern border of the country.</summary>
    const float TipDistance = 0.7f;

    /// <summary>Size of the character on a pin, as a fraction of its usual size, and height of its feet above the tip.</summary>
    const float SizeOnPin = 0.8f;
    const float FootHeightOnPin = 0.94f;

    static readonly Vector3 Foot = new(0, -0.45f, 0);

    /// <summary>Where the tip of the pin is, relative to the object's position.</summary>
    Vector2 _tipOffset;

    public WorldPlayerFigure() => RenderQueue = MapRenderQueues.Player;

    public required Camera Camera { get; init; }

    public SkinModel? Skin { get; set; }

    public bool HasCrown { get; set; }

    /// <summary>How high the character is jumping, in world units.</summary>
    public float HeightAboveGround { get; set; }

    /// <summary>Rotation about the vertical axis. At 0, the character faces the camera.</summary>
    public float FacingDegrees { get; set; }

    /// <summary>Width and height of the character, as multiples of its usual size. They change while it jumps.</summary>
    public Vector2 Stretch { get; set; } = Vector2.One;

    /// <summary>Size of the character as a multiple of its usual size. It grows while the player celebrates.</summary>
    public float Scale { get; set; } = 1;

    /// <summary>The country whose colours the character must not hide, or null if it can stand anywhere.</summary>
    public CountryShape? MarkedCountry
    {
        get;
        set
        {
            field = value;
            _tipOffset = value is null ? Vector2.Zero : FindTipOffset(value);
        }
    }

    public override Bounds Bounds =>
        Bounds.Around(Position.XY() + FootOffset, 4 * CurrentSize + HeightAboveGround);

    /// <summary>Area of the map that the character's face and crown cover, or null if the character is hidden.</summary>
    public Bounds? FaceBoundsOnMap =>
        Skin is null
            ? null
            : Bounds.Around(
                Position.XY() + FootOffset + new Vector2(0, 0.7f * CurrentSize),
                0.8f * CurrentSize
            );

    /// <summary>Size in world units.</summary>
    public float CurrentSize => SizeOnGround * Maths.Lerp(1, SizeOnPin, PinProgress);

    /// <summary>How far the feet are from the object's position, in world units. 0 unless the character is on a pin.</summary>
    public Vector2 FootOffset =>
        PinProgress * (_tipOffset + new Vector2(0, FootHeightOnPin * SizeOnGround));

    float SizeOnGround =>
        Size * Scale * MathF.Pow(-Camera.Position.Z / MapStyle.ReferenceCameraHeight, SizeExponent);

    /// <summary>How far the character has moved from the ground onto its pin, from 0 to 1.</summary>
    float PinProgress =>
        MarkedCountry is null
            ? 0
            : Math.Clamp(
                Maths.InverseLerp(
                    PinSizes.Min,
                    PinSizes.Max,
                    SizeOnGround / MarkedCountry.MainlandBounds.Size.Length()
                ),
                0,
                1
            );

    protected override void Draw(DrawList list)
    {
        if (Skin is not { } skin)
            return;
        var look = GetDirectionToPointer();
        var breath = Breath * MathF.Sin(Clock.Time * MathF.Tau / BreathSeconds);
        var ground =
            Matrix4x4.CreateScale(CurrentSize)
            * Matrix4x4.CreateTranslation(Position + FootOffset.WithZ(0));
        var pin = PinProgress;
        if (pin > 0)
            DrawPin(list, pin * SizeOnGround);
        var shadow = 1 - HeightAboveGround / ShadowHeight;
        list.AddPicture(
            Shadow,
            new Vector2(1.5f, 0.62f) * shadow,
            Matrix4x4.CreateTranslation(0.06f, -0.04f, 0) * ground,
            Colour.White.WithAlpha(1 - pin)
        );
        var stand =
            Matrix4x4.CreateTranslation(-Foot)
            * Matrix4x4.CreateScale(Stretch.X - breath, Stretch.Y + breath, Stretch.X - breath)
            * Matrix4x4.CreateFromQuaternion(
                Maths.EulerRotation(Tilt - look.Y * MaxLeanDegrees / 2, 0, 0)
                    * Maths.EulerRotation(0, FacingDegrees - look.X * MaxLeanDegrees, 0)
            )
            * ground
            * Matrix4x4.CreateTranslation(0, HeightAboveGround, 0);
        SkinMeshes.DrawCharacter(
            list,
            skin.Pictures.Meshes,
            stand,
            skin.SkinColor,
            outlineColour: Colour.White,
            look * MaxEyeOffset,
            HasCrown ? skin.Pictures.Crown : null
        );
    }

    /// <param name="scale">Size of the character for which the pin is made, in world units.</param>
    void DrawPin(DrawList list, float scale)
    {
        var size = Pin.Size * (PinSize * scale / Pin.Size.X);
        var tip = Position + (PinProgress * _tipOffset).WithZ(0);
        list.AddPicture(
            Pin,
            size,
            Matrix4x4.CreateTranslation(tip + new Vector3(0, size.Y / 2, 0)),
            Colour.White
        );
    }

    /// <summary>Returns a place south of the country's northern border, relative to the object's position.</summary>
    Vector2 FindTipOffset(CountryShape country)
    {
        var north = Vector2.Zero;
        while (country.Contains(Position.XY() + north))
            north.Y++;
        return TipDistance * north;
    }

    Vector2 GetDirectionToPointer()
    {
        var aim = (Input.PointerPosition - Camera.WorldToCanvas(Position)) / FullLookDistance;
        return aim.LengthSquared() > 1 ? Vector2.Normalize(aim) : aim;
    }

    /// <summary>A white disc with an amber ring, and a tip in the middle of the lower edge.</summary>
    static Picture Pin =>
        Picture.GetOrMake(
            "Pin of the player",
            100,
            50 + 100 * PinHeight / PinSize,
            drawing =>
            {
                var tip = new Vector2(50, 50 + 100 * PinHeight / PinSize);
                drawing.DrawShadow(Shape.Circle(50, 50, 46), Palette.Ink.WithAlpha(0.3f), 5, 6);
                drawing.Fill(Shape.Polygon(new(22, 88), tip, new(78, 88)), Palette.Amber);
                drawing.Fill(Shape.Circle(50, 50, 48), Palette.Amber);
                drawing.Fill(Shape.Circle(50, 50, 41), Colour.White);
            },
            overhang: 14
        );

    static Picture Shadow =>
        Picture.GetOrMake("Shadow on the map", 120, 50, drawing =>
            drawing.DrawShadow(Shape.Ellipse(60, 25, 44, 13), Palette.Ink.WithAlpha(0.42f), 6, 0)
        );
}
