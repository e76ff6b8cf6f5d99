using Tolva2.Ui;

namespace Tolva2.Debugging;

/// <summary>
/// Field of the debug menu with two buttons that switch between several values. After the last value comes the first.
/// </summary>
public sealed class EnumField(
    string name,
    string[] members,
    int value,
    Action<int> changed,
    Func<int>? getValue,
    bool isMultiline
) : TolvaField(name)
{
    const float MemberWidth = 300;

    /// <summary>Width of the value if the name of the field is above it.</summary>
    const float WideMemberWidth = Width - 2 * (ControlHeight + 30);

    Label? _member;

    /// <summary>Index of the chosen value.</summary>
    public int Value { get; private set; } = value;

    public override bool TrySimulateInput(string? value = null)
    {
        var position = Array.FindIndex(members, member =>
            TolvaDebugger.MatchesName(member, value ?? "")
        );
        if (position < 0)
            return false;
        Set(position);
        return true;
    }

    protected internal override Element RuntimeDraw(UiKit kit)
    {
        var width = isMultiline ? WideMemberWidth : MemberWidth;
        _member = kit.PlainText(members[Value], TextStyles.Strong, width);
        var steps = BetweenStepButtons(kit, _member, by =>
            Set((Value + by + members.Length) % members.Length)
        );
        return isMultiline
            ? kit.Column(kit.PlainText(Name, TextStyles.BodyText, Width), steps)
            : MakeRow(kit, steps);
    }

    protected internal override void Refresh()
    {
        Value = getValue?.Invoke() ?? Value;
        _member?.Text = members[Value];
    }

    void Set(int position)
    {
        Value = position;
        changed(position);
    }
}
