namespace Tolva2.Ui;

/// <summary>Bubbles that drift through the filled part of a progress bar, faster while the bar fills.</summary>
public sealed class ProgressBubblesView : Element
{
    const int PatternWidth = 256;
    const int PatternHeight = 64;
    const int Bubbles = 10;

    /// <summary>How fast the bubbles drift, in lengths of their repeating pattern per second.</summary>
    const float IdleSpeed = 0.1f;
    const float RushLength = 5;
    const float RushSeconds = 2;

    float _rush;

    public ProgressBubblesView(ProgressBar bar)
        : base("Bubbles")
    {
        var end = bar.Height / 2;
        FillParent(new(end, 0, end, 0));
    }

    static BitmapTexture Pattern => field ??= DrawPattern();

    /// <summary>Makes the bubbles rush ahead while the bar fills.</summary>
    /// <param name="filledFraction">How much of the bar fills, from 0 to 1.</param>
    public void Play(float filledFraction, float seconds)
    {
        Tweens.Kill(this);
        Tweens
            .To(
                () => _rush,
                rush => _rush = rush,
                _rush + filledFraction * seconds * RushLength,
                filledFraction * RushSeconds + seconds
            )
            .WithTarget(this)
            .On(TimeSource.Unscaled);
    }

    protected override void Draw(Painter painter)
    {
        var scale = Height / PatternHeight;
        var from = (Clock.UnscaledTime * IdleSpeed + _rush) % 1;
        if (Width > 0)
            painter.Add(
                Pattern,
                LocalArea,
                Colour.White,
                new Rect(1 - from, 0, Width / (PatternWidth * scale), 1)
            );
    }

    static BitmapTexture DrawPattern() =>
        BitmapTexture.Draw(
            PatternWidth,
            PatternHeight,
            drawing =>
            {
                var dice = new Dice(7);
                const float room = (float)PatternWidth / Bubbles;
                for (var i = 0; i < Bubbles; i++)
                {
                    var radius = dice.Between(2.5f, 9);
                    var x = i * room + dice.Between(radius, room - radius);
                    var y = dice.Between(radius, PatternHeight - radius);
                    drawing.Fill(Shape.Circle(x, y, radius), Colour.White.WithAlpha(0.28f));
                }
            },
            repeats: true
        );
}

/// <summary>White line at the end of the filled part of a progress bar. It is visible only while the bar fills.</summary>
public sealed class ProgressDividerView : Element
{
    const float ShowSeconds = 0.1f;
    const float FadeSeconds = 0.5f;
    const float LineWidth = 10;

    public ProgressDividerView(ProgressBar bar)
        : base("Divider")
    {
        SetSize(new(LineWidth, bar.Height));
        Alpha = 0;
        this.On(new(1, 0.5f));
    }

    public void Play(float seconds)
    {
        Tweens.Kill(this);
        this.FadeTo(1, ShowSeconds);
        this.FadeTo(0, FadeSeconds).Delay(seconds);
    }

    protected override void Draw(Painter painter) => painter.Fill(LocalArea, Colour.White);
}
