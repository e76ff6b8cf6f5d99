using Tolva2.Match;
using Tolva2.Skins;

namespace Tolva2.Presentation;

/// <summary>Plays the effects of a character, for example when it wins land, starts a power-up, dies or revives.</summary>
public sealed class PlayerNewVfxView : Component
{
    const float LandEffectAlpha = 0.5f;

    /// <summary>How long the effect on the character's own land stops after a big capture, which has its own burst.</summary>
    const float PauseAfterBigCapture = 1;

    const float JumpSeconds = 0.5f;

    /// <summary>Height from which a revived character drops into its land, in world units.</summary>
    const float RespawnHeight = 5;
    const float RespawnSeconds = 0.3f;

    /// <summary>How high the character jumps after a small, medium and big capture of land, in world units.</summary>
    static readonly float[] JumpHeights = [0, 1, 2.2f];

    readonly CachedService<PlaygroundView> _playground = new();
    readonly CachedService<PlayerParticlesManager> _particles = new();
    readonly CachedService<KillZoomEffect> _killZoom = new();
    readonly PremiumSkinVfxHelper _skinEffects = new();

    PlayerVfxInstanceView _onOwnLand = null!;
    PlayerVfxInstanceView _onEnemyLand = null!;
    PlayerVfxInstanceView? _outside;

    /// <summary>Bursts for a closed loop, from tiny to big. Empty if they are disabled, and for bots.</summary>
    PlayerVfxInstanceView[] _loopBursts = [];
    PlayerVfxInstanceView? _powerUpStart;
    PlayerVfxInstanceView? _powerUpParticles;
    PlayerVfxInstanceView? _spawn;
    PlayerVfxInstanceView? _revive;
    float _ownLandPauseEndTime;

    public required PlayerBase Player { get; init; }

    public required CharacterView CharacterView { get; init; }

    static GameplayVfxConfig Config => FeatureManager.Configuration.GameplayVfx.Config;

    /// <summary>Whether the character is taking part in the match and is not hidden in a building.</summary>
    bool IsShowing => Player is { IsStarted: true, IsDead: false, IsPumping: false };

    /// <summary>Plays the burst for a closed loop. The id is the size of the burst: -1 for tiny, up to 2 for big.</summary>
    public void PlayLoopVFX(int id)
    {
        if (_loopBursts.Length == 0)
            return;
        var burst = _loopBursts[Math.Clamp(id + 1, 0, _loopBursts.Length - 1)];
        burst.SetColor(Player.LandColour);
        burst.Play();
    }

    /// <summary>Plays a burst, and the particles that a power-up has while it lasts, if any.</summary>
    public void StartPowerUpEffects(Colour colour, Template? particles)
    {
        _powerUpStart ??= MakeEffect(MatchParticleEffects.PowerUpStart);
        _powerUpStart.SetColor(colour);
        _powerUpStart.Play();
        _powerUpParticles = particles is null ? null : MakeEffect(particles);
        _powerUpParticles?.SetColor(Colour.White);
    }

    public void EndPowerUpEffects()
    {
        _powerUpParticles?.FadeOutAndDestroy();
        _powerUpParticles = null;
    }

    protected override void OnStart()
    {
        _onOwnLand = MakeEffect(
            Config.IsZoneVFXV3 ? MatchParticleEffects.OnOwnLandV2 : MatchParticleEffects.OnOwnLand
        );
        _onEnemyLand = MakeEffect(
            Config.IsZoneVFXV3
                ? MatchParticleEffects.OnEnemyLandV2
                : MatchParticleEffects.OnEnemyLand
        );
        if (Config.IsOutsideZoneVFXEnabled)
            _outside = MakeEffect(MatchParticleEffects.OutsideZone);
        Object.Add(_skinEffects);
        if (Player.IsLocalPlayer)
            MakeLocalPlayerEffects();
        Player.Started += OnStarted;
        Player.Respawned += OnRespawned;
        Player.PercentUpdated += OnPercentUpdated;
        Player.Dying += OnDying;
        Player.DiedWithEffect += PlayDeathBurst;
    }

    protected override void OnUpdate()
    {
        UpdateLandEffects(Player.CurrentZone);
        _powerUpParticles?.SetEmissionEnabled(IsShowing);
        _skinEffects.Initialize(Player.SkinModel?.WornOutfit, SkinVfxType.Default);
        _skinEffects.SetEmissionEnabled(IsShowing);
    }

    /// <summary>Shows particles in the colour of the land on which the character runs. Null means free ground.</summary>
    void UpdateLandEffects(ZoneBase? land)
    {
        var isInside = IsShowing && land.IsAlive();
        var isOwn = isInside && land == Player.OwnZone;
        _onOwnLand.SetEmissionEnabled(isOwn && Clock.UnscaledTime >= _ownLandPauseEndTime);
        _onEnemyLand.SetEmissionEnabled(isInside && !isOwn);
        _outside?.SetEmissionEnabled(IsShowing && ShowsOutsideLandEffect(isInside));
        _outside?.SetColor(Player.LandColour);
        if (!isInside)
            return;
        (isOwn ? _onOwnLand : _onEnemyLand).SetColor(land!.Color.WithAlpha(LandEffectAlpha));
    }

    /// <summary>
    /// Whether the particles for free ground appear. In the normal mode, they appear on land too, but not while Fever or Defence
    /// is active.
    /// </summary>
    bool ShowsOutsideLandEffect(bool isOnLand) =>
        IGameModeController.Current is GameplayController
            ? Player is { IsInFever: false, IsInDefence: false }
            : !isOnLand;

    void MakeLocalPlayerEffects()
    {
        if (Config.IsPlayerVFXEnabled)
            _loopBursts =
            [
                MakeEffect(MatchParticleEffects.LoopBurstTiny),
                MakeEffect(MatchParticleEffects.LoopBurstSmall),
                MakeEffect(MatchParticleEffects.LoopBurstMedium),
                MakeEffect(MatchParticleEffects.LoopBurstBig),
            ];
        foreach (var burst in _loopBursts)
            burst.Object.Name = "Closing";
        if (!Config.IsSpawnReviveVFXV3)
            return;
        _spawn = MakeEffect(MatchParticleEffects.Spawn);
        _revive = MakeEffect(MatchParticleEffects.Revive);
    }

    PlayerVfxInstanceView MakeEffect(Template template) =>
        template.Instantiate<PlayerVfxInstanceView>(Object);

    void OnStarted(PlayerBase player) => PlayEffectInLandColour(_spawn);

    void OnRespawned()
    {
        CharacterView.FallFrom(RespawnHeight, RespawnSeconds);
        PlayEffectInLandColour(_revive);
        DelayedCall.After(
            RespawnSeconds,
            () => PlayEffectInLandColour(_spawn),
            TimeSource.Unscaled,
            owner: this
        );
    }

    void PlayEffectInLandColour(PlayerVfxInstanceView? effect)
    {
        effect?.SetColor(Player.LandColour);
        effect?.Play();
    }

    /// <summary>Called when the character's share of the arena changes. Larger gains have larger effects.</summary>
    void OnPercentUpdated(
        IPlayer player,
        float landPercentChange,
        float roundedChange,
        bool isFirstUpdate
    )
    {
        if (
            landPercentChange <= 0
            || isFirstUpdate
            || Player.IsPumping
            || !Config.IsPlayerVFXEnabled
        )
            return;
        var area = _playground.Get().GetArea(landPercentChange);
        var size =
            area <= 1 ? -1
            : area <= Config.PlayerVFXMinAmount ? 0
            : area <= Config.PlayerVFXMaxAmount ? 1
            : 2;
        if (size > 0)
            CharacterView.Jump(JumpHeights[size], JumpSeconds);
        if (size == 2)
            _ownLandPauseEndTime = Clock.UnscaledTime + PauseAfterBigCapture;
        PlayLoopVFX(size);
    }

    void PlayDeathBurst() =>
        _particles.Get().PlayDeathParticles(Player.Position, CharacterView.Tint);

    void OnDying(PlayerBase player, PlayerBase? killer)
    {
        if (killer is null || killer == Player || Player.DeathReason != DeathReason.hit_trail)
            return;
        if (Config.IsPlayerVFXEnabled)
            _particles.Get().PlayCutTrailParticles(killer.Position, Player.TrailColour);
        if (Config.IsCameraKillEffectEnabled && killer.IsLocalPlayer)
            _killZoom.Get().Play();
    }
}
