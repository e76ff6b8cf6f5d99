using System.Globalization;

namespace Tolva2.Screens;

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
            if (field == value)
                return;
            field = value;
            UpdateText();
        }
    }

    public Label Text { get; private set; } = null!;

    protected override void OnCreated()
    {
        Text = Get<Label>()!;
        UpdateText();
    }

    void UpdateText()
    {
        if (Text is not null)
            Text.Text = string.Format(
                CultureInfo.InvariantCulture,
                Format,
                $"{Value}<size=80%>%</size>"
            );
    }
}
