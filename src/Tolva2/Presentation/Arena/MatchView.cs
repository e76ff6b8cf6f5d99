using Tolva2.Geometry;
using Tolva2.Match;
using Tolva2.Scenery;
using Tolva2.Skins;

namespace Tolva2.Presentation;

/// <summary>Draws a match: the sea, the ground, and each character with its trail. Land draws itself.</summary>
public sealed class MatchView : Component, IService
{
    /// <summary>How far capes on the coast reach at most, in world units.</summary>
    const float CapeLength = 1.1f;

    /// <summary>Layer of the ground. The camera of the match does not see it, but the tiles of a <see cref="StillLayer"/>.</summary>
    const int GroundLayer = 31;

    readonly CachedService<PlaygroundView> _playground = new();
    readonly CachedService<MainCameraController> _camera = new();

    readonly GroundView _ground = new();
    StillLayer? _groundTiles;
    SurfView? _surf;
    SeaLandmarksView? _seaLandmarks;

    /// <summary>Returns the services that draw a match: pools, effects and a <see cref="MatchView"/>.</summary>
    public static IReadOnlyList<object> MakePresentationServices()
    {
        var effects = new SceneObject("Match Effects");
        return
        [
            AddObjectPool(
                new PlayerHudViewsPool { Config = [MakePoolConfig(PlayerHudView.Template, 15)] }
            ),
            AddObjectPool(new CrownViewsPool { Config = [MakePoolConfig(CrownView.Template, 1)] }),
            AddObjectPool(
                new PaintParticlesPool { Config = [MakePoolConfig(PaintParticlesPool.Template, 4)] }
            ),
            AddObjectPool(
                new PlayerVfxPool
                {
                    Config =
                    [
                        MakePoolConfig(MatchParticleEffects.Death, 8, PlayerParticlesManager.Death),
                        MakePoolConfig(
                            MatchParticleEffects.CutTrail,
                            8,
                            PlayerParticlesManager.CutTrail
                        ),
                        MakePoolConfig(
                            MatchParticleEffects.PickupTaken,
                            4,
                            PlayerParticlesManager.PickupTaken
                        ),
                    ],
                }
            ),
            effects.Add(new PlayerParticlesManager()),
            effects.Add(new ZoneTransitionVfxController()),
            new KillZoomEffect(),
            new SceneObject("Match View").Add(new MatchView()),
        ];

        T AddObjectPool<T>(T pool)
            where T : ObjectPool => new SceneObject(typeof(T).Name, effects).Add(pool);

        static VariantPoolConfig MakePoolConfig(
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

    protected override void OnCreated() =>
        new SceneObject("Ground", Object) { Layer = GroundLayer }.Add(_ground);

    public void OnServiceInitialize()
    {
        var camera = _camera.Get().Camera;
        camera.VisibleLayerMask &= ~(1u << GroundLayer);
        _groundTiles = new SceneObject("Ground Tiles", Object).Add(
            new StillLayer(camera, GroundLayer) { RenderQueue = ArenaRenderQueues.Ground }
        );
        new SceneObject("Sea", Object).Add(
            new SeaView
            {
                Camera = camera,
                Ground = _ground,
                RenderQueue = ArenaRenderQueues.Sea,
            }
        );
        _surf = new SceneObject("Surf", Object).Add(
            new SurfView
            {
                Camera = camera,
                Ground = _ground,
                RenderQueue = ArenaRenderQueues.Sea + 2,
            }
        );
        _seaLandmarks = new SceneObject("Sea Landmarks", Object).Add(
            new SeaLandmarksView { Camera = camera, RenderQueue = ArenaRenderQueues.Sea + 1 }
        );
        foreach (var isForRivals in (bool[])[true, false])
            new SceneObject("Plants", Object).Add(
                new LandPlantsView { Ground = _ground, IsForRivals = isForRivals }
            );
        EventBus.PlaygroundRegenerated += UpdateGround;
        EventBus.GameModeLoaded += UpdateGroundColours;
        EventBus.PlayerSpawned += Show;
        EventBus.GameStartedAllModes += StartMatch;
        EventBus.GameFinishedAllModes += StopAtlasPacking;
        UpdateGround();
    }

    protected override void OnDestroyed()
    {
        EventBus.PlaygroundRegenerated -= UpdateGround;
        EventBus.GameModeLoaded -= UpdateGroundColours;
        EventBus.PlayerSpawned -= Show;
        EventBus.GameStartedAllModes -= StartMatch;
        EventBus.GameFinishedAllModes -= StopAtlasPacking;
        Atlas.StopUsingSinglePage();
    }

    void StartMatch(GameMode mode)
    {
        // The player may have chosen another skin since the arena was built.
        if (_playground.Get().GroundColours != _ground.Colours)
            UpdateGroundColours(null);
        Atlas.StartUsingSinglePage();
    }

    static void StopAtlasPacking(GameMode mode) => Atlas.StopUsingSinglePage();

    void UpdateGround()
    {
        var arena = _playground.Get();
        if (arena.OutlineWithBeach is { Length: > 0 } ground)
            _ground.SetOutline(arena.IsRound ? ground : MakeCoast(ground));
        _surf?.Update();
        UpdateGroundColours(null);
    }

    static Vector2[] MakeCoast(Vector2[] ground)
    {
        var coast = OutlineSmoother.SmoothCoast(ground);
        // Capes on both sides of a narrow inlet can meet.
        var capes = TolvaClipper.Union(coast, CountrySmoother.AddCapes(coast, CapeLength));
        return OutlineSmoother.Smooth(capes);
    }

    /// <summary>Uses the current game mode. GameFlowController has set it, because it subscribes first.</summary>
    void UpdateGroundColours(IGameModeController? _)
    {
        _ground.Colours = _playground.Get().GroundColours;
        _groundTiles?.Redraw();
        _seaLandmarks?.Show(_ground.Polygon.Outline);
    }

    /// <summary>Adds everything that draws a character: its body, trail, shadow, shield and effects.</summary>
    public void Show(PlayerBase player)
    {
        var trail = new SceneObject("Trail", player.Object.Parent);
        var figure = new SceneObject("Figure", player.Object);
        var body = player.SkinView = figure.Add(
            new CharacterView
            {
                RenderQueue = ArenaRenderQueues.ForCharacter(
                    ArenaRenderQueues.Body,
                    player.IsLocalPlayer
                ),
                HasOutline = player.IsLocalPlayer,
                HasThinOutline = !player.IsLocalPlayer,
            }
        );
        var shadow = figure.Add(
            new GameplayShadowView
            {
                Character = body,
                RenderQueue = ArenaRenderQueues.GroundEffect,
            }
        );
        player.Object.Add(
            new PlayerView
            {
                Player = player,
                Crown = player.Object.Add(
                    new CrownController { Player = player, CharacterView = body }
                ),
                Trail = trail.Add(
                    new TrailView
                    {
                        RenderQueue = ArenaRenderQueues.Trail,
                        HasSaturatedColour = FeatureManager
                            .Configuration
                            .GameplayVfx
                            .Config
                            .IsTrailV2Enabled,
                        BelongsToLocalPlayer = player.IsLocalPlayer,
                    }
                ),
                Shadow = shadow,
                Shield = figure.Add(
                    new ShieldView
                    {
                        RenderQueue = ArenaRenderQueues.ForCharacter(
                            ArenaRenderQueues.Shield,
                            player.IsLocalPlayer
                        ),
                    }
                ),
                CharacterView = body,
            }
        );
        if (FeatureManager.Configuration.GameplayVfx.IsEnabled)
            player.Object.Add(new PlayerNewVfxView { Player = player, CharacterView = body });
        if (player.Get<EnemyTrain>() is { } train)
            player.Object.Add(new EnemyTrainView(train));
        if (!player.IsLocalPlayer)
            return;
        player.Object.Add(new PaintParticlesManager { Player = player });
        player.Object.Add(new LocalPlayerLandAndKillGainsView { Player = player });
    }
}
