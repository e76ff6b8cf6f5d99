using System.Numerics;
using System.Runtime.CompilerServices;

namespace Tolva2.Engine;

/// <summary>An element that shows plain text, or the translation of a term (the key of a translated text).</summary>
[NotReached(nameof(LinkClick), Reason = "no text of the game leads to a page")]
public sealed class Label : Element
{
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
            TakesPointer = true;
        }
        remove => _linkClick -= value;
    }

    public TextStyle Style
    {
        get;
        set => ChangeText(ref field, value);
    } = new();

    /// <summary>Whether markup tags in the text are applied. Turn this off for text that a player typed.</summary>
    public bool ReadsTags
    {
        get;
        set => ChangeText(ref field, value);
    } = true;

    /// <summary>Whether the label takes the width and height of its text, so that lines never wrap.</summary>
    public bool FitsText
    {
        get;
        set => ChangeText(ref field, value);
    }

    /// <summary>Whether the label takes the height of its text, but keeps its own width.</summary>
    public bool FitsHeight
    {
        get;
        set => ChangeText(ref field, value);
    }

    /// <summary>The key of the translated text, or empty if the label shows plain text.</summary>
    public string Term
    {
        get => _term;
        set => Say(value);
    }

    /// <summary>The text that is shown now. Setting this property clears the <see cref="Term"/>.</summary>
    public string Text
    {
        get => _text ??= new(_letters, 0, _length);
        set => Write(value);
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
    public Action<Span<Quad>>? Reshape
    {
        get => _layout.Reshape;
        set
        {
            _layout.Reshape = value;
            _ = Letters;
        }
    }

    protected internal override bool KeepsLook => true;

    /// <summary>Shows the translation of a term, with the values in place of "{0}", "{1}" and so on.</summary>
    public void Say(string term, params object[] values)
    {
        (_term, _values) = (term, values);
        Translate();
    }

    /// <summary>Shows plain text without allocating a string. Use this method for numbers that change in each frame.</summary>
    public void Write(ReadOnlySpan<char> text)
    {
        _term = "";
        Show(text);
    }

    /// <summary>Shows an interpolated string, such as $"{cards} / {needed}", without allocating memory for it.</summary>
    public void Write(DefaultInterpolatedStringHandler text)
    {
        Write(text.Text);
        text.Clear();
    }

    /// <summary>Returns the position of the caret before a letter, on the baseline and relative to the label's pivot.</summary>
    public Vector2 CaretAt(int index) => Set().CaretAt(index) + Corner;

    protected internal override void Arrange()
    {
        if (!FitsText && !FitsHeight)
            return;
        var size = Set().Size;
        SetSize(FitsText ? size : Size with { Y = size.Y });
    }

    protected internal override void Draw(Painter painter) =>
        painter.Add(Set().Quads, Corner, Colour.White);

    protected internal override void OnPointerUp(Vector2 place, bool isInside)
    {
        if (isInside && Set().LinkAt(FromCanvas(place) - Corner) is { } id)
            Safely.Raise(_linkClick, id, nameof(LinkClick));
    }

    protected override void OnCreated()
    {
        Texts.Changed += Translate;
        // The language may have changed after the term was set, but before this label subscribed to Texts.Changed.
        Translate();
    }

    protected override void OnDestroyed() => Texts.Changed -= Translate;

    ReadOnlySpan<char> Shown => _letters.AsSpan(0, _length);

    Vector2 Corner => new(Inside.X, Inside.Y);

    TextLayout Set()
    {
        var width = FitsText ? float.PositiveInfinity : Size.X;
        var height = FitsText || FitsHeight ? float.PositiveInfinity : Size.Y;
        _layout.Set(Shown, Style, width, height, ReadsTags);
        return _layout;
    }

    void Translate()
    {
        if (_term != "")
            Show(Texts.Get(_term, _values));
        Interface.NeedsLayout = true;
        Redraw();
    }

    void Show(ReadOnlySpan<char> text)
    {
        if (text.SequenceEqual(Shown))
            return;
        if (_letters.Length < text.Length)
            _letters = new char[text.Length * 2];
        text.CopyTo(_letters);
        (_length, _text) = (text.Length, null);
        Interface.NeedsLayout |= FitsText || FitsHeight;
        Redraw();
    }

    void ChangeText<T>(ref T part, T value)
    {
        Change(ref part, value);
        Interface.NeedsLayout |= FitsText || FitsHeight;
    }
}
