using Tolva2.Presentation;
using Tolva2.Ui;

namespace Tolva2.Screens;

/// <summary>Lies over a match, and lets others place there what they have to show.</summary>
public abstract class MatchHudView : UIScreenView
{
    /// <summary>There, a banner covers nothing that counts.</summary>
    protected const float MissionBannerTop = 1000;

    /// <summary>Where things of a match place themselves on the screen, from side to side of the window.</summary>
    public FullWidthElement ScreenRect { get; protected set; } = null!;

    /// <summary>What stands in the corners, and must be seen all the time.</summary>
    public IReadOnlyList<Element> CornerElements { get; protected set; } = [];

    /// <summary>Others show their banners here.</summary>
    public GameplayNotificationController GameplayNotificationController { get; protected set; } =
        null!;
}
