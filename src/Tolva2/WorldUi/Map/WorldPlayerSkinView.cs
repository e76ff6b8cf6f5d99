using Tolva2.Audio;
using Tolva2.Skins;

namespace Tolva2.WorldUi;

/// <summary>The player's character on the map. It stands on the country that the player conquers, and hops to the next.</summary>
public sealed class WorldPlayerSkinView : Component
{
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

    const float LeapHeight = 27;
    const float LeapSeconds = 1.25f;

    /// <summary>Size of the character while it celebrates a conquest, as a multiple of its usual size.</summary>
    const float CelebrationScale = 1.55f;
    const float GrowthSeconds = 0.35f;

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

    readonly WorldPlayerFigure _figure;

    WorldPlayerSkinView(WorldPlayerFigure figure) => _figure = figure;

    /// <summary>Skin of the character, or null while the character is hidden.</summary>
    public SkinModel? Skin => _figure.Skin;

    /// <summary>Area of the map that the character's face covers, or null if the character is hidden.</summary>
    public Bounds? FaceBoundsOnMap => _figure.FaceBoundsOnMap;

    /// <summary>Adds the flag that is planted beside the character.</summary>
    public ConquestFlag AddFlagToMap(SceneObject map) =>
        new SceneObject("Flag", map).Add(new ConquestFlag(_figure));

    public static WorldPlayerSkinView AddToMap(SceneObject map, Camera camera)
    {
        var player = new SceneObject("Player", map);
        var figure = player.Add(new WorldPlayerFigure { Camera = camera });
        return player.Add(new WorldPlayerSkinView(figure));
    }

    /// <summary>Shows the character in the skin that the player has selected, or hides it.</summary>
    public void SetEnabled(bool isEnabled)
    {
        Tweens.Kill(this, complete: true);
        _figure.Scale = 1;
        _figure.Skin = isEnabled ? _skins.Get().GetCurrentSkin() : null;
    }

    public void SetCrownEnabled(bool isEnabled) => _figure.HasCrown = isEnabled;

    /// <summary>Whether a marker on this country would cover the character's face.</summary>
    public bool WouldBeCoveredByMarkerOf(MapCountry country) =>
        RoomForFace.Contains(country.GetCenterPosition() - Position.XY());

    public void SetCountry(MapCountry country) => Position = country.GetCenterPosition().WithZ(0);

    public void Cheer() => JumpInPlace(Cheers, CheerHeight, CheerSeconds);

    /// <summary>Makes the character jump once, so high that the player sees the land below while it fills with colour.</summary>
    public void JumpHigh() => JumpInPlace(1, LeapHeight, LeapSeconds);

    /// <summary>Lets the character grow while the player celebrates a conquest, or shrink afterwards.</summary>
    public void SetCelebrating(bool isCelebrating) =>
        Tweens
            .To(
                () => _figure.Scale,
                scale => _figure.Scale = scale,
                isCelebrating ? CelebrationScale : 1,
                GrowthSeconds
            )
            .Ease(Ease.OutBack)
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
        if (_figure.Skin is null)
            return;
        Tweens.Kill(this, complete: true);
        PlayStretchAnimation();
        Feedback.Play("FlagSwoosh");
        _ = Tweens
            .FromTo(0, 360, 1, turned => _figure.FacingDegrees = turned % 360)
            .Ease(Ease.InOutCubic)
            .WithTarget(this);
        await PlayJumps(Position, nextCountry.GetCenterPosition().WithZ(0));
    }

    void JumpInPlace(int times, float height, float secondsPerJump) =>
        Tweens
            .FromTo(0, times, times * secondsPerJump, time =>
            {
                var share = time % 1;
                _figure.HeightAboveGround = 4 * height * share * (1 - share);
            })
            .Ease(Ease.Linear)
            .WithTarget(this);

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
                _figure.HeightAboveGround = 4 * height * fraction * (1 - fraction);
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
                        () => _figure.Stretch,
                        value => _figure.Stretch = value,
                        new Vector2(width, height),
                        seconds
                    )
                    .Ease(ease)
            );
    }
}
