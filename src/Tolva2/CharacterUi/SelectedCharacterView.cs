using Tolva2.Characters;
using Tolva2.Presentation;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.CharacterUi;

/// <summary>In a wide window, shows the player's character on a pedestal beside the collection.</summary>
sealed class SelectedCharacterView : FullWidthElement
{
    /// <summary>Width of this view in a wide window, as a fraction of the window's width.</summary>
    public const float WidthFraction = 0.36f;

    const float FigureSize = 740;

    /// <summary>How far the name is below the middle of the figure. It is in front of the pedestal's foot.</summary>
    const float NameY = -484;
    const float NameWidth = 1100;

    /// <summary>Places the figure between the header and the nav bar, with room for the name below it.</summary>
    const float StageY = 70;

    static readonly TextStyle NameStyle = TextStyles.Headline with { Size = 112 };

    readonly LightRaysBackground _background = new("Backdrop");
    readonly Element _stage = new("Stage");
    readonly CharacterPedestal _pedestal = new();
    readonly Label _name;

    public SelectedCharacterView(UiKit kit)
        : base("Selected Character")
    {
        _background.RaySourceElement = _pedestal;
        Add(_background);
        Add(_stage);
        _pedestal.SetSize(new(FigureSize));
        _stage.Add(_pedestal);
        _stage.Add(_name = kit.PlainText("", NameStyle, NameWidth).On(Middle, y: NameY));
        _pedestal.Figure.NameLabel = _name;
    }

    public void Show(CharacterModel character)
    {
        _pedestal.Figure.Skin = character.Skin;
        (_background.CentreColour, _background.BottomColour) = character.Rarity.Light;
        _name.Text = character.Name;
    }

    protected override void OnResized()
    {
        _background.Object.IsActive = _stage.Object.IsActive = Ui.SplitView.FitsSideBySide(Width);
        _stage.AnchoredPosition = new(Width * (WidthFraction - 1) / 2, StageY);
        _stage.Object.LocalScale = new(Math.Min(1, Width * WidthFraction / NameWidth));
    }
}
