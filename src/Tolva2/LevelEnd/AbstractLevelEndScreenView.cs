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
    const float FlightSeconds = 1.1f;

    /// <summary>The player sees what was under the needle.</summary>
    const float ChosenSeconds = 0.4f;

    /// <summary>For one way of the needle over the multipliers.</summary>
    const float SweepSeconds = 0.88f;

    /// <summary>Until the bar has left its place.</summary>
    const float SummaryDelay = 0.15f;

    const float PrizesHeight = 530;
    const float PrizesAboveGauge = 744;
    const float PrizesScaleAboveGauge = 0.85f;

    protected const float ClaimDelay = 0.4f;

    bool _hasContinued;

    protected AbstractLevelEndScreenView() => Show = new(this, onFailure: ContinueSoon);

    /// <summary>The player goes on; raised once each time that the screen opens.</summary>
    public event Action? ContinueClick;

    /// <summary>The player wants the bucket of paint.</summary>
    public event Action? PaintbucketClick;

    /// <summary>A prize is to be paid, so many times.</summary>
    public event Action<GameplayMilestonesPrize, float>? GameplayMilestoneClaim;

    public LevelEndModel Model { get; set; } = null!;

    protected Show Show { get; }

    /// <summary>The country, and what is said about it.</summary>
    protected SplitView Sides { get; set; } = null!;

    /// <summary>How far the country is seen to be filled.</summary>
    protected abstract float Progress { get; }

    /// <summary>Paint flows here.</summary>
    protected abstract Element Front { get; }

    /// <summary>Takes the place of the bar.</summary>
    protected virtual string Summary =>
        Model.IsBestNew
            ? Say(
                // Beside "20% painted", a new best of 47% would read like a mistake.
                WholeBest > Percent(Model.FillAmount)
                    ? "LevelEnd_LostBest"
                    : "LevelEnd_NewBest",
                "PERCENT",
                $"{WholeBest}"
            )
        : Model.IsCountryCompleted ? ""
        : Say("LevelEnd_Best", "PERCENT", $"{WholeBest}");

    protected virtual Colour PaintColour => Model.SkinModel.ZoneColor;

    protected static PersistentConfettiView? Confetti =>
        ServiceController.TryGet<PersistentConfettiView>();

    float WholeBest => StatisticsController.ToDisplayedPercent(Model.Best);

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

    public override void GoBack() => OnPressed();

    /// <summary>The first press ends the show, the next one leaves.</summary>
    internal void OnPressed()
    {
        if (Show.TrySkip())
            ShowAtOnce();
        else
            Leave();
    }

    /// <summary>Shows what the model says; again, when a bucket of paint came to it.</summary>
    internal void Play()
    {
        _hasContinued = false;
        HideChoices();
        Show.Play(async () =>
        {
            if (Model.PlayPaintbucket)
                await Pour();
            else
            {
                Prepare();
                await ShowCountry();
            }
            await Fill();
            if (Model.IsCountryCompleted)
                await Celebrate();
            if (Model.IsOverfilling)
                await RunOver();
            SumUp();
            PresentPrizes();
            if (OfferChoices())
                return;
            await Show.Pause(ContinueDelay);
            await GoOn();
        });
    }

    /// <summary>The prizes are paid so many times, and the player goes on.</summary>
    internal void MultiplyPrizes(float multiplier)
    {
        HideChoices();
        Show.Play(
            () => Claim(multiplier),
            async () =>
            {
                await Show.Pause(ChosenSeconds);
                RvMultiplierView.Hide();
                await Prizes.MultiplyCards(multiplier, RvMultiplierView.ChosenPlace);
                await Show.Pause(ClaimDelay);
                await SendPrizes();
            }
        );
    }

    /// <summary>As the country was before the match.</summary>
    protected abstract Task ShowCountry();

    protected abstract Task FillTo(float share, float seconds);

    protected abstract Task Celebrate();

    /// <summary>All prizes are there, and the player may look at them.</summary>
    protected virtual void PresentPrizes() { }

    /// <summary>The country makes room for the multipliers.</summary>
    protected virtual void MakeRoomForGauge() { }

    /// <summary>The country makes room for what comes next.</summary>
    protected virtual Task LeaveCountry() => Task.CompletedTask;

    protected virtual void ShowAtOnce()
    {
        foreach (var card in Prizes.Cards)
            card.Reveal();
    }

    protected virtual Task Pour() => PaintBucket.PlayApplyAnimation(Sides, Front);

    protected static int Percent(float share) => Maths.Round(share * 100);

    protected static string Say(string term, string name, string value)
    {
        LocalizationParametersController.SetParameter(name, value);
        return LocalizationManager.GetTranslation(term);
    }

    void Prepare()
    {
        ServiceController.TryGet<HeaderView>()?.Show(showPlus: false);
        foreach (var offer in (Element[])[PaintBucket, RvMultiplierView])
            offer.Object.IsActive = false;
        PaintBucket.SetColor(PaintColour);
        PaintBucket.SetFillAmount(LevelEndModel.PaintbucketFillAmount);
        Prizes.Reset();
        Prizes.AnchoredPosition = new(0, PrizesHeight);
        Prizes.Object.LocalScale = Vector3.One;
        Title.Text = Model.TellsOfPaint
            ? Say("LevelEnd_Painted", "PERCENT", $"{Percent(Model.FillAmount)}")
            : "";
        Remark.Text = "";
        Paint.Fetch(Model, PaintColour);
    }

    void SumUp()
    {
        if (Model.PlayPaintbucket || !Model.TellsOfPaint)
            return;
        Remark.Text = Summary;
        Remark.PopIn().Delay(SummaryDelay);
        // A conquest had its own.
        if (Model.IsBestNew && !Model.IsCountryCompleted)
            Confetti?.Play();
    }

    void HideChoices() => Collect.Object.IsActive = LetsGo.Object.IsActive = false;

    /// <summary>At most one thing is offered. False without any, and without prizes: then the game goes on by itself.</summary>
    bool OfferChoices()
    {
        // Stars only tell of the conquest.
        var hasPrizes = Prizes.Cards.Any(card => card.Amount.Currency != Currency.XP);
        if (!TryOffer() && !hasPrizes && FeatureManager.Configuration.LevelEnd.Config.AutoNavigate)
            return false;
        var way = hasPrizes ? Collect : LetsGo;
        MenuFocus.SetDefaultFocus(way);
        _ = way.PopIn();
        return true;
    }

    void ContinueSoon() =>
        DelayedCall.After(ContinueDelay, Continue, TimeSource.Unscaled, owner: this);

    bool TryOffer()
    {
        if (ServiceController.TryGet<ZandorHalvexWrapper>() is not { IsRVOrSkipItsAvailable: true })
            return false;
        if (Model.CanShowPaintMultiplier)
            ShowGauge(FeatureManager.Configuration.PaintMultiplier.Config.ArrowMoveDuration);
        else if (LevelEndModel.ArePrizesWorthBreak && Model.Multipliers.Length > 0)
        {
            Prizes.SendPaid();
            ShowGauge(SweepSeconds);
            _ = Prizes.GlideTo(new(0, PrizesAboveGauge), ClaimDelay);
            _ = Prizes.GrowTo(PrizesScaleAboveGauge, ClaimDelay);
        }
        else if (Model.CanShowPaintbucket)
            PaintBucket.Show();
        else
            return false;
        return true;
    }

    void ShowGauge(float sweepSeconds)
    {
        MakeRoomForGauge();
        RvMultiplierView.Show(Model.Multipliers, sweepSeconds);
    }

    void Leave()
    {
        HideChoices();
        PaintBucket.Object.IsActive = RvMultiplierView.Object.IsActive = false;
        Show.Play(() => Claim(multiplier: 1), SendPrizes);
    }

    /// <summary>All prizes are paid before the first of them moves.</summary>
    void Claim(float multiplier)
    {
        foreach (var card in Prizes.Cards)
            if (card.Prize is { } prize)
                Safely.Raise(GameplayMilestoneClaim, prize, multiplier);
    }

    async Task SendPrizes()
    {
        if (Prizes.Cards.Count > 0)
        {
            ServiceController.TryGet<HeaderView>()?.Show(showPlus: false);
            foreach (var card in Prizes.Cards)
                card.ShowGain();
            await Show.Pause(FlightSeconds);
        }
        await GoOn();
    }

    async Task GoOn()
    {
        await Show.WaitFor(LeaveCountry());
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
