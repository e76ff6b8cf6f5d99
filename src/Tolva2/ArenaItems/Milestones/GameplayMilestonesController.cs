using Tolva2.Characters;
using Tolva2.Economy;
using Tolva2.Match;
using Tolva2.Presentation;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.ArenaItems;

/// <summary>
/// The prizes along the bar of a match. What stands reached when the match ends is stored at once, and paid once: on the
/// screen after the match, or at the next visit home where the player never got there.
/// </summary>
public sealed class GameplayMilestonesController : IHomeScreenChecker, IDisposable
{
    const string PendingKey = "GM.PendingPrizes";
    const float RoomForPrizes = 65;

    readonly List<GameplayMilestonesPrize> _currentPrizes = [];
    readonly List<GameplayMilestonesPrize> _pendingPrizes = [];

    GameplayMilestonesLevelProgressView? _bar;

    public static bool IsEnabled =>
        FeatureManager.Configuration.GameplayMilestones.Config.IsEnabled;

    /// <summary>Enough matches were played for prizes.</summary>
    public bool IsEnabledAndReachFTA => FeatureManager.Configuration.GameplayMilestones.IsEnabled;

    /// <summary>Prizes stand on the way of the match that begins. Only classic ones have such a way.</summary>
    public static bool HasPrizes =>
        FeatureManager.Configuration.GameplayMilestones.IsEnabled
        && !IsQuest
        && IGameModeController.Current is null or GameplayController;

    /// <summary>The road of this match has led to a bonus round.</summary>
    public bool HasBonusGame =>
        _currentPrizes.Exists(prize => prize is { IsBonusGame: true, Reached: true });

    /// <summary>A quest has a prize of its own.</summary>
    static bool IsQuest =>
        ServiceController.TryGet<WorldMapQuestTaskManager>() is { ActiveTask: not null };

    public void OnServiceInitialize()
    {
        if (!IsEnabled)
            return;
        ReadPendingPrizes();
        if (ServiceController.TryGet<LevelProgressController>() is { } progress)
            progress.RicherView = _bar = GameplayMilestonesLevelProgressView.Make(progress);
        EventBus.GameStartedAllModes += OnGameStarted;
        EventBus.GameFinishedAllModes += OnGameEnded;
    }

    public void Dispose()
    {
        EventBus.GameStartedAllModes -= OnGameStarted;
        EventBus.GameFinishedAllModes -= OnGameEnded;
        EventBus.PaintGained -= OnPaintGained;
    }

    /// <summary>All prizes of the last match, reached or not.</summary>
    public IReadOnlyList<GameplayMilestonesPrize> GetLastGamePrizes() => _currentPrizes;

    /// <summary>Earned and not paid yet.</summary>
    public IReadOnlyList<GameplayMilestonesPrize> GetPendingPrizes() => _pendingPrizes;

    public List<GameplayMilestonesPrize> GetPendingPrizesWithCurrency() =>
        _pendingPrizes.FindAll(prize => prize.IsCurrency);

    /// <summary>Hands out a prize that waits; asked twice, it does so once.</summary>
    /// <param name="reward">False for one that the caller has paid already.</param>
    public void RedeemPendingPrize(GameplayMilestonesPrize prize, bool reward, float multiplier)
    {
        if (!_pendingPrizes.Remove(prize))
            return;
        SavePendingPrizes();
        if (reward)
            Pay(prize, multiplier);
    }

    /// <summary>Pays at home what waits since the game was closed, and answers whether a chest opens now.</summary>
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
        if (HasPrizes)
        {
            var first = FeatureManager.Configuration.GameplayMilestones.Config.FirstTimeAppearance;
            _currentPrizes.AddRange(
                ServiceController.TryGet<MilestoneDebugger>()?.Wanted
                    ?? MilestonePrizes.ForMatch(AnalyticsHelper.GetGameCount() - first)
            );
        }
        _bar?.SetPrizes(_currentPrizes);
        MakeRoomForPrizes();
        EventBus.PaintGained += OnPaintGained;
    }

    /// <summary>They hang from the bar into the screen of the match, which stands close to it without any.</summary>
    void MakeRoomForPrizes() =>
        ServiceController
            .TryGet<UIController>()
            ?.GetScreenSync<GameScreenView>()
            ?.Content.Stretch(new(0, _currentPrizes.Count > 0 ? RoomForPrizes : 0, 0, 0));

    /// <summary>A prize is lost again with the land; only a power-up has done its work by then.</summary>
    void OnPaintGained(CharacterModel? character, float change)
    {
        if (ServiceController.TryGet<GameplayController>()?.MainPlayer is not { } player)
            return;
        var share = player.ZonePercent / 100;
        foreach (var prize in _currentPrizes)
        {
            var isReached = share >= prize.Position || (prize.Reached && prize.IsPowerup);
            if (isReached == prize.Reached)
                continue;
            prize.Reached = isReached;
            if (isReached && prize.IsPowerup)
                Use(prize, player);
            if (isReached)
                _bar?.PrizeReached(prize);
            else
                _bar?.PrizeLose(prize);
        }
    }

    static void Use(GameplayMilestonesPrize prize, Player player)
    {
        if (PowerUps.Find(prize.PowerupName!) is { } powerUp)
            ServiceController
                .TryGet<BonusManager>()
                ?.TriggerBonusEffect(powerUp, player, "gameplay_milestones");
    }

    void OnGameEnded(GameMode gameMode)
    {
        EventBus.PaintGained -= OnPaintGained;
        if (gameMode == GameMode.Default && IsEnabledAndReachFTA)
            KeepReachedPrizes();
    }

    /// <summary>From now on no land takes them back. Asked twice, it keeps them once.</summary>
    public void KeepReachedPrizes()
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

    static void Pay(GameplayMilestonesPrize prize, float multiplier) =>
        CurrenciesController.AddCurrency(
            prize.IsCurrency ? prize.CurrencyAmount * multiplier : prize.CurrencyAmount,
            Placement.gameplay_milestones
        );

    void ReadPendingPrizes()
    {
        var text = TolvaStorage.GetString(PendingKey);
        if (text == "")
            return;
        if (Json.TryRead<GameplayMilestonesPrizeList>(text, out var saved))
            _pendingPrizes.AddRange(saved.Prizes);
        else
            Log.Error($"The prizes that wait cannot be read: {text}");
    }

    void SavePendingPrizes() =>
        TolvaStorage.SetString(
            PendingKey,
            Json.Write(new GameplayMilestonesPrizeList { Prizes = _pendingPrizes })
        );
}
