using Tolva2.Audio;

namespace Tolva2.WorldUi;

/// <summary>Flag that falls onto a conquered country beside the player's character, and sends rings of light over the land.</summary>
public sealed class ConquestFlag : Visual
{
    /// <summary>Height of the flag, and its place beside the character's feet, as multiples of the character's size.</summary>
    const float Height = 1.25f;
    static readonly Vector2 Offset = new(0.85f, 0.08f);

    /// <summary>How far the flag falls, as a multiple of its height.</summary>
    const float FallHeight = 6;
    const float FallSeconds = 0.28f;

    /// <summary>Radius and first width of the rings, as multiples of the character's size.</summary>
    const float RingRadius = 4.4f;
    const float RingWidth = 0.4f;
    const float RingSeconds = 0.8f;
    const float SecondsBetweenRings = 0.16f;
    const int Rings = 2;

    /// <summary>Height of the flag over time after it hit the ground, as a multiple of its usual height.</summary>
    static readonly Curve Bounce = new((0, 0.7f), (0.12f, 1.15f), (0.24f, 0.95f), (0.36f, 1));

    readonly WorldPlayerFigure _player;
    readonly Vector2[] _ring = new Vector2[64];
    Picture? _flag;
    Picture? _shadow;
    float _landingTime;

    internal ConquestFlag(WorldPlayerFigure player)
    {
        _player = player;
        RenderQueue = MapRenderQueues.Flag;
        Enabled = false;
    }

    public override Bounds Bounds => Bounds.Around(Position.XY(), RingRadius * _player.CurrentSize);

    /// <summary>Lets the flag of the country fall from the sky. The task ends when it hits the ground.</summary>
    public async Task Plant(MapCountry country)
    {
        _flag = WorldUpgradeIndicatorView.GetFlagPicture(country.CountryModel);
        _shadow = WorldUpgradeIndicatorView.FlagShadow;
        _landingTime = Clock.Time + FallSeconds;
        Position = country.GetCenterPosition().WithZ(0) + (Offset * _player.CurrentSize).WithZ(0);
        Enabled = true;
        await Wait.Seconds(FallSeconds);
        Feedback.Play("FlagPlant");
    }

    public void Hide() => Enabled = false;

    protected override void Draw(DrawList list)
    {
        if (_flag is null || _shadow is null)
            return;
        var age = Clock.Time - _landingTime;
        for (var i = 0; i < Rings; i++)
            DrawRing(list, (age - i * SecondsBetweenRings) / RingSeconds);
        var height = Height * _player.CurrentSize;
        var remainingFall = Math.Max(-age / FallSeconds, 0);
        DrawShadow(list, _shadow, height / _flag.Size.Y, remainingFall);
        var fall = remainingFall * FallHeight * height;
        var size = new Vector2(height * _flag.Size.X / _flag.Size.Y, height);
        size.Y *= age < 0 ? 1 : Bounce.Evaluate(age);
        // The pole stands at the left edge of the picture.
        var centre = Position + new Vector3(size.X / 2, size.Y / 2 + fall, 0);
        list.AddPicture(_flag, size, Matrix4x4.CreateTranslation(centre), Colour.White);
    }

    /// <summary>Draws the shadow on the ground, where it grows while the flag comes closer.</summary>
    /// <param name="flagScale">Size of the flag, in world units per unit of its picture.</param>
    /// <param name="remainingFall">Part of the fall that is still ahead, from 1 to 0.</param>
    void DrawShadow(DrawList list, Picture shadow, float flagScale, float remainingFall)
    {
        var scale = Maths.Lerp(1, WorldUpgradeIndicatorView.MinShadowScale, remainingFall);
        var centre = Position + (WorldUpgradeIndicatorView.ShadowPosition * flagScale).WithZ(0);
        list.AddPicture(
            shadow,
            shadow.Size * flagScale * scale,
            Matrix4x4.CreateTranslation(centre),
            Colour.White
        );
    }

    /// <param name="progress">How far the ring has spread, from 0 to 1. Outside this range, there is no ring.</param>
    void DrawRing(DrawList list, float progress)
    {
        if (progress is <= 0 or >= 1)
            return;
        var radius = RingRadius * _player.CurrentSize * Easing.Evaluate(Ease.OutCubic, progress, 1);
        for (var i = 0; i < _ring.Length; i++)
            _ring[i] = Position.XY() + radius * Maths.Direction(360f * i / _ring.Length);
        list.AddLine(
            _ring,
            RingWidth * _player.CurrentSize * (1 - progress),
            Colour.White.WithAlpha(0.9f * (1 - progress)),
            isClosed: true
        );
    }
}
