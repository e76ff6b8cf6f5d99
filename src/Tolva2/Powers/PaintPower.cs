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

/// <summary>Paints land for its owner, wave after wave. What it began it paints to the end, also when its time is over.</summary>
public abstract class PaintPower<TSettings> : PowerBase<TSettings>
    where TSettings : PaintPowerSettings
{
    /// <summary>Others die in it; nobody has to fear the own paint.</summary>
    protected override bool ShowsAreaAsDangerous => !Owner.IsLocalPlayer;

    /// <summary>So long after its release it paints for the last time.</summary>
    protected virtual float Seconds => Character.PowerController.ActivePowerDuration;

    public override float TrackingDelay => Seconds + base.TrackingDelay;

    protected internal override void OnChargeComplete() => ShowRangePreview(Settings.PaintRadius);

    /// <summary>Its whole area shows on the ground from the start, and paint runs out to its rim, so that others can run.</summary>
    /// <param name="paint">Is given the radius of the wave and its number, from 1 on.</param>
    protected async Task PaintGrowingArea(
        float seconds,
        Vector2 centre,
        Action<float, int> paint,
        float arcDegrees = 360
    )
    {
        var mark = AddStationaryAreaView(centre, arcDegrees);
        mark.SetScale(Settings.PaintRadius);
        mark.AnimateFill(seconds);
        Owner.Dying += DestroyAreaView;
        await PaintRepeatedly(seconds, wave =>
        {
            if (mark.IsAlive())
                paint(Settings.PaintRadius * wave / Settings.PaintWaves, wave);
        });
        Owner.Dying -= DestroyAreaView;
        mark.AliveOrNull()?.Object.Destroy();

        // Who gets a second chance begins at home, and no trail leads here any more.
        void DestroyAreaView(PlayerBase owner, PlayerBase? killer) =>
            mark.AliveOrNull()?.Object.Destroy();
    }

    /// <summary>So many times as there are waves, the last one at the end of the time.</summary>
    /// <param name="areaView">Fills anew until each of them.</param>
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

    /// <summary>What the shields of others leave of paint that reaches so far around its centre.</summary>
    protected Vector2[] CutShieldedAreasFromShape(Vector2[] shape, Vector2 centre, float radius) =>
        ShieldedAreaHelpers.CutShieldedAreasFromArea(centre, radius, shape, Owner.ID);

    protected void ShowPaintSplash(Vector2 centre, float radius) =>
        PaintSplash.Show(GroundEffectsContainer, centre, radius, Character.MainColor);

    ColoredAreaOfEffectView AddStationaryAreaView(Vector2 centre, float arcDegrees)
    {
        var mark = new SceneObject($"Ground of {Type}", GroundEffectsContainer)
        {
            Position = centre.WithZ(0),
            Rotation = Owner.Object.Rotation,
        }.Add(
            new ColoredAreaOfEffectView
            {
                ArcDegrees = arcDegrees,
                HasDangerRim = ShowsAreaAsDangerous,
            }
        );
        mark.Setup(Character.MainColor);
        return mark;
    }
}
