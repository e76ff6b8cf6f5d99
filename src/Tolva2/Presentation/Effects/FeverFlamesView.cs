using Tolva2.Skins;

namespace Tolva2.Presentation;

/// <summary>
/// Fire behind a character in Fever, like the tail of a comet. The character's body covers it, but it covers all other effects.
/// </summary>
public sealed class FeverFlamesView : FeverFireView
{
    /// <summary>Lengths of the outermost flames and of the one in the middle, in world units.</summary>
    const float ShortestFlame = 1.5f;
    const float LongestFlame = 3;

    /// <summary>How much the fire rises on the screen, compared with how much it lags behind the character.</summary>
    const float Rise = 0.25f;

    /// <summary>How fast the fire follows a turn of the character. 1 takes about a second.</summary>
    const float TurnSpeed = 9;

    /// <summary>Directions of the flames, in degrees from the middle of the fire. The last flame is in front of the others.</summary>
    static readonly float[] Directions = [76, -76, 39, -39, 0];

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
        for (var layer = 0; layer < FireDrawing.LayerCount; layer++)
        for (var i = 0; i < Directions.Length; i++)
        {
            var direction = back.Rotated(Directions[i]);
            var length =
                Maths.Lerp(ShortestFlame, LongestFlame, Vector2.Dot(direction, back))
                * FireDrawing.GetFlicker(i)
                * Size;
            list.AddFlame(layer, centre + direction * 0.25f * Size, direction * length);
        }
    }
}
