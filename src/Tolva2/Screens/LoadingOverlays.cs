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
    const float Turn = -260;
    const float Darkness = 0.6f;

    Image _ring = null!;

    protected override float InSeconds => 0.2f;

    public override void Build(Kit kit)
    {
        base.Build(kit);
        Add(_ring = kit.Icon(Ring, RingSize).At(Middle));
        Cover(0);
    }

    protected override void Cover(float share) => Alpha = share;

    protected override void Draw(Painter painter) =>
        painter.Fill(Inside, Palette.Ink.WithAlpha(Darkness));

    protected override void OnUpdate() => _ring.Object.LocalAngle = Clock.UnscaledTime * Turn;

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

/// <summary>Clouds close in from both sides.</summary>
sealed class CloudsOverlay : LoadingViewBase
{
    const int Rows = 6;
    const float CloudWidth = 1300;
    const float CloudHeight = 620;

    readonly List<(Image Cloud, float Way)> _clouds = [];

    protected override float InSeconds => 1.3f;

    protected override (string In, string Out) SoundNames => ("CloudsIn", "CloudsOut");

    protected override Ease Ease => Ease.InOutSine;

    public override void Build(Kit kit)
    {
        base.Build(kit);
        for (var row = 0; row < Rows; row++)
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            {
                var cloud = New<Image>("Cloud");
                cloud.SetSize(new(CloudWidth, CloudHeight));
                cloud.Picture = Cloud;
                Add(cloud);
                cloud.At(Middle, y: (row - (Rows - 1) / 2f) * CloudHeight * 0.62f);
                _clouds.Add((cloud, side * (CloudWidth * 1.1f + row % 2 * 160)));
            }
        Cover(0);
    }

    protected override void Cover(float share)
    {
        foreach (var (cloud, way) in _clouds)
            cloud.AnchoredPosition = cloud.AnchoredPosition with
            {
                X = way * (1 - share) + MathF.Sign(way) * CloudWidth * 0.27f,
            };
    }

    static Picture Cloud => Picture.Of("Loading cloud", 650, 310, drawing =>
        {
            (float X, float Y, float Radius)[] puffs =
            [
                (110, 170, 100),
                (230, 120, 115),
                (370, 130, 125),
                (520, 165, 110),
                (170, 215, 90),
                (320, 205, 100),
                (460, 215, 90),
            ];
            foreach (var (x, y, radius) in puffs)
                drawing.Fill(Shape.Circle(x, y + 6, radius), "#D5E9F7");
            foreach (var (x, y, radius) in puffs)
                drawing.Fill(Shape.Circle(x, y - 6, radius - 6), Colour.White);
        });
}

/// <summary>A wave of water runs over the screen.</summary>
sealed class WipeOverlay : LoadingViewBase
{
    SeaBackground _sea = null!;

    protected override float InSeconds => 0.6f;

    protected override Ease Ease => Ease.InOutSine;

    public override void Build(Kit kit)
    {
        base.Build(kit);
        Add(_sea = New<SeaBackground>("Sea"));
        _sea.Stretch();
        Cover(0);
    }

    protected override void Cover(float share) =>
        _sea.AnchoredPosition = new(0, Camera.Canvas.Y * (share - 1));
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
