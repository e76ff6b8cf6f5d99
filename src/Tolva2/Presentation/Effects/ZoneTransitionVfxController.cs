using Tolva2.Match;
using Tolva2.Scenery;

namespace Tolva2.Presentation;

/// <summary>
/// Land that a killer takes keeps a veil in the look of its victim for a moment, and a light ring runs over all of it. Land that
/// nobody takes dissolves, below whatever is painted there meanwhile.
/// </summary>
public sealed class ZoneTransitionVfxController : Component, IService
{
    const float PaintDelay = 0.4f;

    /// <summary>In units of the world a second.</summary>
    const float TakingSpeed = 5;
    const float DissolvingSpeed = 16;

    /// <summary>What was taken later lies higher.</summary>
    const float HeightStep = -0.01f;

    readonly Stack<ZoneTransitionVfxElement> _free = new();
    readonly List<ZoneTransitionVfxElement> _playing = [];

    /// <summary>Whose land was taken last.</summary>
    int _lastVictim;

    public void OnServiceInitialize()
    {
        if (!FeatureManager.Configuration.ZoneTransitionVfxConfig.IsEnabled)
            return;
        EventBus.PlayerSpawned += Follow;
        EventBus.GameStartedAllModes += ReleaseAll;
        EventBus.GameFinishedAllModes += ReleaseAll;
    }

    protected override void OnDestroyed()
    {
        EventBus.PlayerSpawned -= Follow;
        EventBus.GameStartedAllModes -= ReleaseAll;
        EventBus.GameFinishedAllModes -= ReleaseAll;
    }

    void Follow(PlayerBase character)
    {
        if (character is not Player player)
            return;
        player.SurrenderingZone += PlayZoneTransitionVfx;
        player.Lost += DissolveLand;
    }

    void PlayZoneTransitionVfx(Player victim, Player killer)
    {
        _lastVictim = victim.OwnerID;
        if (
            PlayLandVanishEffect(
                victim,
                killer.Position.XY(),
                TakingSpeed,
                killer.PlayerZone?.LandView
            ) is
            { } land
        )
            killer.Get<PaintParticlesManager>()?.PlayZoneParticles(land.Polygon, PaintDelay);
    }

    void DissolveLand(Player player)
    {
        if (player.OwnerID != _lastVictim && IGameModeController.Current is { IsInGame: true })
            PlayLandVanishEffect(player, player.Position.XY(), DissolvingSpeed, winnerLand: null);
    }

    LandView? PlayLandVanishEffect(Player owner, Vector2 origin, float speed, LandView? winnerLand)
    {
        if (owner.PlayerZone.AliveOrNull() is not { ZonePoints.Length: > 2 } zone)
            return null;
        if (!_free.TryPop(out var element))
            element = ZoneTransitionVfxElement.Make(Object);
        _playing.Add(element);
        UpdateEffectHeights();
        element.Play(zone.LandView, zone.ZonePoints, winnerLand, origin, speed, () =>
            Release(element)
        );
        return element.VanishingLand;
    }

    void ReleaseAll(GameMode mode)
    {
        if (mode != GameMode.Default)
            return;
        for (var i = _playing.Count - 1; i >= 0; i--)
            Release(_playing[i]);
    }

    void Release(ZoneTransitionVfxElement element)
    {
        element.Stop();
        _playing.Remove(element);
        _free.Push(element);
        UpdateEffectHeights();
    }

    void UpdateEffectHeights()
    {
        for (var i = 0; i < _playing.Count; i++)
            _playing[i].Position = new(0, 0, HeightStep * (i + 1));
    }
}
