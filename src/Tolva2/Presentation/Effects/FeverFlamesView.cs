using Tolva2.Skins;

namespace Tolva2.Presentation;

/// <summary>
/// Fire around a character in Fever. It leans back like the tail of a comet. The flames are behind the character's body, but
/// cover all other effects.
/// </summary>
public sealed class FeverFlamesView : FeverFireView
{
    const int FlameCount = 11;

    /// <summary>Length of the flames in front of the character and behind it, in world units.</summary>
    const float ShortestFlame = 2;
    const float LongestFlame = 4.6f;

    /// <summary>How much the fire rises on the screen, compared with how much it lags behind the character.</summary>
    const float Rise = 0.25f;

    /// <summary>How fast the fire follows a turn of the character. 1 takes about a second.</summary>
    const float TurnSpeed = 9;

    Vector2 _wind = new(0, 1);

    public required CharacterView Body { get; init; }

    /// <summary>Size of the fire. It grows with the body, which would hide it otherwise.</summary>
    float Size => Presence * Body.Object.LocalScale.X * Body.PulseScale;

    public override Bounds Bounds => Bounds.Around(Position.XY(), LongestFlame * 1.5f * Size);

    protected override void OnUpdate()
    {
        base.OnUpdate();
        var wind = new Vector2(0, Rise) - Player.Object.Up.XY();
        _wind = Vector2.Lerp(_wind, wind, Math.Min(1, TurnSpeed * Clock.Delta));
    }

    protected override void Draw(DrawList list)
    {
        if (Presence <= 0)
            return;
        var centre = Position.XY() + new Vector2(0, Body.HeightAboveGround);
        var back = _wind.NormalizedOrZero();
        foreach (var (colour, size) in FireDrawing.Layers)
            for (var i = 0; i < FlameCount; i++)
            {
                var direction = back.Rotated(360f * i / FlameCount);
                var closeness = (1 + Vector2.Dot(direction, back)) / 2;
                var length =
                    Maths.Lerp(ShortestFlame, LongestFlame, closeness * closeness)
                    * FireDrawing.GetFlicker(i)
                    * Size;
                // Flames beside the character bend back.
                var flame = (direction + back * 0.5f).NormalizedOrZero() * length * size;
                list.AddFlame(centre + direction * 0.25f, flame, colour);
            }
    }
}
