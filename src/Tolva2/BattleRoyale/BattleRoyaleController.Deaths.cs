using Tolva2.Audio;
using Tolva2.Breaks;
using Tolva2.Events;
using Tolva2.Match;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.BattleRoyale;

/// <summary>A place in the result: of somebody who died, or of the one who did not.</summary>
/// <param name="Killer">Somebody, or the lava; null for who fell over the own trail.</param>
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
    const float SecondsToResults = 1;
    const float SecondsToCelebrate = 4;
    const float MusicFadeSeconds = 1;

    readonly List<BattleRoyaleResultPlayerData> _results = [];

    bool _isFinished;
    bool _hasWon;
    bool _areResultsShown;

    /// <summary>Of the winner; its chest is opened at home.</summary>
    GrantedPrizes? _prize;

    /// <summary>Everybody who has a place already, the best first.</summary>
    public IEnumerable<BattleRoyaleResultPlayerData> Results => _results.AsEnumerable().Reverse();

    void KillInLava(Player player)
    {
        player.Die(
            countKill: false,
            deathReason: DeathReason.battle_royale_danger_zone,
            isTakingTerritory: false
        );
        if (!player.IsDead)
            return;
        CreditKillToRandomBot(player);
        if (!player.IsLocalPlayer)
            return;
        Feedback.Play("PlayerDie");
        Feedback.Play(HapticGroups.Die);
    }

    void OnPlayerDied(Player player, Player? killer)
    {
        AddResult(player, killer == player ? null : killer);
        if (killer == player)
            CreditKillToRandomBot(player);
        _screen?.UpdateKillLeaderboard(_characters.Get().Players);
        if (player.IsLocalPlayer)
            Lose(player);
        // One death may lead to another, which is told first.
        if (
            _healthOfLivingPlayers.Count == 1
            && _healthOfLivingPlayers.Keys.First() is { IsDead: false } last
        )
            OnLastSurvivor(last);
    }

    /// <summary>The best of those that are left; nothing happens to the character after that.</summary>
    void AddResult(Player player, Player? killer)
    {
        player.Died -= OnPlayerDied;
        _results.Add(
            new(
                player.PlayerName,
                player.ProfilePicture,
                player.LandColour,
                player.IsLocalPlayer,
                player.DeathReason == DeathReason.battle_royale_danger_zone
                    ? Localization.Get("BRTitle")
                    : killer?.PlayerName,
                player.KillCount,
                Position: _healthOfLivingPlayers.Count
            )
        );
        _healthOfLivingPlayers.Remove(player, out var health);
        health?.ResetHealth();
    }

    void OnLastSurvivor(Player player)
    {
        AddResult(player, killer: null);
        player.SetMovementEnabled(false, nameof(BattleRoyaleController));
        if (player.IsLocalPlayer)
            Win(player);
    }

    /// <summary>A death that is nobody's work counts for some other bot, so that the list of kills lives.</summary>
    void CreditKillToRandomBot(Player victim)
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
        Finish("win", player);
        _hasWon = true;
        BattleRoyaleDataModel.Instance.IncrementPlayerCrownCount();
        _prize = GrantedPrizes.Grant(
            [GrantedPrizes.ResolvePrize(Config.Tap)],
            Placement.battle_royale_reward
        );
        player.FinishGame();
        ServiceController
            .TryGet<UIController>()
            ?.OpenPopup<BattleRoyaleWinPopupView>()
            ?.Show(Localization.Get("BRVictory"), ShowResults);
        DelayedCall.After(SecondsToCelebrate, ShowResults, owner: this);
    }

    /// <summary>The others play on behind the results.</summary>
    void Lose(Player player)
    {
        Finish("loss", player);
        DelayedCall.After(SecondsToResults, ShowResults, owner: this);
    }

    void Finish(string result, Player player)
    {
        _isFinished = true;
        Audio?.Stop(Ambience);
        Audio?.SwitchMusic(MusicFadeSeconds, MusicType.Ambient);
        TrackingHelper.TrackEndCustomMatch(
            MatchType,
            $"{player.DeathReason}",
            result,
            new Dictionary<string, object>
            {
                ["position"] = _results[^1].Position,
                ["kills_made"] = player.KillCount,
                ["crowns_owned"] = BattleRoyaleDataModel.Instance.PlayerCrownCount,
            }
        );
    }

    void ShowResults()
    {
        // The player may have hurried the celebration.
        if (_areResultsShown || ServiceController.TryGet<UIController>() is not { } ui)
            return;
        _areResultsShown = true;
        ui.ClosePopup(ui.CurrentPopup, notifyPopupClosed: true, useTransition: true);
        ZandorHalvexWrapper.ShowInterstitial(
            _ =>
                ui.OpenScreenSync<BattleRoyaleResultScreenView>()
                    ?.Show(this, _hasWon, ReturnToHomeScreen),
            ignoreConditions: false,
            "battle_royale"
        );
    }

    void ReturnToHomeScreen()
    {
        var prize = _prize;
        EventBus.FireGameModeRequested(GameMode.Default, () =>
        {
            ServiceController
                .TryGet<BattleRoyaleMainMenuController>()
                ?.OnReturnedFromMatch(prize is not null);
            EventBus.FireGameFinishedAllModes(GameMode.BattleRoyale);
            prize?.OpenChests(static () => { });
        });
    }
}
