using Tolva2.Cloud;
using Tolva2.Sdk;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Calendar;

/// <summary>A button that is on the home screen for a while. It counts the time down, and goes by itself when that is over.</summary>
public class HomeVerticalButtonView : RaisedButton
{
    public const float FullHeight = 164;
    public const float FullWidth = 134;
    const float TimerHeight = 46;
    const float BodyHeight = 134;
    const float GlideSeconds = 0.3f;
    const float PopSeconds = 0.3f;

    /// <summary>The picture stands above the time.</summary>
    const float PictureLift = 48;
    const float PictureSize = 82;

    /// <summary>Free at both ends of the time together.</summary>
    const float TimerMargin = 26;

    static readonly TextStyle TimerStyle = TextStyles.Numbers with { Size = 27 };

    Image _timer = null!;
    Label _timerText = null!;

    /// <summary>It came, got another end, or went.</summary>
    public event Action? Changed;

    /// <summary>Its time is over.</summary>
    public event Action? Expired;

    public bool IsInitialized { get; private set; }

    /// <summary>It has found room among the others.</summary>
    public bool IsShown { get; private set; }

    /// <summary>By the player's clock; the end of all days where there is none.</summary>
    public DateTime EndDate { get; private set; } = DateTime.MaxValue;

    protected Image Icon { get; private set; } = null!;

    protected override Picture BackgroundPicture =>
        ControlPictures.Button(CurrentColour, BodyHeight, IsPressed);

    bool HasEndDate => EndDate != DateTime.MaxValue;

    internal static T Make<T>(UiKit kit, string name, Colour colour, Picture icon)
        where T : HomeVerticalButtonView, new()
    {
        var button = Make<T>(name, new(FullWidth, FullHeight), colour, click: null);
        button.BackgroundImage.FillParent(new(0, 0, 0, FullHeight - BodyHeight));
        button.ContentPanel.Padding = new(0, 0, 0, PictureLift);
        button.With(button.Icon = kit.Icon(icon, PictureSize));
        button._timer = kit.Icon(ControlPictures.Pill(Palette.Ink, TimerHeight), TimerHeight);
        button._timer.SetSize(new(FullWidth - 8, TimerHeight));
        button._timer.Add(button._timerText = kit.PlainText("", TimerStyle));
        button.Add(button._timer.At(Bottom));
        button.Object.IsActive = false;
        return button;
    }

    /// <summary>Comes to the home screen, and stays until the date or until it is disabled.</summary>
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

    /// <summary>The picture has its size already.</summary>
    protected override void OnLayout() { }

    internal void UpdateCountdown(ITimeController clock)
    {
        if (!IsInitialized || !HasEndDate)
            return;
        var left = clock.TimeUntil(EndDate);
        if (left >= TimeSpan.Zero)
        {
            _timerText.Text = TextFormatHelper.TimeSpanToString(left, shortFormat: true);
            // Some languages write hours with wide signs.
            _timer.Width = Math.Max(FullWidth - 8, _timerText.TextSize.X + TimerMargin);
            return;
        }
        Disable();
        Safely.Raise(Expired);
    }

    /// <summary>Comes up at this height of its column, or glides there.</summary>
    internal void ShowAt(float offsetY, bool instantly)
    {
        if (IsShown && !instantly)
        {
            this.GlideTo(new(0, offsetY), GlideSeconds);
            return;
        }
        IsShown = true;
        this.At(Top, y: offsetY);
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
