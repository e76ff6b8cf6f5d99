using Tolva2.Ui;

namespace Tolva2.Debugging;

/// <summary>
/// Section of the debug menu: a title, and the fields of one page. A click on the title shows or hides the fields, and the game
/// remembers this.
/// </summary>
sealed class DebuggerSection : StackPanel
{
    const float Margin = 40;
    const float HeaderHeight = 110;

    FieldGroup _page = null!;
    StackPanel _fields = null!;

    public static float WidthWithMargins => TolvaField.Width + 2 * Margin;

    string IsOpenPreferenceKey => $"Foldout_{_page.Title}";

    public static DebuggerSection Make(UiKit kit, FieldGroup page)
    {
        var section = New<DebuggerSection>(page.Title);
        section._page = page;
        section.Spacing = 16;
        section.Add(
            new RaisedButton(
                page.Title.Replace(" ", ""),
                new(WidthWithMargins, HeaderHeight),
                "#93A3CC",
                section.ToggleExpanded
            ).With(kit.PlainText(page.Title, TextStyles.Strong with { Size = 46 }))
        );
        section.Add(
            section._fields = kit.HorizontalPanel(WidthWithMargins, [.. MakeRows(kit, page)])
        );
        section._fields.IsHorizontal = false;
        section._fields.Object.IsActive = Preferences.GetInt(section.IsOpenPreferenceKey) == 1;
        return section;
    }

    protected override void OnUpdate()
    {
        if (!_fields.Object.IsActive)
            return;
        foreach (var field in _page.Fields)
            field.Refresh();
    }

    void ToggleExpanded()
    {
        var isOpen = !_fields.Object.IsActive;
        _fields.Object.IsActive = isOpen;
        Preferences.Set(IsOpenPreferenceKey, isOpen ? 1 : 0);
        PreferencesSaver.Save();
    }

    /// <summary>Creates the rows of the section. Short buttons that follow each other are placed two in a row.</summary>
    static IEnumerable<Element> MakeRows(UiKit kit, FieldGroup page)
    {
        Grid? buttons = null;
        foreach (var field in page.Fields)
        {
            var line = field.RuntimeDraw(kit);
            if (field is not ButtonField { NeedsFullWidth: false })
            {
                buttons = null;
                yield return line;
            }
            else if (buttons is null)
            {
                buttons = kit.Grid(columns: 2, ButtonField.Size, line);
                buttons.Spacing = new(ButtonField.Gap);
                yield return buttons;
            }
            else
                buttons.Add(line);
        }
    }
}
