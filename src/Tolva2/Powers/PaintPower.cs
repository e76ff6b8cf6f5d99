using Newtonsoft.Json;
using Tolva2.ArenaItems;
using Tolva2.Match;

namespace Tolva2.Powers;

public class PaintPowerSettings : PowerSettingsBase
{
    [JsonProperty("pr")]
    public float PaintRadius { get; init; } = 5;

    [JsonProperty("pw")]
    public int PaintWaves { get; init; } = 3;

    public override string UpgradableParameterValue => Format(PaintRadius, decimals: 1);
}

/// <summary>Base class for powers that paint land in several waves, even if the power ends before the last wave.</summary>
public abstract class PaintPower<TSettings>(CharacterController character, TSettings settings)
    : PowerBase<TSettings>(character, settings)
    where TSettings : PaintPowerSettings
{
    /// <summary>Seconds from the activation of the power until the last wave is painted.</summary>
    protected virtual float Seconds => Character.PowerController.ActivePowerDuration;

    public override bool ThrowsPaint => true;

    public override float TrackingDelay => Seconds + base.TrackingDelay;

    protected internal override void OnChargeComplete() => ShowRangePreview(Settings.PaintRadius);

    /// <summary>
    /// Paints an area that grows with each wave, below a blot of paint that is there before the land. Drops fly with each wave.
    /// </summary>
    /// <param name="paint">Called for each wave with its radius in world units, and its number from 1.</param>
    protected async Task PaintGrowingArea(
        float seconds,
        Vector2 centre,
        Action<float, int> paint,
        float arcDegrees = 360
    )
    {
        var blot = AddBlot(centre, Settings.PaintRadius, arcDegrees, seconds);
        Owner.Dying += DestroyBlot;
        await PaintRepeatedly(seconds, wave =>
        {
            if (!blot.IsAlive())
                return;
            var radius = Settings.PaintRadius * wave / Settings.PaintWaves;
            ThrowDrops(blot, radius);
            paint(radius, wave);
        });
        Owner.Dying -= DestroyBlot;

        // This also stops the painting: a revived owner starts at home again, and must not win land here, far away.
        void DestroyBlot(PlayerBase owner, PlayerBase? killer) =>
            blot.AliveOrNull()?.Object.Destroy();
    }

    /// <summary>Calls <paramref name="paint"/> once for each wave, at equal intervals until the time is over.</summary>
    /// <param name="areaView">Mark on the ground that fills up before each wave, or null.</param>
    protected async Task PaintRepeatedly(
        float seconds,
        Action<int> paint,
        ColoredAreaOfEffectView? areaView = null
    )
    {
        for (var wave = 1; wave <= Settings.PaintWaves; wave++)
        {
            areaView.AliveOrNull()?.AnimateFill(seconds / Settings.PaintWaves);
            if (
                !await Wait.Seconds(seconds / Settings.PaintWaves)
                    .CancelIfDestroyed(Character.EffectsContainer)
            )
                return;
            if (!Owner.IsDead)
                paint(wave);
        }
    }

    protected void Paint(Vector2[] shape, int waveNumber, bool ignoreTrail)
    {
        if (shape.Length > 2)
            Owner.DrawGivenShape(
                shape,
                showFlyingText: waveNumber >= Settings.PaintWaves,
                killPlayersInsideCreatedZone: true,
                ignoreTrail
            );
    }

    /// <summary>
    /// Returns the part of a shape that the shields of other characters do not protect. The given circle must contain the shape.
    /// </summary>
    protected Vector2[] CutShieldedAreasFromShape(Vector2[] shape, Vector2 centre, float radius) =>
        ShieldedAreaHelpers.CutShieldedAreasFromArea(centre, radius, shape, Owner.ID);

    protected void ShowPaintSplash(Vector2 centre, float radius) =>
        PaintSplash.Show(GroundEffectsContainer, centre, radius, Character.MainColor);

    /// <summary>Adds a blot of paint around a place, or in front of it if arcDegrees is below 360.</summary>
    /// <param name="fillSeconds">Seconds until all the paint has become land.</param>
    private protected PaintBurstView AddBlot(
        Vector2 place,
        float radius,
        float arcDegrees,
        float fillSeconds = 0
    )
    {
        var blot = PaintSplash.AddBlot(
            GroundEffectsContainer,
            place,
            Owner.Object.Rotation,
            new()
            {
                Radius = radius,
                ArcDegrees = arcDegrees,
                FillSeconds = fillSeconds,
                Tint = Character.MainColor,
            }
        );
        if (!Owner.IsLocalPlayer && fillSeconds > 0)
            AddDangerRim(blot);
        return blot;
    }

    /// <summary>Lets drops of paint fly from a blot, as far as it has become land.</summary>
    /// <param name="radius">How far the land reaches now, in world units.</param>
    private protected void ThrowDrops(PaintBurstView blot, float radius)
    {
        var isSector = blot.ArcDegrees < 360;
        PaintSplash.ThrowDrops(
            GroundEffectsContainer,
            isSector
                ? blot.Position.XY() + blot.Object.Up.XY() * radius * 0.7f
                : blot.Position.XY(),
            isSector ? radius / 2 : radius,
            Character.MainColor
        );
    }

    /// <summary>Adds red teeth to the edge of a bot's paint, until it has become land and killed those who stand there.</summary>
    static void AddDangerRim(PaintBurstView blot)
    {
        var rim = new ColoredAreaOfEffectView
        {
            ArcDegrees = blot.ArcDegrees,
            HasDangerRim = true,
            HasFill = false,
            Tint = blot.Tint,
        };
        blot.Object.Add(rim);
        rim.SetScale(blot.Radius);
        DelayedCall.After(blot.FillSeconds, rim.ResetScale, owner: rim);
    }
}
