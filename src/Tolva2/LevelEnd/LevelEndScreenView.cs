using Tolva2.Breaks;
using Tolva2.Chests;
using Tolva2.Economy;
using Tolva2.Presentation;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.LevelEnd;

/// <summary>
/// Shows the end of a match: the country fills, its prizes come out of it, and the player goes on. Everything is earned
/// already; a tap skips what is still to be shown.
/// </summary>
public sealed partial class LevelEndScreenView : UIScreenView
{
    const float ShowDelay = 0.15f;
    const float FillDelay = 0.25f;
    const float CelebrationSeconds = 1;
    const float ContinueDelay = 1;
    const float MergeSeconds = 0.6f;
    const float ClaimDelay = 0.4f;
    const float FlightSeconds = 1.1f;

    /// <summary>The player sees what was under the needle.</summary>
    const float ChosenSeconds = 0.4f;

    /// <summary>For one way of the needle over the multipliers.</summary>
    const float SweepSeconds = 0.88f;

    const float HeightWithPrizes = 230;
    const float ScaleWithPrizes = 0.93f;
    const float HeightWithoutPrizes = 70;
    const float HeightAboveGauge = 270;
    const float ScaleAboveGauge = 0.82f;
    const float PrizesHeight = 620;

    /// <summary>Below a country that a wide window shows larger than usual.</summary>
    const float LargestName = 1.4f;
    const float PrizesAboveGauge = 720;

    readonly Show _show;

    bool _hasContinued;

    public LevelEndScreenView() => _show = new(this, release: ContinueSoon);

    /// <summary>The player goes on; raised once each time that the screen opens.</summary>
    public event Action? ContinueClick;

    /// <summary>The player wants the bucket of paint.</summary>
    public event Action? PaintbucketClick;

    /// <summary>A prize is to be paid, so many times.</summary>
    public event Action<GameplayMilestonesPrize, float>? GameplayMilestoneClaim;

    public LevelEndModel Model { get; set; } = null!;

    public CountryView CountryView { get; internal set; } = null!;

    public GameplayMilestonesPrizeLayoutView Prizes { get; internal set; } = null!;

    internal Label Title { get; set; } = null!;

    internal Label Remark { get; set; } = null!;

    /// <summary>The country, and what is said about it.</summary>
    internal Sides Sides { get; set; } = null!;

    internal Label CountryName { get; set; } = null!;

    internal CountryNumbersView Numbers { get; set; } = null!;

    /// <summary>Says that a press anywhere goes on, and does so for those who have no pointer.</summary>
    internal NoThanksButtonView Hint { get; set; } = null!;

    public PaintBucketButtonView PaintBucket { get; internal set; } = null!;

    public RvMultiplierView RvMultiplierView { get; internal set; } = null!;

    internal Element Collect { get; set; } = null!;

    /// <summary>Takes its place where there is nothing to collect.</summary>
    internal Element GoOn { get; set; } = null!;

    public override void Open(bool useTransition, UITransitionParams? transitionParams = null)
    {
        base.Open(useTransition, transitionParams);
        ServiceController.TryGet<LevelProgressController>()?.Hide(instantly: false);
        Play();
    }

    public override void Close(bool useTransition, UITransitionParams? transitionParams = null)
    {
        base.Close(useTransition, transitionParams);
        Confetti?.FadeAway();
        ServiceController.TryGet<HeaderView>()?.Release();
    }

    public override void GoBack() => OnPressed();

    /// <summary>The first press ends the show, the next one leaves.</summary>
    internal void OnPressed()
    {
        if (_show.Hurry())
            ShowAtOnce();
        else
            Leave();
    }

    /// <summary>Shows what the model says; again, when a bucket of paint came to it.</summary>
    internal void Play()
    {
        _hasContinued = false;
        HideChoices();
        _show.Play(async () =>
        {
            if (Model.PlayPaintbucket)
                await Pour();
            else
                await ShowCountry();
            await Fill();
            if (Model.IsCountryCompleted)
                await Celebrate();
            ShowOverfill();
            OfferChoices();
        });
    }

    void HideChoices()
    {
        Collect.Object.IsActive = GoOn.Object.IsActive = false;
        Hint.Hide(instantly: true);
    }

    /// <summary>At most one thing is offered. Without any, and without prizes, the game goes on by itself.</summary>
    void OfferChoices()
    {
        var hasOffer = TryOffer();
        var hasPrizes = Prizes.Cards.Count > 0;
        if (!hasOffer && !hasPrizes && FeatureManager.Configuration.LevelEnd.Config.AutoNavigate)
        {
            ContinueSoon();
            return;
        }
        Hint.Show(instantly: false);
        if (hasOffer)
            return;
        var way = hasPrizes ? Collect : GoOn;
        MenuFocus.Prefer(way);
        _ = way.PopIn();
    }

    void ContinueSoon() => Call.After(ContinueDelay, Continue, Pace.Unscaled, owner: this);

    bool TryOffer()
    {
        if (ServiceController.TryGet<ZandorHalvexWrapper>() is not { IsRVOrSkipItsAvailable: true })
            return false;
        if (Model.CanShowPaintMultiplier)
            ShowGauge(FeatureManager.Configuration.PaintMultiplier.Config.ArrowMoveDuration);
        else if (LevelEndModel.HasMilestonePrizesToClaim && Model.Multipliers.Length > 0)
        {
            ShowGauge(SweepSeconds);
            _ = Prizes.GlideTo(new(0, PrizesAboveGauge), ClaimDelay);
        }
        else if (Model.CanShowPaintbucket)
            PaintBucket.Show();
        else
            return false;
        return true;
    }

    void ShowGauge(float sweepSeconds)
    {
        Sides.MovePicture(HeightAboveGauge, ScaleAboveGauge, ClaimDelay);
        RvMultiplierView.Show(Model.Multipliers, sweepSeconds);
    }

    /// <summary>The prizes are paid so many times, and the player goes on.</summary>
    internal void MultiplyPrizes(float multiplier)
    {
        HideChoices();
        _show.Play(
            () => Claim(multiplier),
            async () =>
            {
                await _show.Pause(ChosenSeconds);
                RvMultiplierView.Hide();
                await Prizes.MultiplyCards(multiplier, RvMultiplierView.ChosenPlace);
                await _show.Pause(ClaimDelay);
                await SendPrizes();
            }
        );
    }

    void Prepare()
    {
        foreach (var offer in (Element[])[PaintBucket, RvMultiplierView])
            offer.Object.IsActive = false;
        PaintBucket.SetColor(Model.SkinModel.ZoneColor);
        PaintBucket.SetFillAmount(LevelEndModel.PaintbucketFillAmount);
        Prizes.Reset();
        Title.Text = Say("LevelEnd_Painted", "PERCENT", $"{Percent(Model.FillAmount)}");
        Remark.Text = IsNewBest
            ? LocalizationManager.GetTranslation("LevelEnd_NewBest")
            : Say("LevelEnd_Best", "PERCENT", $"{WholeBest}");
        CountryName.Text = Model.CountryModel.LocalizedName;
        var hasPrizes = GetPrizesOnTheWay().Any() || Model.IsOverfilling;
        Prizes.AnchoredPosition = new(0, PrizesHeight);
        if (hasPrizes)
            Sides.MovePicture(HeightWithPrizes, ScaleWithPrizes);
        else
            Sides.MovePicture(HeightWithoutPrizes);
        CountryName.Object.IsActive = !hasPrizes || Sides.AreApart;
        CountryName.Object.LocalScale = new(Math.Min(CountryView.Growth, LargestName));
        CountryView.IndicatorView.IsEnabled = false;
        CountryView.SetCountry(Model.CountryModel, showFlag: false);
        CountryView.SetColor(Model.SkinModel.ZoneColor, Model.SkinModel.Pattern);
        CountryView.MarkGainFrom(Model.From);
        CountryView.SetProgress(Model.From, instantly: true);
        Numbers.Reset(Model.From);
        CountryView.SetEnabled(false);
    }

    async Task ShowCountry()
    {
        ShowWallet();
        ServiceController.TryGet<LevelProgressController>()?.Hide(instantly: false);
        Prepare();
        _ = Title.PopIn();
        if (IsNewBest)
            Confetti?.Play();
        await _show.Pause(ShowDelay);
        await CountryView.PlayShowAnimation();
        await _show.Pause(FillDelay);
    }

    /// <summary>As it was before the match: what that brought is still to fly in.</summary>
    void ShowWallet()
    {
        if (ServiceController.TryGet<HeaderView>() is not { } header)
            return;
        header.Show(showPlus: false);
        header.Hold(new CurrencyAmount(Currency.CO, OverfillCoins));
    }

    async Task Pour()
    {
        await PaintBucket.PlayApplyAnimation(Content, CountryView.AttractorTarget);
        await CountryView.MergeGain(MergeSeconds / 2);
        CountryView.MarkGainFrom(Model.From);
    }

    /// <summary>Prizes come out at their places on the way.</summary>
    async Task Fill()
    {
        Feedback.Play("Country_Points_Fly");
        Numbers.ShowGain(Model.From, Model.FillAmount);
        var seconds = Model.FillDurationOverfill;
        var way = Math.Max(Model.To - Model.From, float.Epsilon);
        foreach (var prize in GetPrizesOnTheWay())
        {
            var at = Math.Clamp(Model.ToUnclamped - prize.Position, CountryView.Progress, Model.To);
            await FillTo(at, seconds * (at - CountryView.Progress) / way);
            if (prize.CurrencyAmount.IsChest())
                await OpenChest(prize);
            else
                Prizes.CreateCard(CountryView.AttractorTarget, prize.CurrencyAmount, prize);
        }
        await FillTo(Model.To, seconds * (Model.To - CountryView.Progress) / way);
    }

    /// <summary>The paint runs out of the match into the country, so the prize that was reached last comes first.</summary>
    static IEnumerable<GameplayMilestonesPrize> GetPrizesOnTheWay() =>
        ServiceController.TryGet<GameplayMilestonesController>()
            is { IsEnabledAndReachFTA: true } milestones
            ?
            [
                .. milestones
                    .GetPendingPrizes()
                    .Where(prize => prize.CurrencyAmount.Currency != Currency.None)
                    .OrderByDescending(prize => prize.Position),
            ]
            : [];

    /// <summary>The chest keeps itself from now on, so it leaves the prizes of the match in the same frame.</summary>
    async Task OpenChest(GameplayMilestonesPrize prize)
    {
        HoldWheels(true);
        var opening = ServiceController
            .Get<ChestsController>()!
            .OpenAsync(prize.CurrencyAmount, "GameplayMilestones");
        ServiceController
            .Get<GameplayMilestonesController>()!
            .RedeemPendingPrize(prize, reward: false, multiplier: 1);
        await opening;
        HoldWheels(false);
    }

    void HoldWheels(bool areHeld)
    {
        foreach (var card in Prizes.Cards)
            card.HoldWheel(areHeld);
    }

    async Task FillTo(float share, float seconds)
    {
        if (!_show.IsHurried)
        {
            CountryView
                .AnimateProgressTo(share, seconds, ease: Model.Easing)
                .Forget("Filling the country");
            // Its waves calm down while the show goes on.
            await _show.Pause(seconds);
        }
        CountryView.SetProgress(share, instantly: true);
    }

    async Task Celebrate()
    {
        Title.Text = Say("LevelEnd_Conquered", "COUNTRY", Model.CountryModel.LocalizedName);
        Remark.Text = "";
        _ = Title.Punch(0.12f, 0.4f).On(Pace.Unscaled);
        Numbers.HideGain();
        await CountryView.PlantFlag();
        Confetti?.Play();
        CountryView.FlagView.PlaySpinAnimation();
        CountryView.MergeGain(MergeSeconds).Forget("Taking over the country");
        await _show.Pause(CelebrationSeconds);
    }

    /// <summary>What did not fit into the country has become coins.</summary>
    void ShowOverfill()
    {
        if (OverfillCoins == 0)
            return;
        CountryName.Object.IsActive = Sides.AreApart;
        Sides.MovePicture(HeightWithPrizes, ScaleWithPrizes, ClaimDelay);
        Prizes.CreateCard(CountryView, new(Currency.CO, OverfillCoins));
    }

    void Leave()
    {
        HideChoices();
        PaintBucket.Object.IsActive = RvMultiplierView.Object.IsActive = false;
        _show.Play(() => Claim(multiplier: 1), SendPrizes);
    }

    /// <summary>All prizes are paid before the first of them moves.</summary>
    void Claim(float multiplier)
    {
        foreach (var card in Prizes.Cards)
            if (card.Prize is { } prize)
                Safely.Raise(
                    GameplayMilestoneClaim,
                    prize,
                    multiplier,
                    nameof(GameplayMilestoneClaim)
                );
    }

    async Task SendPrizes()
    {
        if (Prizes.Cards.Count > 0)
        {
            ServiceController.TryGet<HeaderView>()?.Show(showPlus: false);
            foreach (var card in Prizes.Cards)
                card.ShowGain();
            await _show.Pause(FlightSeconds);
        }
        Continue();
    }

    void Continue()
    {
        if (_hasContinued)
            return;
        _hasContinued = true;
        Safely.Raise(ContinueClick, nameof(ContinueClick));
    }

    internal void OnPaintBucketPressed() =>
        Safely.Raise(PaintbucketClick, nameof(PaintbucketClick));

    void ShowAtOnce()
    {
        Tweens.Kill(CountryView, complete: true);
        foreach (var card in Prizes.Cards)
            card.Reveal();
    }

    bool IsNewBest => !Model.PlayPaintbucket && Percent(Model.FillAmount) > WholeBest;

    /// <summary>Every match ends with one percent at least.</summary>
    float WholeBest => MathF.Max(1, MathF.Floor(Model.Best));

    int OverfillCoins => Maths.Round(Math.Max(0, Model.OverfillCoinAmount));

    static PersistentConfettiView? Confetti => ServiceController.TryGet<PersistentConfettiView>();

    static int Percent(float share) => Maths.Round(share * 100);

    static string Say(string term, string name, string value)
    {
        LocalizationParametersController.SetParameter(name, value);
        return LocalizationManager.GetTranslation(term);
    }
}
