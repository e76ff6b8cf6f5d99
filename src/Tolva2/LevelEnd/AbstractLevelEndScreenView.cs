using Tolva2.ArenaItems;
using Tolva2.Breaks;
using Tolva2.EconomyUi;
using Tolva2.Missions;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.LevelEnd;

/// <summary>
/// Base class for the screen after a match. The progress bar of the match runs empty while its paint fills a country, and the
/// prizes on the bar are revealed. Everything is saved before that, so the player can skip the animations.
/// </summary>
public abstract partial class AbstractLevelEndScreenView : UIScreenView
{
    const float ContinueDelay = 1;
    const float PrizeFlightSeconds = 1.1f;

    /// <summary>How long the chosen multiplier stays visible before it is applied to the prizes.</summary>
    const float ChosenMultiplierSeconds = 0.4f;

    /// <summary>How long the needle takes to cross all multipliers once.</summary>
    const float NeedleSweepSeconds = 0.88f;

    /// <summary>How long the result is shown alone, before the prizes or the buttons appear.</summary>
    const float ResultSeconds = 0.7f;

    /// <summary>Delay of the subtitle, until the progress bar is gone.</summary>
    const float SummaryDelay = 0.15f;

    const float ClaimDelay = 0.4f;

    /// <summary>Whether the player has chosen what to do with the prizes. The buttons are still shrinking then.</summary>
    bool _isLeaving;

    /// <summary>Raised when the player leaves the screen or when it closes by itself.</summary>
    public event Action? ContinueClick;

    /// <summary>Raised when the player asks for the bucket of paint, which fills some more of the country.</summary>
    public event Action? PaintbucketClick;

    /// <summary>Raised for each prize that must be paid out now, with the multiplier for its amount.</summary>
    public event Action<GameplayMilestonesPrize, float>? GameplayMilestoneClaim;

    public LevelEndModel Model { get; set; } = null!;

    protected Show Show { get; }

    /// <summary>Contains the country and the texts, prizes and buttons. In a wide window, they stand side by side.</summary>
    protected abstract SplitView SplitView { get; }

    /// <summary>Share of the country that is shown as filled now, from 0 to 1.</summary>
    protected abstract float Progress { get; }

    /// <summary>The element to which drops of paint fly.</summary>
    protected abstract Element PaintTarget { get; }

    /// <summary>Text that replaces the empty progress bar. By default, it tells a new record.</summary>
    protected virtual string SummaryText =>
        TellsPaintedShare && Model.IsRecordBroken
            ? Translate("LevelEnd_NewBest", "PERCENT", $"{DisplayedBestLandPercent}")
        : Model.IsCountryCompleted ? Model.CountryModel.LocalizedName
        : "";

    /// <summary>Whether the screen tells how much the match has painted. Extra paint comes after that.</summary>
    bool TellsPaintedShare => Model is { ShowsPaintedShare: true, PlayPaintbucket: false };

    Colour PaintColour => Model.SkinModel.ZoneColor;

    static PersistentConfettiView Confetti => ServiceController.Get<PersistentConfettiView>();

    /// <summary>
    /// Whether there are prizes for the balances at the top. A card with stars only tells what the conquest has brought.
    /// </summary>
    bool HasPrizesToCollect => Prizes.Cards.Any(card => card.Amount.Currency != Currency.XP);

    float DisplayedBestLandPercent => StatisticsController.ToDisplayedPercent(Model.Best);

    public override void Open(bool useTransition, UITransitionParams? transitionParams = null)
    {
        base.Open(useTransition, transitionParams);
        Play();
    }

    public override void Close(bool useTransition, UITransitionParams? transitionParams = null)
    {
        base.Close(useTransition, transitionParams);
        Confetti.FadeOutAndStop();
        ServiceController.Get<HeaderView>().Release();
    }

    public override void GoBack() => SkipOrContinue();

    /// <summary>Skips the running animations. If there are none, collects the prizes and leaves the screen.</summary>
    internal void SkipOrContinue()
    {
        if (Show.TrySkip())
            SkipAnimations();
        else
            ClaimPrizesAndContinue();
    }

    /// <summary>Plays all animations for the current <see cref="Model"/>. Also called when extra paint was added to it.</summary>
    internal void Play()
    {
        _isLeaving = false;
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
            await (Model.IsCountryCompleted ? CelebrateConquestAndRevealPrizes() : RevealPrizes());
            ShowSummary();
            OnPrizesRevealed();
            await Show.Pause(ResultSeconds);
            if (TryShowContinueButton())
                return;
            await Show.Pause(ContinueDelay);
            await PlayExitAnimationAndContinue();
        });
    }

    /// <summary>Pays out the prizes, multiplied by the number that the player has won, and leaves the screen.</summary>
    internal void MultiplyPrizes(float multiplier)
    {
        _isLeaving = true;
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

    /// <summary>Shows the country as it was before the match.</summary>
    protected abstract Task ShowCountry();

    protected abstract Task FillCountryTo(float share, float seconds);

    protected abstract Task CelebrateConquestAndRevealPrizes();

    /// <summary>Called when all prizes are revealed, before the buttons to continue appear.</summary>
    protected virtual void OnPrizesRevealed() { }

    /// <summary>Called before the player leaves the screen. The returned task ends when the animation for that is over.</summary>
    protected virtual Task PlayExitAnimation() => Task.CompletedTask;

    protected virtual void SkipAnimations()
    {
        Paint.ClearDrops();
        foreach (var card in Prizes.Cards)
            card.FinishAnimation();
    }

    protected virtual Task PlayPaintBucketAnimation() =>
        PaintBucketButton.PlayApplyAnimation(SplitView, PaintTarget);

    /// <summary>Lets confetti fall in front of the country, but behind texts and prizes.</summary>
    protected void PlayConfetti() => Confetti.PlayBehind(Title.ParentElement!);

    protected static string Translate(string translationKey, string parameterName, string value)
    {
        LocalizationParametersController.SetParameter(parameterName, value);
        return LocalizationManager.GetTranslation(translationKey);
    }

    /// <summary>
    /// Returns a text such as "+40% painted!". It says at least 1 percent, because "+0%" would look like a failure.
    /// </summary>
    protected static string GetPaintedTitle(float share) =>
        Translate("LevelEnd_Painted", "PERCENT", $"{Math.Max(1, Maths.Round(share * 100))}");

    void ResetScreen()
    {
        ServiceController.Get<HeaderView>().Show(showPlus: false);
        foreach (var offer in (Element[])[PaintBucketButton, RvMultiplierView])
            offer.Object.IsActive = false;
        PaintBucketButton.SetColor(PaintColour);
        PaintBucketButton.SetFillAmount(LevelEndModel.PaintbucketFillAmount);
        Prizes.Reset();
        Title.Text = Subtitle.Text = "";
        Paint.ShowBar(Model, PaintColour);
    }

    void ShowSummary()
    {
        if (!TellsPaintedShare && !Model.IsCountryCompleted)
            return;
        Subtitle.Text = SummaryText;
        Subtitle.PopIn().Delay(SummaryDelay);
        // The header is hidden if a chest was opened while the prizes were counted.
        ServiceController.Get<HeaderView>().Show(showPlus: false);
        // The conquest of a country has its own confetti.
        if (Model.IsBestScoreCelebrated && !Model.IsCountryCompleted)
            PlayConfetti();
    }

    void HideContinueButtons()
    {
        foreach (var button in (Element[])[CollectButton, ToMapButton, ToHomeButton])
            if (button.Object.IsActive)
                _ = button.ShrinkAndHide();
    }

    /// <summary>
    /// Shows a button to continue, and an offer above it if there is one. Returns false if there is neither an offer nor a prize.
    /// The screen then continues by itself.
    /// </summary>
    bool TryShowContinueButton()
    {
        if (
            !TryOfferMultipliersOrPaintbucket()
            && !HasPrizesToCollect
            && FeatureManager.Configuration.LevelEnd.Config.AutoNavigate
        )
            return false;
        var button =
            HasPrizesToCollect ? CollectButton
            : Model.LeadsToMap ? ToMapButton
            : ToHomeButton;
        MenuFocus.SetDefaultFocus(button);
        _ = button.PopIn();
        return true;
    }

    void ContinueAfterDelay() =>
        DelayedCall.After(ContinueDelay, Continue, TimeSource.Unscaled, owner: this);

    bool TryOfferMultipliersOrPaintbucket()
    {
        if (!ServiceController.Get<ZandorHalvexWrapper>().IsRVOrSkipItsAvailable)
            return false;
        if (Model.CanShowPaintMultiplier)
            ShowMultipliers(FeatureManager.Configuration.PaintMultiplier.Config.ArrowMoveDuration);
        else if (LevelEndModel.ArePrizesWorthMultiplying && Model.Multipliers.Length > 0)
        {
            ShowMultipliers(NeedleSweepSeconds);
            Prizes.FlyGrantedPrizesToHeader();
        }
        else if (Model.CanShowPaintbucket)
            PaintBucketButton.Show();
        else
            return false;
        return true;
    }

    /// <summary>Shows the multipliers as soon as the prizes have left their place.</summary>
    void ShowMultipliers(float needleSweepSeconds) =>
        RvMultiplierView.Show(Model.Multipliers, needleSweepSeconds, ClaimDelay);

    void ClaimPrizesAndContinue()
    {
        _isLeaving = true;
        HideContinueButtons();
        if (PaintBucketButton.IsActive)
            PaintBucketButton.Hide();
        if (RvMultiplierView.IsActive)
            RvMultiplierView.Hide();
        Show.Play(() => Claim(multiplier: 1), FlyPrizesAndContinue);
    }

    /// <summary>Pays out all prizes. Called before their cards are animated, so that no prize can be lost.</summary>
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
            ServiceController.Get<HeaderView>().Show(showPlus: false);
            foreach (var card in Prizes.Cards)
            {
                card.FlyToHeader();
                // Otherwise, the coins would fly in front of the other cards and hide them.
                _ = card.ShrinkAndHide();
            }
            if (HasPrizesToCollect)
                await Show.Pause(PrizeFlightSeconds);
        }
        await PlayExitAnimationAndContinue();
    }

    async Task PlayExitAnimationAndContinue()
    {
        await Show.WaitFor(PlayExitAnimation());
        Continue();
    }

    void Continue() => Safely.Raise(ContinueClick);

    /// <summary>
    /// Reacts even while the button appears, unless a double click has skipped the animations and then hit the new button.
    /// </summary>
    void OnContinuePressed()
    {
        if (_isLeaving)
            SkipOrContinue();
        else if (!Show.WasJustSkipped)
            ClaimPrizesAndContinue();
    }

    void OnPaintBucketPressed()
    {
        if (!_isLeaving)
            Safely.Raise(PaintbucketClick);
    }
}
