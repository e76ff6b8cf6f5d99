using System.Globalization;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Ui;

/// <summary>The picture of a badge on a tab of the nav bar.</summary>
public enum NotificationIconType
{
    Default = 0,

    /// <summary>A broken shield. It appears after the player was attacked on the world map.</summary>
    ShieldBroken = 1,
}

/// <summary>Base class for badges on a tab. A badge pops up when it becomes visible.</summary>
public abstract class NavBadge(string? name = null) : Element(name)
{
    const float PopSeconds = 0.2f;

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
public sealed class NavBarNotificationView : NavBadge
{
    const float FontSize = 30;

    readonly Image _icon;
    readonly Label _count;

    public NavBarNotificationView(UiKit kit)
        : base("Badge")
    {
        Add(_icon = kit.Icon(ControlPictures.Badge, 52).ScaleUntilLegible(FontSize));
        Add(
            _count = kit.PlainText("!", new TextStyle { Size = FontSize }, 60)
                .ScaleUntilLegible(FontSize)
        );
        AnchorToParent(Vector2.One, new(6, 6));
        Object.IsActive = false;
    }

    public void Set(bool active, NotificationIconType icon)
    {
        _icon.Picture =
            icon == NotificationIconType.ShieldBroken ? BrokenShield : ControlPictures.Badge;
        _count.Object.IsActive = icon == NotificationIconType.Default;
        SetHasNotification(active);
    }

    /// <summary>
    /// Shows the number, or an exclamation mark if it is 0. With a <paramref name="max"/> of 100, the badge shows "99+" from 100
    /// on. With a maximum of 0, it shows every number.
    /// </summary>
    public void SetCount(int count, int max)
    {
        var number = max > 0 && count >= max ? max - 1 : count;
        _count.Text =
            count < 1
                ? "!"
                : number.ToString(CultureInfo.InvariantCulture) + (number < count ? "+" : "");
    }

    static Picture BrokenShield => Picture.GetOrMake("Broken Shield", 100, 100, drawing =>
        {
            var shield = Shape.Parse("M 50 6 L 90 20 V 50 Q 88 82 50 96 Q 12 82 10 50 V 20 Z");
            drawing.Stroke(shield, Colour.White, 12);
            drawing.Fill(shield, Palette.Danger);
            drawing.Stroke(Shape.Parse("M 54 14 L 42 40 L 60 52 L 46 86"), Colour.White, 8);
        });
}

/// <summary>
/// The second badge of a tab. It says "New", or shows an arrow if something can be upgraded, or a coin if coins can be claimed.
/// </summary>
public sealed class NavBarSecondaryNotificationView : NavBadge
{
    const float CoinScale = 1.4f;
    const float NewLabelHeight = 42;
    const float NewLabelFontSize = 26;

    /// <summary>How far "New" is moved to the right, because long translations would cover the previous tab's icon.</summary>
    const float NewLabelX = 30;

    readonly Image _picture;
    readonly Element _newLabel;

    public NavBarSecondaryNotificationView(UiKit kit)
        : base("Second Badge")
    {
        Add(_picture = kit.Icon(MakeArrow(Palette.Green), 48));
        var pill = kit.PillLabel("New", Palette.Green, NewLabelHeight);
        pill.Label.Style = new() { Size = NewLabelFontSize };
        pill.Padding = new(14, 0, 14, 0);
        Add(_newLabel = pill.On(Middle, NewLabelX).ScaleUntilLegible(NewLabelFontSize));
        AnchorToParent(new(0, 1), new(-6, 6));
        Object.IsActive = false;
    }

    /// <summary>Whether the badge says "New", instead of showing the arrow for upgrades.</summary>
    public bool IsMarkedAsNew => _newLabel.Object.IsActive;

    /// <param name="canPay">Whether the player can pay for an upgrade now. Otherwise the arrow is grey.</param>
    public void Set(bool active, bool isNew, bool canPay = true)
    {
        _picture.Picture = MakeArrow(canPay ? Palette.Green : Palette.Quiet);
        _picture.Object.LocalScale = Vector3.One;
        _newLabel.Object.IsActive = isNew;
        _picture.Object.IsActive = !isNew;
        SetHasNotification(active);
    }

    /// <summary>Shows a coin if there are coins to claim, or hides the badge.</summary>
    public void SetCoin(bool active)
    {
        _picture.Picture = Icons.Coin;
        _picture.Object.LocalScale = new(CoinScale);
        _newLabel.Object.IsActive = false;
        _picture.Object.IsActive = true;
        SetHasNotification(active);
    }

    static Picture MakeArrow(Colour colour) =>
        Picture.GetOrMake($"Upgrade {colour}", 100, 100, drawing =>
        {
            var arrow = Shape.Parse("M 50 8 L 90 52 H 66 V 90 H 34 V 52 H 10 Z");
            drawing.Stroke(arrow, Colour.White, 14);
            drawing.Fill(arrow, colour);
        });
}
