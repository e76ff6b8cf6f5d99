using Tolva2.Economy;
using Tolva2.Match;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.LevelEnd;

/// <summary>Shows what a match brought, and pays what it earned before that is seen.</summary>
public sealed class LevelEndController : IService
{
    readonly CachedService<UIController> _ui = new();

    LevelEndScreenView? _screen;
    LevelEndModel? _model;

    /// <summary>The player goes on. The screen stays until another takes its place.</summary>
    public event Action<LevelEndModel>? Close;

    public void OnServiceInitialize() { }

    public void Open(LevelEndModel model)
    {
        if (_ui.Get().CurrentScreen is LevelEndScreenView)
            return;
        _model = model;
        try
        {
            PayOverfill(model);
            GetScreen().Model = model;
            _ui.Get().OpenScreenSync<LevelEndScreenView>();
            if (BotSpawnHelper.PauseBotsAfterGame)
                ServiceController.TryGet<GameplayController>()?.PauseGame();
        }
        catch (Exception e)
        {
            Log.Error("The end of the match cannot be shown", e);
            Leave();
        }
    }

    LevelEndScreenView GetScreen()
    {
        if (_screen.IsAlive())
            return _screen;
        _screen = _ui.Get().GetScreenSync<LevelEndScreenView>()!;
        _screen.ContinueClick += Leave;
        _screen.GameplayMilestoneClaim += Claim;
        return _screen;
    }

    /// <summary>Once for each time that paint comes, whatever of it is shown.</summary>
    static void PayOverfill(LevelEndModel model)
    {
        if (!model.IsOverfilling)
            return;
        TrackingHelper.TrackCustom(
            "levelend_overfill_percentage",
            new Dictionary<string, object> { ["overfillPercentage"] = model.OverfillCoinAmount }
        );
        CurrenciesController.AddCurrency(
            Currency.CO,
            Maths.Round(model.OverfillCoinAmount),
            Placement.levelend_overfill
        );
    }

    static void Claim(GameplayMilestonesPrize prize, float multiplier) =>
        ServiceController
            .Get<GameplayMilestonesController>()
            ?.RedeemPendingPrize(prize, reward: true, multiplier);

    /// <summary>Only once for each match, however often it is asked for.</summary>
    void Leave()
    {
        if (_model is not { } model)
            return;
        _model = null;
        Safely.Raise(Close, model, nameof(Close));
    }
}
