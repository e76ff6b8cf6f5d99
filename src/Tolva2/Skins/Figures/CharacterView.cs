using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.Skins;

/// <summary>
/// Draws a character in the arena: a small cube that stays upright. Its eyes and a slight lean show where it is heading. Jumps
/// and falls change only the drawing, not the position of the scene object.
/// </summary>
public sealed class CharacterView : Visual
{
    /// <summary>Width of the cube in world units.</summary>
    internal const float Width = 72 / ArenaScale.CanvasUnitsPerWorldUnit;
    const float OutlineScale = 1 + 19 / 72f;
    const float RimScale = OutlineScale + 2 * SkinPictures.RimWidth / SkinPictures.CubeWidth;

    /// <summary>Size of the thin outline of a plain cube, relative to the cube.</summary>
    const float ThinOutlineScale = 1 + 12 / 72f;

    const float TiltDegrees = 20;
    const float LeanDegrees = 9;
    const float PupilOffset = 0.06f;

    const float Squash = 0.2f;
    const float SquashSeconds = 0.35f;

    /// <summary>Sideways movement of the head for a <see cref="HeadSwayOffset"/> of 1, relative to the cube's height.</summary>
    const float HeadSwayShear = 0.22f;

    /// <summary>Middle of the cube's bottom, which stays in place when the cube is squashed or stretched.</summary>
    static readonly Vector3 BottomCentre = new(0, -0.5f, 0);

    /// <summary>Moves the skin's pictures from the middle of the cube to its front.</summary>
    static readonly Matrix4x4 PictureOffset = Matrix4x4.CreateTranslation(0, -0.1f, -0.3f);
    static readonly Vector2 PictureSize =
        new Vector2(1, 1.04f) * SkinPictures.Size / SkinPictures.CubeWidth;

    float _squash;
    Vector2 _stretch = Vector2.One;

    /// <summary>Pictures of what the cube wears, or null for a plain cube.</summary>
    public SkinPictures? Skin { get; set; }

    /// <summary>How far a crown on the head reaches above the cube, in world units.</summary>
    public float CrownHeight => PictureToWorld(Crown.GetHeight(Object.LocalScale.X));

    /// <summary>How far a hat, ears or horns reach above the cube, in world units.</summary>
    public float HeadgearHeight => PictureToWorld(Skin?.Height ?? 0) * Object.LocalScale.X;

    /// <summary>Direction in which the character looks. At zero, it looks at the viewer. The largest length is 1.</summary>
    public Vector2 Heading { get; set; }

    /// <summary>How far the head of a soft body lags behind the <see cref="Heading"/>. Zero keeps the cube straight.</summary>
    public Vector2 HeadSwayOffset { get; set; }

    /// <summary>How high the cube is above the ground during a jump or fall, in world units.</summary>
    public float HeightAboveGround { get; private set; }

    /// <summary>Scale for effects in which the cube swells for a moment. 1 is the normal size.</summary>
    public float PulseScale { get; set; } = 1;

    /// <summary>How much of the cube has sunk into the ground, from 0 to 1.</summary>
    public float FractionBelowGround { get; set; }

    /// <summary>Whether the cube has a white outline with a dark rim, so that it is visible on any land and ground.</summary>
    public bool HasOutline { get; init; }

    /// <summary>
    /// Whether the character has a thin white outline if it is a plain cube, because its land usually has the same colour.
    /// </summary>
    public bool HasThinOutline { get; init; }

    /// <summary>How much larger the eyes are than usual.</summary>
    public float EyeScale { get; init; } = 1;

    /// <summary>Whether the cube wears nothing that reaches beyond its edge, such as ears or a hat.</summary>
    bool HasPlainShape => Skin?.Outline is null;

    CrownPlacement Crown => Skin?.Crown ?? CrownPlacement.Default;

    /// <summary>Matrix that puts a picture of a crown on the head. The crown does not grow with the character.</summary>
    public Matrix4x4 CrownPose =>
        Crown.GetPicturePose(1 / Object.LocalScale.X) * PictureOffset * Pose;

    public override Bounds Bounds =>
        Engine
            .Bounds.Around(Position.XY(), 2)
            .With(Position.XY() + new Vector2(0, HeightAboveGround + 2));

    public void Jump(float height, float seconds)
    {
        CancelAnimations();
        Tweens
            .Sequence()
            .Append(AnimateHeightTo(height, seconds / 2).Ease(Ease.OutQuad))
            .Append(AnimateHeightTo(0, seconds / 2).Ease(Ease.InQuad))
            .WithTarget(this)
            .OnComplete(PlayLandingSquash);
    }

    public void FallFrom(float height, float seconds)
    {
        CancelAnimations();
        HeightAboveGround = height;
        AnimateHeightTo(0, seconds)
            .Ease(Ease.InQuad)
            .On(TimeSource.Unscaled)
            .WithTarget(this)
            .OnComplete(PlayLandingSquash);
    }

    /// <summary>Changes the width and height of the cube by these factors. They stay until the next call.</summary>
    public void StretchTo(Vector2 factors, float seconds, Ease ease) =>
        Tweens
            .To(() => _stretch, value => _stretch = value, factors, seconds)
            .Ease(ease)
            // Not this view, because the next jump stops all of its animations.
            .WithTarget(Object);

    Matrix4x4 Pose =>
        Matrix4x4.CreateFromQuaternion(
            Maths.EulerRotation(
                TiltDegrees + Heading.Y * LeanDegrees / 2,
                -Heading.X * LeanDegrees,
                -Heading.X * LeanDegrees / 3
            )
        )
        * Matrix4x4.CreateScale(
            _stretch.X + _squash,
            (_stretch.Y - _squash)
                * (1 - FractionBelowGround)
                * (1 + HeadSwayOffset.Y * HeadSwayShear / 2),
            1,
            BottomCentre
        )
        * MakeShear(HeadSwayOffset.X * HeadSwayShear)
        * Matrix4x4.CreateScale(Width * PulseScale)
        * Matrix4x4.CreateScale(Object.WorldScale)
        * Matrix4x4.CreateTranslation(Position + new Vector3(0, HeightAboveGround, 0));

    protected override void Draw(DrawList list)
    {
        var pose = Pose;
        var look = Heading.WithZ(0) * PupilOffset;
        if (HasOutline)
        {
            AddEnlargedBody(list, RimScale, pose, Palette.Ink);
            AddPicture(list, Skin?.Outline, pose);
            AddEnlargedBody(list, OutlineScale, pose, Colour.White);
        }
        else if (HasThinOutline && HasPlainShape)
            AddEnlargedBody(list, ThinOutlineScale, pose, Colour.White);
        AddPicture(list, Skin?.BackLayer, pose);
        list.SetMaterial(CharacterMeshes.Material);
        list.Add(CharacterMeshes.Body, pose, Tint);
        AddPicture(list, Skin?.MarkingsLayer, pose);
        list.SetMaterial(CharacterMeshes.Material);
        var eyes = Matrix4x4.CreateScale(EyeScale, EyeScale, 1);
        list.Add(
            CharacterMeshes.Eyes,
            eyes * Matrix4x4.CreateTranslation(look) * pose,
            Colour.White
        );
        list.Add(
            CharacterMeshes.Pupils,
            eyes * Matrix4x4.CreateTranslation(look * 1.8f) * pose,
            Colour.White
        );
        AddPicture(list, Skin?.FrontLayer, pose);
    }

    static void AddEnlargedBody(DrawList list, float scale, in Matrix4x4 pose, Colour colour)
    {
        list.SetMaterial(null);
        list.Add(CharacterMeshes.Body, Matrix4x4.CreateScale(scale) * pose, colour);
    }

    /// <summary>Returns a matrix that moves the head sideways, while the bottom of the cube stays in place.</summary>
    static Matrix4x4 MakeShear(float amount) =>
        Matrix4x4.Identity with
        {
            M21 = amount,
            M41 = -amount * BottomCentre.Y,
        };

    static float PictureToWorld(float height) => height * Width / SkinPictures.CubeWidth;

    static void AddPicture(DrawList list, Picture? picture, in Matrix4x4 pose)
    {
        if (picture is null)
            return;
        list.SetMaterial(null);
        list.AddPicture(picture, PictureSize, PictureOffset * pose, Colour.White);
    }

    ValueTween<float> AnimateHeightTo(float height, float seconds) =>
        Tweens.To(() => HeightAboveGround, value => HeightAboveGround = value, height, seconds);

    /// <summary>Stops a jump or fall. Also ends the squash after a landing, because the next jump begins.</summary>
    void CancelAnimations()
    {
        Tweens.Kill(this);
        _squash = 0;
    }

    void PlayLandingSquash() =>
        Tweens
            .FromTo(Squash, 0, SquashSeconds, value => _squash = value)
            .Ease(Ease.OutElastic, overshoot: 1)
            .WithTarget(this);
}
