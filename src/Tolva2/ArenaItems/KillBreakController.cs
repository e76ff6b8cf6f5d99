using Tolva2.Audio;
using Tolva2.Match;
using Tolva2.Sdk;

namespace Tolva2.ArenaItems;

/// <summary>
/// Some seconds after every third kill or so a power-up is offered for a short break. That takes the place of an advertisement; where
/// nobody advertises, only testers see it.
/// </summary>
public sealed class KillBreakController : Component, IService
{
    const int Seconds = 5;

    readonly CachedService<GameplayController> _match = new();
    readonly CachedService<BonusManager> _bonuses = new();

    Routine? _countDown;

    public bool IsCounting { get; private set; }

    /// <summary>The player lives, and has no power-up that he would lose.</summary>
    bool CanBeOffered =>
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

    /// <summary>One offer is enough.</summary>
    void OnPowerupOffered(bool isPickup)
    {
        _countDown?.Stop();
        IsCounting = false;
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
            || !CanBeOffered
        )
            return;
        _countDown?.Stop();
        _countDown = StartRoutine(CountDown());
    }

    IEnumerator<Wait> CountDown()
    {
        IsCounting = true;
        GameplayTrackingHelper.TrackBreakTimeTriggered();
        for (var left = Seconds; left > 0 && CanBeOffered; left--)
        {
            Feedback.Play("Breaktime_Clock");
            yield return Wait.Seconds(1);
        }
        IsCounting = false;
        if (CanBeOffered)
            PowerupController.RequestPowerupPickup(
                Dice.Game.Pick([.. PowerUps.OfMatch]),
                _match.Get().MainPlayer!,
                price: null
            );
    }
}
