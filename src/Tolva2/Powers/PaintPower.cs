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
    protected override bool IsDeadly => !Owner.IsLocalPlayer;

    /// <summary>So long after its release it paints for the last time.</summary>
    protected virtual float Seconds => Character.PowerController.ActivePowerDuration;

    public override float TrackingDelay => Seconds + base.TrackingDelay;

    protected internal override void OnChargeComplete() => ShowPreview(Settings.PaintRadius);

    /// <summary>Its whole area shows on the ground from the start, and paint runs out to its rim, so that others can run.</summary>
    /// <param name="paint">Is given the radius of the wave and its number, from 1 on.</param>
    protected async Task PaintInWaves(
        float seconds,
        Vector2 centre,
        Action<float, int> paint,
        float spread = 360
    )
    {
        var mark = MarkGround(centre, spread);
        mark.SetScale(Settings.PaintRadius);
        mark.AnimateFill(seconds);
        Owner.Dying += Erase;
        await PaintInSteps(seconds, wave =>
        {
            if (mark.IsAlive())
                paint(Settings.PaintRadius * wave / Settings.PaintWaves, wave);
        });
        Owner.Dying -= Erase;
        mark.OrNull()?.Object.Destroy();

        // Who gets a second chance begins at home, and no trail leads here any more.
        void Erase(PlayerBase owner, PlayerBase? killer) => mark.OrNull()?.Object.Destroy();
    }

    /// <summary>So many times as there are waves, the last one at the end of the time.</summary>
    /// <param name="mark">Fills anew until each of them.</param>
    protected async Task PaintInSteps(
        float seconds,
        Action<int> paint,
        ColoredAreaOfEffectView? mark = null
    )
    {
        for (var wave = 1; wave <= Settings.PaintWaves; wave++)
        {
            mark.OrNull()?.AnimateFill(seconds / Settings.PaintWaves);
            if (!await Wait.Seconds(seconds / Settings.PaintWaves).WhileAlive(Character.Effects))
                return;
            if (!Owner.IsDead)
                paint(wave);
        }
    }

    protected void Paint(Vector2[] shape, int wave, bool ignoreTrail)
    {
        if (shape.Length > 2)
            Owner.DrawGivenShape(
                shape,
                showFlyingText: wave >= Settings.PaintWaves,
                killPlayersInsideCreatedZone: true,
                ignoreTrail
            );
    }

    /// <summary>What the shields of others leave of paint that reaches so far around its centre.</summary>
    protected Vector2[] OutsideShields(Vector2[] shape, Vector2 centre, float radius) =>
        ShieldedAreaHelpers.CutShieldedAreasFromArea(centre, radius, shape, Owner.ID);

    protected void ShowSplash(Vector2 centre, float radius) =>
        PaintSplash.Show(Ground, centre, radius, Character.MainColor);

    ColoredAreaOfEffectView MarkGround(Vector2 centre, float spread)
    {
        var mark = new SceneObject($"Ground of {Type}", Ground)
        {
            Position = centre.WithZ(0),
            Rotation = Owner.Object.Rotation,
        }.Add(new ColoredAreaOfEffectView { ArcDegrees = spread, HasDangerRim = IsDeadly });
        mark.Setup(Character.MainColor);
        return mark;
    }
}
