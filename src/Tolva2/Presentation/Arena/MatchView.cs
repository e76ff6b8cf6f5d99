using Tolva2.Match;
using Tolva2.Scenery;
using Tolva2.Skins;

namespace Tolva2.Presentation;

/// <summary>Shows a match: the water, the arena, and each character with its trail. Land shows itself.</summary>
public sealed class MatchView : Component, IService
{
    readonly CachedService<PlaygroundView> _playground = new();
    readonly CachedService<MainCameraController> _camera = new();

    GroundView _ground = null!;

    /// <summary>What a match needs to be seen, as services of its scene.</summary>
    public static IReadOnlyList<object> Services()
    {
        var effects = new SceneObject("Match Effects");
        return
        [
            Pool(new PlayerHudViewsPool { Config = [Prepared(PlayerHudView.Template, 15)] }),
            Pool(new CrownViewsPool { Config = [Prepared(CrownView.Template, 1)] }),
            Pool(new PaintParticlesPool { Config = [Prepared(PaintParticlesPool.Template, 4)] }),
            Pool(
                new PlayerVfxPool
                {
                    Config =
                    [
                        Prepared(MatchEffects.Death, 8, PlayerParticlesManager.Death),
                        Prepared(MatchEffects.CutTrail, 8, PlayerParticlesManager.CutTrail),
                    ],
                }
            ),
            effects.Add(new PlayerParticlesManager()),
            effects.Add(new ZoneTransitionVfxController()),
            new CameraZoomPunch(),
            new SceneObject("Match View").Add(new MatchView()),
        ];

        T Pool<T>(T pool)
            where T : ObjectPool => new SceneObject(typeof(T).Name, effects).Add(pool);

        static VariantPoolConfig Prepared(
            Template template,
            int count,
            string variant = ObjectPool.DefaultVariant
        ) =>
            new(template)
            {
                Variant = variant,
                InitialSize = count,
                PoolCap = count * 2,
            };
    }

    protected override void OnCreated()
    {
        _ground = new SceneObject("Ground", Object).Add(
            new GroundView { Queue = ArenaQueues.Ground }
        );
    }

    public void OnServiceInitialize()
    {
        new SceneObject("Sea", Object).Add(
            new SeaView { Camera = _camera.Get().Camera, Queue = ArenaQueues.Sea }
        );
        EventBus.PlaygroundRegenerated += ShowGround;
        EventBus.GameModeLoaded += ShowGroundOf;
        EventBus.PlayerSpawned += Show;
        EventBus.GameStartedAllModes += GatherPictures;
        EventBus.GameFinishedAllModes += LetPicturesGo;
        ShowGround();
    }

    protected override void OnDestroyed()
    {
        EventBus.PlaygroundRegenerated -= ShowGround;
        EventBus.GameModeLoaded -= ShowGroundOf;
        EventBus.PlayerSpawned -= Show;
        EventBus.GameStartedAllModes -= GatherPictures;
        EventBus.GameFinishedAllModes -= LetPicturesGo;
        Atlas.EndGathering();
    }

    static void GatherPictures(GameMode mode) => Atlas.Gather();

    static void LetPicturesGo(GameMode mode) => Atlas.EndGathering();

    void ShowGround()
    {
        if (_playground.Get().Ground is { Length: > 0 } ground)
            _ground.SetRing(ground);
    }

    void ShowGroundOf(IGameModeController mode) => _ground.Look = GroundLook.Current;

    /// <summary>Gives a character its body and all that goes with it.</summary>
    public void Show(PlayerBase player)
    {
        var trail = new SceneObject("Trail", player.Object.Parent);
        var figure = new SceneObject("Figure", player.Object);
        var body = player.SkinView = figure.Add(
            new CharacterView { Queue = ArenaQueues.Body, HasRim = player.IsLocalPlayer }
        );
        player.Object.Add(
            new PlayerView
            {
                Player = player,
                Crown = player.Object.Add(new CrownBearer { Player = player, Body = body }),
                Trail = trail.Add(
                    new TrailView
                    {
                        Queue = ArenaQueues.Trail,
                        IsBold = FeatureManager.Configuration.GameplayVfx.Config.IsTrailV2Enabled,
                        IsOwn = player.IsLocalPlayer,
                    }
                ),
                Shadow = figure.Add(
                    new GameplayShadowView { Character = body, Queue = ArenaQueues.Splash }
                ),
                Shield = figure.Add(new ShieldView { Queue = ArenaQueues.Shield }),
                Body = body,
            }
        );
        if (FeatureManager.Configuration.GameplayVfx.IsEnabled)
            player.Object.Add(new PlayerNewVfxView { Player = player, Body = body });
        if (player.Train is not null)
            player.Object.Add(new TrainView());
        if (!player.IsLocalPlayer)
            return;
        player.Object.Add(new PaintParticlesManager { Player = player });
        player.Object.Add(new LocalPlayerGains { Player = player });
        player.Object.Add(new LocalPlayerLosses { Player = player });
    }
}
