using Tolva2.Characters;
using Tolva2.Ui;

namespace Tolva2.CharacterUi;

/// <summary>Label with the symbol and the name of a hero's class, in the colour of the class.</summary>
public sealed class CharacterClassBadge : Element
{
    const float PlateHeight = 62;
    const float IconSize = 88;

    readonly Image _icon;
    readonly PillLabel _plate;

    public CharacterClassBadge(UiKit kit)
        : base("ClassBadge")
    {
        SetSize(new(300, IconSize));
        Add(_plate = kit.PillLabel("", Colour.White, PlateHeight));
        _plate.Padding = new(IconSize * 0.85f, 0, 34, 0);
        _plate.Label.Style = _plate.Label.Style with { Size = 36 };
        _icon = kit.Icon(CharacterClassType.Paint.Badge, IconSize);
        _icon.IgnoresLayout = true;
        _plate.Add(_icon.On(new(0, 0.5f), IconSize * 0.25f));
    }

    public void Setup(CharacterClassType type)
    {
        if (type == CharacterClassType.None || !Enum.IsDefined(type))
        {
            Log.Error($"No valid config for class {type}");
            return;
        }
        _icon.Picture = type.Badge;
        _plate.Label.Text = CharactersUtils.GetCharacterClassName(type);
        _plate.SetColour(type.Colour.Darker(0.2f));
    }
}
