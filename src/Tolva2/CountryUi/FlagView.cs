using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.CountryUi;

/// <summary>The flag of a country on a pole. The position of this element is the foot of the pole.</summary>
public sealed class FlagView : CountryOverlay
{
    const float PoleHeight = 150;
    const float ShadowHeight = 18;
    const float SpinSeconds = 0.6f;

    static readonly Vector2 ClothPosition = new(6, -10);

    readonly Image _pole;
    readonly Image _flag = new("Cloth");

    public FlagView(UiKit kit)
        : base("Flag")
    {
        _pole = kit.Icon(PolePicture, PoleHeight);
        _pole.AnchorToParent(new(0.5f, 0));
        Add(_pole);
        _flag.AnchorToParent(new(0, 1));
        _pole.Add(_flag);
        _flag.Anchors = (new(0.5f, 1), new(0.5f, 1));
        ApplyScale(1);
    }

    public override void ApplyScale(float scale)
    {
        _pole.SetSize(new(PoleHeight * scale));
        _flag.SetSize(new Vector2(Flags.Width, Flags.Height) * scale);
        _flag.AnchoredPosition = ClothPosition * scale;
    }

    public void SetEnabled(bool isEnabled) => Object.IsActive = isEnabled;

    /// <summary>Code of the country whose flag is shown.</summary>
    public string CountryCode
    {
        set => _flag.Picture = Flags.GetCloth(value);
    }

    /// <summary>Turns the flag once around its pole.</summary>
    public void PlaySpinAnimation()
    {
        Tweens.Kill(_flag, complete: true);
        Tweens
            .FromTo(0, 1, SpinSeconds, turn =>
                _flag.Object.LocalScale = _flag.Object.LocalScale.WithX(MathF.Cos(turn * MathF.Tau))
            )
            .WithTarget(_flag)
            .On(TimeSource.Unscaled);
    }

    static Picture PolePicture =>
        Picture.GetOrMake(
            "Flag pole",
            PoleHeight,
            PoleHeight,
            drawing =>
            {
                var x = PoleHeight / 2;
                drawing.FillRadialGradient(
                    Shape.Ellipse(x + 6, PoleHeight - 4, 32, ShadowHeight / 2),
                    Palette.Ink.WithAlpha(0.5f),
                    Palette.Ink.WithAlpha(0)
                );
                drawing.Fill(Shape.Box(x - 6, 10, 12, PoleHeight - 12, 6), Palette.GroundSide);
                drawing.Fill(Shape.Box(x - 6, 10, 7, PoleHeight - 14, 3.5f), Colour.White);
                drawing.Fill(Shape.Circle(x, 10, 10), Palette.Gold);
            },
            overhang: ShadowHeight
        );
}
