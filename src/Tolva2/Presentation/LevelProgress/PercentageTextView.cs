using System.Globalization;

namespace Tolva2.Presentation;

/// <summary>Shows a whole percentage in the <see cref="Label"/> of the same object.</summary>
public sealed class PercentageTextView : Component
{
    /// <summary>Text in which {0} is replaced with the percentage.</summary>
    public string Format
    {
        get;
        set
        {
            field = value;
            UpdateText();
        }
    } = "{0}";

    public int Value
    {
        get;
        set
        {
            field = value;
            UpdateText();
        }
    }

    public Label Text => field ??= Get<Label>()!;

    void UpdateText() =>
        Text.Text = string.Format(
            CultureInfo.InvariantCulture,
            Format,
            $"{Value}<size=80%>%</size>"
        );
}
