using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.WorldUi;

/// <summary>Draws the player's character on the map, with shadow and crown. It breathes and looks at the pointer.</summary>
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

    static readonly Vector3 Foot = new(0, -0.45f, 0);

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

    public override Bounds Bounds =>
        Bounds.Around(Position.XY(), 4 * CurrentSize + HeightAboveGround);

    /// <summary>Area of the map that the character's face and crown cover, or null if the character is hidden.</summary>
    public Bounds? FaceBoundsOnMap =>
        Skin is null
            ? null
            : Bounds.Around(Position.XY() + new Vector2(0, 0.7f * CurrentSize), 0.8f * CurrentSize);

    /// <summary>Size in world units.</summary>
    public float CurrentSize =>
        Size * Scale * MathF.Pow(-Camera.Position.Z / MapStyle.ReferenceCameraHeight, SizeExponent);

    protected override void Draw(DrawList list)
    {
        if (Skin is not { } skin)
            return;
        var look = GetDirectionToPointer();
        var breath = Breath * MathF.Sin(Clock.Time * MathF.Tau / BreathSeconds);
        var ground = Matrix4x4.CreateScale(CurrentSize) * Matrix4x4.CreateTranslation(Position);
        var shadow = 1 - HeightAboveGround / ShadowHeight;
        list.AddPicture(
            Shadow,
            new Vector2(1.5f, 0.62f) * shadow,
            Matrix4x4.CreateTranslation(0.06f, -0.04f, 0) * ground,
            Colour.White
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

    Vector2 GetDirectionToPointer()
    {
        var aim = (Input.PointerPosition - Camera.WorldToCanvas(Position)) / FullLookDistance;
        return aim.LengthSquared() > 1 ? Vector2.Normalize(aim) : aim;
    }

    static Picture Shadow =>
        Picture.GetOrMake("Shadow on the map", 120, 50, drawing =>
            drawing.DrawShadow(Shape.Ellipse(60, 25, 44, 13), Palette.Ink.WithAlpha(0.42f), 6, 0)
        );
}
