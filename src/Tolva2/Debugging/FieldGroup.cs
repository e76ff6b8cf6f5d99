namespace Tolva2.Debugging;

/// <summary>
/// A page of the testers' menu: a list of fields, in the order in which they are added.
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

    /// <summary>A whole number that is written, and used when its button is pressed.</summary>
    public InputField<int> NumberField(string name, int value, Action<int> entered) =>
        Add(new InputField<int>(name, value, entered));

    /// <inheritdoc cref="NumberField"/>
    public InputField<float> FloatField(
        string name,
        float value,
        Action<float> entered,
        Func<float>? getValue = null
    ) => Add(new InputField<float>(name, value, entered, getValue));

    /// <summary>A text that is written, and used when its button is pressed.</summary>
    public InputField<string> StringField(string name, string value, Action<string> entered) =>
        Add(new InputField<string>(name, value, entered));

    /// <summary>A whole number that goes up and down, and takes effect at once.</summary>
    public SpinnerField SpinnerField(
        string name,
        int value,
        Action<int> changed,
        Func<int>? getValue = null
    ) => Add(new SpinnerField(name, value, changed, getValue));

    /// <summary>One of the members of an enumeration, in the order of their values.</summary>
    /// <param name="isMultiline">The name stands above the member, where both are long.</param>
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

    /// <summary>Something to read.</summary>
    public LabelField LabelField(string name, Func<string> value) =>
        Add(new LabelField(name, value));

    /// <summary>Things of which one can be chosen, a few at a time.</summary>
    /// <param name="perPage">All of them, if it is 0.</param>
    /// <param name="chosen">Hears the item's id. Without it, the list is only read.</param>
    public ListField ListField(
        string name,
        Func<IReadOnlyList<ListFieldItem>> items,
        int perPage = 0,
        Action<string>? chosen = null
    ) => Add(new ListField(name, items, perPage, chosen));

    /// <summary>Says whether all is well, and what that means.</summary>
    public StoplightField StoplightField(
        string name,
        Func<StoplightState> state,
        Func<(string Green, string Yellow, string Red)> labels
    ) => Add(new StoplightField(name, state, labels));

    /// <summary>The field of this name; scripts leave out blanks and signs.</summary>
    public TolvaField? Find(string name) =>
        _fields.Find(field => TolvaDebugger.MatchesName(field.Name, name));

    T Add<T>(T field)
        where T : TolvaField
    {
        _fields.Add(field);
        return field;
    }
}
