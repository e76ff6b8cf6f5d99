using System.Globalization;
using System.Numerics;

namespace Tolva2.Engine;

/// <summary>A line that the player can write in.</summary>
public sealed class TextField : Element
{
    const float FirstRepeat = 0.4f;
    const float NextRepeat = 0.05f;
    const float BlinkSeconds = 1;
    const float CaretWidth = 4;

    int _caret;
    float _repeatAt;

    public TextField() => TakesPointer = true;

    public event Action<string>? Changed;

    /// <summary>The player pressed Enter or went elsewhere.</summary>
    public event Action<string>? Submitted;

    /// <summary>The field that is being written in; letters and arrows belong to it.</summary>
    public static TextField? Written { get; private set; }

    public Label Label { get; set; } = null!;

    /// <summary>Seen while nothing is written.</summary>
    public Element? Hint { get; set; }

    public int LongestText { get; set; } = 20;

    public bool IsFocused => Written == this;

    public string Text { get; private set; } = "";

    protected internal override bool TakesFocus => true;

    public void SetText(string text)
    {
        text = string.Concat(text.Where(letter => !char.IsControl(letter)));
        while (text.Length > LongestText)
            text = text[..Before(text, text.Length)];
        Text = text;
        _caret = Math.Min(_caret, text.Length);
        Label.Text = text;
        ShowHint();
    }

    public void BeginWriting()
    {
        if (IsFocused)
            return;
        Written?.Submit();
        Written = this;
        _caret = Text.Length;
        ShowHint();
    }

    protected internal override void OnPointerDown(Vector2 place) => BeginWriting();

    protected internal override void OnEnter(bool isDown)
    {
        if (!isDown)
            BeginWriting();
    }

    protected internal override void Draw(Painter painter)
    {
        if (!IsFocused || Clock.UnscaledTime % BlinkSeconds > BlinkSeconds / 2)
            return;
        var (place, height) = (Label.CaretAt(_caret), Label.Style.Size);
        var corner = Label.LocalPosition.XY() + place - new Vector2(CaretWidth / 2, height * 0.2f);
        painter.Fill(new(corner.X, corner.Y, CaretWidth, height * 1.1f), Label.Style.Colour);
    }

    protected override void OnUpdate()
    {
        if (!IsFocused)
            return;
        if (Input.WasPressed(Key.Enter) || (Input.WasPointerPressed && !Contains(Input.Pointer)))
            Submit();
        else
            Write();
    }

    protected override void OnDisabled()
    {
        if (IsFocused)
            Submit();
        base.OnDisabled();
    }

    void Write()
    {
        if (IsTyped(Key.Left))
            _caret = Before(Text, _caret);
        if (IsTyped(Key.Right))
            _caret = After(Text, _caret);
        if (IsTyped(Key.Home))
            _caret = 0;
        if (IsTyped(Key.End))
            _caret = Text.Length;
        if (IsTyped(Key.Backspace))
            Replace(Before(Text, _caret), _caret, "");
        if (IsTyped(Key.Delete))
            Replace(_caret, After(Text, _caret), "");
        if (Input.Typed != "")
            Replace(_caret, _caret, Input.Typed);
    }

    void Replace(int from, int to, string by)
    {
        var before = Text;
        _caret = from + by.Length;
        SetText(before[..from] + by + before[to..]);
        if (Text != before)
            Safely.Raise(Changed, Text, nameof(Changed));
    }

    void Submit()
    {
        Written = null;
        ShowHint();
        Safely.Raise(Submitted, Text, nameof(Submitted));
    }

    void ShowHint() => Hint?.Object.IsActive = Text == "" && !IsFocused;

    /// <summary>The key went down, or was held long enough to count again.</summary>
    bool IsTyped(Key key)
    {
        if (Input.WasPressed(key))
            _repeatAt = Clock.UnscaledTime + FirstRepeat;
        else if (Input.IsDown(key) && Clock.UnscaledTime >= _repeatAt)
            _repeatAt = Clock.UnscaledTime + NextRepeat;
        else
            return false;
        return true;
    }

    /// <summary>Where the letter ends that begins here; some take several characters.</summary>
    static int After(string text, int index) =>
        index + StringInfo.GetNextTextElementLength(text.AsSpan(index));

    static int Before(string text, int index)
    {
        var (at, next) = (0, 0);
        while (next < index)
            (at, next) = (next, After(text, next));
        return at;
    }

    internal static void Reset() => Written = null;
}
