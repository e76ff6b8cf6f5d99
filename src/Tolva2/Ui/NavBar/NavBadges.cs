using System.Globalization;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Ui;

/// <summary>The sign on a badge of the nav bar.</summary>
public enum NotificationIconType
{
    Default = 0,

    /// <summary>A broken shield. It appears after the player was attacked on the world map.</summary>
    ShieldBroken = 1,
}

/// <summary>
/// Base class for badges on a tab. All are at the upper right corner of its icon, so that a tab never seems to have more
/// than one. A badge pops up when it becomes visible.
/// </summary>
public abstract class NavBadge : Element
{
    const float PopSeconds = 0.2f;
    const float FontSize = 30;

    protected NavBadge(UiKit kit, string name)
        : base(name)
    {
        Add(Disc = kit.Icon(ControlPictures.Badge, 52).ScaleUntilLegible(FontSize));
        Disc.Add(Sign = kit.PlainText("!", new TextStyle { Size = FontSize }, 60));
        AnchorToParent(Vector2.One, new(-4, 0));
        CoversFocusFrame = true;
        Object.IsActive = false;
    }

    /// <summary>Whether there is something to tell the player. The badge is visible then, unless it is suppressed.</summary>
    public bool HasNotification { get; private set; }

    /// <summary>Whether the badge stays hidden because the player is already on its tab.</summary>
    public bool IsSuppressed
    {
        get;
        set
        {
            field = value;
            Refresh();
        }
    }

    protected Image Disc { get; }

    protected Label Sign { get; }

    protected void SetHasNotification(bool hasNotification)
    {
        HasNotification = hasNotification;
        Refresh();
    }

    void Refresh()
    {
        var isSeen = HasNotification && !IsSuppressed;
        if (isSeen == Object.IsActive)
            return;
        Object.IsActive = isSeen;
        if (isSeen)
            this.PopIn(PopSeconds);
    }
}

/// <summary>A badge with a number or an exclamation mark, for something that waits for the player behind the tab.</summary>
public sealed class NavBarNotificationView(UiKit kit) : NavBadge(kit, "Badge")
{
    public void Set(bool active, NotificationIconType icon)
    {
        var isShield = icon == NotificationIconType.ShieldBroken;
        Disc.Picture = isShield ? BrokenShield : ControlPictures.Badge;
        Sign.Object.IsActive = !isShield;
        SetHasNotification(active);
    }

    /// <summary>
    /// Shows the number, or an exclamation mark if it is 0. With a <paramref name="max"/> of 100, the badge shows "99+" from 100
    /// on. With a maximum of 0, it shows every number.
    /// </summary>
    public void SetCount(int count, int max)
    {
        var number = max > 0 && count >= max ? max - 1 : count;
        Sign.Text =
            count < 1
                ? "!"
                : number.ToString(CultureInfo.InvariantCulture) + (number < count ? "+" : "");
    }

    static Picture BrokenShield => Picture.GetOrMake("Broken Shield", 100, 100, drawing =>
        {
            var shield = Shape.Parse("M 50 10 L 86 22 V 50 Q 84 80 50 94 Q 16 80 14 50 V 22 Z");
            drawing.Stroke(shield, Colour.White, 20);
            drawing.Fill(shield, Palette.Danger);
            drawing.Stroke(Shape.Parse("M 56 6 L 40 42 L 60 56 L 46 96"), Colour.White, 11);
        });
}

/// <summary>The second badge of a tab. It says "New", or shows an arrow if something can be upgraded.</summary>
public sealed class NavBarSecondaryNotificationView : NavBadge
{
    const float NewLabelHeight = 42;
    const float NewLabelFontSize = 26;

    /// <summary>Position of "New" relative to the disc. It must not cover the previous tab's icon in any language.</summary>
    const float NewLabelX = -66;

    readonly Element _newLabel;

    public NavBarSecondaryNotificationView(UiKit kit)
        : base(kit, "Second Badge")
    {
        Disc.Picture = Icons.UpgradeArrow;
        Sign.Object.IsActive = false;
        var pill = kit.PillLabel("New", Palette.Green, NewLabelHeight);
        pill.Label.Style = pill.Label.Style with { Size = NewLabelFontSize };
        pill.Padding = new(14, 0, 14, 0);
        Add(_newLabel = pill.On(Middle, NewLabelX).ScaleUntilLegible(NewLabelFontSize));
    }

    /// <summary>Whether the badge says "New", instead of showing the arrow for upgrades.</summary>
    public bool IsMarkedAsNew => _newLabel.Object.IsActive;

    public void Set(bool active, bool isNew)
    {
        Disc.Object.IsActive = !isNew;
        _newLabel.Object.IsActive = isNew;
        SetHasNotification(active);
    }
}
