using System.Globalization;

namespace Tolva2.Engine;

/// <summary>An input field for a single line of text.</summary>
public sealed class TextField : Element
{
    const float BlinkSeconds = 1;
    const float CaretWidth = 4;
    const float SelectionMargin = 6;

    static readonly Colour SelectionColour = "#3D7BFF50";

    Caret? _line;
    int _caret;

    /// <summary>Whether the whole text is selected, so that the next letter replaces it.</summary>
    bool _isAllChosen;
    float _changedAt;

    /// <param name="label">Shows the text. The caller adds it to the field, in front of a background.</param>
    public TextField(Label label, string? name = null)
        : base(name)
    {
        Label = label;
        IsPointerTarget = true;
    }

    public event Action? EditingBegun;

    public event Action<string>? Changed;

    /// <summary>Raised when the field did not accept all letters that the player typed, usually because it is full.</summary>
    public event Action? InputRejected;

    /// <summary>Raised with the text when the player stops editing, by Enter or in any other way.</summary>
    public event Action<string>? Submitted;

    /// <summary>The text field that is being edited, or null. It receives all letters that the player types.</summary>
    public static TextField? EditedField { get; private set; }

    public Label Label { get; }

    /// <summary>The text field to which the Tab key leads from this one, or null.</summary>
    public TextField? NextField { get; set; }

    public int MaxLength { get; set; } = 20;

    /// <summary>Whether the text is hidden behind dots, like a password.</summary>
    public bool IsPassword { get; set; }

    public bool IsBeingEdited => EditedField == this;

    public string Text { get; private set; } = "";

    protected internal override bool IsFocusable => true;

    public void SetText(string text)
    {
        Text = TruncateText(text, MaxLength);
        _caret = Math.Min(_caret, Text.Length);
        Label.Text = IsPassword ? new('•', Text.Length) : Text;
    }

    public void BeginEditing()
    {
        if (IsBeingEdited)
            return;
        EditedField?.Submit();
        EditedField = this;
        _line ??= new Caret(this);
        // Unlike Add, this puts the caret at the field's pivot, from which its place is measured.
        _line.Object.SetParent(Object, keepWorldPlacement: false);
        MoveCaret(Text.Length);
        _isAllChosen = Text != "";
        Safely.Raise(EditingBegun);
    }

    /// <summary>Starts editing with the whole text selected. While the text is being edited, a click moves the caret.</summary>
    protected internal override void OnPointerDown(Vector2 canvasPosition)
    {
        if (IsBeingEdited)
            MoveCaret(FindCaretIndex(Label.CanvasToLocal(canvasPosition).X));
        else
            BeginEditing();
    }

    protected internal override void OnEnter(bool isDown)
    {
        if (!isDown)
            BeginEditing();
    }

    protected override void OnUpdate()
    {
        if (!IsBeingEdited)
            return;
        // Letters are handled before Enter, because a fast typist can press both within one frame.
        HandleEditingKeys();
        if (NextField is { } next && Input.ConsumePress(Key.Tab))
        {
            Submit();
            // The next field starts one frame later, so that it does not receive the letters typed in this frame.
            DelayedCall.NextFrame(next.BeginEditing, owner: next);
        }
        else if (
            Input.WasPressed(Key.Enter)
            || (Input.WasPointerPressed && !Contains(Input.PointerPosition))
        )
            Submit();
    }

    protected override void OnDisabled()
    {
        if (IsBeingEdited)
            Submit();
        base.OnDisabled();
    }

    void HandleEditingKeys()
    {
        if (Input.WasPressed(Key.Left))
            MoveCaret(PreviousLetterIndex(Text, _caret));
        if (Input.WasPressed(Key.Right))
            MoveCaret(NextLetterIndex(Text, _caret));
        if (Input.WasPressed(Key.Home))
            MoveCaret(0);
        if (Input.WasPressed(Key.End))
            MoveCaret(Text.Length);
        if (Input.WasPressed(Key.Backspace))
            Replace(PreviousLetterIndex(Text, _caret), _caret, "");
        if (Input.WasPressed(Key.Delete))
            Replace(_caret, NextLetterIndex(Text, _caret), "");
        if (Input.TypedText != "")
            Replace(_caret, _caret, Input.TypedText);
    }

    /// <summary>Moves the caret, ends the selection and restarts the blinking, so that the caret is visible at once.</summary>
    void MoveCaret(int index) =>
        (_caret, _changedAt, _isAllChosen) = (index, Clock.UnscaledTime, false);

    int FindCaretIndex(float x)
    {
        var nearest = 0;
        for (var at = 0; at < Text.Length; )
        {
            at = NextLetterIndex(Text, at);
            if (DistanceTo(at) < DistanceTo(nearest))
                nearest = at;
        }
        return nearest;

        float DistanceTo(int index) => MathF.Abs(Label.GetCaretPosition(index).X - x);
    }

    /// <summary>Replaces a part of the text, or all of it if selected. Letters beyond the maximum length are left out.</summary>
    void Replace(int from, int to, string newText)
    {
        var before = Text;
        if (_isAllChosen)
            (from, to) = (0, before.Length);
        var fitting = TruncateText(newText, MaxLength - before.Length + to - from);
        // Control characters such as line breaks are left out silently, because pasted text often ends with one.
        if (fitting.Length < newText.Count(letter => !char.IsControl(letter)))
            Safely.Raise(InputRejected);
        newText = fitting;
        MoveCaret(from + newText.Length);
        SetText(before[..from] + newText + before[to..]);
        if (Text != before)
            Safely.Raise(Changed, Text);
    }

    internal void Submit()
    {
        EditedField = null;
        Safely.Raise(Submitted, Text);
    }

    /// <summary>Returns the text without control characters, cut to the given length without splitting any emoji.</summary>
    static string TruncateText(string text, int maxLength)
    {
        text = string.Concat(text.Where(letter => !char.IsControl(letter)));
        var end = 0;
        while (end < text.Length && NextLetterIndex(text, end) is var next && next <= maxLength)
            end = next;
        return text[..end];
    }

    /// <summary>Returns the index of the next letter. Letters such as emoji take up several characters of the string.</summary>
    static int NextLetterIndex(string text, int index) =>
        index + StringInfo.GetNextTextElementLength(text.AsSpan(index));

    static int PreviousLetterIndex(string text, int index)
    {
        var (at, next) = (0, 0);
        while (next < index)
            (at, next) = (next, NextLetterIndex(text, next));
        return at;
    }

    internal static void Reset() => EditedField = null;

    /// <summary>Draws the blinking caret, or the highlight while the whole text is selected.</summary>
    sealed class Caret(TextField textField) : Element
    {
        protected internal override void Draw(Painter painter)
        {
            var sinceChange = Clock.UnscaledTime - textField._changedAt;
            if (!textField.IsBeingEdited)
                return;
            var (label, height) = (textField.Label, textField.Label.Style.Size);
            var foot = label.LocalPosition.XY() + label.GetCaretPosition(textField._caret);
            var line = new Rect(
                foot.X - CaretWidth / 2,
                foot.Y - height * 0.2f,
                CaretWidth,
                height * 1.1f
            );
            if (textField._isAllChosen)
            {
                // In right-to-left scripts, the text starts on the right.
                var start = label.LocalPosition.X + label.GetCaretPosition(0).X;
                var (left, right) = (Math.Min(start, foot.X), Math.Max(start, foot.X));
                painter.Fill(
                    line with
                    {
                        X = left - SelectionMargin,
                        Width = right - left + SelectionMargin * 2,
                    },
                    SelectionColour
                );
            }
            else if (sinceChange % BlinkSeconds <= BlinkSeconds / 2)
                painter.Fill(line, label.Style.Colour);
        }
    }
}
