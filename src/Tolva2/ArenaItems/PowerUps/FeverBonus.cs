using Tolva2.Audio;
using Tolva2.Match;
using Tolva2.Missions;
using Tolva2.Presentation;
using Tolva2.Scenery;
using Tolva2.Sdk;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.ArenaItems;

/// <summary>Power-up with which a character runs faster, and kills everyone who touches its trail.</summary>
public sealed class FeverBonus : BonusBase
{
    PlayingSound? _rush;

    public override PowerUpType PowerUpType => PowerUpType.Fever;

    public override string Name => "Fever";

    public override string TitleName => "Fever";

    public override Colour Color => "#FF8A1F";

    public override string TipTranslationKey => "Tip/Fever";

    public override PowerUpTrackingIds TrackingIds { get; } =
        new(
            Placement.upgrade_fever,
            Placement.start_with_fever,
            Placement.in_game_pickup_fever,
            MissionMetrics.FeverPowerups,
            WorldMapQuestTasks.FindAndUseAFeverPowerup
        );

    protected override PowerUpDuration Time =>
        new(Config.FeverTimer, Config.FeverTimerIncreaseBy, Config.FeverTimerCap);

    protected override string[] UpgradePriceIds => Config.FeverUpgradeSinks;

    public override void OnStartEffect(Player player)
    {
        player.IsInFever = true;
        player.OverrideTrailColour(Color, this);
        _rush = Feedback.Play("PowerUp_Speed");
        Feedback.Play("Fever");
        Feedback.Play(HapticGroups.Fever);
    }

    public override void OnEndEffect(Player player)
    {
        player.IsInFever = false;
        player.OverrideTrailColour(null, this);
        // Stops the looping sound at once. While it is playing, another fever power-up cannot start it again.
        _rush?.Stop();
        ServiceController.Get<HapticController>().Stop(HapticGroups.Fever);
    }

    /// <summary>Particle effect: sparks and stars that fly out of the fire around the character.</summary>
    public override Template ParticleTemplate { get; } =
        ParticleSprays.MakeGroundEffectTemplate(
            new ParticleSpray(
                ParticleSprays.MakeDropParticles(
                    size: (0.25f, 0.6f),
                    speed: (2, 7),
                    life: (0.5f, 1)
                ) with
                {
                    Picture = ParticleSprites.Flame,
                    ColourOverLife = new((0, "#FFE27A"), (0.4f, "#FF8A1F"), (1, "#E8351F")),
                }
            )
            {
                ParticlesPerSecond = 45,
                Radius = 0.8f,
                FixedColour = Colour.White,
            },
            new ParticleSpray(
                ParticleSprays.MakeStarParticles(
                    size: (0.3f, 0.6f),
                    speed: (3, 8),
                    life: (0.4f, 0.8f)
                )
            )
            {
                ParticlesPerSecond = 22,
                Radius = 0.5f,
                FixedColour = Palette.Gold,
            }
        );

    public override Picture Icon => Icons.Flame;
}
