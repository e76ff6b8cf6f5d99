using Tolva2.Audio;
using Tolva2.Scenery;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Screens;

/// <summary>Base class for overlays that gradually cover the screen, for example while the game loads.</summary>
public abstract class LoadingViewBase : Element
{
    Tween? _coverageTween;

    protected LoadingViewBase()
    {
        FillParent();
        IsPointerTarget = true;
        Object.IsActive = false;
    }

    protected float CoveredScreenFraction { get; private set; }

    protected abstract float SecondsToCoverScreen { get; }

    protected virtual float SecondsToUncoverScreen => SecondsToCoverScreen;

    protected virtual Ease Ease => Ease.Linear;

    /// <summary>Whether the player can already click through the overlay while it disappears.</summary>
    protected virtual bool IgnoresPointerWhileHiding => false;

    /// <summary>Names of the sounds for covering and uncovering the screen, or null if the overlay is silent.</summary>
    protected virtual (string In, string Out)? TransitionSoundNames => null;

    public void Show(Action onCovered, float? seconds)
    {
        Object.IsActive = IsInteractive = true;
        IgnoresPointer = false;
        if (TransitionSoundNames is { } sounds)
            Feedback.Play(sounds.In);
        Move(1, seconds ?? SecondsToCoverScreen, onCovered);
    }

    public void Hide(Action onHidden, float? seconds)
    {
        IsInteractive = false;
        IgnoresPointer = IgnoresPointerWhileHiding;
        if (TransitionSoundNames is { } sounds)
            Feedback.Play(sounds.Out);
        Move(0, seconds ?? SecondsToUncoverScreen, () =>
        {
            Object.IsActive = false;
            onHidden();
        });
    }

    protected abstract void SetScreenCoverage(float fraction);

    void Move(float targetFraction, float seconds, Action onDone)
    {
        _coverageTween?.Kill();
        _coverageTween = Tweens
            .FromTo(CoveredScreenFraction, targetFraction, seconds, fraction =>
                SetScreenCoverage(CoveredScreenFraction = fraction)
            )
            .On(TimeSource.Unscaled)
            .Ease(Ease)
            .WithTarget(this)
            .OnComplete(onDone);
    }
}

/// <summary>Overlay that darkens the screen and shows a spinning ring.</summary>
sealed class DimOverlay : LoadingViewBase
{
    const float SpinnerSize = 170;
    const float TurnSeconds = 1.4f;
    const float Darkness = 0.6f;

    public DimOverlay(UiKit kit)
    {
        var ring = kit.Icon(SpinnerPicture, SpinnerSize).At(Middle);
        ring.Object.Add(new RotateView { FullRotationTime = TurnSeconds });
        Add(ring);
        SetScreenCoverage(0);
    }

    protected override float SecondsToCoverScreen => 0.2f;

    protected override void SetScreenCoverage(float fraction) => Alpha = fraction;

    protected override void Draw(Painter painter)
    {
        var dark = Palette.Ink.WithAlpha(Darkness);
        painter.Fill(LocalArea, dark);
        painter.FillOutsideCanvas(LocalArea, dark, dark);
    }

    static Picture SpinnerPicture => Picture.GetOrMake("Loading ring", 100, 100, drawing =>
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

/// <summary>Base class for overlays that are as wide as the window, even beyond the edges of the canvas.</summary>
abstract class FullWidthOverlay : LoadingViewBase
{
    protected FullWidthOverlay() => Add(Frame = new FullWidthElement("Frame"));

    /// <summary>Contains the elements that move over the screen.</summary>
    protected FullWidthElement Frame { get; }

    /// <summary>Colours of the areas above and below the canvas in a tall window. They fade in with the overlay.</summary>
    protected abstract (Colour Top, Colour Foot) ColoursOutsideCanvas { get; }

    protected override void Draw(Painter painter)
    {
        if (Frame.Size.X <= Camera.CanvasSize.X)
            painter.FillOutsideCanvas(
                LocalArea,
                ColoursOutsideCanvas.Top,
                ColoursOutsideCanvas.Foot
            );
    }
}

/// <summary>Overlay of clouds that close in from both sides.</summary>
sealed class CloudsOverlay : FullWidthOverlay
{
    static readonly Colour Mist = "#BFE0F5";

    readonly Clouds _clouds;

    public CloudsOverlay() => Frame.Add(_clouds = new Clouds());

    protected override float SecondsToCoverScreen => 1.3f;

    protected override bool IgnoresPointerWhileHiding => true;

    protected override (string In, string Out)? TransitionSoundNames => ("CloudsIn", "CloudsOut");

    protected override Ease Ease => Ease.InOutSine;

    protected override (Colour Top, Colour Foot) ColoursOutsideCanvas =>
        (Colour.White.WithAlpha(CoveredScreenFraction), Mist.WithAlpha(CoveredScreenFraction));

    protected override void SetScreenCoverage(float fraction) =>
        _clouds.CoveredScreenFraction = fraction;

    sealed class Clouds : Element
    {
        const float CloudWidth = 1300;
        const float CloudHeight = 600;

        /// <summary>Distance from one cloud of a row to the next.</summary>
        const float Spacing = CloudWidth * 0.7f;

        /// <summary>Extra distance of each row's clouds from the middle of the screen, so that the rows look irregular.</summary>
        static readonly float[] RowOffsets = [0, 130, 40, 160, 70, 10, 120, 50];

        readonly Picture _cloud = CloudPicture;

        public Clouds() => FillParent();

        public float CoveredScreenFraction { get; set; }

        protected override void Draw(Painter painter)
        {
            for (var row = 0; row < RowOffsets.Length; row++)
            {
                var height = LocalArea.Top - LocalArea.Height * row / (RowOffsets.Length - 1);
                DrawCloudRow(painter, height, sideSign: -1, RowOffsets[row]);
                // Use the offset of another row, so that the two sides are not mirror images.
                DrawCloudRow(
                    painter,
                    height,
                    sideSign: 1,
                    RowOffsets[(row + 3) % RowOffsets.Length]
                );
            }
        }

        void DrawCloudRow(Painter painter, float y, int sideSign, float offsetX)
        {
            var halfWindow = LocalArea.Width / 2;
            // The root lets the clouds meet and part at full speed, so that they hide everything only briefly.
            var away =
                MathF.Sqrt(1 - CoveredScreenFraction) * (halfWindow + CloudWidth * 0.35f + offsetX);
            for (var x = CloudWidth * 0.2f + offsetX; x < halfWindow + CloudWidth / 2; x += Spacing)
                painter.Add(
                    _cloud,
                    new(
                        LocalArea.Centre.X + sideSign * (x + away) - CloudWidth / 2,
                        y - CloudHeight / 2,
                        CloudWidth,
                        CloudHeight
                    ),
                    Colour.White
                );
        }

        static Picture CloudPicture => Picture.GetOrMake("Loading cloud", 650, 300, drawing =>
            {
                var cloud = Shape.Box(10, 120, 630, 165, 82);
                foreach (
                    var (x, y, radius) in (ReadOnlySpan<(float, float, float)>)
                        [(120, 140, 80), (235, 105, 95), (375, 118, 108), (515, 140, 88)]
                )
                    cloud = cloud.With(Shape.Circle(x, y, radius));
                drawing.DrawShadow(cloud, Palette.WaterBottom.WithAlpha(0.35f), 8, 4);
                drawing.Fill(cloud, Colour.White, Mist);
            });
    }
}

/// <summary>Overlay of water that rises over the screen, with foam at the top.</summary>
sealed class WipeOverlay : FullWidthOverlay
{
    /// <summary>Fraction of the transition in which the area below or above the canvas fades in.</summary>
    const float CanvasEdgeFraction = 0.1f;

    const float FoamHeight = 24;

    readonly Water _water = new();

    public WipeOverlay()
    {
        Frame.Add(_water);
        SetScreenCoverage(0);
    }

    protected override float SecondsToCoverScreen => 0.6f;

    protected override Ease Ease => Ease.InOutSine;

    /// <summary>The area below the canvas fades in at the start, the area above it when the water has reached the top.</summary>
    protected override (Colour Top, Colour Foot) ColoursOutsideCanvas =>
        (
            Palette.WaterTop.WithAlpha(
                Math.Clamp((CoveredScreenFraction - 1) / CanvasEdgeFraction + 1, 0, 1)
            ),
            Palette.WaterBottom.WithAlpha(
                Math.Clamp(CoveredScreenFraction / CanvasEdgeFraction, 0, 1)
            )
        );

    protected override void SetScreenCoverage(float fraction) =>
        _water.AnchoredPosition = new(0, (Camera.CanvasSize.Y + FoamHeight) * (fraction - 1));

    sealed class Water : Element
    {
        public Water()
        {
            FillParent();
            Object.Add(new SeaSurfaceView(this));
        }

        protected override void Draw(Painter painter) =>
            painter.Fill(
                new(LocalArea.X, LocalArea.Top, LocalArea.Width, FoamHeight),
                Colour.White
            );
    }
}

/// <summary>Overlay that fades in a picture.</summary>
sealed class ImageOverlay : LoadingViewBase
{
    readonly Image _image;

    public ImageOverlay()
    {
        Add(_image = new Image("Picture"));
        _image.FillParent();
        SetScreenCoverage(0);
    }

    protected override float SecondsToCoverScreen => 0.6f;

    protected override float SecondsToUncoverScreen => 0.3f;

    public void SetImage(Picture picture) => _image.Picture = picture;

    protected override void SetScreenCoverage(float fraction) => Alpha = fraction;
}
