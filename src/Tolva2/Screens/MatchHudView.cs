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

    /// <summary>HUD elements in the corners. Arrows that point to objects in the arena do not cover them.</summary>
    public abstract IReadOnlyList<Element> CornerElements { get; }

    public abstract GameplayNotificationController GameplayNotificationController { get; }

    /// <summary>Whether a part of the HUD, such as the minimap, covers a position or is within the margin around it.</summary>
    public bool IsBehindCornerElement(Vector2 canvasPosition, float margin = 0)
    {
        for (var i = 0; i < CornerElements.Count; i++)
            if (
                CornerElements[i] is { Object.IsActiveInHierarchy: true } element
                && element.CanvasArea.Shrunk(-margin).Contains(canvasPosition)
                && HasContent(element)
            )
                return true;
        return false;
    }

    /// <summary>Whether an element shows anything. The one for the active power-up is often empty.</summary>
    public static bool HasContent(Element element)
    {
        var children = element.Object.Children;
        for (var i = 0; i < children.Count; i++)
            if (children[i].IsActive)
                return true;
        return false;
    }
}
