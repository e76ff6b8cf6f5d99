using Tolva2.Audio;
using Tolva2.Match;
using Tolva2.Sdk;

namespace Tolva2.ArenaItems;

/// <summary>Offers a power-up after every third kill if the player waits a few seconds. Only testers can turn it on.</summary>
public sealed class PowerUpAfterKillsController : Component, IService
{
    const int Seconds = 5;

    readonly CachedService<GameplayController> _match = new();
    readonly CachedService<BonusManager> _bonuses = new();

    Coroutine? _countDown;

    public bool IsOfferCountdownRunning { get; private set; }

    /// <summary>Whether a power-up can be offered now: the match is running, and the player is alive and has none.</summary>
    bool CanOfferPowerUp =>
        _match.Get()
            is { IsInGame: true, MainPlayer: { IsDead: false, IsVictorious: false } player }
        && _bonuses.Get().GetCurrentPowerup(player) is null;

    static FeatureConfiguration Features => FeatureManager.Configuration;

    public void OnServiceInitialize()
    {
        _match.Get().LocalPlayerKills += OnLocalPlayerKills;
        EventBus.ShowPowerupPopup += OnPowerupOffered;
    }

    protected override void OnDestroyed() => EventBus.ShowPowerupPopup -= OnPowerupOffered;

    /// <summary>Called when any popup offers a power-up. Stops the countdown to the next offer, since one is enough.</summary>
    void OnPowerupOffered(bool isPickup)
    {
        _countDown?.Stop();
        IsOfferCountdownRunning = false;
    }

    void OnLocalPlayerKills(int kills)
    {
        var config = Features.IngameFs.Config;
        if (
            !config.UseIngameFS
            || !config.HasTriggerFromKill
            || Features.BreaktimeWithTimer.IsEnabled
            || kills == 0
            || kills % config.KillTrigger != 0
            || !ZandorHalvex.IsInterstitialAvailable
            || !CanOfferPowerUp
        )
            return;
        _countDown?.Stop();
        _countDown = StartRoutine(RunOfferCountdown());
    }

    IEnumerator<Wait> RunOfferCountdown()
    {
        IsOfferCountdownRunning = true;
        GameplayTrackingHelper.TrackBreakTimeTriggered();
        for (var left = Seconds; left > 0 && CanOfferPowerUp; left--)
        {
            Feedback.Play("Breaktime_Clock");
            yield return Wait.Seconds(1);
        }
        IsOfferCountdownRunning = false;
        if (CanOfferPowerUp)
            PowerupController.RequestPowerupPickup(
                Dice.Game.Pick([.. PowerUps.UsableInMatch]),
                _match.Get().MainPlayer!,
                price: null
            );
    }
}
