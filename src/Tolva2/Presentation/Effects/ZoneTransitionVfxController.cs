using Tolva2.Match;
using Tolva2.Scenery;

namespace Tolva2.Presentation;

/// <summary>
/// Animates the land of a character that has died. If a killer takes the land, it keeps the victim's colours at first, and a
/// growing circle paints it over. If nobody takes the land, the circle removes the land itself.
/// </summary>
public sealed class ZoneTransitionVfxController : Component, IService
{
    const float PaintDelay = 0.4f;

    /// <summary>Difference in Z between two effects, so that newer ones are drawn over older ones.</summary>
    const float HeightStep = -0.01f;

    readonly Stack<ZoneTransitionVfxElement> _free = new();
    readonly List<ZoneTransitionVfxElement> _playing = [];

    /// <summary>ID of the character whose land was taken by a killer last. That land must not dissolve as well.</summary>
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
        if (player.IsAI)
            player.DiedWithEffect += () => DissolveLand(player);
    }

    void PlayZoneTransitionVfx(Player victim, Player killer)
    {
        _lastVictim = victim.OwnerID;
        if (
            PlayLandVanishEffect(victim, killer.Position.XY(), killer.PlayerZone?.LandView) is
            { } land
        )
            killer.Get<PaintParticlesManager>()?.PlayZoneParticles(land.Polygon, PaintDelay);
    }

    void DissolveLand(Player player)
    {
        if (player.OwnerID != _lastVictim && IGameModeController.Current is { IsInGame: true })
            PlayLandVanishEffect(player, player.Position.XY(), winnerLand: null);
    }

    LandView? PlayLandVanishEffect(Player owner, Vector2 origin, LandView? winnerLand)
    {
        if (owner.PlayerZone.AliveOrNull() is not { ZonePoints.Length: > 2 } zone)
            return null;
        if (!_free.TryPop(out var element))
            element = new SceneObject("Taken Land", Object).Add(new ZoneTransitionVfxElement());
        _playing.Add(element);
        UpdateEffectHeights();
        element.Play(zone.LandView, zone.ZonePoints, winnerLand, origin, () => Release(element));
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
