using Tolva2.Characters;
using Tolva2.Presentation;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.CharacterUi;

/// <summary>Shows the player's character on a pedestal, with its name, beside the collection.</summary>
sealed class SelectedCharacterView : Element
{
    /// <summary>Leaves room for claws, hats and ears.</summary>
    const float FigureSize = 660;

    static readonly TextStyle NameStyle = TextStyles.Headline with { Size = 112 };

    readonly CharacterPedestal _pedestal = new();
    readonly Label _name;

    public SelectedCharacterView(UiKit kit)
        : base("Selected Character")
    {
        SetSize(new(1000, 1000));
        _pedestal.SetSize(new(FigureSize));
        Add(_pedestal.On(Middle, y: 20));
        // In front of the pedestal's foot.
        Add(_name = kit.PlainText("", NameStyle, Width).On(Middle, y: -420));
        _pedestal.Figure.NameLabel = _name;
    }

    public void Show(CharacterModel character)
    {
        _pedestal.Figure.Skin = character.Skin;
        _name.Text = character.Name;
    }
}
