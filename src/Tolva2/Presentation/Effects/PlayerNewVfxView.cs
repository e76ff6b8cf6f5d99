using Tolva2.ArenaItems;
using Tolva2.Match;
using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>The effects that follow a character and answer to what it does.</summary>
public sealed class PlayerNewVfxView : Component
{
    const float InsideAlpha = 0.5f;

    /// <summary>The own land is quiet for so long after a big capture, which has a burst of its own.</summary>
    const float PauseAfterBigCapture = 1;

    const float JumpSeconds = 0.5f;

    /// <summary>It drops back into its land.</summary>
    const float RespawnHeight = 5;
    const float RespawnSeconds = 0.3f;

    /// <summary>It jumps for joy at a medium and at a big capture.</summary>
    static readonly float[] JumpHeights = [0, 1, 2.2f];

    readonly CachedService<PlaygroundView> _playground = new();
    readonly CachedService<PlayerParticlesManager> _particles = new();
    readonly CachedService<CameraZoomPunch> _zoomPunch = new();
    readonly CachedService<BonusManager> _bonuses = new();

    PlayerVfxInstanceView _insideOwn = null!;
    PlayerVfxInstanceView _insideEnemy = null!;
    PlayerVfxInstanceView? _outside;

    /// <summary>From tiny to big.</summary>
    PlayerVfxInstanceView[] _closings = [];
    PlayerVfxInstanceView? _powerUp;
    PlayerVfxInstanceView? _wake;
    StateBonus? _bonus;
    PlayerVfxInstanceView? _spawn;
    PlayerVfxInstanceView? _revive;
    PremiumSkinVfxHelper _ofSkin = null!;
    float _quietUntil;

    public required PlayerBase Player { get; init; }

    public required CharacterView Body { get; init; }

    static GameplayVfxConfig Config => FeatureManager.Configuration.GameplayVfx.Config;

    /// <summary>It plays and can be seen.</summary>
    bool IsShowing => Player is { IsStarted: true, IsDead: false, IsPumping: false };

    /// <summary>Plays the burst of a closed loop; from -1, the tiny one, to 2.</summary>
    public void PlayLoopVFX(int id)
    {
        if (_closings.Length == 0)
            return;
        var closing = _closings[Math.Clamp(id + 1, 0, _closings.Length - 1)];
        closing.SetColor(Player.LandColour);
        closing.Play();
    }

    protected override void OnStart()
    {
        _insideOwn = Make(Config.IsZoneVFXV3 ? MatchEffects.InsideOwnV2 : MatchEffects.InsideOwn);
        _insideEnemy = Make(
            Config.IsZoneVFXV3 ? MatchEffects.InsideEnemyV2 : MatchEffects.InsideEnemy
        );
        if (Config.IsOutsideZoneVFXEnabled)
            _outside = Make(MatchEffects.OutsideZone);
        _ofSkin = Object.Add(new PremiumSkinVfxHelper());
        if (Player.IsLocalPlayer)
            MakeOwnEffects();
        Player.Started += OnStarted;
        Player.Respawned += OnRespawned;
        Player.PercentUpdated += OnPercentUpdated;
        Player.Dying += OnDying;
        Player.Bursting += OnBursting;
    }

    protected override void OnUpdate()
    {
        ShowWake(Player.CurrentZone ?? (Player.IsPlayerInZone ? Player.Land : null));
        ShowPowerUp(_bonuses.TryGet()?.GetCurrentPowerup(Player));
        _ofSkin.Initialize(Player.SkinModel?.WornOutfit, SkinVfxType.Default);
        _ofSkin.SetEmissionEnabled(IsShowing);
    }

    /// <summary>What flies up behind it has the colour of the land on which it runs.</summary>
    void ShowWake(ZoneBase? land)
    {
        var isInside = IsShowing && land.IsAlive();
        var isOwn = isInside && land == Player.Land;
        _insideOwn.SetEmissionEnabled(isOwn && Clock.UnscaledTime >= _quietUntil);
        _insideEnemy.SetEmissionEnabled(isInside && !isOwn);
        _outside?.SetEmissionEnabled(IsShowing && IsOutside(isInside));
        _outside?.SetColor(Player.LandColour);
        if (!isInside)
            return;
        (isOwn ? _insideOwn : _insideEnemy).SetColor(land!.Color.WithAlpha(InsideAlpha));
    }

    /// <summary>In the classic match it flies up on land as well, but not around a power-up.</summary>
    bool IsOutside(bool isInside) =>
        IGameModeController.Current is GameplayController
            ? Player is { IsInFever: false, IsInDefence: false }
            : !isInside;

    void ShowPowerUp(StateBonus? bonus)
    {
        _wake?.SetEmissionEnabled(IsShowing);
        if (!Player.IsLocalPlayer || bonus == _bonus)
            return;
        _bonus = bonus;
        _wake?.FadeOutAndDestroy();
        _wake = bonus?.Data.ParticleTemplate is { } wake ? Make(wake) : null;
        _wake?.SetColor(Colour.White);
        if (bonus is null)
            return;
        _powerUp?.SetColor(bonus.Data.Color);
        _powerUp?.Play();
    }

    void MakeOwnEffects()
    {
        _powerUp = Make(MatchEffects.PowerUp);
        if (Config.IsPlayerVFXEnabled)
            _closings =
            [
                Make(MatchEffects.ClosingTiny),
                Make(MatchEffects.ClosingSmall),
                Make(MatchEffects.ClosingMedium),
                Make(MatchEffects.ClosingBig),
            ];
        foreach (var closing in _closings)
            closing.Object.Name = "Closing";
        if (!Config.IsSpawnReviveVFXV3)
            return;
        _spawn = Make(MatchEffects.Spawn);
        _revive = Make(MatchEffects.Revive);
    }

    PlayerVfxInstanceView Make(Template template) =>
        template.Instantiate<PlayerVfxInstanceView>(Object);

    void OnStarted(PlayerBase player) => PlayInOwnColour(_spawn);

    void OnRespawned()
    {
        Body.FallFrom(RespawnHeight, RespawnSeconds);
        PlayInOwnColour(_revive);
        Call.After(RespawnSeconds, () => PlayInOwnColour(_spawn), Pace.Unscaled, owner: this);
    }

    void PlayInOwnColour(PlayerVfxInstanceView? effect)
    {
        effect?.SetColor(Player.LandColour);
        effect?.Play();
    }

    /// <summary>The more land a loop has won, the larger its burst.</summary>
    void OnPercentUpdated(IPlayer player, float change, float gain, bool isFirst)
    {
        if (change <= 0 || isFirst || Player.IsPumping || !Config.IsPlayerVFXEnabled)
            return;
        var area = _playground.Get().GetArea(change);
        var size =
            area <= 1 ? -1
            : area <= Config.PlayerVFXMinAmount ? 0
            : area <= Config.PlayerVFXMaxAmount ? 1
            : 2;
        if (size > 0)
            Body.Jump(JumpHeights[size], JumpSeconds);
        if (size == 2)
            _quietUntil = Clock.UnscaledTime + PauseAfterBigCapture;
        PlayLoopVFX(size);
    }

    void OnBursting()
    {
        var colour = Body.Tint;
        // White pieces would not be seen on the ground.
        if (colour.IsNearlySameAs(Palette.Ground))
            colour = colour.Darker();
        _particles.TryGet()?.PlayDeathParticles(Player.Position, colour);
    }

    void OnDying(PlayerBase player, PlayerBase? killer)
    {
        if (killer is null || killer == Player || Player.DeathReason != DeathReason.hit_trail)
            return;
        if (Config.IsPlayerVFXEnabled)
            _particles.TryGet()?.PlayCutTrailParticles(killer.Position, Player.TrailColour);
        if (Config.IsCameraKillEffectEnabled && killer.IsLocalPlayer)
            _zoomPunch.TryGet()?.Play();
    }
}
