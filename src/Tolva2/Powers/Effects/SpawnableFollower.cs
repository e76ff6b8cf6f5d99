using Tolva2.ArenaItems;
using Tolva2.Match;
using Tolva2.Presentation;
using Tolva2.Screens;
using Tolva2.Ui;

namespace Tolva2.Powers;

/// <summary>
/// Arrow that points to an object in the arena: from above it if the object is on screen, otherwise from the edge of the screen.
/// </summary>
public sealed class SpawnableFollower : Element
{
    /// <summary>Width and height of the disc and the arrowhead beside it, in canvas units (UI pixels).</summary>
    const float ArrowSize = 178;
    const float IconSize = 60;
    const float HeightAboveTarget = 200;

    /// <summary>Space between the tip of the arrowhead and the edge of the screen.</summary>
    const float Margin = 4;

    /// <summary>Space between the arrow and elements in the corners, so that it does not look like a part of them.</summary>
    const float CornerElementMargin = 36;

    /// <summary>Distance that other arrows keep from the important one, so that they do not cover it.</summary>
    const float MinDistanceFromImportant = 160;

    /// <summary>
    /// Space at the top of the screen that is kept free for the progress bar of the match. The arrow stays well below the bar's
    /// prize icons, because it would look like another prize beside them.
    /// </summary>
    const float BarHeight = 200;

    /// <summary>
    /// Distance from the middle of the screen at which the arrow is beside the progress bar, so that it can begin to move up. Only
    /// a wide window has room there.
    /// </summary>
    const float BarReach = 690;

    /// <summary>How far the arrow moves up beside the progress bar for each unit that it moves away from the bar.</summary>
    const float SlopeBesideBar = 2;

    /// <summary>How much faster than its target the arrow passes a hint, so that it is seldom above the hint.</summary>
    const float SpeedAroundHint = 8;

    /// <summary>Width and height of the pictures that make up the arrow, before they are scaled.</summary>
    const float PictureSize = 150;
    const float OutlineWidth = 4;

    /// <summary>Up to this squared distance from the player's character, the arrow has its full size.</summary>
    const float FullScaleDistanceSquared = 400;

    /// <summary>From this squared distance on, the arrow has its smallest size.</summary>
    const float MinScaleDistanceSquared = 800;
    const float MinScale = 0.5f;

    const float GrowSeconds = 0.25f;
    const float FadeSeconds = 0.15f;

    /// <summary>Opacity while the arrow covers a character or the player's trail.</summary>
    const float TranslucentAlpha = 0.5f;

    /// <summary>Distance from the middle of the disc within which it covers a character or its hat, in canvas units.</summary>
    const float CharacterDistance = 130;

    /// <summary>Distance from the middle of the disc within which it covers a trail, in canvas units.</summary>
    const float TrailDistance = 75;

    readonly CachedService<MainCameraController> _camera = new();

    readonly PlayerBase _player;
    readonly bool _hasDynamicScale;
    readonly bool _hidesWhileTargetVisible;
    readonly bool _isImportant;
    readonly MatchHudView _match;
    readonly MatchHintView? _hints;
    readonly Image _arrow;
    readonly Image _time;
    readonly Image _icon;
    float _appearScale;

    SpawnableFollower(
        PlayerBase player,
        MatchHudView match,
        bool hasDynamicScale,
        bool hidesWhileTargetVisible,
        bool isImportant
    )
        : base("Pointer")
    {
        (_player, _match) = (player, match);
        _hints = match.Object.GetInChildren<MatchHintView>(includeInactive: true);
        (_hasDynamicScale, _hidesWhileTargetVisible) = (hasDynamicScale, hidesWhileTargetVisible);
        _isImportant = isImportant;
        SetSize(new(ArrowSize));
        _arrow = AddImage(ArrowOutline, ArrowSize);
        var arrow = AddImage(Arrow, ArrowSize);
        arrow.Tint = isImportant ? Palette.Gold : Palette.Ink;
        if (isImportant)
            _arrow.Tint = Palette.Ink;
        _arrow.Add(arrow);
        AddImage(IconBackground, ArrowSize);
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

    Element Screen => ParentElement!;

    /// <summary>Makes an arrow. Returns null if there is no screen for it.</summary>
    /// <param name="hasDynamicScale">True to make the arrow smaller while its target is far away.</param>
    /// <param name="hidesWhileTargetVisible">True to hide the arrow while its target is on screen and the HUD does not cover it.</param>
    /// <param name="isImportant">
    /// True for a golden arrow, for which others make room. False for a dark one.
    /// </param>
    public static SpawnableFollower? Make(
        PlayerBase player,
        bool hasDynamicScale = true,
        bool hidesWhileTargetVisible = false,
        bool isImportant = false
    )
    {
        var ui = ServiceController.Get<UIController>();
        // When a normal match starts, its screen may not be open yet.
        var screen = ui.CurrentScreen as MatchHudView ?? ui.GetScreenSync<GameScreenView>();
        if (screen is null)
            return null;
        return screen.ScreenRect.Add(
            new SpawnableFollower(
                player,
                screen,
                hasDynamicScale,
                hidesWhileTargetVisible,
                isImportant
            )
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
        if (!Spawnable.IsAlive())
            return;
        var area = Screen.LocalArea;
        var targetOnCanvas = _camera.Get().Camera.WorldToCanvas(Spawnable.Position);
        var target = Screen.CanvasToLocal(targetOnCanvas) - area.Centre;
        var reach = new Vector2(area.Width, area.Height) / 2;
        var isSeen =
            MathF.Abs(target.X) <= reach.X
            && MathF.Abs(target.Y) <= reach.Y
            && !_match.IsBehindCornerElement(targetOnCanvas);
        reach -= new Vector2(ArrowSize / 2 * scale + Margin);
        var position = isSeen ? target + new Vector2(0, HeightAboveTarget) : target;
        position.X = Math.Clamp(position.X, -reach.X, reach.X);
        // The window can reach higher than the area of the screen's elements.
        var heightAboveScreen = Camera.CanvasSize.Y - Screen.CanvasArea.Top;
        var distanceFromBar = Math.Max(0, MathF.Abs(position.X) - BarReach);
        var highest =
            reach.Y + Math.Min(heightAboveScreen, distanceFromBar * SlopeBesideBar - BarHeight);
        position.Y = Math.Clamp(position.Y, -reach.Y, highest);
        position = AvoidCornerElements(position, target, area);
        position = AvoidHint(AvoidNotifications(position, scale, area), area);
        var importantArrow = FindImportantArrow();
        AnchoredPosition = importantArrow is null
            ? position
            : AvoidArrow(position, importantArrow.AnchoredPosition);
        var isHidden = isSeen && _hidesWhileTargetVisible || importantArrow?.Spawnable == Spawnable;
        var alpha =
            isHidden ? 0
            : CoversCharacterOrOwnTrail() ? TranslucentAlpha
            : 1;
        Alpha = Alpha.MoveTowards(alpha, Clock.UnscaledDelta / FadeSeconds);
        var way = target - AnchoredPosition;
        _arrow.Object.LocalDegreesAboutZ = MathF.Atan2(way.Y, way.X) * Maths.DegreesPerRadian - 90;
    }

    bool CoversCharacterOrOwnTrail()
    {
        // Compares positions in the arena, because converting each point of a long trail to the canvas would be slow.
        var camera = _camera.Get().Camera;
        var centre = camera.CanvasToWorld(CanvasCentre).XY();
        var scale = camera.CanvasUnitsPerWorldUnit();
        var trail = _player.Trail.DrawnLine;
        for (var i = 0; i < trail.Count; i++)
            if (Vector2.Distance(trail[i], centre) < TrailDistance / scale)
                return true;
        var characters = IGameModeController.Current?.Characters;
        for (var i = 0; i < characters?.Count; i++)
            if (
                characters[i] is { IsDead: false } character
                && Vector2.Distance(character.Position.XY(), centre) < CharacterDistance / scale
            )
                return true;
        return false;
    }

    /// <summary>Returns the important arrow, or null if it is not visible or this is the one.</summary>
    SpawnableFollower? FindImportantArrow()
    {
        var siblings = Screen.Object.Children;
        for (var i = 0; i < siblings.Count && !_isImportant; i++)
            if (
                siblings[i].Get<SpawnableFollower>() is
                { _isImportant: true, Alpha: > 0, Spawnable: not null } arrow
            )
                return arrow;
        return null;
    }

    /// <summary>Moves a position towards the middle of the screen if an arrow there would cover the other one.</summary>
    static Vector2 AvoidArrow(Vector2 position, Vector2 otherArrow)
    {
        var distanceSquared = Vector2.DistanceSquared(position, otherArrow);
        var room = MathF.Max(
            0,
            MinDistanceFromImportant * MinDistanceFromImportant - distanceSquared
        );
        return position - Vector2.Normalize(otherArrow) * MathF.Sqrt(room);
    }

    /// <summary>
    /// Moves a position along the edge of the screen, out of the way of elements in a corner, such as the minimap. It stays at the
    /// left or right edge if the target lies mainly in that direction, otherwise at the upper or lower edge.
    /// </summary>
    Vector2 AvoidCornerElements(Vector2 position, Vector2 target, Rect screen)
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
        var room = taken + new Vector2(ArrowSize / 2 + CornerElementMargin);
        if (way.X >= room.X || way.Y >= room.Y)
            return position;
        return MathF.Abs(target.Y) / screen.Height > MathF.Abs(target.X) / screen.Width
            ? position with
            {
                X = corner.X - MathF.CopySign(room.X, corner.X),
            }
            : position with
            {
                Y = corner.Y - MathF.CopySign(room.Y, corner.Y),
            };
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

    /// <summary>
    /// Moves a position out of the way of a hint for new players: to its side if there is room, otherwise above it. The arrow
    /// glides around the hint when it passes.
    /// </summary>
    Vector2 AvoidHint(Vector2 position, Rect screen)
    {
        if (_hints?.HintArea is not { } hint)
            return position;
        var centre = Screen.CanvasToLocal(hint.Centre) - screen.Centre;
        var reach = (hint.Size + new Vector2(ArrowSize)) / 2;
        var offset = position - centre;
        if (MathF.Abs(offset.X) >= reach.X || MathF.Abs(offset.Y) >= reach.Y)
            return position;
        var above = centre.Y + reach.Y;
        var besideX = centre.X + MathF.CopySign(reach.X, offset.X);
        var lowestBeside = new Vector2(besideX, -screen.Height / 2);
        if (AvoidCornerElements(lowestBeside, position, screen) != lowestBeside)
            return position with { Y = above };
        // From 0 above the middle of the hint to 1 above its end, and to 2 at the edge of the screen beside it.
        var progress = MathF.Abs(offset.X) / reach.X * SpeedAroundHint;
        return new(
            Maths.Lerp(centre.X, besideX, Math.Min(1, progress)),
            Maths.Lerp(above, position.Y, Math.Clamp(progress - 1, 0, 1))
        );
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
            return 1;
        var distance = Vector2.DistanceSquared(Spawnable.Position.XY(), _player.Position.XY());
        return float.Lerp(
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

    static Shape Disc => Shape.Circle(75, 75, 37);

    /// <summary>Arrowhead above the disc, with a gap between them. Together they would look like a pin that marks a place.</summary>
    static Shape Arrowhead => Shape.Parse("M 75 5 L 104 30 L 46 30 Z");

    static Picture Arrow => Picture.GetOrMake("Pointer", PictureSize, PictureSize, drawing =>
        {
            drawing.Fill(Arrowhead, Colour.White);
            drawing.Fill(Disc, Colour.White);
        });

    static Picture ArrowOutline =>
        Picture.GetOrMake("Pointer Outline", PictureSize, PictureSize, drawing =>
        {
            drawing.Stroke(Arrowhead, Colour.White, 2 * OutlineWidth);
            drawing.Stroke(Disc, Colour.White, 2 * OutlineWidth);
        });

    static Picture IconBackground =>
        Picture.GetOrMake("Pointer Plate", PictureSize, PictureSize, drawing =>
            drawing.Fill(Shape.Circle(75, 75, 30), Colour.White)
        );

    static Picture TimeLeftRing =>
        Picture.GetOrMake("Pointer Ring", PictureSize, PictureSize, drawing =>
            drawing.Stroke(Shape.Circle(75, 75, 34), Colour.White, 5)
        );
}
