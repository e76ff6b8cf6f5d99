using Tolva2.Journey;
using Tolva2.Sdk;
using Tolva2.Ui;
using Tolva2.World;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.JourneyUi;

/// <summary>Card that shows which opponent took which country from the player, and how long ago.</summary>
sealed class CapturedCountryCard : Element
{
    const float AvatarSize = 120;
    const float FlagHeight = 84;
    const float WordsWidth = 430;

    static readonly Colour Paper = "#FFE3E6";

    readonly Image _avatar;
    readonly Image _flag;
    readonly Label _name;
    readonly Label _description;
    readonly Label _time;

    public CapturedCountryCard(UiKit kit, Vector2 size)
        : base("Capture")
    {
        SetSize(size);
        this.AddBackground(ControlPictures.Panel(Paper, 36));
        Add(_avatar = kit.Icon(Icons.Crown, AvatarSize).On(new(0, 0.5f), 92, 4));
        var words = TextStyles.Strong with { Wraps = false };
        Add(_name = kit.PlainText("", words with { Size = 44 }, WordsWidth).On(Middle, -2, 52));
        Add(
            _description = kit.PlainText(
                    "",
                    TextStyles.BodyText with
                    {
                        Size = 36,
                        MinFontSize = 22,
                        Wraps = false,
                    },
                    WordsWidth
                )
                .On(Middle, -2, 4)
        );
        Add(
            _time = kit.PlainText("", words with { Size = 30, Colour = Palette.Danger }, WordsWidth)
                .On(Middle, -2, -44)
        );
        Add(_flag = new Image("Flag").On(new(1, 0.5f), -92, 4));
        _flag.SetSize(new(FlagHeight * Flags.Width / Flags.Height, FlagHeight));
        this.FollowTextDirection();
    }

    public void Show(JourneyCaptureModel capture, WorldV3CountryModel? country)
    {
        _avatar.Picture = capture.Profile.ProfilePicture;
        _name.Text = capture.Profile.Name;
        _flag.Picture = country?.Flag;
        LocalizationParametersController.SetParameter(
            "TJ_COUNTRY_NAME",
            country?.LocalizedName ?? ""
        );
        _description.Text = LocalizationManager.GetTranslation("Journey/tj_notification_desc");
        _time.Text = GetPrettyDate(WorldClock.UtcNow - capture.DateTime);
    }

    /// <summary>Returns how long ago something happened, as a translated text such as "2 hours ago".</summary>
    internal static string GetPrettyDate(TimeSpan ago)
    {
        var (term, parameter, count) = ago switch
        {
            { TotalDays: >= 2 } => ("tj_x_days_ago", "TJ_CT_DAYS", ago.TotalDays),
            { TotalDays: >= 1 } => ("tj_a_day_ago", "", 0),
            { TotalHours: >= 2 } => ("tj_x_hours_ago", "TJ_CT_HOURS", ago.TotalHours),
            { TotalHours: >= 1 } => ("tj_a_hour_ago", "", 0),
            { TotalMinutes: >= 2 } => ("tj_x_mins_ago", "TJ_CT_MINUTES", ago.TotalMinutes),
            { TotalMinutes: >= 1 } => ("tj_a_min_ago", "", 0),
            _ => ("tj_now", "", 0),
        };
        LocalizationParametersController.SetParameter(parameter, $"{(int)count}");
        return LocalizationManager.GetTranslation($"Journey/{term}");
    }
}
