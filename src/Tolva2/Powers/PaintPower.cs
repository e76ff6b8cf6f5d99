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

    public override float TrackingDelay => Seconds + base.TrackingDelay;

    protected internal override void OnChargeComplete() => ShowRangePreview(Settings.PaintRadius);

    /// <summary>Paints an area that grows with each wave. Its full size is marked first, so that others can run away.</summary>
    /// <param name="paint">Called for each wave with its radius in world units, and its number from 1.</param>
    protected async Task PaintGrowingArea(
        float seconds,
        Vector2 centre,
        Action<float, int> paint,
        float arcDegrees = 360
    )
    {
        var areaView = AddStationaryAreaView(centre, arcDegrees);
        areaView.SetScale(Settings.PaintRadius);
        areaView.AnimateFill(seconds);
        Owner.Dying += DestroyAreaView;
        await PaintRepeatedly(seconds, wave =>
        {
            if (areaView.IsAlive())
                paint(Settings.PaintRadius * wave / Settings.PaintWaves, wave);
        });
        Owner.Dying -= DestroyAreaView;
        areaView.AliveOrNull()?.Object.Destroy();

        // This also stops the painting: a revived owner starts at home again, and must not win land here, far away.
        void DestroyAreaView(PlayerBase owner, PlayerBase? killer) =>
            areaView.AliveOrNull()?.Object.Destroy();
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

    ColoredAreaOfEffectView AddStationaryAreaView(Vector2 centre, float arcDegrees)
    {
        var areaView = new SceneObject($"Ground of {Type}", GroundEffectsContainer)
        {
            Position = centre.WithZ(0),
            Rotation = Owner.Object.Rotation,
        }.Add(
            new ColoredAreaOfEffectView
            {
                ArcDegrees = arcDegrees,
                HasDangerRim = !Owner.IsLocalPlayer,
            }
        );
        areaView.Setup(Character.MainColor);
        return areaView;
    }
}
