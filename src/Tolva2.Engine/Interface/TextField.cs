using System.Globalization;
using System.Numerics;

namespace Tolva2.Engine;

/// <summary>A line that the player can write in.</summary>
public sealed class TextField : Element
{
    const float BlinkSeconds = 1;
    const float CaretWidth = 4;
    const float ChosenMargin = 6;

    static readonly Colour ChosenColour = "#3D7BFF50";

    Caret? _line;
    int _caret;

    /// <summary>The next letter takes the place of the whole text.</summary>
    bool _isAllChosen;
    float _changedAt;

    public TextField() => TakesPointer = true;

    /// <summary>The player has chosen the field.</summary>
    public event Action? Begun;

    public event Action<string>? Changed;

    /// <summary>What was written had no room, and was left out.</summary>
    public event Action? Refused;

    /// <summary>The player pressed Enter or went elsewhere.</summary>
    public event Action<string>? Submitted;

    /// <summary>The field that is being written in; letters and arrows belong to it.</summary>
    public static TextField? Written { get; private set; }

    public Label Label { get; set; } = null!;

    /// <summary>Tab leads on to it.</summary>
    public TextField? Next { get; set; }

    public int LongestText { get; set; } = 20;

    /// <summary>Whether dots stand for what is written.</summary>
    public bool IsSecret { get; set; }

    public bool IsFocused => Written == this;

    public string Text { get; private set; } = "";

    protected internal override bool TakesFocus => true;

    public void SetText(string text)
    {
        Text = Fit(text, LongestText);
        _caret = Math.Min(_caret, Text.Length);
        Label.Text = IsSecret ? new('•', Text.Length) : Text;
    }

    public void BeginWriting()
    {
        if (IsFocused)
            return;
        Written?.Submit();
        Written = this;
        _line ??= New<Caret>("Caret", Object);
        _line.Field = this;
        MoveCaret(Text.Length);
        _isAllChosen = Text != "";
        Safely.Raise(Begun);
    }

    /// <summary>The first press chooses all, since most want to write something else; the next ones lead to a letter.</summary>
    protected internal override void OnPointerDown(Vector2 place)
    {
        if (IsFocused)
            MoveCaret(NearestTo(Label.FromCanvas(place).X));
        else
            BeginWriting();
    }

    protected internal override void OnEnter(bool isDown)
    {
        if (!isDown)
            BeginWriting();
    }

    protected override void OnUpdate()
    {
        if (!IsFocused)
            return;
        // A quick hand writes the last letter and ends the line within one frame.
        Write();
        if (Next is { } next && Input.TakePress(Key.Tab))
        {
            Submit();
            // What was typed in this frame belongs to this line alone.
            Call.NextFrame(next.BeginWriting, owner: next);
        }
        else if (
            Input.WasPressed(Key.Enter) || (Input.WasPointerPressed && !Contains(Input.Pointer))
        )
            Submit();
    }

    protected override void OnDisabled()
    {
        if (IsFocused)
            Submit();
        base.OnDisabled();
    }

    void Write()
    {
        if (Input.WasPressed(Key.Left))
            MoveCaret(Before(Text, _caret));
        if (Input.WasPressed(Key.Right))
            MoveCaret(After(Text, _caret));
        if (Input.WasPressed(Key.Home))
            MoveCaret(0);
        if (Input.WasPressed(Key.End))
            MoveCaret(Text.Length);
        if (Input.WasPressed(Key.Backspace))
            Replace(Before(Text, _caret), _caret, "");
        if (Input.WasPressed(Key.Delete))
            Replace(_caret, After(Text, _caret), "");
        if (Input.Typed != "")
            Replace(_caret, _caret, Input.Typed);
    }

    /// <summary>The caret is seen at once where it has come to.</summary>
    void MoveCaret(int index) =>
        (_caret, _changedAt, _isAllChosen) = (index, Clock.UnscaledTime, false);

    int NearestTo(float x)
    {
        var nearest = 0;
        for (var at = 0; at < Text.Length; )
        {
            at = After(Text, at);
            if (DistanceTo(at) < DistanceTo(nearest))
                nearest = at;
        }
        return nearest;

        float DistanceTo(int index) => MathF.Abs(Label.CaretAt(index).X - x);
    }

    /// <summary>What is written already stays whole: only as much is added as there is room for.</summary>
    void Replace(int from, int to, string by)
    {
        var before = Text;
        if (_isAllChosen)
            (from, to) = (0, before.Length);
        var fitting = Fit(by, LongestText - before.Length + to - from);
        if (fitting.Length < by.Length)
            Safely.Raise(Refused);
        by = fitting;
        MoveCaret(from + by.Length);
        SetText(before[..from] + by + before[to..]);
        if (Text != before)
            Safely.Raise(Changed, Text);
    }

    internal void Submit()
    {
        Written = null;
        Safely.Raise(Submitted, Text);
    }

    /// <summary>As many whole letters as there is room for, on one line.</summary>
    static string Fit(string text, int room)
    {
        text = string.Concat(text.Where(letter => !char.IsControl(letter)));
        var end = 0;
        while (end < text.Length && After(text, end) is var next && next <= room)
            end = next;
        return text[..end];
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

    /// <summary>The line that blinks where the next letter will stand.</summary>
    sealed class Caret : Element
    {
        public TextField Field { get; set; } = null!;

        protected internal override void Draw(Painter painter)
        {
            var sinceChange = Clock.UnscaledTime - Field._changedAt;
            if (!Field.IsFocused)
                return;
            var (label, height) = (Field.Label, Field.Label.Style.Size);
            var foot = label.LocalPosition.XY() + label.CaretAt(Field._caret);
            var line = new Area(
                foot.X - CaretWidth / 2,
                foot.Y - height * 0.2f,
                CaretWidth,
                height * 1.1f
            );
            if (Field._isAllChosen)
            {
                // Some scripts begin on the right.
                var start = label.LocalPosition.X + label.CaretAt(0).X;
                var (left, right) = (Math.Min(start, foot.X), Math.Max(start, foot.X));
                painter.Fill(
                    line with
                    {
                        X = left - ChosenMargin,
                        Width = right - left + ChosenMargin * 2,
                    },
                    ChosenColour
                );
            }
            else if (sinceChange % BlinkSeconds <= BlinkSeconds / 2)
                painter.Fill(line, label.Style.Colour);
        }
    }
}
