namespace Tolva2.Ui;

/// <summary>A row of equal pictures that shows how many steps are reached, for example two of three stars.</summary>
public sealed class Steps : StackPanel
{
    const float PopScale = 1.35f;
    const float PopSeconds = 0.3f;

    static readonly Colour MissingColour = Palette.Ink.WithAlpha(0.4f);

    readonly List<Image> _steps = [];
    readonly Picture _picture;
    readonly Colour _colour;

    internal Steps(int count, Picture picture, Vector2 size, Colour colour)
    {
        IsHorizontal = true;
        Spacing = size.Y * 0.2f;
        _picture = picture;
        _colour = colour;
        for (var i = 0; i < count; i++)
        {
            var step = new Image($"Step {i + 1}");
            step.SetSize(size);
            _steps.Add(step);
            Add(step);
        }
        Show(0);
    }

    public int Count => _steps.Count;

    /// <summary>How many steps are reached. Their pictures are coloured, and the others are pale.</summary>
    public int Value { get; private set; }

    /// <summary>Picture of steps that are not reached, or null if they look like the others, but pale.</summary>
    public Picture? MissingPicture
    {
        get;
        set
        {
            field = value;
            Show(Value);
        }
    }

    /// <summary>The picture of one step, for example as the target of a star that flies there.</summary>
    public Image this[int index] => _steps[index];

    /// <summary>Colours the pictures of the first steps, up to the given number.</summary>
    /// <param name="isAnimated">True to enlarge the newly reached steps for a moment.</param>
    public void Show(int value, bool isAnimated = false)
    {
        for (var i = 0; i < Count; i++)
        {
            (_steps[i].Picture, _steps[i].Tint) =
                i < value ? (_picture, _colour)
                : MissingPicture is null ? (_picture, MissingColour)
                : (MissingPicture, Colour.White);
            if (isAnimated && i >= Value && i < value)
                PulseStep(_steps[i]);
        }
        Value = value;
    }

    static void PulseStep(Image step)
    {
        Tweens.Kill(step);
        step.Object.LocalScale = new(PopScale);
        step.GrowTo(1, PopSeconds, Ease.OutBack);
    }
}
