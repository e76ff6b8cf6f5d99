using Tolva2.Characters;
using Tolva2.Economy;
using Tolva2.Match;
using Tolva2.Presentation;
using Tolva2.Sdk;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.ArenaItems;

/// <summary>
/// Manages the prizes that the player wins in a match for owning a certain share of the arena. Prizes reached by the end of the
/// match are saved, and paid out on the screen after the match, or on the home screen if the player quit before that.
/// </summary>
public sealed class GameplayMilestonesController : IHomeScreenInterrupter, IDisposable
{
    const string PendingKey = "GM.PendingPrizes";

    readonly List<GameplayMilestonesPrize> _currentPrizes = [];
    readonly List<GameplayMilestonesPrize> _pendingPrizes = [];

    GameplayMilestonesLevelProgressView? _bar;

    public static bool IsEnabled =>
        FeatureManager.Configuration.GameplayMilestones.Config.IsEnabled;

    /// <summary>Whether prizes for conquering land are enabled, and the player has played enough matches for them.</summary>
    public bool IsEnabledAndReachFTA => FeatureManager.Configuration.GameplayMilestones.IsEnabled;

    /// <summary>Whether this match has prizes for conquering land: it is in the normal mode, and no quest is active.</summary>
    public static bool MatchHasPrizes =>
        FeatureManager.Configuration.GameplayMilestones.IsEnabled
        && !IsQuest
        && IGameModeController.Current is null or GameplayController;

    /// <summary>Whether the player has reached the prize that starts a bonus game after this match.</summary>
    public bool HasEarnedBonusGame =>
        _currentPrizes.Exists(prize => prize is { IsBonusGame: true, Reached: true });

    /// <summary>Whether a quest is active. Quests have their own rewards instead of prizes for conquering land.</summary>
    static bool IsQuest => ServiceController.Get<WorldMapQuestTaskManager>().ActiveTask is not null;

    public void OnServiceInitialize()
    {
        if (!IsEnabled)
            return;
        _pendingPrizes.AddRange(
            TolvaStorage.GetJson<GameplayMilestonesPrizeList>(PendingKey)?.Prizes ?? []
        );
        if (ServiceController.TryGet<LevelProgressController>() is { } progress)
            progress.ReplacementView = _bar = progress.Add(
                new GameplayMilestonesLevelProgressView(new UiKit())
            );
        EventBus.GameStartedAllModes += OnGameStarted;
        EventBus.GameFinishedAllModes += OnGameEnded;
    }

    public void Dispose()
    {
        EventBus.GameStartedAllModes -= OnGameStarted;
        EventBus.GameFinishedAllModes -= OnGameEnded;
        EventBus.PaintGained -= OnPaintGained;
    }

    /// <summary>Returns all prizes of the current or last match, including those that the player did not reach.</summary>
    public IReadOnlyList<GameplayMilestonesPrize> GetLastGamePrizes() => _currentPrizes;

    /// <summary>Returns the prizes that the player has earned but not received yet.</summary>
    public IReadOnlyList<GameplayMilestonesPrize> GetPendingPrizes() => _pendingPrizes;

    public List<GameplayMilestonesPrize> GetPendingPrizesWithCurrency() =>
        _pendingPrizes.FindAll(prize => prize.IsCurrency);

    /// <summary>Pays out a prize that the player has earned, unless it was paid out before.</summary>
    /// <param name="reward">False if the caller pays out the prize, so that this method only marks it as paid.</param>
    public void RedeemPendingPrize(GameplayMilestonesPrize prize, bool reward, float multiplier)
    {
        if (!_pendingPrizes.Remove(prize))
            return;
        SavePendingPrizes();
        if (reward)
            GrantPrize(prize, multiplier);
    }

    /// <summary>Called on the home screen. Pays out prizes that are still owed. Returns true if this opens a chest.</summary>
    public bool CheckAndShow()
    {
        var left = _pendingPrizes.ToArray();
        foreach (var prize in left)
            RedeemPendingPrize(prize, reward: true, multiplier: 1);
        return Array.Exists(left, prize => prize.CurrencyAmount.IsChest());
    }

    void OnGameStarted(GameMode gameMode)
    {
        if (gameMode != GameMode.Default)
            return;
        _currentPrizes.Clear();
        if (MatchHasPrizes)
        {
            var first = FeatureManager.Configuration.GameplayMilestones.Config.FirstTimeAppearance;
            _currentPrizes.AddRange(
                ServiceController.Get<MilestoneDebugger>().PrizesOverride
                    ?? MilestonePrizeGenerator.ChoosePrizesForMatch(
                        AnalyticsHelper.GetGameCount() - first
                    )
            );
        }
        _bar?.SetPrizes(_currentPrizes);
        EventBus.PaintGained += OnPaintGained;
    }

    /// <summary>Updates which prizes are reached when the player's land changes. Reached power-ups cannot be lost.</summary>
    /// <param name="character">The player's hero, or null if they play without powers. Not used here.</param>
    void OnPaintGained(CharacterModel? character, float landPercentChange)
    {
        if (ServiceController.Get<GameplayController>().MainPlayer is not { } player)
            return;
        var share = player.ZonePercent / 100;
        foreach (var prize in _currentPrizes)
        {
            var isReached = share >= prize.Position || (prize.Reached && prize.IsPowerup);
            if (isReached == prize.Reached)
                continue;
            prize.Reached = isReached;
            if (isReached && prize.IsPowerup)
                ActivatePowerUpPrize(prize, player);
            if (isReached)
                _bar?.PrizeReached(prize);
            else
                _bar?.PrizeLose(prize);
        }
    }

    static void ActivatePowerUpPrize(GameplayMilestonesPrize prize, Player player)
    {
        if (PowerUps.Find(prize.PowerupName!) is { } powerUp)
            ServiceController
                .Get<BonusManager>()
                .TriggerBonusEffect(powerUp, player, "gameplay_milestones");
    }

    void OnGameEnded(GameMode gameMode)
    {
        EventBus.PaintGained -= OnPaintGained;
        if (gameMode == GameMode.Default && IsEnabledAndReachFTA)
            SaveReachedPrizes();
    }

    /// <summary>Saves the prizes that the player has reached, so that they will be paid out. Safe to call twice.</summary>
    public void SaveReachedPrizes()
    {
        _pendingPrizes.AddRange(
            _currentPrizes.Where(prize =>
                prize.Reached
                && prize.CurrencyAmount.Currency != Currency.None
                && !_pendingPrizes.Contains(prize)
            )
        );
        SavePendingPrizes();
    }

    static void GrantPrize(GameplayMilestonesPrize prize, float multiplier) =>
        CurrenciesController.AddCurrency(
            prize.IsCurrency ? prize.CurrencyAmount * multiplier : prize.CurrencyAmount,
            Placement.gameplay_milestones
        );

    void SavePendingPrizes() =>
        TolvaStorage.SetString(
            PendingKey,
            Json.Serialize(new GameplayMilestonesPrizeList { Prizes = _pendingPrizes })
        );
}
