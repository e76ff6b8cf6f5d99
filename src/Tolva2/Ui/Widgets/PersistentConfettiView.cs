using Tolva2.Audio;

namespace Tolva2.Ui;

/// <summary>Confetti that falls over the whole screen when the player achieves something great.</summary>
public sealed class PersistentConfettiView : Element, IService
{
    /// <summary>Number of pieces over the width of the canvas. A wider window gets more in proportion.</summary>
    const int Pieces = 120;

    const float FadeSeconds = 0.2f;

    /// <summary>Drawing order above all popups.</summary>
    const int OrderOnTop = 250;

    internal static readonly Gradient Colours = new(
        (0, "#FF5B6E"),
        (0.25f, "#FFC928"),
        (0.5f, "#2FCB74"),
        (0.75f, "#3D7BFF"),
        (1, "#A65BFF")
    );

    readonly ParticleEmitter _confettiEffect;

    /// <summary>Parent of the confetti that falls over the whole screen.</summary>
    Element _defaultParent = null!;

    public PersistentConfettiView()
        : base("Confetti")
    {
        this.On(ElementLayout.Top, y: 60);
        // In a wide window, confetti also falls beside the canvas.
        var frame = Add(new FullWidthElement("Frame"));
        _confettiEffect = frame.Object.Add(
            new ParticleEmitter
            {
                ParticleSettings = new(PiecePicture)
                {
                    LifetimeSeconds = (1.6f, 2.6f),
                    Size = (22, 38),
                    Speed = (200, 1100),
                    StartAngleDegrees = (0, 360),
                    SpinDegreesPerSecond = (-500, 500),
                    Gravity = new(0, -900),
                    Drag = 0.5f,
                },
                RandomStartColours = Colours,
                PlaysWhenEnabled = false,
                TimeSource = TimeSource.Unscaled,
            }
        );
    }

    public void OnServiceInitialize()
    {
        _defaultParent = ParentElement!;
        Stop();
        ServiceController.Get<UIController>().ViewOpening += FadeOutIfScreenOpens;
    }

    public void Play()
    {
        ReturnToTop();
        ThrowConfetti();
    }

    /// <summary>Lets confetti fall behind an element, so that it does not cover the texts there.</summary>
    /// <param name="element">Child of an element that is as large as the canvas.</param>
    public void PlayBehind(Element element)
    {
        Order = null;
        element.ParentElement!.Add(this);
        Object.SiblingIndex = element.Object.SiblingIndex;
        ThrowConfetti();
    }

    void ThrowConfetti()
    {
        Tweens.Kill(this);
        Alpha = 1;
        var width = FullWidthElement.WindowWidth;
        _confettiEffect.ParticlesPerBurst = (int)(Pieces * width / Camera.CanvasSize.X);
        _confettiEffect.Shape = EmissionShape.Cone(
            width / 2,
            directionDegrees: -90,
            spreadDegrees: 170
        );
        _confettiEffect.Play();
        Feedback.Play("ConfettiBig");
        Feedback.Play(HapticGroups.Confetti);
    }

    public void FadeOutAndStop() => this.FadeTo(0, FadeSeconds).OnComplete(Stop);

    public void Stop()
    {
        _confettiEffect.Stop();
        _confettiEffect.Clear();
        ReturnToTop();
    }

    protected override void OnDestroyed()
    {
        ServiceController.TryGet<UIController>()?.ViewOpening -= FadeOutIfScreenOpens;
        base.OnDestroyed();
    }

    void ReturnToTop()
    {
        _defaultParent.Add(this);
        Order = OrderOnTop;
    }

    /// <summary>Ends the confetti when another screen opens, because it belongs to the screen before.</summary>
    void FadeOutIfScreenOpens(UIView view)
    {
        if (view is UIScreenView)
            FadeOutAndStop();
    }

    internal static Picture PiecePicture =>
        Picture.GetOrMake("Confetti", 40, 24, drawing =>
            drawing.Fill(Shape.Box(0, 0, 40, 24, 5), Colour.White)
        );
}
