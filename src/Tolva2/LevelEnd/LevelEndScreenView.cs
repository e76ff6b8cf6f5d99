using Tolva2.Chests;
using Tolva2.Economy;
using Tolva2.Presentation;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.LevelEnd;

/// <summary>
/// Shows the end of a match: the country fills, its prizes come out of it, and the player goes on. Everything is earned
/// already; a tap skips what is still to be shown.
/// </summary>
public sealed class LevelEndScreenView : UIScreenView
{
    const float ShowDelay = 0.15f;
    const float FillDelay = 0.25f;
    const float CelebrationSeconds = 1;
    const float ContinueDelay = 1;
    const float MergeSeconds = 0.6f;

    /// <summary>Nearer to a side, a number would stick out of the country.</summary>
    const float SideOfNumbers = 0.17f;

    /// <summary>What was filled before has no number of its own as long as it is smaller.</summary>
    const float SmallestNumbered = 0.15f;

    const float HeightWithPrizes = 200;
    const float HeightWithoutPrizes = 40;

    bool _isHurried;
    bool _isOver;
    bool _hasContinued;

    /// <summary>The player goes on; raised once each time that the screen opens.</summary>
    public event Action? ContinueClick;

    /// <summary>A prize is to be paid, so many times.</summary>
    public event Action<GameplayMilestonesPrize, float>? GameplayMilestoneClaim;

    public LevelEndModel Model { get; set; } = null!;

    public CountryView CountryView { get; internal set; } = null!;

    public GameplayMilestonesPrizeLayoutView Prizes { get; internal set; } = null!;

    internal Label Title { get; set; } = null!;

    internal Label Remark { get; set; } = null!;

    /// <summary>The country and its name.</summary>
    internal Element Stage { get; set; } = null!;

    internal Label CountryName { get; set; } = null!;

    internal Label Share { get; set; } = null!;

    internal Label Gain { get; set; } = null!;

    internal Label Hint { get; set; } = null!;

    internal Element Collect { get; set; } = null!;

    internal Confetti Confetti { get; set; } = null!;

    internal Counter Coins { get; set; } = null!;

    internal Counter Gems { get; set; } = null!;

    public override void Open(bool useTransition, UITransitionParams? transitionParams = null)
    {
        base.Open(useTransition, transitionParams);
        Play().Forget("The end of the match");
    }

    public override void GoBack() => OnPressed();

    /// <summary>The first press ends the show, the next one leaves.</summary>
    internal void OnPressed()
    {
        if (_isOver)
            Leave().Forget("Leaving the end of the match");
        else
            Hurry();
    }

    async Task Play()
    {
        try
        {
            Prepare();
            await ShowCountry();
            await Fill();
            if (Model.IsCountryCompleted)
                await Celebrate();
            ShowOverfill();
        }
        catch (Exception e)
        {
            // What was earned is safe; only its picture is missing.
            Log.Error("The end of the match cannot be shown to its end", e);
        }
        _isOver = true;
        if (Prizes.Cards.Count > 0)
            _ = Collect.PopIn();
        Hint.Object.IsActive = true;
        Hint.Alpha = 0;
        _ = Hint.FadeTo(0.75f, 0.3f);
        if (
            Boot.FeatureManager.Configuration.LevelEnd.Config.AutoNavigate
            && Prizes.Cards.Count == 0
        )
            Call.After(ContinueDelay, Continue, Pace.Unscaled, owner: this);
    }

    void Prepare()
    {
        (_isHurried, _isOver, _hasContinued) = (false, false, false);
        foreach (var later in (Element[])[Collect, Hint, Coins, Gems, Gain])
            later.Object.IsActive = false;
        Prizes.Reset();
        Confetti.Clear();
        Title.Text = Say("LevelEnd_Painted", "PERCENT", $"{Percent(Model.FillAmount)}");
        Remark.Text =
            Percent(Model.FillAmount) >= MathF.Floor(Model.Best)
                ? LocalizationManager.GetTranslation("LevelEnd_NewBest")
                : Say("LevelEnd_Best", "PERCENT", $"{MathF.Floor(Model.Best)}");
        CountryName.Text = Model.CountryModel.LocalizedName;
        var hasPrizes = LevelEndModel.HasMilestonePrizesToClaim || Model.IsOverfilling;
        Stage.AnchoredPosition = new(0, hasPrizes ? HeightWithPrizes : HeightWithoutPrizes);
        CountryName.Object.IsActive = !hasPrizes;
        CountryView.IndicatorView.IsEnabled = false;
        CountryView.SetCountry(Model.CountryModel, showFlag: false);
        CountryView.SetColor(Model.SkinModel.ZoneColor);
        CountryView.MarkGainFrom(Model.From);
        CountryView.SetProgress(Model.From, instantly: true);
        PlaceNumbers();
        CountryView.SetEnabled(false);
    }

    async Task ShowCountry()
    {
        _ = Title.PopIn();
        await Pause(ShowDelay);
        await CountryView.PlayShowAnimation();
        await Pause(FillDelay);
    }

    /// <summary>Prizes come out at their places on the way.</summary>
    async Task Fill()
    {
        Feedback.Play("Country_Points_Fly");
        _ = Gain.PopIn();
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
        Confetti.Rain(Model.IsCountryCompleted ? 0 : 30 + Percent(Model.FillAmount));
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
    static async Task OpenChest(GameplayMilestonesPrize prize)
    {
        var opening = ServiceController
            .Get<ChestsController>()!
            .OpenAsync(prize.CurrencyAmount, "GameplayMilestones");
        ServiceController
            .Get<GameplayMilestonesController>()!
            .RedeemPendingPrize(prize, reward: false, multiplier: 1);
        await opening;
    }

    async Task FillTo(float share, float seconds)
    {
        if (!_isHurried)
            await CountryView.AnimateProgressTo(share, seconds, ease: Model.Easing);
        CountryView.SetProgress(share, instantly: true);
    }

    async Task Celebrate()
    {
        Title.Text = Say("LevelEnd_Conquered", "COUNTRY", Model.CountryModel.LocalizedName);
        _ = Title.Punch(0.2f, 0.4f).On(Pace.Unscaled);
        Feedback.Play("ConfettiBig");
        Feedback.Play(HapticGroups.Confetti);
        Confetti.Burst(Stage.LocalPosition.XY(), 90);
        Confetti.Rain(70);
        _ = Gain.PopOut();
        CountryView.FlagView.SetEnabled(true);
        CountryView.FlagView.PlayShowAnimation().Forget("Planting the flag");
        CountryView.FlagView.PlaySpinAnimation();
        CountryView.MergeGain(MergeSeconds).Forget("Taking over the country");
        await Pause(CelebrationSeconds);
    }

    /// <summary>What did not fit into the country has become coins.</summary>
    void ShowOverfill()
    {
        var coins = Maths.Round(Math.Max(0, Model.OverfillCoinAmount));
        if (coins > 0)
            Prizes.CreateCard(CountryView, new(Currency.CO, coins));
    }

    /// <summary>All prizes are paid at once; then they fly to their counters.</summary>
    async Task Leave()
    {
        if (_hasContinued)
            return;
        foreach (var card in Prizes.Cards)
            if (card.Prize is { } prize)
                GameplayMilestoneClaim?.Invoke(prize, 1);
        _isOver = false;
        _ = Collect.PopOut();
        _ = Hint.FadeTo(0, 0.1f);
        await Task.WhenAll(Prizes.Cards.Select(SendToCounter));
        Continue();
    }

    Task SendToCounter(GameplayMilestonesPrizeCardView card) =>
        card.SendTo(card.Amount.Currency == Currency.GE ? Gems : Coins, Content);

    void Continue()
    {
        if (_hasContinued)
            return;
        _hasContinued = true;
        Safely.Raise(ContinueClick, nameof(ContinueClick));
    }

    void Hurry()
    {
        _isHurried = true;
        Tweens.Kill(CountryView, complete: true);
    }

    async Task Pause(float seconds)
    {
        var end = Clock.UnscaledTime + seconds;
        await Wait.Until(() => _isHurried || Clock.UnscaledTime >= end).WhileAlive(this);
    }

    protected override void OnUpdate() => PlaceNumbers();

    /// <summary>Each number stands on its own part, as far as they leave each other room.</summary>
    void PlaceNumbers()
    {
        var hasShare = Model.From >= SmallestNumbered;
        var share = Math.Clamp(Model.From / 2, SideOfNumbers, 1 - 3 * SideOfNumbers);
        var gain = Math.Clamp(
            (Model.From + CountryView.Progress) / 2,
            hasShare ? share + 2 * SideOfNumbers : SideOfNumbers,
            1 - SideOfNumbers
        );
        Share.Object.IsActive = hasShare;
        Share.Text = $"{Percent(CountryView.Progress)}%";
        Share.AnchoredPosition = CountryView.MiddleAt(share);
        Gain.Text = $"+{Percent(Model.FillAmount)}";
        Gain.AnchoredPosition = CountryView.MiddleAt(gain);
    }

    static int Percent(float share) => Maths.Round(share * 100);

    static string Say(string term, string name, string value)
    {
        LocalizationParametersController.SetParameter(name, value);
        return LocalizationManager.GetTranslation(term);
    }
}
