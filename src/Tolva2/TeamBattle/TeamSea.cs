using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.TeamBattle;

/// <summary>Colours the sea behind two teams. A slanted line of foam separates the left half from the right one.</summary>
sealed class TeamSea : Element
{
    const float SlantDegrees = -14;
    const float FoamWidth = 26;
    const float FloodSeconds = 0.6f;

    /// <summary>Size of a half, which covers any window even though it is slanted.</summary>
    static readonly Vector2 HalfSize = new(6000, 6000);

    static readonly Vector2 Right = new(
        MathF.Cos(SlantDegrees * MathF.PI / 180),
        MathF.Sin(SlantDegrees * MathF.PI / 180)
    );

    readonly Image _left;
    readonly Image _right;
    readonly Image _foam;

    public TeamSea()
        : base("Team Sea")
    {
        Add(_left = MakeStripe(HalfSize));
        Add(_right = MakeStripe(HalfSize));
        Add(_foam = MakeStripe(HalfSize with { X = FoamWidth }));
        _foam.Tint = Colour.White.WithAlpha(0.55f);
        this.On(Middle);
    }

    public void Show(Colour left, Colour right)
    {
        (_left.Tint, _right.Tint) = (GetWaterTint(left), GetWaterTint(right));
        _foam.Alpha = 1;
        var offset = Right * HalfSize.X / 2;
        (_left.AnchoredPosition, _right.AnchoredPosition) = (-offset, offset);
    }

    /// <summary>Shows water in the colour of one team on both sides.</summary>
    public void Show(Colour team)
    {
        Show(team, team);
        _foam.Alpha = 0;
        // One half covers the window alone, because there would be a thin line between both.
        (_left.AnchoredPosition, _right.AnchoredPosition) = (default, Right * HalfSize.X);
    }

    /// <summary>Lets the water of one side cover the other side too.</summary>
    public void Flood(bool fromLeft)
    {
        var (winner, loser) = fromLeft ? (_left, _right) : (_right, _left);
        _ = _foam.FadeTo(0, FloodSeconds).On(TimeSource.Unscaled);
        foreach (var half in (ReadOnlySpan<Image>)[winner, loser])
            half.GlideTo(half.AnchoredPosition - winner.AnchoredPosition, FloodSeconds);
    }

    static Colour GetWaterTint(Colour team) => team.WithAlpha(0.86f);

    static Image MakeStripe(Vector2 size)
    {
        var stripe = new Image("Stripe") { Picture = ControlPictures.RoundedBox(Colour.White, 0) };
        stripe.SetSize(size);
        stripe.Object.LocalDegreesAboutZ = SlantDegrees;
        return stripe.On(Middle);
    }
}
