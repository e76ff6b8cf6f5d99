using Tolva2.Audio;
using Tolva2.LevelEnd;
using Tolva2.Screens;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.JourneyUi;

/// <summary>Screen after a match of the journey. The country behind it fills, and its flag appears when it is full.</summary>
public sealed class JourneyLevelEndScreenView : AbstractLevelEndScreenView
{
    const float FillDelay = 0.6f;
    const float FadeSeconds = 0.3f;

    /// <summary>How long the full country is shown before its flag covers it.</summary>
    const float RestAfterFillSeconds = 1;
    const float CelebrationSeconds = 2.8f;
    const float TrembleSeconds = 0.5f;
    const float RemarkOffsetY = -400;
    const float PaintOffsetY = -438;

    static readonly Vector2 FlagPosition = new(0, 50);
    static readonly Vector2 FlagPositionAboveRewards = new(0, 10);

    /// <summary>Scale of the flag in a wide window, where there is no text above and below it.</summary>
    const float FlagScaleApart = 1.6f;

    readonly CountryProgressBarView _bar;
    readonly JourneyFlagView _flag;
    readonly JourneyLevelEndRewardView _rewards;
    readonly ThemedBackground _celebration = new();
    readonly Element _country;

    public JourneyLevelEndScreenView()
    {
        var kit = new UiKit();
        _country = new Element("Country");
        _country.SetSize(CountrySize);
        _country.Add(_flag = new JourneyFlagView(kit));
        _celebration.Object.IsActive = false;
        Subtitle.At(Top, y: RemarkOffsetY);
        Paint.At(Top, y: PaintOffsetY);
        Prizes.Add(_rewards = new JourneyLevelEndRewardView(kit));
        SetContent(
            kit.Layers(
                _celebration,
                BuildTapAnywhereButton(),
                SplitView = kit.SplitView(
                    _country,
                    pictureY: 0,
                    [
                        _bar = new CountryProgressBarView(kit).At(Top, y: -170),
                        .. TextsPrizesAndButtons,
                    ]
                )
            )
        );
    }

    protected override SplitView SplitView { get; }

    protected override float Progress => _bar.FillFraction;

    protected override Element PaintTarget => _country;

    /// <summary>Tells the painted share, because the bar of the country takes the place of a title.</summary>
    protected override string SummaryText =>
        Model.IsCountryCompleted ? "" : GetPaintedTitle(Model.FillAmount);

    static JourneyBackgroundView Background => ServiceController.Get<JourneyBackgroundView>();

    public override void Close(bool useTransition, UITransitionParams? transitionParams = null)
    {
        base.Close(useTransition, transitionParams);
        JourneyFlowController.HideBackgroundView();
    }

    protected override async Task ShowCountry()
    {
        _rewards.Object.IsActive = _flag.Object.IsActive = _celebration.Object.IsActive = false;
        JourneyFlowController.ShowBackgroundView(
            Model.CountryModel,
            Model.From,
            Model.IsOwnedByEnemy,
            _country
        );
        if (Model.IsCountryCompleted)
            ServiceController.Get<JourneyMapView>().PlayCharacterCheer();
        _bar.SetCountryData(Model.CountryModel, Model.From, Model.SkinModel.ZoneColor);
        _bar.SetEnabled(true, instant: false);
        await Show.Pause(FillDelay);
    }

    protected override async Task FillCountryTo(float share, float seconds)
    {
        if (!Show.IsSkipped)
        {
            _bar.AnimateProgress(share, seconds, Model.Easing)
                .Forget("The animation of the progress bar");
            Background
                .AnimateProgress(share, seconds, Model.Easing)
                .Forget("The animation that fills the country");
            await Show.Pause(seconds);
        }
        Tweens.Kill(_bar, complete: true);
        _bar.SetCountryData(Model.CountryModel, share, Model.SkinModel.ZoneColor);
        Background.SetProgress(share);
    }

    /// <summary>Reveals the prizes first, because the flag covers the country to which their paint flies.</summary>
    protected override async Task CelebrateConquestAndRevealPrizes()
    {
        await RevealPrizes();
        await Show.Pause(RestAfterFillSeconds);
        // A click that skips the paint must not skip the greatest moment.
        Show.EndSkip();
        Subtitle.Text = "";
        Title.Text = Translate(
            Model.IsWorldLeague ? "Journey/tj_country_captured" : "Journey/tj_country_completed",
            "TJ_COUNTRY_NAME",
            Model.CountryModel.LocalizedName
        );
        _ = Title.PopIn();
        _ = _bar.ShrinkAndHide();
        _celebration.Theme = ScreenTheme.GetContrastWith(Model.SkinModel.ZoneColor);
        _celebration.Object.IsActive = true;
        _celebration.Alpha = 0;
        _ = _celebration.FadeTo(1, FadeSeconds);
        PlayConfetti();
        Feedback.Play("JourneyCountryCompleted");
        Feedback.Vibrate(TrembleSeconds);
        _flag.On(Middle, FlagPosition.X, FlagPosition.Y);
        _flag
            .Play(
                Model.CountryModel,
                startOffset: _bar.CanvasCentre - _flag.CanvasCentre,
                scale: SplitView.IsSideBySide ? FlagScaleApart : 1
            )
            .Forget("The animation of the conquered country's flag");
        await Show.Pause(CelebrationSeconds);
    }

    /// <summary>Shows a panel behind the prizes. In a wide window, there is not enough space for it.</summary>
    protected override void OnPrizesRevealed()
    {
        if (Prizes.Cards.Count == 0)
            return;
        if (SplitView.IsSideBySide)
        {
            Subtitle.Text = "";
            return;
        }
        _rewards.Show(Model.SkinModel, hasMascot: !Model.IsCountryCompleted);
        if (Model.IsCountryCompleted)
            _flag.MoveToReward(FlagPositionAboveRewards);
    }

    protected override Task PlayExitAnimation() => _flag.TryPlayOut();
}
