using Tolva2.Ui;

namespace Tolva2.Chests;

/// <summary>A chest whose lid flies open and falls shut again.</summary>
public sealed class ChestView : Element
{
    const float ChestWidth = 440;
    const float BodyHeight = 250;
    const float LidHeight = 170;
    const float LidRise = 150;
    const float LidTilt = 14;

    static readonly Colour Metal = "#FFCB2E";
    static readonly Colour MetalShade = "#D98A00";

    Image _body = null!;
    Image _lid = null!;
    Image _light = null!;
    UIBumpAnimation _hops = null!;

    static Vector2 LidPlace => new(0, BodyHeight / 2 + LidHeight / 2 - 64);

    public static ChestView Make(Kit kit)
    {
        var view = New<ChestView>("Chest");
        view.SetSize(new(ChestWidth, BodyHeight + LidHeight));
        view.Add(view._light = kit.Icon(Light, 820).On(Placing.Middle, y: 90));
        view.Add(view._body = New<Image>("Body"));
        view._body.SetSize(new(ChestWidth, BodyHeight));
        view.Add(view._lid = New<Image>("Lid"));
        view._lid.SetSize(new(ChestWidth + 24, LidHeight));
        view._hops = view.Object.Add(new UIBumpAnimation { Height = 34, Duration = 0.3f });
        return view;
    }

    /// <summary>It hops now and then until somebody opens it.</summary>
    public void SetWaiting(bool isWaiting) => _hops.Enabled = isWaiting;

    /// <summary>Shut, in the colour of its kind.</summary>
    public void Init(ChestType type)
    {
        var colour = ColourOf(type);
        _body.Picture = Body(colour);
        _lid.Picture = Lid(colour);
        Tweens.Kill(_lid);
        _lid.AnchoredPosition = LidPlace;
        _lid.Object.LocalAngle = 0;
        _light.Alpha = 0;
    }

    public static Colour ColourOf(ChestType type) =>
        type switch
        {
            ChestType.Gems => "#22C08A",
            ChestType.Skin => "#A65BFF",
            _ => "#C97A2B",
        };

    /// <summary>Something in it wants out.</summary>
    public Tween Rattle(float seconds) =>
        this.Shake(new(16, 10, 0), seconds, vibrato: 26).On(Pace.Unscaled);

    public void Open()
    {
        _ = _lid.GlideTo(LidPlace + new Vector2(0, LidRise), 0.25f).Ease(Ease.OutBack);
        _ = _lid.TurnTo(LidTilt, 0.25f).On(Pace.Unscaled);
        _ = _light.FadeTo(1, 0.15f);
    }

    public void Shut()
    {
        _ = _lid.GlideTo(LidPlace, 0.2f).Ease(Ease.InQuad);
        _ = _lid.TurnTo(0, 0.2f).On(Pace.Unscaled);
        _ = _light.FadeTo(0, 0.2f);
    }

    static Picture Light =>
        Picture.Of("Light of a chest", 300, 300, drawing =>
            drawing.Shadow(Shape.Circle(150, 150, 70), "#FFE27AE6", 36, 0)
        );

    static Picture Body(Colour colour) =>
        Picture.Of(
            $"Chest body {colour.ToHex()}",
            ChestWidth,
            BodyHeight,
            drawing =>
            {
                var box = Shape.Box(0, 0, ChestWidth, BodyHeight, 34);
                drawing.Shadow(box, Palette.Ink.WithAlpha(0.35f), 12, 16);
                drawing.Fill(box, colour.Darker(0.5f));
                drawing.Fill(
                    Shape.Box(0, 0, ChestWidth, BodyHeight - 26, 34),
                    colour.Darker(0.12f)
                );
                // The dark inside, seen as soon as the lid is up
                drawing.Fill(
                    Shape.Box(16, 10, ChestWidth - 32, 44, 18),
                    Palette.Ink.WithAlpha(0.75f)
                );
                foreach (var x in (ReadOnlySpan<float>)[58, ChestWidth - 58 - 40])
                {
                    drawing.Fill(Shape.Box(x, 60, 40, BodyHeight - 60, 6), MetalShade);
                    drawing.Fill(Shape.Box(x, 60, 40, BodyHeight - 84, 6), Metal);
                }
            },
            overhang: 34
        );

    static Picture Lid(Colour colour) =>
        Picture.Of($"Chest lid {colour.ToHex()}", ChestWidth + 24, LidHeight, drawing =>
        {
            var width = drawing.Width;
            drawing.Fill(Shape.Box(0, 0, width, LidHeight, 60), colour.Darker(0.32f));
            drawing.Fill(Shape.Box(0, 0, width, LidHeight - 20, 56), colour.Lighter(0.1f));
            drawing.Fill(Shape.Box(50, 18, width - 100, 24, 12), Colour.White.WithAlpha(0.3f));
            foreach (var x in (ReadOnlySpan<float>)[70, width - 70 - 40])
                drawing.Fill(Shape.Box(x, 0, 40, LidHeight - 20, 4), Metal);
            drawing.Fill(Shape.Box(width / 2 - 48, LidHeight - 96, 96, 96, 22), MetalShade);
            drawing.Fill(Shape.Box(width / 2 - 48, LidHeight - 96, 96, 84, 22), Metal);
            drawing.Fill(Shape.Circle(width / 2, LidHeight - 62, 14), "#8A5A00");
            drawing.Fill(Shape.Box(width / 2 - 7, LidHeight - 62, 14, 30, 4), "#8A5A00");
        });
}
