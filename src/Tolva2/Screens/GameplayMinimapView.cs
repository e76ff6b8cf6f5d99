using Tolva2.Audio;
using Tolva2.Presentation;
using Tolva2.Ui;

namespace Tolva2.Screens;

/// <summary>Minimap in a lower corner of the HUD. It shows the whole arena, with all land and characters.</summary>
public sealed class GameplayMinimapView : Activable, IHasPlate
{
    const float Diameter = 240;
    const float RimWidth = 5;
    const float Margin = 36;

    readonly CachedService<SettingsController> _settings = new();

    readonly Element? _oppositeCornerElement;
    readonly Element _disc;
    readonly PaidMinimapController _lock;

    /// <summary>Makes a minimap. The player's settings decide in which lower corner it appears.</summary>
    /// <param name="oppositeCornerElement">
    /// Element for the other lower corner, or null. It changes sides together with the minimap.
    /// </param>
    public GameplayMinimapView(UiKit kit, Element? oppositeCornerElement = null)
        : base("Minimap")
    {
        _oppositeCornerElement = oppositeCornerElement;
        SetSize(new(Diameter));
        Add(_disc = kit.Icon(Disc, Diameter));
        var middle = new Element("Arena");
        middle.Object.Add(new MinimapArena { Radius = Diameter * 0.43f });
        Add(middle);
        Add(_lock = new PaidMinimapController(kit, Diameter));
    }

    /// <summary>Opacity of the disc around the country. The country itself stays opaque.</summary>
    public float PlateAlpha
    {
        get => _disc.Alpha;
        set => _disc.Alpha = value;
    }

    public override void Activate()
    {
        _settings.Get().MinimapCornerChanged += MoveToChosenCorner;
        MoveToChosenCorner();
        _lock.Refresh();
    }

    public override void Deactivate()
    {
        _settings.TryGet()?.MinimapCornerChanged -= MoveToChosenCorner;
    }

    protected override void OnDestroyed()
    {
        Deactivate();
        base.OnDestroyed();
    }

    void MoveToChosenCorner()
    {
        var isOnRight = _settings.Get().Model.IsMinimapOnRight;
        AnchorInBottomCorner(this, isOnRight);
        if (_oppositeCornerElement is not null)
            AnchorInBottomCorner(_oppositeCornerElement, !isOnRight);
    }

    static void AnchorInBottomCorner(Element element, bool isOnRight) =>
        element.AnchorToParent(
            new(isOnRight ? 1 : 0, 0),
            new(isOnRight ? -Margin : Margin, Margin)
        );

    static Picture Disc => Picture.GetOrMake("Minimap", Diameter, Diameter, drawing =>
        {
            const float middle = Diameter / 2;
            drawing.Fill(Shape.Circle(middle, middle, middle), Colour.White);
            drawing.Fill(Shape.Circle(middle, middle, middle - RimWidth), Palette.Ink);
        });
}
