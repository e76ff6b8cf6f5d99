using Tolva2.ArenaItems;
using Tolva2.Match;
using Tolva2.Screens;
using Tolva2.Ui;

namespace Tolva2.Powers;

/// <summary>
/// Arrow in the shape of a drop. Its tip points to an object in the arena: from above the object if that is on screen, otherwise
/// from the edge of the screen.
/// </summary>
public sealed class SpawnableFollower : Element
{
    /// <summary>Width and height of the element, in canvas units (UI pixels). The drop can turn in it.</summary>
    const float ArrowSize = 118;
    const float IconSize = 44;
    const float HeightAboveTarget = 200;

    /// <summary>Width and height of the picture of a drop, before it is scaled.</summary>
    const float PictureSize = 150;
    const float RimWidth = 5;
    const float OutlineWidth = 2;

    /// <summary>Up to this squared distance from the player's character, the arrow has its full size.</summary>
    const float FullScaleDistanceSquared = 400;

    /// <summary>From this squared distance on, the arrow has its smallest size.</summary>
    const float MinScaleDistanceSquared = 800;
    const float MinScale = 0.8f;
    const float GrowSeconds = 0.25f;

    readonly CachedService<MainCameraController> _camera = new();

    readonly PlayerBase _player;
    readonly bool _hasDynamicScale;
    readonly bool _hidesWhileTargetVisible;
    readonly Image _arrow;
    readonly Image _time;
    readonly Image _icon;
    float _appearScale;

    SpawnableFollower(PlayerBase player, bool hasDynamicScale, bool hidesWhileTargetVisible)
        : base("Pointer")
    {
        (_player, _hasDynamicScale) = (player, hasDynamicScale);
        _hidesWhileTargetVisible = hidesWhileTargetVisible;
        SetSize(new(ArrowSize));
        _arrow = AddImage(Drop, ArrowSize);
        _time = AddImage(TimeLeftRing, ArrowSize);
        _time.Fill = Image.FillDirection.Clockwise;
        _time.FillAmount = 0;
        _icon = AddImage(null, IconSize);
        Object.IsActive = false;
    }

    /// <summary>Object that the arrow points to, or null if the arrow is not in use.</summary>
    public Spawnable? Spawnable { get; private set; }

    /// <summary>Sets how much of the ring around the icon is filled, from 0 to 1.</summary>
    public float TimeLeft
    {
        set => _time.FillAmount = value;
    }

    /// <summary>Makes an arrow. Returns null if there is no screen for it.</summary>
    /// <param name="hasDynamicScale">True to make the arrow smaller while its target is far away.</param>
    /// <param name="hidesWhileTargetVisible">True to hide the arrow while its target is on screen.</param>
    public static SpawnableFollower? Make(
        PlayerBase player,
        bool hasDynamicScale = true,
        bool hidesWhileTargetVisible = false
    )
    {
        var ui = ServiceController.Get<UIController>();
        // When a normal match starts, its screen may not be open yet.
        var screen = ui.CurrentScreen as MatchHudView ?? ui.GetScreenSync<GameScreenView>();
        return screen?.ScreenRect.Add(
            new SpawnableFollower(player, hasDynamicScale, hidesWhileTargetVisible)
        );
    }

    /// <summary>Returns the picture of an object that stands for it on arrows and on the minimap.</summary>
    public static Picture? GetIcon(Spawnable thing) =>
        thing.Get<PickupView>()?.Icon ?? thing.Get<ColorPumpView>()?.Picture;

    public void Follow(Spawnable target, Picture? icon)
    {
        if (Spawnable == target)
            return;
        Spawnable = target;
        _icon.Picture = icon;
        Object.IsActive = true;
        AnimateScaleTo(1, Ease.OutBack);
        UpdatePosition();
    }

    public void Hide()
    {
        if (Spawnable is null)
            return;
        Spawnable = null;
        AnimateScaleTo(0, Ease.InBack).OnComplete(() => Object.IsActive = false);
    }

    protected override void OnUpdate()
    {
        if (!Spawnable.IsAlive())
            Hide();
        UpdatePosition();
    }

    Tween AnimateScaleTo(float scale, Ease ease)
    {
        Tweens.Kill(this);
        return Tweens
            .FromTo(_appearScale, scale, GrowSeconds, value => _appearScale = value)
            .Ease(ease)
            .WithTarget(this);
    }

    void UpdatePosition()
    {
        Object.LocalScale = new(_appearScale * GetContainerScale());
        // The camera is gone for a moment while the game loads again.
        if (!Spawnable.IsAlive() || _camera.TryGet() is not { Camera: var camera })
            return;
        var screen = ParentElement!;
        var area = screen.LocalArea;
        var target = screen.CanvasToLocal(camera.WorldToCanvas(Spawnable.Position)) - area.Centre;
        var isSeen = Vector2.Clamp(target, -area.Size / 2, area.Size / 2) == target;
        var reach = (area.Size - Size) / 2;
        var above = new Vector2(0, isSeen ? HeightAboveTarget : 0);
        AnchoredPosition = Vector2.Clamp(target + above, -reach, reach);
        Alpha = isSeen && _hidesWhileTargetVisible ? 0 : 1;
        var way = target - AnchoredPosition;
        _arrow.Object.LocalDegreesAboutZ = MathF.Atan2(way.Y, way.X) * Maths.DegreesPerRadian - 90;
    }

    float GetContainerScale()
    {
        var fullScale = FullWidthElement.GetWideWindowScale(WideWindowScaler.MaxScaleInMatch);
        if (!_hasDynamicScale || !Spawnable.IsAlive())
            return fullScale;
        var distance = Vector2.DistanceSquared(Spawnable.Position.XY(), _player.Position.XY());
        var farness =
            (distance - FullScaleDistanceSquared)
            / (MinScaleDistanceSquared - FullScaleDistanceSquared);
        return fullScale * float.Lerp(1, MinScale, Math.Clamp(farness, 0, 1));
    }

    Image AddImage(Picture? picture, float size)
    {
        var image = Add(new Image("Part"));
        image.Picture = picture;
        image.SetSize(new(size));
        return image;
    }

    /// <summary>A drop whose tip points up.</summary>
    static Shape DropShape =>
        Shape
            .Circle(75, 75, 40)
            .With(Shape.Parse("M 75 10 Q 82 30 109 54 L 75 75 L 41 54 Q 68 30 75 10 Z"));

    static Picture Drop => Picture.GetOrMake("Pointer", PictureSize, PictureSize, drawing =>
        {
            drawing.Stroke(DropShape, Palette.Ink, 2 * (RimWidth + OutlineWidth));
            drawing.Stroke(DropShape, Colour.White, 2 * RimWidth);
            drawing.Fill(DropShape, Palette.GuideArrow);
            drawing.Fill(Shape.Circle(75, 75, 31), Palette.Ink);
        });

    static Picture TimeLeftRing =>
        Picture.GetOrMake("Pointer Ring", PictureSize, PictureSize, drawing =>
            drawing.Stroke(Shape.Circle(75, 75, 35), Palette.Gold, 9)
        );
}
