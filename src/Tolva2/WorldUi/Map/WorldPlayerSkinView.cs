using Tolva2.Audio;
using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.WorldUi;

/// <summary>The player's character on the map. It stands on the country that the player conquers, and hops to the next.</summary>
public sealed class WorldPlayerSkinView : Visual
{
    /// <summary>Size in world units if the camera is at <see cref="MapStyle.ReferenceCameraHeight"/>.</summary>
    const float Size = 12.5f;

    const float Tilt = -12 - WorldCameraController.Tilt;

    const float Breath = 0.02f;
    const float BreathSeconds = 2.4f;

    /// <summary>Height above the ground at which the character's shadow would disappear, in world units.</summary>
    const float ShadowHeight = 28;

    static readonly Vector3 Foot = new(0, -0.45f, 0);

    /// <summary>The jumps to the next country: the fraction of the way where a jump ends, its height, and its duration.</summary>
    static readonly (float Until, float Height, float Seconds)[] Jumps =
    [
        (0.92f, 20, 0.5f),
        (0.98f, 5, 0.3f),
        (1, 1, 0.2f),
    ];

    const int Cheers = 3;
    const float CheerHeight = 9;
    const float CheerSeconds = 0.34f;

    /// <summary>Steps of the animation that squashes and stretches the character while it hops. 1 is the usual size.</summary>
    static readonly (float Width, float Height, float Seconds, Ease Ease)[] Stretches =
    [
        (1.2f, 0.5f, 0.1f, Ease.OutCubic),
        (0.9f, 1.2f, 0.15f, Ease.InCubic),
        (1, 1, 0.4f, Ease.InCubic),
        (0.9f, 1.2f, 0.2f, Ease.InCubic),
        (1, 1, 0.1f, Ease.OutCubic),
    ];

    const float SecondsBeforeJump = 0.2f;

    static readonly Bounds RoomForFace = new(new(-14, -12), new(6, 10));

    /// <summary>The skin for which the character cheered last. Static, so that it does not cheer again on another map.</summary>
    static string? _lastCheeredSkinId;

    readonly CachedService<SkinController> _skins = new();

    bool _hasCrown;

    /// <summary>How high the character is jumping, in world units.</summary>
    float _heightAboveGround;

    /// <summary>Rotation about the vertical axis. At 0, the character faces the camera.</summary>
    float _facingDegrees;

    /// <summary>Width and height of the character, as multiples of its usual size. They change while it jumps.</summary>
    Vector2 _stretch = Vector2.One;

    public WorldPlayerSkinView() => RenderQueue = MapRenderQueues.Player;

    /// <summary>The camera that shows the map.</summary>
    public required Camera Camera { get; init; }

    /// <summary>Skin of the character, or null while the character is hidden.</summary>
    public SkinModel? Skin { get; private set; }

    public override Bounds Bounds =>
        Bounds.Around(Position.XY(), 4 * CurrentSize + _heightAboveGround);

    /// <summary>Area of the map that the character's face and crown cover, or null if the character is hidden.</summary>
    public Bounds? FaceBoundsOnMap =>
        Skin is null
            ? null
            : Bounds.Around(Position.XY() + new Vector2(0, 0.7f * CurrentSize), 0.8f * CurrentSize);

    /// <summary>
    /// Size in world units. The character looks equally large from every height up to the usual one, so that small countries stay
    /// visible. From higher up, it looks smaller, but stays easy to find.
    /// </summary>
    float CurrentSize
    {
        get
        {
            var height = -Camera.Position.Z / MapStyle.ReferenceCameraHeight;
            return Size * Math.Min(height, MathF.Sqrt(height));
        }
    }

    /// <summary>Shows the character in the skin that the player has selected, or hides it.</summary>
    public void SetEnabled(bool isEnabled)
    {
        Tweens.Kill(this, complete: true);
        Skin = isEnabled ? _skins.Get().GetCurrentSkin() : null;
    }

    public void SetCrownEnabled(bool isEnabled) => _hasCrown = isEnabled;

    /// <summary>Whether a marker on this country would cover the character's face.</summary>
    public bool WouldBeCoveredByMarkerOf(MapCountry country) =>
        RoomForFace.Contains(country.GetCenterPosition() - Position.XY());

    public void SetCountry(MapCountry country) => Position = country.GetCenterPosition().WithZ(0);

    public void Cheer() =>
        Tweens
            .FromTo(0, Cheers, Cheers * CheerSeconds, time => SetJumpHeight(CheerHeight, time % 1))
            .Ease(Ease.Linear)
            .WithTarget(this);

    public void CheerIfSkinChanged()
    {
        if (Skin?.Id == _lastCheeredSkinId)
            return;
        _lastCheeredSkinId = Skin?.Id;
        Cheer();
    }

    public async Task AnimateHopSkinTo(MapCountry nextCountry)
    {
        if (Skin is null)
            return;
        Tweens.Kill(this, complete: true);
        PlayStretchAnimation();
        Feedback.Play("FlagSwoosh");
        _ = Tweens
            .FromTo(0, 360, 1, turned => _facingDegrees = turned % 360)
            .Ease(Ease.InOutCubic)
            .WithTarget(this);
        await PlayJumps(Position, nextCountry.GetCenterPosition().WithZ(0));
    }

    protected override void Draw(DrawList list)
    {
        if (Skin is not { } skin)
            return;
        var breath = Breath * MathF.Sin(Clock.Time * MathF.Tau / BreathSeconds);
        var ground = Matrix4x4.CreateScale(CurrentSize) * Matrix4x4.CreateTranslation(Position);
        list.AddPicture(
            Shadow,
            new Vector2(1.5f, 0.62f) * (1 - _heightAboveGround / ShadowHeight),
            Matrix4x4.CreateTranslation(0.06f, -0.04f, 0) * ground,
            Colour.White
        );
        var pose =
            Matrix4x4.CreateTranslation(-Foot)
            * Matrix4x4.CreateScale(_stretch.X - breath, _stretch.Y + breath, _stretch.X - breath)
            * Matrix4x4.CreateFromQuaternion(
                Maths.EulerRotation(Tilt, 0, 0) * Maths.EulerRotation(0, _facingDegrees, 0)
            )
            * ground
            * Matrix4x4.CreateTranslation(0, _heightAboveGround, 0);
        SkinMeshes.DrawCharacter(
            list,
            skin.Pictures.Meshes,
            pose,
            skin.SkinColor,
            outlineColour: Colour.White,
            pupilOffset: Vector2.Zero,
            _hasCrown ? skin.Pictures.Crown : null
        );
    }

    /// <param name="progress">How much of the jump is over, from 0 to 1.</param>
    void SetJumpHeight(float maxHeight, float progress) =>
        _heightAboveGround = 4 * maxHeight * progress * (1 - progress);

    Sequence PlayJumps(Vector3 start, Vector3 end)
    {
        var sequence = Tweens.Sequence().AppendInterval(SecondsBeforeJump).WithTarget(this);
        var from = 0f;
        foreach (var (until, height, seconds) in Jumps)
        {
            var begin = from;
            sequence.Append(Tweens.FromTo(0, 1, seconds, SetJumpProgress).Ease(Ease.Linear));
            if (until < 1)
                sequence.AppendCallback(() => Feedback.Play(HapticGroups.Impact));
            if (begin == 0)
                sequence.AppendCallback(() => Feedback.Play("FlagHit"));
            from = until;

            void SetJumpProgress(float fraction)
            {
                Position = Vector3.Lerp(start, end, Maths.Lerp(begin, until, fraction));
                SetJumpHeight(height, fraction);
            }
        }
        return sequence;
    }

    void PlayStretchAnimation()
    {
        var stretch = Tweens.Sequence().WithTarget(this);
        foreach (var (width, height, seconds, ease) in Stretches)
            stretch.Append(
                Tweens
                    .To(
                        () => _stretch,
                        value => _stretch = value,
                        new Vector2(width, height),
                        seconds
                    )
                    .Ease(ease)
            );
    }

    static Picture Shadow =>
        Picture.GetOrMake("Shadow on the map", 120, 50, drawing =>
            drawing.DrawShadow(Shape.Ellipse(60, 25, 44, 13), Palette.Ink.WithAlpha(0.42f), 6, 0)
        );
}
