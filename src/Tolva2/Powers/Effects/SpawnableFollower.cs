using Tolva2.Match;
using Tolva2.Screens;
using Tolva2.Ui;

namespace Tolva2.Powers;

/// <summary>Points to something in the arena: from above where one sees it, otherwise from the edge of the screen.</summary>
public sealed class SpawnableFollower : Element
{
    /// <summary>In units of the canvas.</summary>
    const float PlateSize = 180;
    const float OutlineScale = 1.12f;
    const float IconSize = 74;
    const float Above = 200;
    const float Margin = 20;

    /// <summary>The bar of the match fills the upper edge.</summary>
    const float BarHeight = 130;

    /// <summary>The field on which its parts are drawn.</summary>
    const float PictureSize = 150;

    /// <summary>It is smaller where the thing is far away. These are squares of distances.</summary>
    const float Near = 400;
    const float Far = 800;
    const float FarScale = 0.5f;

    const float GrowSeconds = 0.25f;

    readonly CachedService<MainCameraController> _camera = new();

    CharacterController _character = null!;
    bool _hasDynamicScale;
    bool _hidesWhileTargetVisible;
    MatchHudView _match = null!;
    Image _arrow = null!;
    Image _time = null!;
    Image _icon = null!;
    float _appearScale;

    /// <summary>Nothing while it is free.</summary>
    public Spawnable? Spawnable { get; private set; }

    /// <summary>The share of a ring around the icon.</summary>
    public float TimeLeft
    {
        set => _time.FillAmount = value;
    }

    Element Screen => ParentElement!;

    /// <summary>In the colour of the character. Nothing where there is no screen.</summary>
    /// <param name="hidesWhileTargetVisible">One needs no pointer to what one sees.</param>
    public static SpawnableFollower? Make(
        CharacterController character,
        bool hasDynamicScale = true,
        bool hidesWhileTargetVisible = false
    )
    {
        if (ServiceController.TryGet<UIController>() is not { } ui)
            return null;
        // That of a classic match may still be on its way.
        var screen = ui.CurrentScreen as MatchHudView ?? ui.GetScreenSync<GameScreenView>();
        if (screen is null)
            return null;
        var pointer = New<SpawnableFollower>("Pointer", screen.ScreenRect.Object);
        (pointer._character, pointer._hasDynamicScale, pointer._hidesWhileTargetVisible) = (
            character,
            hasDynamicScale,
            hidesWhileTargetVisible
        );
        pointer._match = screen;
        pointer.SetSize(new(PlateSize));
        // It is seen on the own land, too.
        pointer._arrow = pointer.AddImage(Arrow, PlateSize * OutlineScale);
        var arrow = pointer.AddImage(Arrow, PlateSize);
        arrow.Tint = character.MainColor;
        pointer._arrow.Add(arrow);
        pointer.AddImage(IconBackground, PlateSize);
        pointer._time = pointer.AddImage(TimeLeftRing, PlateSize);
        (pointer._time.Fill, pointer._time.FillAmount) = (Image.FillDirection.Clockwise, 0);
        pointer._icon = pointer.AddImage(null, IconSize);
        pointer.Object.IsActive = false;
        return pointer;
    }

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
        if (!Spawnable.IsAlive() || _camera.TryGet() is not { } camera)
            return;
        var area = Screen.LocalArea;
        var target =
            Screen.CanvasToLocal(camera.Camera.WorldToCanvas(Spawnable.Position)) - area.Centre;
        var reach = new Vector2(area.Width, area.Height) / 2;
        var isSeen = MathF.Abs(target.X) <= reach.X && MathF.Abs(target.Y) <= reach.Y;
        Alpha = isSeen && _hidesWhileTargetVisible ? 0 : 1;
        reach -= new Vector2(PlateSize / 2 + Margin);
        var highest = reach with { Y = reach.Y - BarHeight };
        AnchoredPosition = AvoidCornerElements(
            Vector2.Clamp(isSeen ? target + new Vector2(0, Above) : target, -reach, highest),
            area
        );
        var way = target - AnchoredPosition;
        _arrow.Object.LocalDegreesAboutZ = MathF.Atan2(way.Y, way.X) * Maths.DegreesPerRadian - 90;
    }

    /// <summary>What would lie on ranks, counters or the map stands beside them, on the way from their corner.</summary>
    Vector2 AvoidCornerElements(Vector2 position, Rect screen)
    {
        var corner =
            new Vector2(
                MathF.CopySign(screen.Width, position.X),
                MathF.CopySign(screen.Height, position.Y)
            ) / 2;
        var taken = Vector2.Zero;
        for (var i = 0; i < _match.CornerElements.Count; i++)
            if (_match.CornerElements[i] is { Object.IsActiveInHierarchy: true } part)
                taken = Vector2.Max(taken, GetExtentFromCorner(part, corner, screen));
        var way = Vector2.Abs(position - corner);
        var room = taken + new Vector2(PlateSize / 2);
        return way.X >= room.X || way.Y >= room.Y
            ? position
            : corner + (position - corner) * Math.Min(room.X / way.X, room.Y / way.Y);
    }

    /// <summary>How far a part of the screen reaches from its corner; not at all where it stands in another one.</summary>
    Vector2 GetExtentFromCorner(Element element, Vector2 corner, Rect screen)
    {
        var area = element.CanvasArea;
        var centre = Screen.CanvasToLocal(area.Centre) - screen.Centre;
        return centre.X * corner.X > 0 && centre.Y * corner.Y > 0
            ? Vector2.Abs(corner - centre) + area.Size / 2
            : Vector2.Zero;
    }

    float GetContainerScale()
    {
        if (!_hasDynamicScale || !Spawnable.IsAlive())
            return 1;
        var distance = Vector2.DistanceSquared(
            Spawnable.Position.XY(),
            _character.Player.Position.XY()
        );
        return float.Lerp(1, FarScale, Math.Clamp((distance - Near) / (Far - Near), 0, 1));
    }

    Image AddImage(Picture? picture, float size)
    {
        var image = New<Image>("Part", Object);
        image.Picture = picture;
        image.SetSize(new(size));
        return image;
    }

    /// <summary>A drop whose tip looks up.</summary>
    static Picture Arrow => Picture.GetOrMake("Pointer", PictureSize, PictureSize, drawing =>
        {
            drawing.Fill(Shape.Parse("M 75 2 L 108 42 L 42 42 Z"), Colour.White);
            drawing.Fill(Shape.Circle(75, 75, 50), Colour.White);
        });

    static Picture IconBackground =>
        Picture.GetOrMake("Pointer Plate", PictureSize, PictureSize, drawing =>
            drawing.Fill(Shape.Circle(75, 75, 36), Colour.White)
        );

    static Picture TimeLeftRing =>
        Picture.GetOrMake("Pointer Ring", PictureSize, PictureSize, drawing =>
            drawing.Stroke(Shape.Circle(75, 75, 44), Colour.White, 6)
        );
}
