using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using Tolva2.Audio;
using Tolva2.EconomyUi;
using Tolva2.Sdk;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.SeasonPass;

/// <summary>
/// Header of the season screen. It shows the season's name, the time left, the progress to the next milestone with its rewards,
/// and the best reward of the season. When collapsed, it shows only the progress and the time.
/// </summary>
public sealed class SeasonPassScreenHeader : Element
{
    const float TextWidth = 430;
    const float BarWidth = 400;
    const float MilestoneSize = 104;
    const float ProgressRowY = 86;
    const float PlateCorner = 44;

    /// <summary>Size of the dark plate that joins the progress bar with the rewards of the next milestone.</summary>
    static readonly Vector2 PlateSize = new(SeasonViewConfig.SceneSize.X - 36, 128);
    const float FillSeconds = 0.6f;
    const int MaxFlyingShells = 50;

    /// <summary>Width of the area right of the progress bar, with the next rewards or, when collapsed, the time left.</summary>
    const float SideWidth = 240;
    const float SideX = -SideWidth / 2 - 28;
    const float PrizeSize = 116;

    /// <summary>Size of the icon for the season's best reward. In the picture, the snail is on its way there.</summary>
    const float MainPrizeSize = 124;

    /// <summary>Everything that is visible only while the header is not collapsed.</summary>
    readonly Element _expandedView;
    Image _background;
    readonly Image _collapsedBackground;
    Label _name;
    PillLabel _time;
    readonly PillLabel _shortTime;
    Element _helpButton;
    Image _plate;
    readonly Element _gauge;
    Image _shell;
    ProgressBar _bar;
    Image _milestone;
    Label _number;
    Element _prizes;
    RewardView _free;
    RewardView _premium;
    Image _mainPrize;
    Image _lastMilestone;
    Label _lastNumber;
    Label _endText;

    SeasonViewConfig? _look;

    /// <summary>How far the header is collapsed, from 0 to 1.</summary>
    float _collapsedFraction;

    /// <summary>The milestone at the end of the progress bar. During an animation, the player may already be further.</summary>
    int _shownMilestone;
    int _shownGoal;

    /// <summary>Makes an empty header. Call <see cref="Show"/> to fill it.</summary>
    /// <param name="onHelpClick">Callback that opens the tutorial about the season.</param>
    public SeasonPassScreenHeader(UiKit kit, Action onHelpClick)
        : base("Season")
    {
        SetSize(SeasonViewConfig.SceneSize);
        Add(_collapsedBackground = new Image("Strip").At(Bottom));
        _collapsedBackground.SetSize(
            new(SeasonViewConfig.SceneSize.X, SeasonViewConfig.StripHeight)
        );
        _collapsedBackground.Add(_shortTime = kit.TimePill().On(new(1, 0.5f), SideX, 6));
        Add(_expandedView = MakeExpandedView(kit, onHelpClick).At(Top));
        Add(_gauge = BuildProgressRow(kit));
        SetCollapsedFraction(0);
    }

    /// <summary>
    /// Height of the header with a larger snail, which fills its half of a wide window. Null means the usual header.
    /// </summary>
    public float? HeightInWideWindow
    {
        get;
        set
        {
            field = value;
            _expandedView.Height = FullHeight;
            ShowScene();
        }
    }

    /// <summary>
    /// Whether the rewards of the next milestone are beside the progress bar. Hide them while the road shows the same rewards.
    /// </summary>
    public bool ShowsNextRewards
    {
        get;
        set
        {
            field = value;
            _prizes.Alpha = value ? 1 : 0;
            PlaceProgressRow();
        }
    }

    float FullHeight => HeightInWideWindow ?? SeasonViewConfig.SceneSize.Y;

    /// <summary>Collapses the header wholly or partly, to leave more room for the missions.</summary>
    /// <param name="fraction">0 for the full height, 1 for the collapsed header.</param>
    public void SetCollapsedFraction(float fraction)
    {
        Height = Maths.Lerp(FullHeight, SeasonViewConfig.StripHeight, fraction);
        _collapsedFraction = fraction;
        PlaceProgressRow();
        (_expandedView.Alpha, _collapsedBackground.Alpha) = (1 - fraction, fraction);
        (_expandedView.Object.IsActive, _collapsedBackground.Object.IsActive) = (
            fraction < 1,
            fraction > 0
        );
    }

    /// <summary>Shows the season and the player's current progress, without animation.</summary>
    public void Show(SeasonPassManager pass)
    {
        var look = _look = SeasonViewConfig.ViewConfigForSeason(pass.Season);
        ShowScene();
        _collapsedBackground.Picture = look.HillsStripPicture;
        _shell.Picture = look.CurrencyIcon;
        _milestone.Picture = _lastMilestone.Picture = ControlPictures.ThickPanel(
            look.Shell,
            MilestoneSize / 2 - 8
        );
        _name.Text = GetSeasonName(pass.Season);
        _mainPrize.Picture = UiKit.GetCurrencyIcon(
            pass.Road.GetMainReward(pass.Season).CurrencyReward
        );
        _lastNumber.Text = $"{pass.Road.LastMilestone}";
        foreach (var part in (ReadOnlySpan<Element>)[_gauge, _time, _helpButton])
            part.Object.IsActive = !pass.PendingSeasonEnding;
        ShowReachedMilestone(pass);
        foreach (var time in (ReadOnlySpan<PillLabel>)[_time, _shortTime])
            time.StartCountdown(pass.CurrentSeasonEnd);
        Tweens.Kill(_bar);
        ShowNextMilestone(pass);
        _bar.SetFillFraction(pass.NextMilestoneFraction);
    }

    /// <summary>Hides the button that opens the tutorial. <see cref="Show"/> shows it again.</summary>
    public void HideHelpButton() => _helpButton.Object.IsActive = false;

    /// <summary>Makes shells fly from a claimed mission to the progress bar, and then fills the bar.</summary>
    public void Receive(int shellCount, Element source, SeasonPassManager pass, float delay = 0) =>
        FlyingPictures.SendBurst(
            _shell.Picture!,
            Math.Min(shellCount, MaxFlyingShells),
            source.Position,
            _shell,
            arrival =>
            {
                Feedback.Play("Coin_Counter");
                Feedback.Play(HapticGroups.Currency);
                Tweens.Kill(_shell, complete: true);
                _ = _shell.PunchScale(0.25f, seconds: 0.2f).On(TimeSource.Unscaled);
                if (arrival.IsFirst)
                    Follow(pass);
            },
            delay
        );

    /// <summary>
    /// Fills the progress bar up to the player's progress. If the player has reached a milestone, the bar first fills up to its
    /// end and then starts again at 0.
    /// </summary>
    public void Follow(SeasonPassManager pass)
    {
        if (pass.NextMilestone == _shownMilestone)
        {
            ShowNextMilestone(pass);
            _bar.FillTo(pass.NextMilestoneFraction, FillSeconds);
            return;
        }
        _bar.Label.Text = $"{_shownGoal}/{_shownGoal}";
        _bar.FillTo(1, FillSeconds)
            .OnComplete(() =>
            {
                _bar.SetFillFraction(0);
                ShowNextMilestone(pass);
                _milestone.PopIn();
                Feedback.Play("Checkmark");
                _bar.FillTo(pass.NextMilestoneFraction, FillSeconds);
            });
    }

    internal static string GetSeasonName(Season season) =>
        LocalizationManager.GetTranslation(
            string.Create(CultureInfo.InvariantCulture, $"SeasonPass/season_{season.Index:00}")
        );

    /// <summary>After the season, says how far the player came, unless they have not reached the first milestone.</summary>
    void ShowReachedMilestone(SeasonPassManager pass)
    {
        var reachedMilestone = pass.NextMilestone - 1;
        _endText.Object.IsActive = pass.PendingSeasonEnding;
        _plate.Object.IsActive = !pass.PendingSeasonEnding || reachedMilestone > 0;
        LocalizationParametersController.SetParameter("STEP", $"{reachedMilestone}");
        _endText.Text = LocalizationManager.GetTranslation("SeasonPass/step_reached");
    }

    [MemberNotNull(
        nameof(_background),
        nameof(_name),
        nameof(_time),
        nameof(_helpButton),
        nameof(_plate),
        nameof(_prizes),
        nameof(_free),
        nameof(_premium),
        nameof(_mainPrize),
        nameof(_lastMilestone),
        nameof(_lastNumber),
        nameof(_endText)
    )]
    Element MakeExpandedView(UiKit kit, Action onHelpClick)
    {
        var size = SeasonViewConfig.SceneSize;
        var scene = kit.Layers(_background = new Image("Scene"));
        scene.SetSize(size);
        _background.FillParent();
        var small = TextStyles.Headline with
        {
            Size = 48,
            OutlineWidth = 14,
            Align = TextAlign.Left,
        };
        var large = TextStyles.Headline with { Size = 92, Align = TextAlign.Left };
        scene.Add(kit.Text("SeasonPass/season", small, TextWidth, 70).At(TopLeft, 48, -40));
        scene.Add(_name = kit.Text("", large, TextWidth, 120).At(TopLeft, 44, -100));
        scene.Add(_time = kit.TimePill().At(TopLeft, 48, -236));
        scene.Add(
            _helpButton = new RaisedButton("Explain", new(84), Palette.PlayerBlue, onHelpClick)
                .With(kit.PlainText("?", TextStyles.Strong with { Size = 54 }))
                .At(TopRight, -26, -26)
        );
        _plate = new Image("Plate");
        _plate.Picture = ControlPictures.RoundedBox(Palette.Ink.WithAlpha(0.78f), PlateCorner);
        _plate.SetSize(PlateSize);
        scene.Add(_plate.On(Bottom, y: ProgressRowY));
        scene.Add(_mainPrize = kit.Icon(Icons.Gift, MainPrizeSize).On(BottomRight, -94, 242));
        (_lastMilestone, _lastNumber) = MakeMilestoneBadge(kit);
        _lastMilestone.Object.LocalScale = new(0.6f);
        _mainPrize.Add(_lastMilestone.On(BottomRight, -6, 12));
        var prizes = kit.Row(
            _free = new RewardView(kit, PrizeSize),
            _premium = new RewardView(kit, PrizeSize)
        );
        prizes.Spacing = SideWidth - 2 * PrizeSize;
        scene.Add(_prizes = prizes.On(BottomRight, SideX, ProgressRowY));
        _plate.Add(
            _endText = kit.Text("", TextStyles.Headline with { Size = 64 }, size.X - 100, 100)
        );
        return scene;
    }

    void ShowScene() =>
        _background.Picture = HeightInWideWindow is { } height
            ? _look?.GetHighBackground(height)
            : _look?.Background;

    /// <summary>Makes a badge for the number of a milestone, which looks like those on the road.</summary>
    static (Image Body, Label Number) MakeMilestoneBadge(UiKit kit)
    {
        var body = new Image("Milestone");
        body.SetSize(new(MilestoneSize));
        var number = kit.PlainText("", TextStyles.Numbers with { Size = 48 }, 90);
        body.Add(number);
        number.AnchoredPosition = new(0, ControlPictures.ThickPanelDepth / 2);
        return (body, number);
    }

    [MemberNotNull(nameof(_shell), nameof(_bar), nameof(_milestone), nameof(_number))]
    StackPanel BuildProgressRow(UiKit kit)
    {
        (_milestone, _number) = MakeMilestoneBadge(kit);
        var gauge = kit.Row(
            _shell = kit.Icon(Icons.Star, 112),
            _bar = kit.ProgressBar("Shells", Palette.Gold, BarWidth, 72),
            _milestone
        );
        gauge.Spacing = 16;
        return gauge;
    }

    /// <summary>Centres the progress bar, unless the next rewards or, when collapsed, the time left are beside it.</summary>
    void PlaceProgressRow()
    {
        var sideFraction = ShowsNextRewards ? 1 : _collapsedFraction;
        _gauge.On(Bottom, sideFraction * (-SideWidth / 2 - 14), ProgressRowY);
    }

    void ShowNextMilestone(SeasonPassManager pass)
    {
        (_shownMilestone, _shownGoal) = (pass.NextMilestone, pass.NextMilestoneGoal);
        _prizes.Object.IsActive = !pass.IsRoadComplete && !pass.PendingSeasonEnding;
        if (_prizes.Object.IsActive)
        {
            SeasonPassMilestoneView.ShowReward(_free, pass, pass.NextMilestone, premium: false);
            SeasonPassMilestoneView.ShowReward(_premium, pass, pass.NextMilestone, premium: true);
        }
        _number.Text = $"{pass.NextMilestone}";
        _bar.Label.Text = $"{pass.CurrencyCount}/{pass.NextMilestoneGoal}";
    }
}
