using Tolva2.Ui;

namespace Tolva2.LevelEnd;

/// <summary>A multiplier on its way from the gauge to a prize.</summary>
public sealed class GameplayMilestonesMultiplierCursorView : Element
{
    const float ShowSeconds = 0.3f;
    const float HalfFlightSeconds = 0.4f;
    const float HideSeconds = 0.15f;

    /// <summary>It swings out below the gauge before it flies up, in units of the interface's world.</summary>
    static readonly RandomRange DipDistance = (0.6f, 1);

    /// <summary>The share of the way to the side that is done by then, so that several part early.</summary>
    const float TurningPointFraction = 0.5f;

    static readonly TextStyle Style = TextStyles.Headline with
    {
        Size = 90,
        Colour = Palette.Gold,
        InCapitals = false,
    };

    public static async Task FlyToPrize(
        float multiplier,
        Vector3 startPosition,
        Element prizeCard,
        Element parent
    )
    {
        var cursor = New<GameplayMilestonesMultiplierCursorView>("Multiplier");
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
