using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.Skins;

/// <summary>
/// A small cube that looks where it goes: the body stays upright, the eyes and a little lean follow the heading. It can jump
/// and fall, and its shadow stays on the ground.
/// </summary>
public sealed class CharacterView : Visual
{
    /// <summary>Of the cube, in units of the world.</summary>
    internal const float Width = 72 / ArenaScale.CanvasUnitsPerWorldUnit;
    const float OutlineScale = 1 + 12 / 72f;
    const float OutlineLightness = 0.6f;
    const float Tilt = 20;
    const float Lean = 9;
    const float PupilOffset = 0.06f;
    const float Squash = 0.2f;
    const float SquashSeconds = 0.35f;

    /// <summary>How far its head goes aside where it lags behind by a whole heading.</summary>
    const float HeadSwayShear = 0.22f;

    /// <summary>On what the cube stands, about which it is squashed.</summary>
    static readonly Vector3 BottomCentre = new(0, -0.5f, 0);

    /// <summary>The pictures of a skin lie on the face of the cube; this is their middle, and their size around it.</summary>
    static readonly Matrix4x4 PicturePlace = Matrix4x4.CreateTranslation(0, -0.1f, -0.3f);
    static readonly Vector2 PictureSize =
        new Vector2(1, 1.04f) * SkinPictures.Size / SkinPictures.CubeWidth;

    float _squash;
    Vector2 _stretch = Vector2.One;

    /// <summary>A plain cube where there is none.</summary>
    public SkinPictures? Skin { get; set; }

    /// <summary>How far a crown reaches above the cube, in units of the world.</summary>
    public float CrownHeight => PictureToWorld(Crown.Height);

    /// <summary>The same for its hat, ears, horns and the like.</summary>
    public float HeadgearHeight => PictureToWorld(Skin?.Height ?? 0);

    /// <summary>Where it looks; the length says how much.</summary>
    public Vector2 Heading { get; set; }

    /// <summary>How far its head is behind its feet, in shares of its heading.</summary>
    public Vector2 HeadSwayOffset { get; set; }

    /// <summary>How high it is above the ground, in units of the world.</summary>
    public float HeightAboveGround { get; private set; }

    /// <summary>It swells for a moment, by this factor.</summary>
    public float PulseScale { get; set; } = 1;

    /// <summary>How much of it has sunk into the ground, from 0 to 1.</summary>
    public float FractionBelowGround { get; set; }

    /// <summary>A light edge keeps it apart from land of its own colour.</summary>
    public bool HasOutline { get; init; }

    /// <summary>Shown by itself and turned with its object, instead of standing in an arena.</summary>
    public bool RotatesWithSceneObject { get; init; }

    CrownPlacement Crown => Skin?.Crown ?? CrownPlacement.Default;

    /// <summary>Of the picture of a crown that is one unit wide. It moves with the head, and keeps its size while that grows.</summary>
    public Matrix4x4 CrownPose =>
        Crown.GetPicturePose(1 / Object.LocalScale.X) * PicturePlace * Pose;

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

    /// <summary>Becomes narrow and high, or broad and flat, for as long as somebody wants that.</summary>
    public void StretchTo(Vector2 factors, float seconds, Ease ease) =>
        Tweens
            .To(() => _stretch, value => _stretch = value, factors, seconds)
            .Ease(ease)
            .WithTarget(this);

    Matrix4x4 Pose
    {
        get
        {
            var ground = RotatesWithSceneObject
                ? Object.ToWorldMatrix
                : Matrix4x4.CreateScale(Object.WorldScale)
                    * Matrix4x4.CreateTranslation(Position + new Vector3(0, HeightAboveGround, 0));
            return Matrix4x4.CreateFromQuaternion(
                    Maths.EulerRotation(
                        Tilt + Heading.Y * Lean / 2,
                        -Heading.X * Lean,
                        -Heading.X * Lean / 3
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
                * ground;
        }
    }

    protected override void Draw(DrawList list)
    {
        var pose = Pose;
        var look = Heading.WithZ(0) * PupilOffset;
        var solid = RotatesWithSceneObject
            ? CharacterMeshes.SolidMaterial
            : CharacterMeshes.FlatMaterial;
        if (HasOutline)
        {
            var rim = Tint.Lighter(OutlineLightness);
            AddPicture(list, Skin?.OutlinePicture, pose, rim);
            list.SetMaterial(null);
            list.Add(CharacterMeshes.Body, Matrix4x4.CreateScale(OutlineScale) * pose, rim);
        }
        AddPicture(list, Skin?.BackLayer, pose);
        list.SetMaterial(solid);
        list.Add(CharacterMeshes.Body, pose, Tint);
        AddPicture(list, Skin?.MarkingsLayer, pose);
        list.SetMaterial(solid);
        list.Add(CharacterMeshes.Eyes, Matrix4x4.CreateTranslation(look) * pose, Colour.White);
        list.Add(
            CharacterMeshes.Pupils,
            Matrix4x4.CreateTranslation(look * 1.8f) * pose,
            Colour.White
        );
        AddPicture(list, Skin?.FrontLayer, pose);
    }

    /// <summary>The head goes aside, the feet stay.</summary>
    static Matrix4x4 MakeShear(float amount) =>
        Matrix4x4.Identity with
        {
            M21 = amount,
            M41 = -amount * BottomCentre.Y,
        };

    static float PictureToWorld(float height) => height * Width / SkinPictures.CubeWidth;

    static void AddPicture(DrawList list, Picture? picture, in Matrix4x4 pose, Colour? tint = null)
    {
        if (picture is null)
            return;
        list.SetMaterial(null);
        list.AddPicture(picture, PictureSize, PicturePlace * pose, tint ?? Colour.White);
    }

    ValueTween<float> AnimateHeightTo(float height, float seconds) =>
        Tweens.To(() => HeightAboveGround, value => HeightAboveGround = value, height, seconds);

    /// <summary>It may just have landed, but nothing is squashed in the air.</summary>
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
