using Tolva2.LevelEnd;
using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.BattleRoyale;

/// <summary>Background of the event's screens: a sea that glows like lava, seen from above.</summary>
sealed class LavaSea() : SeaBackground(Top, Bottom)
{
    const float RaysSize = 1900;
    const float SecondsPerTurnOfRays = 40;

    static readonly Colour Top = "#DB5A3E";
    static readonly Colour Bottom = "#7A1E3E";

    /// <summary>Makes rays of light on this sea, for what stands in front of them.</summary>
    public static Image MakeRays(UiKit kit)
    {
        var rays = kit.TurningLightRays(RaysSize, SecondsPerTurnOfRays);
        rays.Tint = FeastColours.Lava.Light;
        return rays;
    }
}
