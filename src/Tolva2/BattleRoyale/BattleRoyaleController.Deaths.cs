using Tolva2.Audio;
using Tolva2.Breaks;
using Tolva2.Events;
using Tolva2.Match;
using Tolva2.Sdk;
using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.BattleRoyale;

/// <summary>The result of one character, for the list at the end of the match.</summary>
/// <param name="Killer">Name of the killer. Null for the winner, and after death in the lava or on the own trail.</param>
/// <param name="Position">Rank of the character, 1 for the winner.</param>
public sealed record BattleRoyaleResultPlayerData(
    string PlayerName,
    Picture? Picture,
    Colour Colour,
    bool IsLocalPlayer,
    string? Killer,
    int KillCount,
    int Position,
    SkinModel? Skin
);

/// <summary>Gives each character a rank when it dies, and ends the match when the player has died or won.</summary>
public sealed partial class BattleRoyaleController
{
    const float SecondsToResults = 1;
    const float SecondsToCelebrate = 4;
    const float MusicFadeSeconds = 1;

    readonly List<BattleRoyaleResultPlayerData> _results = [];

    bool _isFinished;
    bool _hasWon;
    bool _areResultsShown;

    /// <summary>The prize for a victory, or null. If it is a chest, it is opened on the home screen.</summary>
    GrantedPrizes? _prize;

    /// <summary>Results of all characters that have died or won so far, best rank first.</summary>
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
        // One death can cause another, which is then reported first. The last character may thus be dead already.
        if (
            _healthOfLivingPlayers.Count == 1
            && _healthOfLivingPlayers.Keys.First() is { IsDead: false } last
        )
            OnLastSurvivor(last);
    }

    /// <summary>Stores the result of a character that has died or won. Its rank is the number of those still alive.</summary>
    void AddResult(Player player, Player? killer)
    {
        player.Died -= OnPlayerDied;
        _results.Add(
            new(
                player.PlayerName,
                player.ProfilePicture,
                player.LandColour,
                player.IsLocalPlayer,
                killer?.PlayerName,
                player.KillCount,
                Position: _healthOfLivingPlayers.Count,
                player.SkinModel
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

    /// <summary>Counts a death without a killer as the kill of a random bot, so that the leaderboard keeps changing.</summary>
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

    /// <summary>Saves the crown and the prize for the victory, and then celebrates it.</summary>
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
            .Get<UIController>()
            .OpenPopup<BattleRoyaleWinPopupView>()
            ?.Show(Localization.Get("BRVictory"), ShowResults);
        DelayedCall.After(SecondsToCelebrate, ShowResults, owner: this);
    }

    /// <summary>Shows the results after a moment. The bots play on behind them.</summary>
    void Lose(Player player)
    {
        Finish("loss", player);
        DelayedCall.After(SecondsToResults, ShowResults, owner: this);
    }

    void Finish(string result, Player player)
    {
        _isFinished = true;
        Audio.Stop(Ambience);
        Audio.SwitchMusic(MusicFadeSeconds, MusicType.Ambient);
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
        // After a victory, this is called twice: when the player closes the celebration, and by a timer.
        if (_areResultsShown)
            return;
        _areResultsShown = true;
        var ui = ServiceController.Get<UIController>();
        ui.ClosePopup(ui.CurrentPopup, notifyPopupClosed: true, useTransition: true);
        ZandorHalvexWrapper.ShowInterstitial(
            _ =>
                ui.OpenScreenSync<BattleRoyaleResultScreenView>()
                    ?.Show(this, _hasWon, _prize, ReturnToHomeScreen),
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
                .Get<BattleRoyaleMainMenuController>()
                .OnReturnedFromMatch(prize is not null);
            EventBus.FireGameFinishedAllModes(GameMode.BattleRoyale);
            prize?.OpenChests(static () => { });
        });
    }
}
