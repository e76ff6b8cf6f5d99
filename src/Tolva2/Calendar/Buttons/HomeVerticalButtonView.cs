using Tolva2.Cloud;
using Tolva2.Sdk;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Calendar;

/// <summary>Button that can have a time limit. It shows the remaining time, and disappears when the time is up.</summary>
public class HomeVerticalButtonView : RaisedButton
{
    public const float FullWidth = 150;

    /// <summary>Height of every button, so that the column has one rhythm.</summary>
    public const float FullHeight = 180;

    const float GlideSeconds = 0.3f;
    const float PopSeconds = 0.3f;
    const float PictureSize = 106;
    const float TextWidth = FullWidth - 24;
    const float TextHeight = 34;
    const float FontSize = 29;

    /// <summary>Distance between the lower edges of the button and of the remaining time, which is below the title.</summary>
    const float TimeY = 24;
    const float TitleY = TimeY + TextHeight;

    readonly Label _time;
    readonly Label _title;

    /// <param name="titleKey">Translation key of the word that says what the button is for.</param>
    internal HomeVerticalButtonView(UiKit kit, string name, string titleKey, Picture icon)
        : base(name, new(FullWidth, FullHeight), Palette.Quiet, click: null)
    {
        With(Icon = kit.Icon(icon, PictureSize));
        // The panel is centred, so its padding moves the icon up by half of this.
        ContentPanel.Padding = new(0, 0, 0, 2 * (TitleY + TextHeight) + PictureSize - FullHeight);
        var style = TextStyles.OutlinedOn(Colour, FontSize);
        Add(_title = kit.Text(titleKey, style, TextWidth, TextHeight).At(Bottom, y: TitleY));
        Add(_time = kit.PlainText("", style, TextWidth).At(Bottom, y: TimeY));
        Object.IsActive = false;
    }

    /// <summary>Raised when the column must rearrange its buttons, because this one was initialized or disabled.</summary>
    public event Action? Changed;

    /// <summary>Raised when the button has disappeared because its time is up.</summary>
    public event Action? Expired;

    public bool IsInitialized { get; private set; }

    /// <summary>Whether the button is in the column now. An initialized button may have to wait until there is space.</summary>
    public bool IsShown { get; private set; }

    /// <summary>Local time at which the button disappears, or <see cref="DateTime.MaxValue"/> if it has no time limit.</summary>
    public DateTime EndDate { get; private set; } = DateTime.MaxValue;

    protected Image Icon { get; }

    bool HasEndDate => EndDate != DateTime.MaxValue;

    /// <summary>Adds the button to the column until endDate or, if that is null, until <see cref="Disable"/> is called.</summary>
    public virtual void Initialize(DateTime? endDate = null)
    {
        EndDate = endDate ?? DateTime.MaxValue;
        IsInitialized = true;
        _time.Object.IsActive = HasEndDate;
        Safely.Raise(Changed);
    }

    public void Disable()
    {
        if (!IsInitialized)
            return;
        IsInitialized = false;
        Safely.Raise(Changed);
    }

    /// <summary>Also adapts the outlines of the texts to the colour of the button.</summary>
    protected override void OnStateChanged()
    {
        base.OnStateChanged();
        // The constructor of the base class calls this before the texts exist.
        if (_time is not null)
            _title.Style = _time.Style = TextStyles.OutlinedOn(Colour, FontSize);
    }

    /// <summary>Prevents the base class from resizing the content, because the icon has the right size already.</summary>
    protected override void OnLayout() { }

    internal void UpdateCountdown(ITimeController clock)
    {
        if (!IsInitialized || !HasEndDate)
            return;
        var left = clock.TimeUntil(EndDate);
        if (left >= TimeSpan.Zero)
        {
            _time.Text = TextFormatHelper.TimeSpanToString(left, shortFormat: true);
            return;
        }
        Disable();
        Safely.Raise(Expired);
    }

    /// <summary>Shows the button. If it is visible already, it glides to its new place.</summary>
    /// <param name="offset">Distance from the place of the first button in the rightmost column.</param>
    internal void ShowAt(Vector2 offset, bool instantly)
    {
        if (IsShown && !instantly)
        {
            this.GlideTo(offset, GlideSeconds);
            return;
        }
        IsShown = true;
        this.At(Top, offset.X, offset.Y);
        Object.LocalDegreesAboutZ = 0;
        this.PopIn(instantly ? 0 : PopSeconds);
    }

    internal void Hide(bool instantly)
    {
        if (instantly)
            Object.IsActive = false;
        else if (IsShown)
            this.ShrinkAndHide();
        IsShown = false;
    }
}
