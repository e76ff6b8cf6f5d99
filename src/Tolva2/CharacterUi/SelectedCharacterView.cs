using Tolva2.Characters;
using Tolva2.Skins;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.CharacterUi;

/// <summary>The player's character on a pedestal, beside the collection. Visible only in a wide window.</summary>
sealed class SelectedCharacterView : FullWidthElement
{
    /// <summary>Width of this view in a wide window, as a fraction of the window's width.</summary>
    public const float WidthFraction = 0.36f;

    const float FigureSize = 740;
    const float NameWidth = 1000;

    /// <summary>How far the name is above the middle of the figure. Hats reach beyond the figure's upper edge.</summary>
    const float NameY = 715;

    /// <summary>Places the figure and its name in the middle between the header and the nav bar.</summary>
    const float StageY = -120;

    readonly Element _stage = new("Stage");
    readonly CharacterFigure _figure;
    readonly Label _name;

    public SelectedCharacterView(UiKit kit)
        : base("Selected Character")
    {
        Add(_stage);
        _stage.Add(
            _figure = new CharacterFigure(FigureSize, isRotatableByPlayer: true)
            {
                PedestalColour = Palette.Ground,
            }
        );
        _stage.Add(_name = kit.PlainText("", TextStyles.Headline, NameWidth).On(Middle, y: NameY));
        OnResized();
    }

    public void Show(CharacterModel character)
    {
        _figure.Skin = character.Skin;
        _name.Text = character.Name;
    }

    protected override void OnResized()
    {
        if (_name is null)
            return;
        _stage.Object.IsActive = Ui.SplitView.FitsSideBySide(Width);
        _stage.AnchoredPosition = new(Width * (WidthFraction - 1) / 2, StageY);
        _stage.Object.LocalScale = new(Math.Min(1, Width * WidthFraction / NameWidth));
    }
}
