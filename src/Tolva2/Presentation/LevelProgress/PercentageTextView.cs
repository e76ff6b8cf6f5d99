using System.Globalization;

namespace Tolva2.Presentation;

/// <summary>Writes a whole percentage into the label on its object.</summary>
public sealed class PercentageTextView : Component
{
    /// <summary>What stands around the number.</summary>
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
