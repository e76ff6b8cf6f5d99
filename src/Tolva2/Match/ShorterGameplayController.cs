using Tolva2.ArenaItems;
using Tolva2.Breaks;
using Tolva2.Sdk;
using Tolva2.World;

namespace Tolva2.Match;

/// <summary>
/// Limits the time of a match if the configuration asks for it. When the time is up, the player can get some more.
/// </summary>
public sealed class ShorterGameplayController : Component, IService
{
    readonly CachedService<GameplayController> _match = new();

    int _extraTimeCount;

    /// <summary>Seconds until the match ends, or null if its time is not limited.</summary>
    public float? TimeLeft { get; private set; }

    /// <summary>Remaining fraction of the time for a match, from 1 down to 0.</summary>
    public float TimeLeftFraction => (TimeLeft ?? 0) / Feature.Config.Duration;

    /// <summary>Whether time passes now. It stops while the match is paused or the player is dead, and after a victory.</summary>
    bool IsRunning =>
        _match.Get() is { IsPaused: false, MainPlayer: { IsDead: false, IsVictorious: false } };

    static Feature<ShorterGameplayConfig> Feature => FeatureManager.Configuration.ShorterGameplay;

    public void OnServiceInitialize()
    {
        EventBus.GameStartedAllModes += OnGameStarted;
        EventBus.GameFinishedAllModes += OnGameFinished;
    }

    protected override void OnUpdate()
    {
        if (TimeLeft is not > 0 || !IsRunning)
            return;
        TimeLeft = Math.Max(0, TimeLeft.Value - Clock.Delta);
        if (TimeLeft == 0)
            OfferExtraTime();
    }

    protected override void OnDestroyed()
    {
        EventBus.GameStartedAllModes -= OnGameStarted;
        EventBus.GameFinishedAllModes -= OnGameFinished;
        Clock.ReleasePause(this);
    }

    void OnGameStarted(GameMode gameMode)
    {
        _extraTimeCount = 0;
        var isTimed =
            gameMode == GameMode.Default
            && Feature is { IsEnabled: true, Config.Timer: true }
            && !ServiceController.Get<WorldQuestController>().IsQuestBeingPlayedNow;
        TimeLeft = isTimed ? Feature.Config.Duration : null;
    }

    void OnGameFinished(GameMode gameMode) => TimeLeft = null;

    void OfferExtraTime()
    {
        Clock.PauseUntilReleased(this);
        ServiceController
            .Get<RevivePopupController>()
            .Show(
                new(_extraTimeCount + 1, OnExtraTimePaid, RefuseExtraTime, GameMode.Default)
                {
                    Title =
                        $"{Localization.Get("ExtraTime")} +{Feature.Config.OfferedDuration}{Localization.Get("Abbreviation_seconds")}",
                    Cost = GetCost(),
                }
            );
    }

    /// <summary>
    /// Returns the price of extra time. The first time, the player only has to wait a few seconds, if that is possible. After
    /// that, the price in gems rises each time.
    /// </summary>
    CurrencyAmount GetCost() =>
        _extraTimeCount == 0
        && Feature.Config.FirstForRV
        && ServiceController.Get<ZandorHalvexWrapper>().IsRVOrSkipItsAvailable
            ? new(Currency.RV, 1)
            : new(Currency.GE, Feature.Config.GemCostArray.GetClamped(_extraTimeCount));

    /// <summary>Called when the player has paid for extra time, or waited for it. The price was already charged.</summary>
    void OnExtraTimePaid(CurrencyAmount cost)
    {
        Clock.ReleasePause(this);
        _extraTimeCount++;
        TimeLeft = Feature.Config.OfferedDuration;
        TrackingHelper.TrackCustom(
            "extra_time_used",
            new Dictionary<string, object>
            {
                ["currency"] = $"{cost.Currency}",
                ["cost"] = cost.Quantity,
                ["count"] = _extraTimeCount,
            }
        );
    }

    void RefuseExtraTime()
    {
        Clock.ReleasePause(this);
        _match.Get().MainPlayer?.KillPlayer(fromVictory: false, DeathReason.time_out);
    }
}
