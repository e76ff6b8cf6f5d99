namespace Tolva2.Ui;

/// <summary>A share as a filled bar in a dark frame, with room for a text on it.</summary>
public sealed class Bar : Element
{
    internal const float Frame = 7;

    public Image Fill { get; internal set; } = null!;

    internal Image Rest { get; set; } = null!;

    public Label Label { get; internal set; } = null!;

    public float Share { get; private set; }

    public void SetShare(float share)
    {
        Share = Math.Clamp(share, 0, 1);
        Fill.Object.IsActive = Share > 0;
        // Narrower than high, it would lose its round ends.
        var room = Size - new Vector2(Frame * 2);
        Fill.SetSize(new(Math.Max(room.Y, room.X * Share), room.Y));
    }

    public void SetColour(Colour colour) =>
        Fill.Picture = Surface.BarFill(colour, Height - Frame * 2);

    /// <summary>The rest of the bar belongs to somebody else.</summary>
    public void SetColours(Colour colour, Colour rest)
    {
        SetColour(colour);
        Rest.Picture = Surface.BarFill(rest, Height - Frame * 2);
    }

    public ValueTween<float> FillTo(float share, float seconds)
    {
        Tweens.Kill(this);
        return Tweens.To(() => Share, SetShare, share, seconds).WithTarget(this).On(Pace.Unscaled);
    }

    /// <summary>A light runs over it once.</summary>
    public void Shine() => this.Shine(Surface.Pill(Colour.White, Height));

    protected override void OnResized()
    {
        if (Fill is not null)
            SetShare(Share);
    }
}
