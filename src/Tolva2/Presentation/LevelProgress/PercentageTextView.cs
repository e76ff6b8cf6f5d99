namespace Tolva2.Presentation;

/// <summary>Shows a whole percentage in the <see cref="Label"/> of the same object.</summary>
public sealed class PercentageTextView : Component
{
    public int Value
    {
        get;
        set
        {
            field = value;
            Text.SetText($"{value}<size=80%>%</size>");
        }
    }

    public Label Text => field ??= Get<Label>()!;
}
