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

    readonly FieldGroup _page;
    readonly StackPanel _fields;

    public DebuggerSection(UiKit kit, FieldGroup page)
        : base(page.Title)
    {
        _page = page;
        Spacing = 16;
        Add(
            new RaisedButton(
                page.Title.Replace(" ", ""),
                new(WidthWithMargins, HeaderHeight),
                Palette.Quiet,
                ToggleExpanded
            ).With(kit.PlainText(page.Title, TextStyles.Strong with { Size = 46 }))
        );
        Add(_fields = kit.HorizontalPanel(WidthWithMargins, [.. MakeRows(kit, page)]));
        _fields.IsHorizontal = false;
        _fields.Object.IsActive = Preferences.GetInt(IsOpenPreferenceKey) == 1;
    }

    public static float WidthWithMargins => TolvaField.Width + 2 * Margin;

    string IsOpenPreferenceKey => $"Foldout_{_page.Title}";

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
