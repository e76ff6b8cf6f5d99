using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>Name of a locked continent with a padlock, written on the map. It grows and shrinks together with the land.</summary>
sealed class LockedContinentNameView : MapPin
{
    const float LockSize = 92;
    const float TextHeight = 90;

    /// <summary>Width of the name as a fraction of the continent's width.</summary>
    const float WidthOnContinent = 0.62f;

    const float MaxScale = 1.5f;

    static readonly TextStyle Style = TextStyles.Headline with
    {
        Size = 72,
        OutlineColour = MapStyle.Locked.Darker(0.45f),
        OutlineWidth = 14,
        OutlineExtrusion = 5,
    };

    readonly float _continentWidth;

    public LockedContinentNameView(WorldV3ContinentModel continent)
        : base(continent.Id)
    {
        _continentWidth = continent.Bounds.Size.X;
        (IsPointerTarget, IsInteractive) = (false, false);
        MarkedPosition = GetCentre(continent).WithZ(0);
        Pivot = ElementLayout.Middle;
        Order = MapBuilder.OrderBelowScreens;
        ScaleAtCameraHeight = GetScale;
        var kit = new UiKit();
        var name = kit.Text(continent.TitleTranslationKey, Style);
        SetSize(new(Math.Max(name.TextSize.X, LockSize), LockSize + TextHeight));
        Add(kit.Icon(Icons.Lock, LockSize).On(ElementLayout.Top, y: -LockSize / 2));
        Add(name.On(ElementLayout.Bottom, y: TextHeight / 2));
        SetVisible(false, instantly: true);
    }

    static Vector2 GetCentre(WorldV3ContinentModel continent)
    {
        var sum = Vector2.Zero;
        foreach (var country in continent.Countries)
            sum += country.Position;
        return sum / continent.Countries.Count;
    }

    float GetScale(float cameraHeight) =>
        Math.Min(
            _continentWidth
                * WidthOnContinent
                * WorldCameraController.GetCanvasUnitsPerWorldUnit(cameraHeight)
                / Width,
            MaxScale
        );
}
