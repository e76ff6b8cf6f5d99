using System.Numerics;

namespace Tolva2.Engine;

/// <summary>A text in a rectangle: a term of the texts, which follows the language, or plain words.</summary>
public sealed class Label : Element
{
    readonly TextLayout _layout = new();
    string _term = "";
    string _text = "";

    public TextStyle Style { get; set; } = new();

    /// <summary>Whether tags are read; off for what a player typed.</summary>
    public bool ReadsTags { get; set; } = true;

    /// <summary>The rectangle takes the size of the text.</summary>
    public bool FitsText { get; set; }

    public TextLayout Layout => _layout;

    /// <summary>The name of the text in the tables.</summary>
    public string Term
    {
        get => _term;
        set
        {
            _term = value;
            Text = Texts.Get(value);
        }
    }

    public string Text
    {
        get => _text;
        set
        {
            if (_text == value)
                return;
            _text = value;
            Interface.NeedsLayout |= FitsText;
        }
    }

    protected internal override void Arrange()
    {
        if (!FitsText)
            return;
        _layout.Set(_text, Style, float.PositiveInfinity, float.PositiveInfinity, ReadsTags);
        SetSize(_layout.Size);
    }

    protected internal override void Draw(Painter painter)
    {
        _layout.Set(_text, Style, Size.X, Size.Y, ReadsTags);
        painter.Add(_layout.Quads, new(Inside.X, Inside.Y), Colour.White);
    }

    protected override void OnCreated() => Texts.Changed += Translate;

    protected override void OnDestroyed() => Texts.Changed -= Translate;

    void Translate()
    {
        if (_term != "")
            Text = Texts.Get(_term);
        Interface.NeedsLayout = true;
    }
}
