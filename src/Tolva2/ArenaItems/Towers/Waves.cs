using Tolva2.Match;
using Tolva2.Presentation;
using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.ArenaItems;

/// <summary>
/// Wave that stains the characters it touches with paint. If a stained character dies for no other known reason, the tower counts
/// as the reason.
/// </summary>
public sealed class ColorPumpWave(Player user, WaveConfiguration configuration, float effectSeconds)
    : Wave(user, configuration)
{
    static readonly Template Stains = ParticleSprays.MakeGroundEffectTemplate(
        new ParticleSpray(
            ParticleSprays.MakeDropParticles(
                size: (0.3f, 0.6f),
                speed: (0.5f, 2),
                life: (0.4f, 0.7f)
            )
        )
        {
            ParticlesPerSecond = 22,
            Radius = 0.6f,
        }
    );

    protected override void OnPlayerEffected(Player player, bool isTrail)
    {
        player.SetDefaultDeathReason(DeathReason.colorpump_tower);
        var stains = Stains.Instantiate<PlayerVfxInstanceView>(player.Object);
        stains.SetColor(TowerUser.LandColour);
        DelayedCall.After(effectSeconds, stains.FadeOutAndDestroy, owner: stains);
    }
}

/// <summary>Wave that kills the characters it touches, and also those whose trail it touches.</summary>
public sealed class FireWave(Player user, WaveConfiguration configuration)
    : Wave(user, configuration)
{
    const float SecondsOfFire = 2;

    static readonly Template Fire = ParticleSprays.MakeGroundEffectTemplate(
        ParticleSprays.MakeFlameSpray(
            size: (0.9f, 1.8f),
            particlesPerSecond: 50,
            "#FFD84A",
            "#F0432E"
        )
    );

    protected override void OnPlayerEffected(Player player, bool isTrail)
    {
        var fire = Fire.Instantiate<PlayerVfxInstanceView>();
        fire.Position = player.Position;
        DelayedCall.After(SecondsOfFire, fire.FadeOutAndDestroy, owner: fire);
        if (isTrail)
            player.Hit(TowerUser);
        else
            player.Die(deathReason: DeathReason.fire_tower);
    }
}

/// <summary>Wave that freezes characters in a block of ice. Frozen characters cannot move, and nothing can touch them.</summary>
public sealed class FreezerWave(Player user, WaveConfiguration configuration, float effectSeconds)
    : Wave(user, configuration)
{
    const float SpeedMultiplierEaseDuration = 1;

    protected override void OnPlayerEffected(Player player, bool isTrail)
    {
        player.ApplyFreezeSpeedAndRotationMultiplier(0, SpeedMultiplierEaseDuration);
        player.BodyCollider.Enabled = false;
        player.SetDefaultDeathReason(DeathReason.freeze_tower);
        var ice = new SceneObject("Ice", player.Object).Add(
            new IceBlockView
            {
                RenderQueue = ArenaRenderQueues.ForCharacter(
                    ArenaRenderQueues.Shield,
                    player.IsLocalPlayer
                ),
            }
        );
        DelayedCall.After(effectSeconds, ThawPlayer, owner: player);

        void ThawPlayer()
        {
            player.RemoveFreezeSpeedAndRotationMultiplier(SpeedMultiplierEaseDuration);
            player.BodyCollider.Enabled = !player.IsPumping;
            if (!player.IsDead)
                player.SetDefaultDeathReason(DeathReason.none);
            ice.ShrinkAndDestroy();
        }
    }
}

/// <summary>Draws a clear block of ice around a frozen character.</summary>
public sealed class IceBlockView : Visual
{
    /// <summary>Width and height of the block of ice, in world units.</summary>
    const float Size = 3.4f;
    const float GrowSeconds = 0.35f;

    public override Bounds Bounds => Bounds.Around(Position.XY(), Size);

    public void ShrinkAndDestroy() =>
        Object.ScaleTo(0, GrowSeconds, Ease.InBack).OnComplete(Object.Destroy);

    protected override void OnStart()
    {
        Object.LocalScale = Vector3.Zero;
        Object.ScaleTo(1, GrowSeconds, Ease.OutBack);
    }

    protected override void Draw(DrawList list) =>
        list.AddPicture(
            IceBlock,
            new(Size * Object.WorldScale.X),
            Matrix4x4.CreateTranslation(Position),
            Colour.White
        );

    static Picture IceBlock => Picture.GetOrMake("Ice", 120, 120, drawing =>
        {
            var block = Shape.Parse(
                "M 24 18 L 94 12 L 110 40 L 104 98 L 60 110 L 16 100 L 10 46 Z"
            );
            drawing.Fill(
                block,
                Colour.White.WithAlpha(0.6f),
                Palette.PlayerBlue.Lighter(0.5f).WithAlpha(0.55f)
            );
            drawing.Stroke(block, Colour.White.WithAlpha(0.9f), 5);
            drawing.Stroke(Shape.Parse("M 26 50 L 30 32 L 52 28"), Colour.White, 6);
            drawing.Stroke(Shape.Parse("M 92 62 L 88 88"), Colour.White.WithAlpha(0.7f), 5);
        });
}
