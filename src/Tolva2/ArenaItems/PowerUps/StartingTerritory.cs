using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.ArenaItems;

/// <summary>Permanent advantage: the player starts each match with more land. Never picked up, only upgraded.</summary>
public sealed class StartingTerritory : BonusBase
{
    public override PowerUpType PowerUpType => PowerUpType.BonusTerritory;

    public override string Name => "Starting Territory";

    public override string TitleName => "Start Size";

    public override Colour Color => Palette.Green;

    public override string TipTranslationKey => "Tip/StartSize";

    public override PowerUpTrackingIds TrackingIds { get; } =
        new(Placement.upgrade_starting_territory);

    public override bool IsUsableInMatch => false;

    public override IReadOnlyList<TierSO> Upgrades { get; } =
    [.. Enumerable.Range(0, 9).Select(tier => new TierSO(BonusTerritory: tier * 0.25f))];

    protected override string[] UpgradePriceIds => Config.BonusTerritoryUpgradeSinks;

    public override string DescribeEffectAfterUpgrades(int furtherUpgrades) =>
        string.Create(
            Localization.NumberFormat,
            $"×{1 + GetTierAfterUpgrades(furtherUpgrades).BonusTerritory:0.##}"
        );

    public override Picture Icon => Picture.GetOrMake("Power Land", 100, 100, drawing =>
        {
            var plus = Shape.Box(41, 23, 18, 50, 7).With(Shape.Box(25, 39, 50, 18, 7));
            drawing.DrawToy(Shape.Circle(50, 48, 42), Palette.Green, "#126B45", new(27, 24));
            drawing.Fill(plus.Transformed(0, 4), "#126B45");
            drawing.FillRounded(plus, Colour.White, 3, shade: "#8FB8A6");
        });
}
