namespace Tolva2.Ui;

/// <summary>A title on a band whose colour changes from left to right. A light moves across it every few seconds.</summary>
public class TitleBand : Element
{
    const float BandHeight = 110;
    const float ShineInterval = 2.5f;
    const float ShineSeconds = 0.9f;

    readonly Image _body;
    readonly Image _mask;
    readonly Image _light;
    (Colour Left, Colour Right) _colours;

    public TitleBand(UiKit kit, string translationKey, Colour left, Colour right, float width)
        : base("Header")
    {
        SetSize(new(width, BandHeight));
        Add(_body = new Image("Body"));
        _body.FillParent();
        Add(_mask = new Image("Mask"));
        _mask.MasksChildren = true;
        _mask.FillParent();
        _mask.Add(_light = new Image("Light"));
        _light.Picture = ControlPictures.Light;
        _light.Tint = Colour.White.WithAlpha(0.7f);
        _light.SetSize(new(BandHeight * 1.2f));
        Add(Label = kit.Text(translationKey, TextStyles.On(left, 54), width - 80, 90));
        SetColours(left, right);
    }

    public Label Label { get; }

    /// <summary>Whether a light moves across the band every few seconds.</summary>
    public bool HasShine
    {
        get => _light.Object.IsActive;
        // The mask is switched off too, because a mask takes time to draw even if nothing is visible in it.
        set => _light.Object.IsActive = _mask.Object.IsActive = value;
    }

    /// <summary>Parent for effects on the band. They appear behind the text, and are cut off at the edges of the band.</summary>
    protected Element EffectsLayer => _mask;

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
