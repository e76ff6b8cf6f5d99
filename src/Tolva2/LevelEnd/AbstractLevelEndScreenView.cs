using Tolva2.ArenaItems;
using Tolva2.Breaks;
using Tolva2.EconomyUi;
using Tolva2.Missions;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.LevelEnd;

/// <summary>
/// Shows the end of a match: its bar runs out into a country, hands out the prizes that hang on it, and the player goes on.
/// Everything is earned already; a tap skips what is still to be shown. Each screen has its own picture of the country.
/// </summary>
public abstract partial class AbstractLevelEndScreenView : UIScreenView
{
    const float ContinueDelay = 1;
    const float PrizeFlightSeconds = 1.1f;

    /// <summary>The player sees what was under the needle.</summary>
    const float ChosenMultiplierSeconds = 0.4f;

    /// <summary>For one way of the needle over the multipliers.</summary>
    const float NeedleSweepSeconds = 0.88f;

    /// <summary>Until the bar has left its place.</summary>
    const float SummaryDelay = 0.15f;

    const float PrizesY = 530;
    const float PrizesYWithMultipliers = 744;
    const float PrizesScaleWithMultipliers = 0.85f;

    protected const float ClaimDelay = 0.4f;

    bool _hasContinued;

    protected AbstractLevelEndScreenView() => Show = new(this, onFailure: ContinueAfterDelay);

    /// <summary>The player goes on; raised once each time that the screen opens.</summary>
    public event Action? ContinueClick;

    /// <summary>The player wants the bucket of paint.</summary>
    public event Action? PaintbucketClick;

    /// <summary>A prize is to be paid, so many times.</summary>
    public event Action<GameplayMilestonesPrize, float>? GameplayMilestoneClaim;

    public LevelEndModel Model { get; set; } = null!;

    protected Show Show { get; }

    /// <summary>The country, and what is said about it.</summary>
    protected SplitView SplitView { get; set; } = null!;

    /// <summary>How far the country is seen to be filled.</summary>
    protected abstract float Progress { get; }

    /// <summary>Paint flows here.</summary>
    protected abstract Element PaintTarget { get; }

    /// <summary>Takes the place of the bar.</summary>
    protected virtual string SummaryText =>
        Model.IsNewBestScore
            ? Translate(
                // Beside "20% painted", a new best of 47% would read like a mistake.
                DisplayedBestLandPercent > Percent(Model.FillAmount)
                    ? "LevelEnd_LostBest"
                    : "LevelEnd_NewBest",
                "PERCENT",
                $"{DisplayedBestLandPercent}"
            )
        : Model.IsCountryCompleted ? ""
        : Translate("LevelEnd_Best", "PERCENT", $"{DisplayedBestLandPercent}");

    protected virtual Colour PaintColour => Model.SkinModel.ZoneColor;

    protected static PersistentConfettiView? Confetti =>
        ServiceController.TryGet<PersistentConfettiView>();

    float DisplayedBestLandPercent => StatisticsController.ToDisplayedPercent(Model.Best);

    public override void Open(bool useTransition, UITransitionParams? transitionParams = null)
    {
        base.Open(useTransition, transitionParams);
        Play();
    }

    public override void Close(bool useTransition, UITransitionParams? transitionParams = null)
    {
        base.Close(useTransition, transitionParams);
        Confetti?.FadeOutAndStop();
        ServiceController.TryGet<HeaderView>()?.Release();
    }

    public override void GoBack() => SkipOrContinue();

    /// <summary>The first press ends the show, the next one leaves.</summary>
    internal void SkipOrContinue()
    {
        if (Show.TrySkip())
            SkipAnimations();
        else
            ClaimPrizesAndContinue();
    }

    /// <summary>Shows what the model says; again, when a bucket of paint came to it.</summary>
    internal void Play()
    {
        _hasContinued = false;
        HideContinueButtons();
        Show.Play(async () =>
        {
            if (Model.PlayPaintbucket)
                await PlayPaintBucketAnimation();
            else
            {
                ResetScreen();
                await ShowCountry();
            }
            await Fill();
            if (Model.IsCountryCompleted)
                await CelebrateConquest();
            if (Model.IsOverfilling)
                await DrainOverfill();
            ShowSummary();
            OnPrizesRevealed();
            if (TryShowContinueButton())
                return;
            await Show.Pause(ContinueDelay);
            await PlayExitAnimationAndContinue();
        });
    }

    /// <summary>The prizes are paid so many times, and the player goes on.</summary>
    internal void MultiplyPrizes(float multiplier)
    {
        HideContinueButtons();
        Show.Play(
            () => Claim(multiplier),
            async () =>
            {
                await Show.Pause(ChosenMultiplierSeconds);
                RvMultiplierView.Hide();
                await Prizes.MultiplyCards(multiplier, RvMultiplierView.ChosenSegmentPosition);
                await Show.Pause(ClaimDelay);
                await FlyPrizesAndContinue();
            }
        );
    }

    /// <summary>As the country was before the match.</summary>
    protected abstract Task ShowCountry();

    protected abstract Task FillCountryTo(float share, float seconds);

    protected abstract Task CelebrateConquest();

    /// <summary>All prizes are there, and the player may look at them.</summary>
    protected virtual void OnPrizesRevealed() { }

    /// <summary>The country makes room for the multipliers.</summary>
    protected virtual void MakeRoomForMultipliers() { }

    /// <summary>The country makes room for what comes next.</summary>
    protected virtual Task PlayExitAnimation() => Task.CompletedTask;

    protected virtual void SkipAnimations()
    {
        foreach (var card in Prizes.Cards)
            card.FinishAnimation();
    }

    protected virtual Task PlayPaintBucketAnimation() =>
        PaintBucketButton.PlayApplyAnimation(SplitView, PaintTarget);

    protected static int Percent(float share) => Maths.Round(share * 100);

    protected static string Translate(string translationKey, string parameterName, string value)
    {
        LocalizationParametersController.SetParameter(parameterName, value);
        return LocalizationManager.GetTranslation(translationKey);
    }

    void ResetScreen()
    {
        ServiceController.TryGet<HeaderView>()?.Show(showPlus: false);
        foreach (var offer in (Element[])[PaintBucketButton, RvMultiplierView])
            offer.Object.IsActive = false;
        PaintBucketButton.SetColor(PaintColour);
        PaintBucketButton.SetFillAmount(LevelEndModel.PaintbucketFillAmount);
        Prizes.Reset();
        Prizes.AnchoredPosition = new(0, PrizesY);
        Prizes.Object.LocalScale = Vector3.One;
        Title.Text = Model.ShowsPaintedShare
            ? Translate("LevelEnd_Painted", "PERCENT", $"{Percent(Model.FillAmount)}")
            : "";
        Subtitle.Text = "";
        Paint.ShowBar(Model, PaintColour);
    }

    void ShowSummary()
    {
        if (Model.PlayPaintbucket || !Model.ShowsPaintedShare)
            return;
        Subtitle.Text = SummaryText;
        Subtitle.PopIn().Delay(SummaryDelay);
        // A conquest had its own.
        if (Model.IsNewBestScore && !Model.IsCountryCompleted)
            Confetti?.Play();
    }

    void HideContinueButtons() =>
        CollectButton.Object.IsActive = LetsGoButton.Object.IsActive = false;

    /// <summary>At most one thing is offered. False without any, and without prizes: then the game goes on by itself.</summary>
    bool TryShowContinueButton()
    {
        // Stars only tell of the conquest.
        var hasPrizes = Prizes.Cards.Any(card => card.Amount.Currency != Currency.XP);
        if (
            !TryShowOffer()
            && !hasPrizes
            && FeatureManager.Configuration.LevelEnd.Config.AutoNavigate
        )
            return false;
        var way = hasPrizes ? CollectButton : LetsGoButton;
        MenuFocus.SetDefaultFocus(way);
        _ = way.PopIn();
        return true;
    }

    void ContinueAfterDelay() =>
        DelayedCall.After(ContinueDelay, Continue, TimeSource.Unscaled, owner: this);

    bool TryShowOffer()
    {
        if (ServiceController.TryGet<ZandorHalvexWrapper>() is not { IsRVOrSkipItsAvailable: true })
            return false;
        if (Model.CanShowPaintMultiplier)
            ShowMultipliers(FeatureManager.Configuration.PaintMultiplier.Config.ArrowMoveDuration);
        else if (LevelEndModel.ArePrizesWorthMultiplying && Model.Multipliers.Length > 0)
        {
            Prizes.FlyGrantedPrizesToHeader();
            ShowMultipliers(NeedleSweepSeconds);
            _ = Prizes.GlideTo(new(0, PrizesYWithMultipliers), ClaimDelay);
            _ = Prizes.GrowTo(PrizesScaleWithMultipliers, ClaimDelay);
        }
        else if (Model.CanShowPaintbucket)
            PaintBucketButton.Show();
        else
            return false;
        return true;
    }

    void ShowMultipliers(float needleSweepSeconds)
    {
        MakeRoomForMultipliers();
        RvMultiplierView.Show(Model.Multipliers, needleSweepSeconds);
    }

    void ClaimPrizesAndContinue()
    {
        HideContinueButtons();
        PaintBucketButton.Object.IsActive = RvMultiplierView.Object.IsActive = false;
        Show.Play(() => Claim(multiplier: 1), FlyPrizesAndContinue);
    }

    /// <summary>All prizes are paid before the first of them moves.</summary>
    void Claim(float multiplier)
    {
        foreach (var card in Prizes.Cards)
            if (card.Prize is { } prize)
                Safely.Raise(GameplayMilestoneClaim, prize, multiplier);
    }

    async Task FlyPrizesAndContinue()
    {
        if (Prizes.Cards.Count > 0)
        {
            ServiceController.TryGet<HeaderView>()?.Show(showPlus: false);
            foreach (var card in Prizes.Cards)
                card.FlyToHeader();
            await Show.Pause(PrizeFlightSeconds);
        }
        await PlayExitAnimationAndContinue();
    }

    async Task PlayExitAnimationAndContinue()
    {
        await Show.WaitFor(PlayExitAnimation());
        Continue();
    }

    void Continue()
    {
        if (_hasContinued)
            return;
        _hasContinued = true;
        Safely.Raise(ContinueClick);
    }

    void OnPaintBucketPressed() => Safely.Raise(PaintbucketClick);
}
