using Tolva2.Presentation;
using Tolva2.Scenery;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.TeamBattle;

/// <summary>
/// The sea behind the teams, with toy boats. It has the colour of one team, or a slanted line of foam separates the colours of both.
/// </summary>
sealed class TeamSea : FullWidthElement
{
    const float SlantDegrees = -14;
    const float FoamWidth = 26;
    const float FloodSeconds = 0.6f;
    const float FadeSeconds = 0.4f;
    const float TopLightness = 0.06f;
    const float BottomDarkness = 0.3f;

    /// <summary>Size of a half, which covers any window even though it is slanted.</summary>
    static readonly Vector2 HalfSize = new(6000, 6000);

    static readonly Vector2 Right = new(
        MathF.Cos(SlantDegrees * MathF.PI / 180),
        MathF.Sin(SlantDegrees * MathF.PI / 180)
    );

    readonly SeaBackground _water = new();
    readonly Element _halves = new Element("Halves").On(Middle);
    readonly Image _left;
    readonly Image _right;
    readonly Image _foam;

    public TeamSea()
        : base("Team Sea")
    {
        Add(_water);
        Add(_halves);
        _halves.Add(_left = MakeStripe(HalfSize));
        _halves.Add(_right = MakeStripe(HalfSize));
        _halves.Add(_foam = MakeStripe(HalfSize with { X = FoamWidth }));
        _foam.Tint = Colour.White.WithAlpha(0.55f);
        _halves.Alpha = 0;
        Add(new ToyBoatsView());
    }

    public void Show(Colour left, Colour right)
    {
        (_left.Tint, _right.Tint) = (left, right);
        _halves.Alpha = _foam.Alpha = 1;
        var offset = Right * HalfSize.X / 2;
        (_left.AnchoredPosition, _right.AnchoredPosition) = (-offset, offset);
    }

    /// <summary>Shows water in the colour of one team, which is darker towards the bottom of the window.</summary>
    public void Show(Colour team)
    {
        _water.Colours = (team.Lighter(TopLightness), team.Darker(BottomDarkness));
        _halves.FadeTo(0, FadeSeconds).On(TimeSource.Unscaled);
    }

    /// <summary>Lets the water of one side cover the other side too.</summary>
    public void Flood(bool fromLeft)
    {
        var (winner, loser) = fromLeft ? (_left, _right) : (_right, _left);
        _ = _foam.FadeTo(0, FloodSeconds).On(TimeSource.Unscaled);
        foreach (var half in (ReadOnlySpan<Image>)[winner, loser])
            half.GlideTo(half.AnchoredPosition - winner.AnchoredPosition, FloodSeconds);
    }

    static Image MakeStripe(Vector2 size)
    {
        var stripe = new Image("Stripe") { Picture = ControlPictures.RoundedBox(Colour.White, 0) };
        stripe.SetSize(size);
        stripe.Object.LocalDegreesAboutZ = SlantDegrees;
        return stripe.On(Middle);
    }
}
