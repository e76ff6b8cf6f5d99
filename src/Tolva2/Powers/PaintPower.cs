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

    /// <summary>Paints an area that grows with each wave. A mark on the ground shows how far the next wave will reach.</summary>
    /// <param name="paint">Called for each wave with its radius in world units, and its number from 1.</param>
    protected async Task PaintGrowingArea(
        float seconds,
        Vector2 centre,
        Action<float, int> paint,
        float arcDegrees = 360
    )
    {
        var waveWidth = Settings.PaintRadius / Settings.PaintWaves;
        var area = AddAreaView(Character, isDangerous: true, arcDegrees);
        area.Object.SetParent(GroundEffectsContainer);
        area.Position = centre.WithZ(0);
        area.SetScale(waveWidth);
        Owner.Dying += DestroyArea;
        await PaintRepeatedly(
            seconds,
            wave =>
            {
                if (!area.IsAlive())
                    return;
                ShowPaintSplash(centre, waveWidth * wave, arcDegrees);
                paint(waveWidth * wave, wave);
                area.SetScale(waveWidth * (wave + 1));
            },
            area
        );
        Owner.Dying -= DestroyArea;
        DestroyArea(Owner, killer: null);

        // This also stops the painting: a revived owner starts at home again, and must not win land here, far away.
        void DestroyArea(PlayerBase owner, PlayerBase? killer) =>
            area.AliveOrNull()?.Object.Destroy();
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

    /// <summary>Lets drops of paint fly around a place, or in front of it if arcDegrees is below 360.</summary>
    protected void ShowPaintSplash(Vector2 centre, float radius, float arcDegrees = 360)
    {
        if (arcDegrees < 360)
            (centre, radius) = (centre + OwnerHeading * radius * 0.7f, radius / 2);
        PaintSplash.Show(GroundEffectsContainer, centre, radius, Character.MainColor);
    }
}
