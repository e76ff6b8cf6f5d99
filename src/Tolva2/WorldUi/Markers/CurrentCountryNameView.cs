using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>
/// Name of the country that the player is conquering, and how much of it is filled. It is below the country or, if the country is
/// large, below the player's character in it.
/// </summary>
public sealed class CurrentCountryNameView : MapPin
{
    const float PlateCornerRadius = 24;

    /// <summary>Distance between the plate and what is above it, in canvas units.</summary>
    const float Gap = 28;

    /// <summary>Largest distance between the character's feet and the southern end of a small country, in world units.</summary>
    const float MaxDistanceToSouth = 35;

    /// <summary>
    /// Largest size of the text. Longer names have two lines of smaller letters, so that the plate hides little of the neighbours.
    /// </summary>
    static readonly Vector2 MaxTextSize = new(350, 76);

    static readonly Vector2 PlateMargin = new(24, 5);

    static readonly TextStyle Style = TextStyles.Numbers with
    {
        Size = 50,
        MinFontSize = 28,
        LineHeight = 1.05f,
        Wraps = true,
    };

    readonly Label _name;
    MapCountry? _country;

    public CurrentCountryNameView()
        : base("Current country")
    {
        (IsPointerTarget, IsInteractive) = (false, false);
        Order = MapBuilder.OrderBelowScreens;
        // The markers of other countries make room for the name.
        Rank = float.PositiveInfinity;
        var plate = new Image("Plate")
        {
            Picture = ControlPictures.RimmedPlate(Palette.Gold, Palette.Ink, PlateCornerRadius),
        };
        Add(plate);
        plate.FillParent();
        Add(_name = new UiKit().PlainText("", Style).On(ElementLayout.Middle));
        _name.ResizesToText = false;
        _name.SetSize(MaxTextSize);
        SetVisible(false, instantly: true);
    }

    /// <summary>Shows the name of the current country, and the player's share of it. Null hides both.</summary>
    public void SetCountry(MapCountry? country)
    {
        _country = country;
        SetVisible(country is not null, instantly: true);
        if (country is null)
            return;
        var percent = WorldController.CurrentPlayerFillingProgressInt;
        _name.Text = country.CountryModel.LocalizedName + (percent > 0 ? $" {percent}%" : "");
        SetSize(_name.TextSize + 2 * PlateMargin);
        Pivot = new(0.5f, 1 + Gap / Height);
        var feet = country.GetCenterPosition();
        var south = country.Shape.MainlandBounds.Min.Y;
        MarkedPosition = new(feet.X, feet.Y - south > MaxDistanceToSouth ? feet.Y : south, 0);
    }

    /// <summary>Returns whether the name or its country covers a part of this area of the map.</summary>
    public bool Covers(Bounds area, float cameraHeight)
    {
        if (_country is null)
            return false;
        var worldUnit = WorldCameraController.GetCanvasUnitsPerWorldUnit(cameraHeight);
        var plate = new Bounds(-Pivot * Size / worldUnit, (Vector2.One - Pivot) * Size / worldUnit);
        return plate.Moved(MarkedPosition.XY()).Overlaps(area)
            || _country.Contains(area.Min)
            || _country.Contains(area.Max)
            || _country.Contains(new(area.Min.X, area.Max.Y))
            || _country.Contains(new(area.Max.X, area.Min.Y));
    }
}
