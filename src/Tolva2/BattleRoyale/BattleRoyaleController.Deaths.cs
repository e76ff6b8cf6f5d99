using Tolva2.Breaks;
using Tolva2.Events;
using Tolva2.Match;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.BattleRoyale;

/// <summary>Somebody who died, or the one who did not.</summary>
/// <param name="Position">1 for the winner.</param>
public sealed record BattleRoyaleResultPlayerData(
    string PlayerName,
    Picture? Picture,
    Colour Colour,
    bool IsLocalPlayer,
    string? Killer,
    int KillCount,
    int Position
);

/// <summary>Who gets which place, and the one end that a match has.</summary>
public sealed partial class BattleRoyaleController
{
    const float SecondsToResults = 1.5f;
    const float SecondsToCelebrate = 4;

    readonly List<BattleRoyaleResultPlayerData> _results = [];

    bool _isFinished;
    bool _hasWon;

    /// <summary>Everybody who has a place already, the best first.</summary>
    public IEnumerable<BattleRoyaleResultPlayerData> Results => _results.AsEnumerable().Reverse();

    void Burn(Player player)
    {
        player.Die(
            countKill: false,
            deathReason: DeathReason.battle_royale_danger_zone,
            isTakingTerritory: false
        );
        CreditSomebody(player);
    }

    void OnPlayerDied(Player player, Player? killer)
    {
        player.Died -= OnPlayerDied;
        _health.Remove(player);
        var left = _characters.Get().Players.FindAll(other => !other.IsDead);
        _results.Add(Place(player, killer == player ? null : killer, left.Count + 1));
        if (killer == player)
            CreditSomebody(player);
        _screen?.ShowKills(_characters.Get().Players);
        if (left is [{ IsLocalPlayer: true } winner])
            Win(winner);
        else if (player.IsLocalPlayer || left.Count <= 1)
            Lose(player);
    }

    /// <summary>A death that is nobody's work counts for some other bot, so that the list of kills lives.</summary>
    void CreditSomebody(Player victim)
    {
        if (victim.IsLocalPlayer)
            return;
        var others = _characters
            .Get()
            .Players.FindAll(player => player is { IsAI: true, IsDead: false });
        if (others.Count > 0)
            Dice.Game.Pick(others).IncreaseKillCount();
    }

    /// <summary>The crown and the prize are the player's before anybody celebrates.</summary>
    void Win(Player player)
    {
        if (_isFinished)
            return;
        (_isFinished, _hasWon) = (true, true);
        _results.Add(Place(player, killer: null, position: 1));
        BattleRoyaleDataModel.Instance.IncrementPlayerCrownCount();
        PaidPrizes.Pay([PaidPrizes.Resolve(Config.Tap)], Placement.battle_royale_reward);
        player.FinishGame();
        Report("win", player, position: 1);
        ServiceController
            .Get<UIController>()
            ?.OpenPopup<BattleRoyaleWinPopupView>()
            ?.Show(Texts.Get("BRVictory"), ShowResults);
        Call.After(SecondsToCelebrate, ShowResults, Pace.Unscaled, owner: this);
    }

    /// <summary>The others play on behind the results.</summary>
    void Lose(Player player)
    {
        if (_isFinished)
            return;
        _isFinished = true;
        Report("loss", player, _results[^1].Position);
        Call.After(SecondsToResults, ShowResults, Pace.Unscaled, owner: this);
    }

    void ShowResults()
    {
        var ui = ServiceController.Get<UIController>();
        if (ui is null or { CurrentScreen: BattleRoyaleResultScreenView })
            return;
        ui.ClosePopup(ui.CurrentPopup, notifyPopupClosed: true, useTransition: true);
        ZandorHalvexWrapper.ShowInterstitial(
            _ => ui.OpenScreenSync<BattleRoyaleResultScreenView>()?.Show(this, _hasWon, Leave),
            ignoreConditions: false,
            "battle_royale"
        );
    }

    static void Leave() => EventBus.FireGameModeWanted(GameMode.Default, static () =>
        {
            ServiceController.TryGet<BattleRoyaleMainMenuController>()?.HasJustPlayed = true;
            EventBus.FireGameFinishedAllModes(GameMode.BattleRoyale);
        });

    static BattleRoyaleResultPlayerData Place(Player player, Player? killer, int position) =>
        new(
            player.PlayerName,
            player.ProfilePicture,
            player.LandColour,
            player.IsLocalPlayer,
            killer?.PlayerName,
            player.KillCount,
            position
        );

    static void Report(string result, Player player, int position) =>
        TrackingHelper.TrackEndCustomMatch(
            MatchType,
            $"{player.DeathReason}",
            result,
            new Dictionary<string, object>
            {
                ["position"] = position,
                ["kills_made"] = player.KillCount,
                ["crowns_owned"] = BattleRoyaleDataModel.Instance.PlayerCrownCount,
            }
        );
}
