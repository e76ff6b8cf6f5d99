using Tolva2.Ui;

namespace Tolva2.LevelEnd;

/// <summary>A text such as "x3" that flies from the chosen multiplier to a prize.</summary>
public sealed class GameplayMilestonesMultiplierCursorView() : Element("Multiplier")
{
    const float ShowSeconds = 0.3f;
    const float HalfFlightSeconds = 0.4f;
    const float HideSeconds = 0.15f;

    /// <summary>How far the text first flies down before it rises to the prize, in world units.</summary>
    static readonly RandomRange DipDistance = (0.6f, 1);

    /// <summary>How far the text has moved sideways at its lowest point, as a fraction of the way to the prize.</summary>
    const float TurningPointFraction = 0.5f;

    static readonly TextStyle Style = TextStyles.GoldHeadline with
    {
        Size = 90,
        InCapitals = false,
    };

    public static async Task FlyToPrize(
        float multiplier,
        Vector3 startPosition,
        Element prizeCard,
        Element parent
    )
    {
        var cursor = new GameplayMilestonesMultiplierCursorView();
        parent.Add(cursor);
        cursor.Add(
            new UiKit().PlainText(string.Create(Localization.NumberFormat, $"x{multiplier}"), Style)
        );
        cursor.Position = startPosition;
        _ = cursor.PopIn(ShowSeconds);
        var turn = Vector3.Lerp(startPosition, prizeCard.Position, TurningPointFraction) with
        {
            Y = startPosition.Y - DipDistance.Pick(Dice.Effects),
        };
        await cursor.MoveTo(turn, HalfFlightSeconds, Ease.OutCubic).On(TimeSource.Unscaled);
        await cursor
            .MoveTo(prizeCard.Position, HalfFlightSeconds, Ease.InCubic)
            .On(TimeSource.Unscaled);
        _ = cursor.ShrinkAndHide(HideSeconds).OnComplete(cursor.Object.Destroy);
    }
}
