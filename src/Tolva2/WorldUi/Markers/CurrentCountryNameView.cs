using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>
/// Name of the country that the player is conquering, and how much of it is filled, below the player's character on the map.
/// </summary>
public sealed class CurrentCountryNameView : MapPin
{
    const float NameHeight = 60;
    const float SideMargin = 24;
    const float PlateAlpha = 0.8f;

    /// <summary>Distance between the character's feet and the name, as a fraction of the name's height.</summary>
    const float Gap = 0.3f;

    readonly Label _name;

    /// <param name="player">The player's character, which stands on the country.</param>
    public CurrentCountryNameView(SceneObject player)
        : base("Current country")
    {
        (IsPointerTarget, IsInteractive) = (false, false);
        Target = player;
        Order = MapBuilder.OrderBelowScreens;
        Pivot = new(0.5f, 1 + Gap);
        // The markers of other countries make room for the name.
        Rank = float.PositiveInfinity;
        var plate = new Image("Plate")
        {
            Picture = ControlPictures.Pill(Palette.Ink.WithAlpha(PlateAlpha), NameHeight),
        };
        Add(plate);
        plate.FillParent();
        Add(
            _name = new UiKit().PlainText("", TextStyles.Numbers with { Size = NameHeight * 0.7f })
        );
        _name.On(ElementLayout.Middle);
        SetVisible(false, instantly: true);
    }

    /// <summary>Shows the name of the current country, and the player's share of it. Null hides both.</summary>
    public void SetCountry(MapCountry? country)
    {
        SetVisible(country is not null, instantly: true);
        if (country is null)
            return;
        var percent = WorldController.CurrentPlayerFillingProgressInt;
        _name.Text = country.CountryModel.LocalizedName + (percent > 0 ? $" {percent}%" : "");
        SetSize(new(_name.TextSize.X + 2 * SideMargin, NameHeight));
    }
}
