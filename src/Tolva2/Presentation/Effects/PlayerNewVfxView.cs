using Tolva2.ArenaItems;
using Tolva2.Match;
using Tolva2.Powers;
using Tolva2.Scenery;
using Tolva2.Skins;
using Tolva2.Ui;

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

    /// <summary>Smallest distance from the player to the middle of the burst of a victim, in world units.</summary>
    const float MinKillBurstDistance = 7;

    /// <summary>How much later a death is shown if a power has caused it, so that the power itself is seen first.</summary>
    const float DelayAfterPower = 0.25f;

    /// <summary>How high the character jumps after a small, medium and big capture of land, in world units.</summary>
    static readonly float[] JumpHeights = [0, 1, 2.2f];

    readonly CachedService<PlaygroundView> _playground = new();
    readonly CachedService<PlayerParticlesManager> _particles = new();
    readonly CachedService<KillZoomEffect> _killZoom = new();
    readonly CachedService<BonusManager> _bonuses = new();
    readonly PremiumSkinVfxHelper _skinEffects = new();

    PlayerVfxInstanceView _onOwnLand = null!;
    PlayerVfxInstanceView _onEnemyLand = null!;
    PlayerVfxInstanceView? _outside;

    /// <summary>Bursts for a closed loop, from tiny to big. Empty if they are disabled, and for bots.</summary>
    PlayerVfxInstanceView[] _loopBursts = [];
    PlayerVfxInstanceView? _powerUpStart;
    PlayerVfxInstanceView? _powerUpParticles;
    StateBonus? _bonus;
    PlayerVfxInstanceView? _spawn;
    PlayerVfxInstanceView? _revive;

    /// <summary>Ring around the character after it has cut the player's trail. Null until it has done so.</summary>
    PlayerVfxInstanceView? _killerMark;
    float _ownLandPauseEndTime;
    float _loopBurstPauseEndTime;

    public required PlayerBase Player { get; init; }

    public required CharacterView CharacterView { get; init; }

    static GameplayVfxConfig Config => FeatureManager.Configuration.GameplayVfx.Config;

    /// <summary>Whether the character is taking part in the match and is not hidden in a building.</summary>
    bool IsShowing => Player is { IsStarted: true, IsDead: false, IsPumping: false };

    /// <summary>
    /// Plays the burst for a closed loop. The id is the size of the burst: -1 for tiny, up to 2 for big. One loop can win land
    /// several times, for example when it kills an opponent. Only a larger burst is then added to the first.
    /// </summary>
    public void PlayLoopVFX(int id)
    {
        if (_loopBursts.Length == 0 || Clock.UnscaledTime < _loopBurstPauseEndTime)
            return;
        var index = Math.Clamp(id + 1, 0, _loopBursts.Length - 1);
        if (Array.FindIndex(_loopBursts, index, static burst => burst.IsPlaying) >= 0)
            return;
        var burst = _loopBursts[index];
        burst.SetColor(Player.LandColour);
        burst.Play();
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
        Object.Add(new BurningTrailView { Player = Player });
        Object.Add(
            new FeverFlamesView
            {
                Player = Player,
                Body = CharacterView,
                RenderQueue = ArenaRenderQueues.ForCharacter(
                    ArenaRenderQueues.GroundObject,
                    Player.IsLocalPlayer
                ),
            }
        );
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
        UpdateLandEffects(Player.CurrentZone ?? (Player.IsPlayerInZone ? Player.OwnZone : null));
        UpdatePowerUpEffects(_bonuses.Get().GetCurrentPowerup(Player));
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

    void UpdatePowerUpEffects(StateBonus? bonus)
    {
        _powerUpParticles?.SetEmissionEnabled(IsShowing);
        if (!Player.IsLocalPlayer || bonus == _bonus)
            return;
        _bonus = bonus;
        _powerUpParticles?.FadeOutAndDestroy();
        _powerUpParticles = bonus?.Data.ParticleTemplate is { } template
            ? MakeEffect(template)
            : null;
        _powerUpParticles?.SetColor(Colour.White);
        if (bonus is null)
            return;
        _powerUpStart?.SetColor(bonus.Data.Color);
        _powerUpStart?.Play();
    }

    void MakeLocalPlayerEffects()
    {
        _powerUpStart = MakeEffect(MatchParticleEffects.PowerUpStart);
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

    void PlayDeathBurst()
    {
        var colour = CharacterView.Tint;
        var isKilledByLocalPlayer = Player.Killer.AliveOrNull() is { IsLocalPlayer: true };
        // The character bursts into pieces. In the colour of the ground, they would be invisible.
        // The player and the player's victims always burst in the bright colour of their land.
        if (Player.IsLocalPlayer || isKilledByLocalPlayer || colour.IsNearlySameAs(Palette.Ground))
            colour = Player.LandColour;
        var particles = _particles.Get();
        var delay = IsKilledByPower() ? DelayAfterPower : 0;
        if (Player.IsLocalPlayer)
            particles.PlayLocalPlayerDeathParticles(
                Player.Position,
                colour,
                Player.Killer.AliveOrNull()?.LandColour ?? Colour.White
            );
        else if (isKilledByLocalPlayer)
            particles.PlayKillParticles(
                GetKillBurstPosition(Player.Killer!.Position),
                colour,
                Player.Killer.LandColour,
                delay
            );
        else
            particles.PlayDeathParticles(Player.Position, colour, delay);
    }

    /// <summary>
    /// Returns the place where the character bursts after the player has killed it. Close to the player, the burst is moved away, so
    /// that it does not surround them.
    /// </summary>
    Vector3 GetKillBurstPosition(Vector3 killerPosition)
    {
        var offset = (Player.Position - killerPosition).XY();
        return offset.Length() >= MinKillBurstDistance
            ? Player.Position
            : killerPosition + (offset.NormalizedOrZero() * MinKillBurstDistance).WithZ(0);
    }

    bool IsKilledByPower() =>
        Player.DeathReason != DeathReason.hit_trail
        && Player.Killer.AliveOrNull()?.Get<CharacterController>()
            is { PowerController.HasRecentlyUsedPower: true };

    /// <summary>
    /// Called when the character kills another. Land that it wins by the kill gets no burst of its own, so that the ground around
    /// the character stays visible beside the burst of the victim.
    /// </summary>
    void SkipLoopBurst()
    {
        _loopBurstPauseEndTime = Clock.UnscaledTime + PlayerParticlesManager.KillBurstSeconds;
        foreach (var burst in _loopBursts)
            burst.StopAndClear();
    }

    /// <summary>Called when the character has cut the player's trail. The mark moves with the character.</summary>
    void MarkAsKiller()
    {
        _killerMark ??= MakeEffect(DeathParticleEffects.KillerMark);
        _killerMark.SetColor(Palette.Danger);
        _killerMark.Play();
    }

    void OnDying(PlayerBase player, PlayerBase? killer)
    {
        if (killer is null || killer == Player)
            return;
        var killerEffects = killer.Get<PlayerNewVfxView>();
        killerEffects?.SkipLoopBurst();
        if (Player.DeathReason != DeathReason.hit_trail)
            return;
        if (Config.IsPlayerVFXEnabled)
            _particles
                .Get()
                .PlayCutTrailParticles(
                    Player.Trail.FindCut(killer.Position.XY()).WithZ(0),
                    Player.TrailColour,
                    Player.IsLocalPlayer
                );
        if (Config.IsPlayerVFXEnabled && Player.IsLocalPlayer)
            killerEffects?.MarkAsKiller();
        if (Config.IsCameraKillEffectEnabled && killer.IsLocalPlayer)
            _killZoom.Get().Play();
    }
}
