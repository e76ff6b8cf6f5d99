using Tolva2.Boot;
using Tolva2.Geometry;
using Tolva2.Match;

namespace Tolva2.Presentation;

/// <summary>Shows a classic match: the water, the arena, and each character with its trail. Land shows itself.</summary>
public sealed class MatchView : Component, IService
{
    /// <summary>Characters may run a little beside the arena, and shall not run on water.</summary>
    const float Beach = 1.1f;

    const int SeaQueue = -10;
    const int GroundQueue = -5;
    const int TrailQueue = 1;
    const int BodyQueue = 2;

    readonly CachedService<ZoneManager> _zones = new();
    readonly CachedService<PlaygroundView> _playground = new();
    readonly CachedService<MainCameraController> _camera = new();

    GroundView _ground = null!;

    protected override void OnCreated()
    {
        _ground = new SceneObject("Ground", Object).Add(new GroundView { Queue = GroundQueue });
    }

    public void OnServiceInitialize()
    {
        new SceneObject("Sea", Object).Add(
            new SeaView { Camera = _camera.Get().Camera, Queue = SeaQueue }
        );
        EventBus.PlaygroundRegenerated += ShowGround;
        _zones.Get().PlayerSpawn += Show;
        ShowGround();
    }

    protected override void OnDestroyed()
    {
        EventBus.PlaygroundRegenerated -= ShowGround;
        if (_zones.TryGet() is { } zones)
            zones.PlayerSpawn -= Show;
    }

    void ShowGround()
    {
        if (_playground.Get().Points.Length > 0)
            _ground.SetRing(CountrySmoother.Grow(_playground.Get().Points, Beach));
    }

    void Show(Player player)
    {
        var trail = new SceneObject("Trail", player.Object.Parent);
        player.Object.Add(
            new PlayerView
            {
                Trail = trail.Add(new TrailView { Queue = TrailQueue }),
                Body = new SceneObject("Body", player.Object).Add(
                    new CharacterView { Queue = BodyQueue }
                ),
            }
        );
    }
}
