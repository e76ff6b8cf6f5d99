namespace Tolva2.Presentation;

/// <summary>Draws a headline with stars around it. The headline pops up, shakes and shrinks away.</summary>
public sealed class GamePlayTextEffectView : Element
{
    const float PopUpSeconds = 0.25f;

    /// <summary>Scale at which the headline appears, large enough to be read at once.</summary>
    const float StartScale = 0.6f;
    const float ShrinkSeconds = 0.12f;
    const float ShrinkDelay = 0.1f;
    const float ShakeUnits = 20;
    const float ShakesPerStrength = 30;

    /// <summary>Size into which the text is fitted, in canvas units.</summary>
    static readonly Vector2 TextSize = new(1000, 180);

    /// <summary>How far the headline is above the middle of the screen, where the player's character is.</summary>
    const float OffsetY = 445;

    readonly Element _container;
    readonly WavingText _text;
    readonly ParticleEmitter _confetti;
    Sequence? _textEffectSequence;

    public GamePlayTextEffectView()
        : base("Headline")
    {
        // Outside of the canvas, only elements in this frame are visible.
        var frame = Add(new FullWidthElement("Frame"));
        frame.Add(_container = new Element("Container"));
        _confetti = new SceneObject("Confetti", _container.Object).Add(
            HudParticleEffects.MakeHeadlineStars()
        );
        _container.Add(_text = new WavingText());
        _text.SetSize(TextSize);
        _container.AnchoredPosition = new(0, OffsetY);
        _container.Object.IsActive = false;
    }

    public bool IsShowing => _container.Object.IsActive;

    public string Text => _text.Text;

    public void Show(GamePlayTextEffectModel model)
    {
        StopAndHide();
        _text.Text = model.Text;
        _text.Colour = model.Color;
        _text.HopHeightFactor = 4 * model.Strength + 0.25f;
        _text.Frequency = MathF.Max(2 - 4 * model.Strength, 0.1f);
        _container.Object.IsActive = true;
        _container.Object.LocalScale = new(StartScale);
        _confetti.RandomStartColours = new(model.Color, Colour.White);
        _confetti.Play();
        _textEffectSequence = Tweens
            .Sequence()
            .Append(_container.ScaleTo(1, PopUpSeconds, Ease.OutBack))
            .Append(
                _text.Shake(
                    new Vector3(ShakeUnits * model.Strength, ShakeUnits * model.Strength, 0),
                    model.Duration,
                    Maths.Round(ShakesPerStrength * model.Strength)
                )
            )
            .AppendInterval(ShrinkDelay)
            .Append(_container.ScaleTo(0, ShrinkSeconds, Ease.InBack))
            .WithTarget(this)
            .OnComplete(StopAndHide);
    }

    public void StopAndHide()
    {
        _textEffectSequence?.Kill();
        _text.LocalPosition = Vector3.Zero;
        _container.Object.IsActive = false;
    }
}
