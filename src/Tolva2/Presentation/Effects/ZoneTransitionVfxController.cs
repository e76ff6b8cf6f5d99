using Tolva2.Geometry;
using Tolva2.Match;

namespace Tolva2.Presentation;

/// <summary>
/// Animates land that a character takes by killing its owner in the normal mode. The land keeps the victim's colour at first, and
/// a growing circle paints it over.
/// </summary>
public sealed class ZoneTransitionVfxController : Component, IService
{
    const float PaintDelay = 0.4f;

    /// <summary>Difference in Z between two effects, so that newer ones are drawn over older ones.</summary>
    const float HeightStep = -0.01f;

    readonly Stack<ZoneTransitionVfxElement> _free = new();
    readonly List<ZoneTransitionVfxElement> _playing = [];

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
        if (character is Player player)
            player.SurrenderingZone += PlayZoneTransitionVfx;
    }

    void PlayZoneTransitionVfx(Player victim, Player killer)
    {
        if (
            IGameModeController.Current is not GameplayController
            || victim.PlayerZone.AliveOrNull() is not { } lost
            || killer.PlayerZone.AliveOrNull() is not { } won
        )
            return;
        var taken = TolvaClipper.Intersection(lost.ZonePoints, won.ZonePoints);
        if (taken.Length < 3)
            return;
        if (!_free.TryPop(out var element))
            element = new SceneObject("Taken Land", Object).Add(new ZoneTransitionVfxElement());
        _playing.Add(element);
        UpdateEffectHeights();
        element.Play(taken, lost.LandView, killer.Position.XY(), () => Release(element));
        killer.Get<PaintParticlesManager>()?.PlayZoneParticles(element.Land, PaintDelay);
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
