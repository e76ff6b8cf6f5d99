using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.LevelEnd;

/// <summary>The flag of a country on its pole; its place is the foot of the pole.</summary>
public sealed class FlagView : CountryFigure
{
    const float PoleHeight = 150;
    const float SpinSeconds = 0.6f;

    Image _flag = null!;

    public static FlagView Make(Kit kit)
    {
        var view = New<FlagView>("Flag");
        var pole = kit.Icon(Pole, PoleHeight);
        pole.Place(new(0.5f, 0));
        view.Add(pole);
        view._flag = New<Image>("Cloth");
        view._flag.SetSize(new(Flags.Width, Flags.Height));
        view._flag.Place(new(0, 1), new(6, -10));
        pole.Add(view._flag);
        view._flag.Anchors = (new(0.5f, 1), new(0.5f, 1));
        return view;
    }

    public void SetEnabled(bool isEnabled) => Object.IsActive = isEnabled;

    public void SetCountry(WorldV3CountryModel country) => _flag.Picture = country.Flag;

    /// <summary>The cloth swings once around the pole.</summary>
    public void PlaySpinAnimation()
    {
        Tweens.Kill(_flag, complete: true);
        Tweens
            .Number(0, 1, SpinSeconds, turn =>
                _flag.Object.LocalScale = _flag.Object.LocalScale.WithX(MathF.Cos(turn * MathF.Tau))
            )
            .WithTarget(_flag)
            .On(Pace.Unscaled);
    }

    static Picture Pole => Picture.Of("Flag pole", PoleHeight, PoleHeight, drawing =>
        {
            var x = PoleHeight / 2;
            drawing.Line(
                Shape.Polygon(new(x, 10), new(x, PoleHeight - 4)),
                Palette.Ink.Lighter(0.25f),
                11
            );
            drawing.Fill(Shape.Circle(x, 10, 10), Palette.Gold);
        });
}
