using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>Name of a locked continent with a padlock, written on the map. It grows and shrinks together with the land.</summary>
sealed class LockedContinentNameView : MapPin
{
    const float LockSize = 92;
    const float TextHeight = 90;

    /// <summary>Width of the name as a fraction of the continent's size.</summary>
    const float WidthOnContinent = 0.72f;

    const float MinScale = 0.45f;
    const float MaxScale = 1;

    static readonly Colour Outline = MapStyle.Locked.Darker(0.6f);

    static readonly TextStyle Style = TextStyles.Headline with
    {
        Size = 72,
        Colour = Colour.White,
        OutlineColour = Outline,
        OutlineWidth = 14,
        OutlineExtrusion = 5,
    };

    /// <summary>Width or height of the continent in world units, whichever is larger.</summary>
    readonly float _continentSize;

    readonly Label _name;

    public LockedContinentNameView(WorldV3ContinentModel continent)
        : base(continent.Id)
    {
        _continentSize = Math.Max(continent.Bounds.Size.X, continent.Bounds.Size.Y);
        (IsPointerTarget, IsInteractive) = (false, false);
        // Larger than any country, so that the markers of countries make room for the name.
        Rank = _continentSize;
        MarkedPosition = GetCentre(continent).WithZ(0);
        Pivot = ElementLayout.Middle;
        Order = MapBuilder.OrderBelowScreens;
        ScaleAtCameraHeight = GetScale;
        var kit = new UiKit();
        _name = kit.Text(continent.TitleTranslationKey, Style);
        SetSize(new(LockSize, LockSize + TextHeight));
        Add(kit.Icon(Padlock, LockSize).On(ElementLayout.Top, y: -LockSize / 2));
        Add(_name.On(ElementLayout.Bottom, y: TextHeight / 2));
        SetVisible(false, instantly: true);
    }

    /// <summary>Returns the middle of the continent's countries. Large countries count more than small ones.</summary>
    static Vector2 GetCentre(WorldV3ContinentModel continent)
    {
        var (sum, totalSize) = (Vector2.Zero, 0f);
        foreach (var country in continent.Countries)
        {
            sum += country.Position * country.BoundsSizeMagnitude;
            totalSize += country.BoundsSizeMagnitude;
        }
        return sum / totalSize;
    }

    float GetScale(float cameraHeight) =>
        Math.Clamp(
            _continentSize
                * WidthOnContinent
                * WorldCameraController.GetCanvasUnitsPerWorldUnit(cameraHeight)
                / _name.TextSize.X,
            MinScale,
            MaxScale
        );

    static Picture Padlock =>
        Picture.GetOrMake(
            "Padlock on the map",
            LockSize,
            LockSize,
            drawing =>
            {
                var (shackle, body) = (
                    Shape.Parse("M 30 44 V 30 A 16 16 0 0 1 62 30 V 44"),
                    Shape.Box(18, 42, 56, 42, 12)
                );
                drawing.Stroke(shackle, Outline, 24);
                drawing.Stroke(body, Outline, 14);
                drawing.Stroke(shackle, Style.Colour, 11);
                drawing.Fill(body, Style.Colour);
                drawing.Fill(Shape.Circle(46, 62, 8), Outline);
            },
            overhang: 10
        );
}
