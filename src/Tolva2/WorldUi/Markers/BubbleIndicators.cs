using Tolva2.Skins;

namespace Tolva2.WorldUi;

/// <summary>Clings to the edge of the screen and points to the player's character while that is out of view.</summary>
public sealed class WorldPlayerBubbleIndicatorView : WorldPin
{
    public WorldPlayerBubbleIndicatorView() => Sight = PinSight.Beyond;

    public SkinModel? Skin { get; set; }
}
