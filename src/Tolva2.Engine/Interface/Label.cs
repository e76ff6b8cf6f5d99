using System.Runtime.CompilerServices;

namespace Tolva2.Engine;

/// <summary>An element that shows plain text, or a translated text that is looked up by its translation key.</summary>
[UnusedInGame(nameof(LinkClick), Reason = "no text of the game contains a link")]
public sealed class Label(string? name = null) : Element(name)
{
    /// <summary>How far a style's plate reaches beyond the text on each side, as a fraction of the font size.</summary>
    static readonly Vector2 PlateMargin = new(0.8f, 0.3f);

    TextLayout _layout = new();
    object[] _values = [];
    char[] _letters = [];
    int _length;
    string? _text = "";
    string _term = "";
    Action<string>? _linkClick;

    /// <summary>Raised when the player clicks a link in the text, with the id of the link.</summary>
    public event Action<string>? LinkClick
    {
        add
        {
            _linkClick += value;
            IsPointerTarget = true;
        }
        remove => _linkClick -= value;
    }

    public TextStyle Style
    {
        get;
        set => ChangeTextSetting(ref field, value);
    } = new();

    /// <summary>Whether markup tags in the text are applied. Turn this off for text that a player typed.</summary>
    public bool ParsesMarkup
    {
        get;
        set => ChangeTextSetting(ref field, value);
    } = true;

    /// <summary>Whether the label takes the width and height of its text, so that lines never wrap.</summary>
    public bool ResizesToText
    {
        get;
        set => ChangeTextSetting(ref field, value);
    }

    /// <summary>Whether the label takes the height of its text, but keeps its own width.</summary>
    public bool ResizesHeightToText
    {
        get;
        set => ChangeTextSetting(ref field, value);
    }

    /// <summary>The key of the translated text, or empty if the label shows plain text.</summary>
    public string TranslationKey
    {
        get => _term;
        set => ShowTranslation(value);
    }

    /// <summary>The text that is shown now. Setting this property clears the <see cref="TranslationKey"/>.</summary>
    public string Text
    {
        get => _text ??= new(_letters, 0, _length);
        set => SetText(value);
    }

    /// <summary>The font size in use. It is smaller than that of the <see cref="Style"/> if the text was shrunk to fit.</summary>
    public float FontSize => Set().FontSize;

    /// <summary>Width and height of the text itself, which may be smaller than the label.</summary>
    public Vector2 TextSize => Set().Size;

    /// <summary>The letters of the text, to move or colour them one by one. A change of the text resets them.</summary>
    public Span<PlacedLetter> Letters
    {
        get
        {
            Redraw();
            return Set().Letters;
        }
    }

    /// <summary>Callback that may change the quads of the letters before they are drawn, for example to slant the text.</summary>
    public Action<Span<Quad>>? QuadModifier
    {
        get => _layout.QuadModifier;
        set
        {
            _layout.QuadModifier = value;
            _ = Letters;
        }
    }

    protected internal override bool UsesDrawCache => true;

    /// <summary>Shows the translation for a key, with the values in place of "{0}", "{1}" and so on.</summary>
    public void ShowTranslation(string translationKey, params object[] values)
    {
        (_term, _values) = (translationKey, values);
        UpdateTranslation();
    }

    /// <summary>Shows plain text without allocating a string. Use this method for numbers that change in each frame.</summary>
    public void SetText(ReadOnlySpan<char> text)
    {
        _term = "";
        Show(text);
    }

    /// <summary>Shows an interpolated string, such as $"{cards} / {needed}", without allocating memory for it.</summary>
    public void SetText(DefaultInterpolatedStringHandler text)
    {
        SetText(text.Text);
        text.Clear();
    }

    /// <summary>Returns the position of the caret before a letter, on the baseline and relative to the label's pivot.</summary>
    public Vector2 GetCaretPosition(int index) => Set().GetCaretPosition(index) + LowerLeftCorner;

    protected internal override void OnLayout()
    {
        if (!ResizesToText && !ResizesHeightToText)
            return;
        var size = Set().Size;
        SetSize(ResizesToText ? size : Size with { Y = size.Y });
    }

    protected internal override void Draw(Painter painter)
    {
        var layout = Set();
        if (Style.Plate is { } plate && _length > 0)
            painter.Add(plate, GetPlateArea(layout), Colour.White);
        painter.Add(layout.Quads, LowerLeftCorner, Colour.White);
    }

    protected internal override void OnPointerUp(Vector2 canvasPosition, bool isInside)
    {
        if (isInside && Set().LinkAt(CanvasToLocal(canvasPosition) - LowerLeftCorner) is { } id)
            Safely.Raise(_linkClick, id, nameof(LinkClick));
    }

    protected override void OnCreated()
    {
        Localization.Changed += UpdateTranslation;
        // The language may have changed after the translation key was set, but before this label subscribed to
        // Localization.Changed.
        UpdateTranslation();
    }

    protected override void OnDestroyed() => Localization.Changed -= UpdateTranslation;

    ReadOnlySpan<char> ShownText => _letters.AsSpan(0, _length);

    Vector2 LowerLeftCorner => new(LocalArea.X, LocalArea.Y);

    Rect GetPlateArea(TextLayout layout)
    {
        var (text, corner) = (layout.TextArea, LowerLeftCorner);
        var margin = layout.FontSize * PlateMargin;
        return new(
            corner.X + text.X - margin.X,
            corner.Y + text.Y - margin.Y,
            text.Width + 2 * margin.X,
            text.Height + 2 * margin.Y
        );
    }

    TextLayout Set()
    {
        var width = ResizesToText ? float.PositiveInfinity : Size.X;
        var height = ResizesToText || ResizesHeightToText ? float.PositiveInfinity : Size.Y;
        _layout.Set(ShownText, Style, width, height, ParsesMarkup);
        return _layout;
    }

    void UpdateTranslation()
    {
        if (_term != "")
            Show(Localization.Get(_term, _values));
        UserInterface.NeedsLayout = true;
        Redraw();
    }

    void Show(ReadOnlySpan<char> text)
    {
        if (text.SequenceEqual(ShownText))
            return;
        if (_letters.Length < text.Length)
            _letters = new char[text.Length * 2];
        text.CopyTo(_letters);
        (_length, _text) = (text.Length, null);
        UserInterface.NeedsLayout |= ResizesToText || ResizesHeightToText;
        Redraw();
    }

    void ChangeTextSetting<T>(ref T backingField, T value)
    {
        if (SetAndRedraw(ref backingField, value))
            UserInterface.NeedsLayout |= ResizesToText || ResizesHeightToText;
    }
}
