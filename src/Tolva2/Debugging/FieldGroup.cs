namespace Tolva2.Debugging;

/// <summary>
/// A page of the debug menu: a list of fields, in the order in which they are added.
/// <code>
/// group.LabelField("Coins", () => $"{Coins}");
/// group.NumberField("Add Coins", 100, AddCoins);
/// group.ButtonField("Spend All", SpendAll, isEnabled: () => Coins > 0);
/// </code>
/// </summary>
public sealed class FieldGroup(string title)
{
    readonly List<TolvaField> _fields = [];

    public string Title => title;

    public IReadOnlyList<TolvaField> Fields => _fields;

    public ButtonField ButtonField(string name, Action click, Func<bool>? isEnabled = null) =>
        Add(new ButtonField(name, click, isEnabled));

    public ToggleField ToggleField(
        string name,
        bool value,
        Action<bool> changed,
        Func<bool>? getValue = null
    ) => Add(new ToggleField(name, value, changed, getValue));

    /// <summary>Adds a text field for a whole number. The callback runs when the tester confirms the input.</summary>
    public InputField<int> NumberField(string name, int value, Action<int> entered) =>
        Add(new InputField<int>(name, value, entered));

    /// <summary>Adds a text field for a number that need not be whole.</summary>
    public InputField<float> FloatField(
        string name,
        float value,
        Action<float> entered,
        Func<float>? getValue = null
    ) => Add(new InputField<float>(name, value, entered, getValue));

    /// <summary>Adds a text field. The callback runs when the tester confirms the input.</summary>
    public InputField<string> StringField(string name, string value, Action<string> entered) =>
        Add(new InputField<string>(name, value, entered));

    /// <summary>Adds a whole number with buttons to increase and decrease it. Each change takes effect at once.</summary>
    public SpinnerField SpinnerField(
        string name,
        int value,
        Action<int> changed,
        Func<int>? getValue = null
    ) => Add(new SpinnerField(name, value, changed, getValue));

    /// <summary>Adds a choice between the members of an enum.</summary>
    /// <param name="isMultiline">Whether the name stands above the value, so that both can be long.</param>
    public EnumField EnumField<T>(
        string name,
        T value,
        Action<T> changed,
        Func<T>? getValue = null,
        bool isMultiline = false
    )
        where T : struct, Enum
    {
        var members = Enum.GetValues<T>();
        return Add(
            new EnumField(
                name,
                [.. members.Select(member => $"{member}")],
                GetIndex(value),
                position => changed(members[position]),
                getValue is null ? null : () => GetIndex(getValue()),
                isMultiline
            )
        );

        int GetIndex(T member) => Math.Max(0, Array.IndexOf(members, member));
    }

    /// <summary>Adds a text that is updated in each frame.</summary>
    public LabelField LabelField(string name, Func<string> value) =>
        Add(new LabelField(name, value));

    /// <summary>Adds a list of items, split into pages.</summary>
    /// <param name="perPage">Number of items on a page, or 0 to show all items on one page.</param>
    /// <param name="chosen">Called with the id of the item that the tester chooses. If null, items cannot be chosen.</param>
    public ListField ListField(
        string name,
        Func<IReadOnlyList<ListFieldItem>> items,
        int perPage = 0,
        Action<string>? chosen = null
    ) => Add(new ListField(name, items, perPage, chosen));

    /// <summary>Adds a green, yellow or red light, with a text that explains the colour.</summary>
    public StoplightField StoplightField(
        string name,
        Func<StoplightState> state,
        Func<(string Green, string Yellow, string Red)> labels
    ) => Add(new StoplightField(name, state, labels));

    /// <summary>Returns the field with this name, or null. Ignores case, spaces and punctuation.</summary>
    public TolvaField? Find(string name) =>
        _fields.Find(field => TolvaDebugger.MatchesName(field.Name, name));

    T Add<T>(T field)
        where T : TolvaField
    {
        _fields.Add(field);
        return field;
    }
}
