using Tolva2.Presentation;
using Tolva2.Ui;

namespace Tolva2.Screens;

/// <summary>Base class for the HUD of a match, to which other code can add elements.</summary>
public abstract class MatchHudView : UIScreenView
{
    /// <summary>Distance of mission banners from the top of the HUD. There they cover nothing important.</summary>
    protected const float MissionBannerTop = 1000;

    /// <summary>Element as wide as the window, for example for arrows that point to objects in the arena.</summary>
    public abstract FullWidthElement ScreenRect { get; }

    /// <summary>HUD elements in the corners.</summary>
    public abstract IReadOnlyList<Element> CornerElements { get; }

    public abstract GameplayNotificationController GameplayNotificationController { get; }
}
