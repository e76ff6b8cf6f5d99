using System.Diagnostics.CodeAnalysis;
using Tolva2.ArenaItems;
using Tolva2.Breaks;
using Tolva2.Economy;
using Tolva2.Journey;
using Tolva2.Match;
using Tolva2.Sdk;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.LevelEnd;

/// <summary>Opens the screen after a match, and pays out what the player has earned before the screen shows it.</summary>
public sealed class LevelEndController : IService
{
    readonly CachedService<UIController> _ui = new();

    readonly CachedService<ZandorHalvexWrapper> _wrapper = new();

    Func<AbstractLevelEndScreenView?> _findScreen;
    Action _openScreen;
    AbstractLevelEndScreenView? _screen;
    LevelEndModel? _model;

    public LevelEndController() => UseScreen<LevelEndScreenView>();

    /// <summary>Raised when the player leaves the screen. It stays visible until another screen replaces it.</summary>
    public event Action<LevelEndModel>? Close;

    /// <summary>Sets the class of the screen that opens after each match. Call it before the first match.</summary>
    [MemberNotNull(nameof(_findScreen), nameof(_openScreen))]
    public void UseScreen<T>()
        where T : AbstractLevelEndScreenView =>
        (_findScreen, _openScreen) = (
            () => _ui.Get().GetScreenSync<T>(),
            () => _ui.Get().OpenScreenSync<T>()
        );

    /// <summary>Stars that the player has earned by the latest conquest, or 0 after the screen has shown them.</summary>
    public int EarnedStars { get; set; }

    public void Open(LevelEndModel model)
    {
        if (_ui.Get().CurrentScreen is AbstractLevelEndScreenView)
            return;
        _model = model;
        try
        {
            GrantOverfillCoins(model);
            if (App.IsQuitting)
                return;
            GetScreen().Model = model;
            _openScreen();
        }
        catch (Exception e)
        {
            Log.Error("The end of the match cannot be shown", e);
            RaiseClose();
        }
    }

    AbstractLevelEndScreenView GetScreen()
    {
        if (_screen.IsAlive())
            return _screen;
        _screen = _findScreen()!;
        _screen.ContinueClick += RaiseClose;
        _screen.PaintbucketClick += RequestPaintbucket;
        _screen.RvMultiplierView.Click += Multiply;
        _screen.GameplayMilestoneClaim += Claim;
        return _screen;
    }

    /// <summary>Pays coins for paint that does not fit into the country. The journey rewards whole countries instead.</summary>
    static void GrantOverfillCoins(LevelEndModel model)
    {
        if (JourneyController.IsEnabled || !model.IsOverfilling)
            return;
        TrackingHelper.TrackCustom(
            "levelend_overfill_percentage",
            new Dictionary<string, object>
            {
                ["overfillPercentage"] = $"{model.OverfillCoinAmount}",
            }
        );
        CurrenciesController.AddCurrency(
            Currency.CO,
            Maths.Round(model.OverfillCoinAmount),
            Placement.levelend_overfill
        );
    }

    void RequestPaintbucket()
    {
        if (_model is not { CanShowPaintbucket: true })
            return;
        _wrapper
            .Get()
            .ShowRVOrConsumeSkipIts(
                isEarned =>
                {
                    if (isEarned && _model is { CanShowPaintbucket: true } model)
                        AddExtraPaint(model, LevelEndModel.PaintbucketFillAmount / 100f);
                },
                Placement.worldv3_paintbucket,
                _screen!.PaintBucketButton
            );
    }

    /// <summary>Saves the extra paint, and then shows how it fills the country.</summary>
    void AddExtraPaint(LevelEndModel model, float share)
    {
        model.OldPlayerCountries = ServiceController
            .Get<WorldJourneyAdapter>()
            .ApplyPaintbucket(share * WorldDataModel.FullProgress);
        model.From = model.To;
        model.FillAmount = share;
        model.PlayPaintbucket = true;
        GrantOverfillCoins(model);
        _screen!.Play();
    }

    void Multiply(int index)
    {
        if (_model is not { } model)
            return;
        var multiplier = model.Multipliers[index];
        _screen!.RvMultiplierView.SelectCurrent();
        // Nobody would wait a few seconds for a multiplier of 1, so the player can try again.
        if (multiplier <= 1)
        {
            _screen.RvMultiplierView.StartNeedleAfterDelay();
            return;
        }
        _wrapper
            .Get()
            .ShowRVOrConsumeSkipIts(
                isEarned =>
                {
                    if (!isEarned)
                        _screen.RvMultiplierView.StartNeedle();
                    else if (model.CanShowPaintMultiplier)
                        MultiplyPaint(model, multiplier);
                    else
                        MultiplyPrizes(multiplier);
                },
                Placement.level_end_rv_multiplier,
                _screen.RvMultiplierView
            );
    }

    void MultiplyPaint(LevelEndModel model, float multiplier)
    {
        _screen!.RvMultiplierView.Hide();
        AddExtraPaint(model, model.FillAmount * (multiplier - 1));
    }

    void MultiplyPrizes(float multiplier)
    {
        GameplayTrackingHelper.MultiplyGameplayMilestones(
            ServiceController.Get<GameplayMilestonesController>().GetPendingPrizesWithCurrency(),
            multiplier
        );
        _screen!.MultiplyPrizes(multiplier);
    }

    static void Claim(GameplayMilestonesPrize prize, float multiplier) =>
        ServiceController
            .Get<GameplayMilestonesController>()
            .RedeemPendingPrize(prize, reward: true, multiplier);

    /// <summary>Raises <see cref="Close"/>, but only once for each match.</summary>
    void RaiseClose()
    {
        if (_model is not { } model)
            return;
        _model = null;
        EarnedStars = 0;
        Safely.Raise(Close, model);
    }
}
