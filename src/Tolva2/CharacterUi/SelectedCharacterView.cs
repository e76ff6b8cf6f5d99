using Tolva2.Characters;
using Tolva2.Skins;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.CharacterUi;

/// <summary>
/// The player's character on a pedestal beside the collection, and what its power does. A hint that heroes have powers replaces
/// this text if the character has none, and is all that a tall window shows.
/// </summary>
sealed class SelectedCharacterView : FullWidthElement
{
    /// <summary>Width of this view in a wide window, as a fraction of the window's width.</summary>
    public const float WidthFraction = 0.36f;

    /// <summary>Height that the hint needs above the collection in a tall window.</summary>
    public const float HintHeightInTallWindow = 70;

    /// <summary>How far the middle of the hint is below the upper edge of a tall window, under the tabs.</summary>
    const float HintTopInTallWindow = 296;

    /// <summary>How far the hint is above the character's name in a wide window.</summary>
    const float HintOffsetY = 98;

    /// <summary>In a wide window, everything is smaller, but there is more room for the hint.</summary>
    const float HintScaleInWideWindow = 1.5f;

    /// <summary>How far the description of the power is above the character's name. It can have two lines.</summary>
    const float PowerOffsetY = 118;
    const float PowerHeight = 116;

    static readonly TextStyle PowerStyle = TextStyles.Caption with { Size = 46 };

    const float FigureSize = 740;

    /// <summary>How far the middle of the shallow water around the pedestal is above that of the figure.</summary>
    const float ShallowsY = -395;
    static readonly Vector2 ShallowsSize = new(1000, 380);
    const float NameWidth = 1000;

    /// <summary>How far the name is above the middle of the figure. Hats reach beyond the figure's upper edge.</summary>
    const float NameY = 715;

    /// <summary>Places the figure and its name in the middle between the header and the nav bar.</summary>
    const float StageY = -120;

    readonly Element _stage = new("Stage");
    readonly CharacterFigure _figure;
    readonly Label _name;
    readonly Label _powerDescription;
    readonly Label _hint;
    bool _canShowPowers;

    public SelectedCharacterView(UiKit kit)
        : base("Selected Character")
    {
        Add(_stage);
        _stage
            .Add(new Image("Shallows") { Picture = Shallows }.On(Middle, y: ShallowsY))
            .SetSize(ShallowsSize);
        _stage.Add(
            _figure = new CharacterFigure(FigureSize, isRotatableByPlayer: true)
            {
                PedestalColour = Palette.Ground,
            }
        );
        _stage.Add(_name = kit.PlainText("", TextStyles.Headline, NameWidth).On(Middle, y: NameY));
        _stage.Add(
            _powerDescription = kit.Text("", PowerStyle, NameWidth, PowerHeight)
                .On(Middle, y: NameY + PowerOffsetY)
        );
        Add(_hint = kit.Text("HeroesHavePowers", TextStyles.Caption));
        OnResized();
    }

    public void Show(CharacterModel character, bool canShowPowers)
    {
        _canShowPowers = canShowPowers;
        _figure.Skin = character.Skin;
        _name.Text = character.Name;
        _powerDescription.Text =
            canShowPowers && character.PowerModels is [{ Level: > 0 } power, ..]
                ? CharactersUtils.GetPowerDescription(power.Type)
                : "";
        OnResized();
    }

    /// <summary>Shallow water with a line of foam, in which the pedestal stands.</summary>
    static Picture Shallows =>
        Picture.GetOrMake("Pedestal shallows", ShallowsSize.X, ShallowsSize.Y, drawing =>
        {
            var (x, y) = (drawing.Width / 2, drawing.Height / 2);
            drawing.Fill(Shape.Ellipse(x, y, 500, 190), Palette.OuterShallows);
            drawing.Fill(Shape.Ellipse(x, y, 460, 162), Palette.InnerShallows);
            drawing.Stroke(Shape.Ellipse(x, y, 425, 140), Colour.White.WithAlpha(0.8f), 9);
        });

    protected override void OnResized()
    {
        if (_hint is null)
            return;
        var isWide = Ui.SplitView.FitsSideBySide(Width);
        _stage.Object.IsActive = isWide;
        _hint.Object.IsActive = _canShowPowers && (!isWide || _powerDescription.Text == "");
        _stage.AnchoredPosition = new(Width * (WidthFraction - 1) / 2, StageY);
        var scale = Math.Min(1, Width * WidthFraction / NameWidth);
        _stage.Object.LocalScale = new(scale);
        _hint.Object.LocalScale = new(isWide ? HintScaleInWideWindow * scale : 1);
        if (isWide)
            _hint.On(Middle, _stage.AnchoredPosition.X, StageY + (NameY + HintOffsetY) * scale);
        else
            _hint.On(Top, y: -HintTopInTallWindow);
    }
}
