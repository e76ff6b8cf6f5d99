using Tolva2.Audio;
using Tolva2.Match;
using Tolva2.Presentation;
using Tolva2.Ui;

namespace Tolva2.Screens;

/// <summary>Minimap in a lower corner of the HUD. It shows the whole arena, with all land and characters.</summary>
public sealed class GameplayMinimapView : Activable
{
    public const float CornerRadius = 44;

    /// <summary>Distance between the arena and the edge of the minimap.</summary>
    const float Padding = 22;

    const float Margin = 36;

    readonly CachedService<PlaygroundView> _arena = new();
    readonly CachedService<SettingsController> _settings = new();

    readonly Element? _oppositeCornerElement;
    readonly PaidMinimapController _lock;

    /// <summary>Makes a minimap. The player's settings decide in which lower corner it appears.</summary>
    /// <param name="oppositeCornerElement">
    /// Element for the other lower corner, or null. It changes sides together with the minimap.
    /// </param>
    public GameplayMinimapView(UiKit kit, Element? oppositeCornerElement = null)
        : base("Minimap")
    {
        _oppositeCornerElement = oppositeCornerElement;
        this.AddBackground(ControlPictures.HudPlate(CornerRadius));
        var middle = new Element("Arena");
        middle.Object.Add(new MinimapArena());
        Add(middle);
        Add(_lock = new PaidMinimapController(kit));
    }

    public override void Activate()
    {
        SetSize(MinimapArena.MeasureOnMinimap(_arena.Get().Bounds) + new Vector2(2 * Padding));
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
}
