using Tolva2.Presentation;
using Tolva2.Ui;
using static Tolva2.Ui.Placing;

namespace Tolva2.Screens;

/// <summary>One way to cover the screen. How far it is covered runs from 0 to 1 and back.</summary>
public abstract class LoadingViewBase : Element
{
    float _share;
    Tween? _moving;

    protected abstract float InSeconds { get; }

    protected virtual float OutSeconds => InSeconds;

    protected virtual Ease Ease => Ease.Linear;

    /// <summary>What is heard while it comes, and while it goes.</summary>
    protected virtual (string In, string Out) SoundNames => ("", "");

    public virtual void Build(Kit kit)
    {
        Stretch();
        TakesPointer = true;
        Object.IsActive = false;
    }

    public void Show(Action covered, float? seconds)
    {
        Object.IsActive = IsInteractive = true;
        Feedback.Play(SoundNames.In);
        Move(1, seconds ?? InSeconds, covered);
    }

    public void Hide(Action gone, float? seconds)
    {
        IsInteractive = false;
        Feedback.Play(SoundNames.Out);
        Move(0, seconds ?? OutSeconds, () =>
        {
            Object.IsActive = false;
            gone();
        });
    }

    protected abstract void Cover(float share);

    void Move(float to, float seconds, Action done)
    {
        _moving?.Kill();
        _moving = Tweens
            .Number(_share, to, seconds, share => Cover(_share = share))
            .On(Pace.Unscaled)
            .Ease(Ease)
            .WithTarget(this)
            .OnComplete(done);
    }
}

/// <summary>Dims what is below and turns a ring.</summary>
sealed class DimOverlay : LoadingViewBase
{
    const float RingSize = 170;
    const float TurnSeconds = 1.4f;
    const float Darkness = 0.6f;

    protected override float InSeconds => 0.2f;

    public override void Build(Kit kit)
    {
        base.Build(kit);
        var ring = kit.Icon(Ring, RingSize).At(Middle);
        ring.Object.Add(new RotateView { FullRotationTime = TurnSeconds });
        Add(ring);
        Cover(0);
    }

    protected override void Cover(float share) => Alpha = share;

    protected override void Draw(Painter painter)
    {
        var dark = Palette.Ink.WithAlpha(Darkness);
        painter.Fill(Inside, dark);
        painter.CoverSurroundings(Inside, dark, dark);
    }

    static Picture Ring => Picture.Of("Loading ring", 100, 100, drawing =>
        {
            for (var i = 0; i < 8; i++)
            {
                var place = Maths.Direction(i * 45) * 38;
                drawing.Fill(
                    Shape.Circle(50 + place.X, 50 - place.Y, 5 + i * 0.6f),
                    Colour.White.WithAlpha(0.2f + i * 0.1f)
                );
            }
        });
}

/// <summary>Clouds close in from both sides, the lower ones in front.</summary>
sealed class CloudsOverlay : LoadingViewBase
{
    const float CloudWidth = 1300;
    const float CloudHeight = 600;

    /// <summary>How far the clouds of each row hang back when the screen is covered.</summary>
    static readonly float[] Rows = [0, 130, 40, 160, 70, 10, 120, 50];

    static readonly Colour Mist = "#BFE0F5";

    readonly List<(Image Cloud, float Closed, float Open)> _clouds = [];

    /// <summary>How much they cover, from 0 to 1.</summary>
    float _thickness;

    protected override float InSeconds => 1.3f;

    protected override (string In, string Out) SoundNames => ("CloudsIn", "CloudsOut");

    protected override Ease Ease => Ease.InOutSine;

    public override void Build(Kit kit)
    {
        base.Build(kit);
        for (var row = 0; row < Rows.Length; row++)
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                AddCloud(row, side);
        Cover(0);
    }

    protected override void Draw(Painter painter) =>
        painter.CoverSurroundings(
            Inside,
            Colour.White.WithAlpha(_thickness),
            Mist.WithAlpha(_thickness)
        );

    protected override void Cover(float share)
    {
        _thickness = share;
        foreach (var (cloud, closed, open) in _clouds)
            cloud.AnchoredPosition = cloud.AnchoredPosition with
            {
                X = Maths.Lerp(open, closed, share),
            };
    }

    void AddCloud(int row, int side)
    {
        var cloud = New<Image>("Cloud");
        cloud.SetSize(new(CloudWidth, CloudHeight));
        cloud.Picture = Cloud;
        var height = Camera.Canvas.Y * (0.5f - row / (Rows.Length - 1f));
        Add(cloud.On(Middle, y: height));
        // The sides do not meet as mirror images.
        var back = Rows[(row + (side > 0 ? 3 : 0)) % Rows.Length];
        _clouds.Add(
            (cloud, side * (CloudWidth * 0.2f + back), side * (CloudWidth * 0.95f + back * 2))
        );
    }

    static Picture Cloud => Picture.Of("Loading cloud", 650, 300, drawing =>
        {
            var cloud = Shape.Box(10, 120, 630, 165, 82);
            foreach (
                var (x, y, radius) in (ReadOnlySpan<(float, float, float)>)
                    [(120, 140, 80), (235, 105, 95), (375, 118, 108), (515, 140, 88)]
            )
                cloud = cloud.With(Shape.Circle(x, y, radius));
            drawing.Shadow(cloud, Palette.WaterFoot.WithAlpha(0.35f), 8, 4);
            drawing.Fill(cloud, Colour.White, Mist);
        });
}

/// <summary>Water rises over the screen, with a wave before it.</summary>
sealed class WipeOverlay : LoadingViewBase
{
    const float CrestHeight = 200;
    const float Sway = 180;
    const float FoamHeight = 26;

    SeaBackground _sea = null!;
    Image _foam = null!;
    Image _crest = null!;

    protected override float InSeconds => 0.6f;

    protected override Ease Ease => Ease.InOutSine;

    public override void Build(Kit kit)
    {
        base.Build(kit);
        Add(_sea = SeaBackground.Make());
        _sea.Add(_foam = MakeCrest("#C9EEFC"));
        _sea.Add(_crest = MakeCrest(Palette.WaterTop));
        Cover(0);
    }

    protected override void Cover(float share)
    {
        _sea.AnchoredPosition = new(0, (Camera.Canvas.Y + CrestHeight + FoamHeight) * (share - 1));
        _crest.AnchoredPosition = new(Sway * (share - 0.5f), CrestHeight * 0.4f);
        _foam.AnchoredPosition = _crest.AnchoredPosition + new Vector2(FoamHeight);
    }

    static Image MakeCrest(Colour colour)
    {
        var crest = New<Image>("Crest");
        crest.SetSize(new(Camera.Canvas.X + Sway * 2, CrestHeight));
        crest.Picture = Crest;
        crest.Tint = colour;
        return crest.On(Top);
    }

    static Picture Crest => Picture.Of("Loading wave", 720, 100, drawing =>
        {
            const int waves = 4;
            var outline = new List<Vector2>
            {
                new(drawing.Width, drawing.Height),
                new(0, drawing.Height),
            };
            for (var x = 0f; x <= drawing.Width; x += 3)
                outline.Add(new(x, 30 - 24 * MathF.Sin(x / drawing.Width * waves * MathF.Tau)));
            drawing.Fill(Shape.Polygon([.. outline]), Colour.White);
        });
}

/// <summary>Fades to a picture.</summary>
sealed class ImageOverlay : LoadingViewBase
{
    Image _image = null!;

    protected override float InSeconds => 0.6f;

    protected override float OutSeconds => 0.3f;

    public void SetImage(Picture picture) => _image.Picture = picture;

    public override void Build(Kit kit)
    {
        base.Build(kit);
        Add(_image = New<Image>("Picture"));
        _image.Stretch();
        Cover(0);
    }

    protected override void Cover(float share) => Alpha = share;
}
