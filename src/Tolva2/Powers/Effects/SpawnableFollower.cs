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

    /// <summary>In a wide window, everything is smaller, but there is more room for the arrow.</summary>
    const float ScaleInWideWindow = 1.4f;
    const float HeightAboveTarget = 200;

    /// <summary>Space between the tip of the drop and the edge of the screen.</summary>
    const float Margin = 4;

    /// <summary>Space between the arrow and elements in the corners, so that it does not look like a part of them.</summary>
    const float CornerElementMargin = 36;

    /// <summary>Space that an arrow above an object leaves free for the progress bar of the match.</summary>
    const float BarHeight = 200;

    /// <summary>
    /// Distance from the middle of the screen at which an arrow is beside the progress bar. In the upper part, no arrow is nearer,
    /// because headlines appear there.
    /// </summary>
    const float BarReach = 690;

    /// <summary>How far the target must be on the other side of the player before an arrow changes sides with it.</summary>
    const float SideChangeDistance = 150;

    /// <summary>How far an arrow must jump to fade in at its new position, in canvas units.</summary>
    const float JumpDistance = 200;

    /// <summary>Width and height of the picture of a drop, before it is scaled.</summary>
    const float PictureSize = 150;
    const float RimWidth = 5;
    const float OutlineWidth = 2;

    /// <summary>Up to this squared distance from the player's character, the arrow has its full size.</summary>
    const float FullScaleDistanceSquared = 400;

    /// <summary>From this squared distance on, the arrow has its smallest size.</summary>
    const float MinScaleDistanceSquared = 800;
    const float MinScale = 0.5f;

    const float GrowSeconds = 0.25f;
    const float FadeSeconds = 0.15f;

    /// <summary>Opacity while the arrow covers a character or a trail.</summary>
    const float TranslucentAlpha = 0.5f;

    /// <summary>Distance from the middle of the drop within which it covers a character or its hat, in canvas units.</summary>
    const float CharacterDistance = 105;

    /// <summary>Distance from the middle of the drop within which it covers a trail, in canvas units.</summary>
    const float TrailDistance = 50;

    readonly CachedService<MainCameraController> _camera = new();

    readonly PlayerBase _player;
    readonly bool _hasDynamicScale;
    readonly bool _hidesWhileTargetVisible;
    readonly MatchHudView _match;
    readonly Image _arrow;
    readonly Image _time;
    readonly Image _icon;
    float _appearScale;

    SpawnableFollower(
        PlayerBase player,
        MatchHudView match,
        bool hasDynamicScale,
        bool hidesWhileTargetVisible
    )
        : base("Pointer")
    {
        (_player, _match) = (player, match);
        (_hasDynamicScale, _hidesWhileTargetVisible) = (hasDynamicScale, hidesWhileTargetVisible);
        SetSize(new(ArrowSize));
        _arrow = AddImage(Drop, ArrowSize);
        _time = AddImage(TimeLeftRing, ArrowSize);
        (_time.Fill, _time.FillAmount) = (Image.FillDirection.Clockwise, 0);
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

    static float WindowScale => FullWidthElement.IsWindowLandscape ? ScaleInWideWindow : 1;

    static float ScaledArrowSize => ArrowSize * WindowScale;

    Element Screen => ParentElement!;

    /// <summary>Makes an arrow. Returns null if there is no screen for it.</summary>
    /// <param name="hasDynamicScale">True to make the arrow smaller while its target is far away.</param>
    /// <param name="hidesWhileTargetVisible">True to hide the arrow while its target is on screen and the HUD does not cover it.</param>
    public static SpawnableFollower? Make(
        PlayerBase player,
        bool hasDynamicScale = true,
        bool hidesWhileTargetVisible = false
    )
    {
        var ui = ServiceController.Get<UIController>();
        // When a normal match starts, its screen may not be open yet.
        var screen = ui.CurrentScreen as MatchHudView ?? ui.GetScreenSync<GameScreenView>();
        if (screen is null)
            return null;
        return screen.ScreenRect.Add(
            new SpawnableFollower(player, screen, hasDynamicScale, hidesWhileTargetVisible)
        );
    }

    /// <summary>Returns the picture of an object that stands for it on arrows and on the minimap.</summary>
    public static Picture? GetIcon(Spawnable thing) =>
        thing.Get<PickupView>() is { } view
            ? view.OverlayIcon ?? view.BasePicture
            : thing.Get<ColorPumpView>()?.Icon;

    public void Follow(Spawnable target, Picture? icon)
    {
        if (Spawnable == target)
            return;
        if (Spawnable is null)
            Alpha = 0;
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
        var scale = GetContainerScale();
        Object.LocalScale = new(_appearScale * scale);
        // The camera is gone for a moment while the game loads again.
        if (!Spawnable.IsAlive() || _camera.TryGet() is not { Camera: var camera })
            return;
        var area = Screen.LocalArea;
        var targetOnCanvas = camera.WorldToCanvas(Spawnable.Position);
        var target = Screen.CanvasToLocal(targetOnCanvas) - area.Centre;
        var reach = new Vector2(area.Width, area.Height) / 2;
        var isSeen =
            MathF.Abs(target.X) <= reach.X
            && MathF.Abs(target.Y) <= reach.Y
            && !_match.IsBehindCornerElement(targetOnCanvas);
        reach -= new Vector2(ArrowSize / 2 * scale + Margin);
        var position =
            !isSeen ? FindPlaceAtEdge(target, reach, area)
            : _hidesWhileTargetVisible ? AnchoredPosition
            : FindPlaceAboveTarget(target, reach, area);
        position = AvoidNotifications(position, scale, area);
        if (Vector2.Distance(position, AnchoredPosition) > JumpDistance)
            Alpha = 0;
        AnchoredPosition = position;
        var alpha =
            isSeen && _hidesWhileTargetVisible ? 0
            : CoversCharacterOrTrail() ? TranslucentAlpha
            : 1;
        Alpha = Alpha.MoveTowards(alpha, Clock.UnscaledDelta / FadeSeconds);
        var way = target - AnchoredPosition;
        _arrow.Object.LocalDegreesAboutZ = MathF.Atan2(way.Y, way.X) * Maths.DegreesPerRadian - 90;
    }

    Vector2 FindPlaceAboveTarget(Vector2 target, Vector2 reach, Rect screen)
    {
        var position = new Vector2(
            Math.Clamp(target.X, -reach.X, reach.X),
            Math.Clamp(target.Y + HeightAboveTarget, -reach.Y, reach.Y - BarHeight)
        );
        var free = GetFreeReach(position, screen);
        if (MathF.Abs(position.X) > free.X && MathF.Abs(position.Y) > free.Y)
            position.Y = MathF.CopySign(free.Y, position.Y);
        return position;
    }

    /// <summary>
    /// Returns the place at the edge of the screen that is nearest to the target, but beside the progress bar and the elements in
    /// the corners. If there is no room beside them, it is at the left or right edge.
    /// </summary>
    Vector2 FindPlaceAtEdge(Vector2 target, Vector2 reach, Rect screen)
    {
        var side = MathF.Abs(target.X) < SideChangeDistance ? AnchoredPosition.X : target.X;
        var free = GetFreeReach(target with { X = side }, screen);
        var isAbove = target.Y > 0;
        var minX = isAbove ? BarReach : 0;
        if (
            free.X < minX
            || MathF.Abs(target.X) / screen.Width > MathF.Abs(target.Y) / screen.Height
        )
            return new(MathF.CopySign(reach.X, side), Math.Clamp(target.Y, -free.Y, free.Y));
        return new(
            MathF.Abs(target.X) < minX
                ? MathF.CopySign(minX, side)
                : Math.Clamp(target.X, -free.X, free.X),
            isAbove ? reach.Y + GetTopMargin(screen) : -reach.Y
        );
    }

    /// <summary>Returns how far the upper edge of the window is above the screen, which ends where the panels begin.</summary>
    float GetTopMargin(Rect screen) => Screen.CanvasToLocal(Camera.CanvasSize).Y - screen.Top;

    bool CoversCharacterOrTrail()
    {
        if (IGameModeController.Current?.Characters is not { } characters)
            return false;
        var camera = _camera.Get().Camera;
        var centre = camera.CanvasToWorld(CanvasCentre).XY();
        var scale = WindowScale / camera.CanvasUnitsPerWorldUnit();
        var trailArea = Bounds.Around(centre, TrailDistance * scale);
        for (var i = 0; i < characters.Count; i++)
            if (
                characters[i] is { IsDead: false } character
                && (
                    Vector2.Distance(character.Position.XY(), centre) < CharacterDistance * scale
                    || character.Trail.PassesThrough(trailArea)
                )
            )
                return true;
        return false;
    }

    /// <summary>
    /// Returns how far from the middle an arrow can be at the edges of the screen without covering the elements in a corner, such
    /// as the minimap.
    /// </summary>
    /// <param name="position">Position in the same quarter of the screen as the corner.</param>
    Vector2 GetFreeReach(Vector2 position, Rect screen)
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
        return screen.Size / 2 - taken - new Vector2(ScaledArrowSize / 2 + CornerElementMargin);
    }

    /// <summary>Moves a position below the notifications, such as the task of a quest, if the arrow would cover them.</summary>
    Vector2 AvoidNotifications(Vector2 position, float scale, Rect screen)
    {
        var notifications = _match.GameplayNotificationController.Column;
        if (!MatchHudView.HasContent(notifications))
            return position;
        var area = notifications.CanvasArea;
        var offset = position - (Screen.CanvasToLocal(area.Centre) - screen.Centre);
        var reach = (area.Size + new Vector2(ArrowSize * scale)) / 2;
        return MathF.Abs(offset.X) >= reach.X || MathF.Abs(offset.Y) >= reach.Y
            ? position
            : position with
            {
                Y = position.Y - offset.Y - reach.Y,
            };
    }

    /// <summary>Returns how far an element extends from a corner of the screen, or 0 if it is in another corner.</summary>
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
            return WindowScale;
        var distance = Vector2.DistanceSquared(Spawnable.Position.XY(), _player.Position.XY());
        return WindowScale
            * float.Lerp(
                1,
                MinScale,
                Math.Clamp(
                    (distance - FullScaleDistanceSquared)
                        / (MinScaleDistanceSquared - FullScaleDistanceSquared),
                    0,
                    1
                )
            );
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
