namespace Tolva2.Ui;

/// <summary>A title on a band whose colour changes from left to right. A light moves across it every few seconds.</summary>
public class TitleBand : Element
{
    const float ShineInterval = 2.5f;
    const float ShineSeconds = 0.9f;

    Image _body = null!;
    Image _mask = null!;
    Image _light = null!;
    (Colour Left, Colour Right) _colours;

    public Label Label { get; private set; } = null!;

    /// <summary>Whether a light moves across the band every few seconds.</summary>
    public bool HasShine
    {
        get => _light.Object.IsActive;
        // The mask is switched off too, because a mask takes time to draw even if nothing is visible in it.
        set => _light.Object.IsActive = _mask.Object.IsActive = value;
    }

    /// <summary>Parent for effects on the band. They appear behind the text, and are cut off at the edges of the band.</summary>
    protected Element EffectsLayer => _mask;

    internal static T Make<T>(Label label, Vector2 size, Colour left, Colour right)
        where T : TitleBand, new()
    {
        var band = New<T>("Header");
        band.SetSize(size);
        band.Add(band._body = new Image("Body"));
        band._body.FillParent();
        band.Add(band._mask = new Image("Mask"));
        band._mask.MasksChildren = true;
        band._mask.FillParent();
        band._mask.Add(band._light = new Image("Light"));
        band._light.Picture = ControlPictures.Light;
        band._light.Tint = Colour.White.WithAlpha(0.7f);
        band._light.SetSize(new(size.Y * 1.2f));
        band.Add(band.Label = label);
        band.SetColours(left, right);
        return band;
    }

    public void SetColours(Colour left, Colour right)
    {
        _colours = (left, right);
        _body.Picture = _mask.Picture = ControlPictures.GradientBand(left, right, Size);
        Label.Style = TextStyles.On(left.Mix(right, 0.5f), Label.Style.Size);
    }

    protected override void OnResized()
    {
        if (Label is not null)
            SetColours(_colours.Left, _colours.Right);
    }

    protected override void OnUpdate()
    {
        var fraction = Clock.UnscaledTime % ShineInterval / ShineSeconds;
        var maxOffset = Width / 2 + _light.Width;
        _light.AnchoredPosition = new(Maths.Lerp(-maxOffset, maxOffset, fraction), 0);
    }
}
