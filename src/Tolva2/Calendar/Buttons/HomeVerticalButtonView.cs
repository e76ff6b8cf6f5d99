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
    public const float FullHeight = 200;

    const float TimerHeight = 39;

    /// <summary>Height of the coloured part. The remaining time is below it.</summary>
    const float BodyHeight = 155;
    const float GlideSeconds = 0.3f;
    const float PopSeconds = 0.3f;

    const float PictureSize = 122;

    /// <summary>Distance between the lower edges of the whole button and of its title.</summary>
    const float TitleY = FullHeight - BodyHeight + 17;
    const float TitleHeight = 34;
    const float TitleFontSize = 29;

    /// <summary>Free space on both sides of the remaining time, left and right together.</summary>
    const float TimerMargin = 22;

    static readonly TextStyle TimerStyle = TextStyles.Numbers with { Size = 26 };

    readonly Image _timer;
    readonly Label _timerText;
    readonly Label _title;

    /// <param name="titleKey">Translation key of the word that says what the button is for.</param>
    internal HomeVerticalButtonView(UiKit kit, string name, string titleKey, Picture icon)
        : base(name, new(FullWidth, FullHeight), Palette.Quiet, click: null)
    {
        With(Icon = kit.Icon(icon, PictureSize));
        // The panel is centred, so its padding moves the icon up by half of this.
        ContentPanel.Padding = new(0, 0, 0, 2 * (TitleY + TitleHeight) + PictureSize - FullHeight);
        _timer = kit.Icon(ControlPictures.Pill(Palette.Ink, TimerHeight), TimerHeight);
        _timer.SetSize(new(FullWidth, TimerHeight));
        _timer.Add(_timerText = kit.PlainText("", TimerStyle, FullWidth - TimerMargin));
        var titleStyle = TextStyles.OutlinedOn(Colour, TitleFontSize);
        _title = kit.Text(titleKey, titleStyle, FullWidth - 24, TitleHeight);
        Add(_title.At(Bottom, y: TitleY));
        Add(_timer.At(Bottom));
        BackgroundImage.FillParent(new(0, 0, 0, FullHeight - BodyHeight));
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

    protected override Picture BackgroundPicture =>
        ControlPictures.Button(CurrentColour, BodyHeight, IsPressed);

    bool HasEndDate => EndDate != DateTime.MaxValue;

    /// <summary>Adds the button to the column until endDate or, if that is null, until <see cref="Disable"/> is called.</summary>
    public virtual void Initialize(DateTime? endDate = null)
    {
        EndDate = endDate ?? DateTime.MaxValue;
        IsInitialized = true;
        _timer.Object.IsActive = HasEndDate;
        Safely.Raise(Changed);
    }

    public void Disable()
    {
        if (!IsInitialized)
            return;
        IsInitialized = false;
        Safely.Raise(Changed);
    }

    /// <summary>Also adapts the outline of the title to the colour of the button.</summary>
    protected override void OnStateChanged()
    {
        base.OnStateChanged();
        // The constructor of the base class calls this before the title exists.
        if (_title is not null)
            _title.Style = TextStyles.OutlinedOn(Colour, TitleFontSize);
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
            _timerText.Text = TextFormatHelper.TimeSpanToString(left, shortFormat: true);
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
