using Tolva2.Presentation;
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

    public override GameplayTip Tip =>
        new("Tip/StartSize")
        {
            DemoCharacters =
            [
                DemoCharacterSettings.MakePlayer(new Vector2(0, 0)) with
                {
                    StartLandRadius = 2.4f,
                },
            ],
        };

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
            drawing.Fill(Shape.Circle(50, 55, 42), Palette.Green.Darker(0.3f));
            drawing.Fill(Shape.Circle(50, 48, 42), Palette.Green);
            drawing.Fill(Shape.Box(42, 24, 16, 48, 6), Colour.White);
            drawing.Fill(Shape.Box(26, 40, 48, 16, 6), Colour.White);
        });
}
