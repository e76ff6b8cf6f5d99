using Tolva2.Ui;

namespace Tolva2.LevelEnd;

/// <summary>A multiplier on its way from the gauge to a prize.</summary>
public sealed class GameplayMilestonesMultiplierCursorView : Element
{
    const float ShowSeconds = 0.3f;
    const float WaySeconds = 0.4f;
    const float HideSeconds = 0.15f;

    /// <summary>It swings out below the gauge before it flies up, in units of the interface's world.</summary>
    static readonly RandomRange Dip = (0.6f, 1);

    /// <summary>The share of the way to the side that is done by then, so that several part early.</summary>
    const float Parting = 0.5f;

    static readonly TextStyle Style = TextStyles.Headline with
    {
        Size = 90,
        Colour = Palette.Gold,
        InCapitals = false,
    };

    public static async Task Fly(float multiplier, Vector3 from, Element to, Element holder)
    {
        var cursor = New<GameplayMilestonesMultiplierCursorView>("Multiplier");
        holder.Add(cursor);
        cursor.Add(
            new Kit().PlainText(string.Create(Localization.NumberFormat, $"x{multiplier}"), Style)
        );
        cursor.Position = from;
        _ = cursor.PopIn(ShowSeconds);
        var turn = Vector3.Lerp(from, to.Position, Parting) with
        {
            Y = from.Y - Dip.Pick(Dice.Effects),
        };
        await cursor.MoveTo(turn, WaySeconds, Ease.OutCubic).On(TimeSource.Unscaled);
        await cursor.MoveTo(to.Position, WaySeconds, Ease.InCubic).On(TimeSource.Unscaled);
        _ = cursor.ShrinkAndHide(HideSeconds).OnComplete(cursor.Object.Destroy);
    }
}
