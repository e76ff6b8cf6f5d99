using Tolva2.Match;
using Tolva2.Scenery;
using Tolva2.Skins;

namespace Tolva2.Presentation;

/// <summary>Draws a match: the sea, the ground, and each character with its trail. Land draws itself.</summary>
public sealed class MatchView : Component, IService
{
    readonly CachedService<PlaygroundView> _playground = new();
    readonly CachedService<MainCameraController> _camera = new();

    readonly GroundView _ground = new() { RenderQueue = ArenaRenderQueues.Ground };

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

    protected override void OnCreated() => Object.Add(_ground);

    public void OnServiceInitialize()
    {
        Object.Add(
            new SeaView
            {
                Camera = _camera.Get().Camera,
                Ground = _ground,
                RenderQueue = ArenaRenderQueues.Sea,
            }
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
            _ground.SetOutline(ground);
        UpdateGroundColours(null);
    }

    /// <summary>Uses the current game mode. GameFlowController has set it, because it subscribes first.</summary>
    void UpdateGroundColours(IGameModeController? _) =>
        _ground.Colours = _playground.Get().GroundColours;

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
