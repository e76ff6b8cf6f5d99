using System.Numerics;
using System.Runtime.CompilerServices;

namespace Tolva2.Engine;

/// <summary>A text in a rectangle: a term of the texts, which follows the language, or plain words.</summary>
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

    /// <summary>A link in the text was pressed.</summary>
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

    /// <summary>Whether tags are read; off for what a player typed.</summary>
    public bool ReadsTags
    {
        get;
        set => ChangeText(ref field, value);
    } = true;

    /// <summary>The rectangle takes the size of the text.</summary>
    public bool FitsText
    {
        get;
        set => ChangeText(ref field, value);
    }

    /// <summary>The width stays, and the height follows from the lines.</summary>
    public bool FitsHeight
    {
        get;
        set => ChangeText(ref field, value);
    }

    /// <summary>The name of the text in the tables; empty for plain words.</summary>
    public string Term
    {
        get => _term;
        set => Say(value);
    }

    /// <summary>What is read now. Setting it makes the label one of plain words.</summary>
    public string Text
    {
        get => _text ??= new(_letters, 0, _length);
        set => Write(value);
    }

    /// <summary>The size of the letters after shrinking.</summary>
    public float FontSize => Set().FontSize;

    /// <summary>The room that the text itself takes.</summary>
    public Vector2 TextSize => Set().Size;

    /// <summary>The letters in their places, to be moved and coloured singly. Other words put them back.</summary>
    public Span<PlacedLetter> Letters
    {
        get
        {
            Redraw();
            return Set().Letters;
        }
    }

    /// <summary>Bends the letters each time after they were set.</summary>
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

    /// <summary>Shows the text of this name, with values for its "{0}", "{1}" and so on.</summary>
    public void Say(string term, params object[] values)
    {
        (_term, _values) = (term, values);
        Translate();
    }

    /// <summary>Shows plain words. Numbers that change in every frame are best written like this.</summary>
    public void Write(ReadOnlySpan<char> text)
    {
        _term = "";
        Show(text);
    }

    /// <summary>Words with values in them, which leave no garbage.</summary>
    public void Write(DefaultInterpolatedStringHandler text)
    {
        Write(text.Text);
        text.Clear();
    }

    /// <summary>Where the next letter would be written, on the line and measured from the pivot.</summary>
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
        // The language may have changed before this was seen for the first time.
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
