using Tolva2.ArenaItems;
using Tolva2.Match;
using Tolva2.Scenery;
using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.Presentation;

public sealed class PlayerHudViewsPool : ComponentPool<PlayerHudView>;

/// <summary>
/// Name tag above a character. Other elements, such as a health bar, can be attached to it. No tag covers the face of another
/// character: the player's own tag slides below their character, and those of bots are hidden.
/// </summary>
public sealed class PlayerHudView(FollowTarget followTarget, NameLabel label)
    : PlayerPooledContainer
{
    const float Height = 1.5f;

    /// <summary>Distance of the player's name from the middle of the body while it is below.</summary>
    const float DepthBelowBody = 1.75f;

    /// <summary>
    /// Distance from the name to the bottom of a health bar below it, in world units. In a wide window, the tag is larger and
    /// moves up, so that the bar does not hide the character's face.
    /// </summary>
    const float HealthBarDepth = 0.9f;

    /// <summary>How far the gauge of powers beside the name reaches below the name, in world units.</summary>
    const float PowerGaugeDepth = 0.25f;

    /// <summary>Opacity of health bars whose name is hidden. Players still need them in a fight.</summary>
    const float LoneHealthBarAlpha = 0.3f;

    const float AlphaChangePerSecond = 4;

    /// <summary>How long the player's tag slides from one side of the body to the other.</summary>
    const float SlideSeconds = 0.2f;

    /// <summary>
    /// How long there must be room above the body before the player's tag returns there, so that it seldom moves in a fight.
    /// </summary>
    const float ReturnDelay = 1;

    /// <summary>Half the size of a character's body or a pickup, which tags must not cover.</summary>
    static readonly Vector2 BodyExtent = new(1, 0.75f);

    /// <summary>Half the size of a colour pump or tower, which the player's tag must not cover.</summary>
    static readonly Vector2 BuildingExtent = new(1.6f, 1.8f);

    /// <summary>How near characters and buildings can come before the player's tag changes sides, in world units.</summary>
    const float ObstacleMargin = 0.35f;

    /// <summary>How much room a hidden name needs around it before it returns, so that it does not flicker. In world units.</summary>
    const float ReturnMargin = 0.3f;

    /// <summary>
    /// How much room the player's tag needs around it on the other side of the body before it moves there, so that it does not jump
    /// back and forth. In world units.
    /// </summary>
    const float OtherSideMargin = 0.8f;

    /// <summary>How far the fire of a character in Fever reaches above its head while it runs down, in world units.</summary>
    const float FireHeight = 2.1f;

    /// <summary>How fast the name moves up, for example above a new hat or crown, in world units per second.</summary>
    const float LiftSpeed = 4;

    /// <summary>
    /// Distance between the player's name and the name of a bot that has moved above it, in world units. A gauge or health bar
    /// fits into it.
    /// </summary>
    const float GapAbovePlayerName = 0.55f;

    public static readonly Template Template = new(() =>
    {
        var tag = new SceneObject("Name Tag");
        var followTarget = tag.Add(new FollowTarget());
        var label = tag.Add(
            new NameLabel { RenderQueue = ArenaRenderQueues.Name, HasPlate = true }
        );
        tag.Add(new PlayerHudView(followTarget, label));
        return tag;
    });

    readonly CachedService<MainCameraController> _camera = new();
    readonly CachedService<SpawnManager> _arenaObjects = new();

    float _headwearHeight;

    /// <summary>How far the name has moved up, so that the player's name does not cover it.</summary>
    float _heightAbovePlayerName;
    float _alpha = 1;
    float _nameAlpha = 1;
    bool _isBehindHud;

    /// <summary>Whether this is the player's tag and belongs below the body, because it would cover a face above.</summary>
    bool _isBelowBody;

    /// <summary>How far the tag has slid down: 0 is its place above the body, and 1 that below.</summary>
    float _slideFraction;

    /// <summary>Distance by which the tag would move up if it changed to the other side of the body.</summary>
    float _distanceToOtherSide;

    /// <summary>How long there has been room above the body while the tag is below.</summary>
    float _secondsWithRoomAbove;

    /// <summary>
    /// Whether the name is hidden because the edge of the screen cuts it off, or because it would cover another character or the name
    /// of one that is nearer to the player.
    /// </summary>
    bool _isNameHidden;

    public FollowTarget FollowTarget { get; } = followTarget;

    /// <summary>The rectangle that the name covers, in world units.</summary>
    public Bounds NameArea => label.Area;

    /// <summary>
    /// Moves the tag above the character's head, including its hat, crown and fire, or below its body. Keeps the size of the tag on
    /// the screen when the camera zooms. Call this in each frame.
    /// </summary>
    public void UpdatePosition(CharacterView character, bool isCrowned, bool isBurning)
    {
        Object.LocalScale = new(GetScale());
        var crown = isCrowned ? character.CrownHeight : 0;
        var gauge = label.FreeWidth > 0 ? PowerGaugeDepth : 0;
        // The fire lags behind the character, so it is above the head only if the character runs down.
        var fire = isBurning ? FireHeight * Math.Max(0, -character.Heading.Y) : 0;
        var room = Math.Max(fire, Math.Max(crown, character.HeadgearHeight)) + gauge;
        _headwearHeight = _headwearHeight.MoveTowards(room, LiftSpeed * Clock.Delta);
        var head = Height * character.Object.LocalScale.X + character.HeightAboveGround;
        var growth = HealthBarDepth * (Object.LocalScale.X - 1);
        _heightAbovePlayerName = _heightAbovePlayerName.MoveTowards(
            GetHeightAbovePlayerName(),
            LiftSpeed * Clock.Delta
        );
        var above = head + _headwearHeight + growth + _heightAbovePlayerName;
        var below = character.HeightAboveGround - DepthBelowBody * character.Object.LocalScale.X;
        _distanceToOtherSide = _isBelowBody ? above - below : below - above;
        _slideFraction = _slideFraction.MoveTowards(
            _isBelowBody ? 1 : 0,
            Clock.Delta / SlideSeconds
        );
        FollowTarget.Offset = new(0, Maths.Lerp(above, below, _slideFraction), 0);
        // Without this call, a new tag would be in the wrong place for one frame.
        FollowTarget.SetInstantly();
    }

    /// <summary>
    /// Draws the player's own name in front of everything but characters, buildings and pickups. A hint that replaces the name is in
    /// front of those too. Hides the names of bots behind the HUD, at the edge of the screen and in front of other characters. Where
    /// names would overlap, only the one nearest to the player is shown. Call this in each frame.
    /// </summary>
    public void UpdateVisibility(bool isLocalPlayer)
    {
        _isNameHidden = !isLocalPlayer && (IsCutOff || CoversMoreImportantCharacter());
        _isBelowBody &= isLocalPlayer;
        if (isLocalPlayer && !IsSliding)
            UpdateSide();
        var alpha =
            isLocalPlayer ? 1
            : _isBehindHud ? 0
            : _isNameHidden ? LoneHealthBarAlpha
            : 1;
        _isBehindHud = false;
        // The HUD becomes translucent at the same time, so a name that fades out would shine through its texts.
        _alpha = alpha == 0 ? 0 : _alpha.MoveTowards(alpha, AlphaChangePerSecond * Clock.Delta);
        var isBehindObjects =
            isLocalPlayer
            && (
                IsSliding
                || label.Replacement is null && CoversObstacle(NameArea, countsPickups: true)
            );
        SetVisibility(
            Object,
            isBehindObjects
                ? ArenaRenderQueues.GroundEffect
                : ArenaRenderQueues.ForCharacter(ArenaRenderQueues.Name, isLocalPlayer),
            _alpha
        );
        _nameAlpha = _nameAlpha.MoveTowards(
            _isNameHidden ? 0 : 1,
            AlphaChangePerSecond * Clock.Delta
        );
        label.Tint = label.Tint.WithAlpha(_alpha * _nameAlpha);
    }

    /// <summary>Hides the tag in this frame, because an element of the HUD covers it.</summary>
    public void HideBehindHud() => _isBehindHud = true;

    public void SetName(string text) => label.Text = text;

    public string GetName() => label.Text;

    public void SetColor(Colour color) => label.Tint = color;

    /// <summary>Sets the colour behind the name, which shows whose land is whose. Null stands for a dark plate.</summary>
    public void SetPlateColour(Colour? colour) => label.PlateColour = colour;

    public void SetProfilePicture(Picture picture)
    {
        label.ProfilePicture = picture;
        SetProfilePictureEnabled(true);
    }

    public void SetProfilePictureEnabled(bool isEnabled) => label.ShowsProfilePicture = isEnabled;

    bool IsCutOff =>
        _camera.TryGet()?.Camera.GetVisibleBounds() is { } view
        && !(view.Contains(NameArea.Min) && view.Contains(NameArea.Max));

    bool IsSliding => _slideFraction != (_isBelowBody ? 1 : 0);

    float GetScale()
    {
        var scale = FullWidthElement.GetWideWindowScale(WideWindowScaler.MaxScaleInMatch);
        return _camera.TryGet()?.Camera.CanvasUnitsPerWorldUnit() is { } zoom
            ? scale * ArenaScale.CanvasUnitsPerWorldUnit / zoom
            : scale;
    }

    /// <summary>Returns how far the name must move up to stand above the player's, or 0 if they do not overlap.</summary>
    float GetHeightAbovePlayerName()
    {
        if (
            IGameModeController.Current?.MainPlayer?.UIContainer.AliveOrNull()
                is not PlayerHudView { Object.IsActive: true } playerTag
            || playerTag == this
        )
            return 0;
        var area = NameArea.Moved(new(0, -_heightAbovePlayerName));
        var playerArea = playerTag.NameArea;
        var gap = new Vector2(0, GapAbovePlayerName * Object.LocalScale.X);
        playerArea = playerArea with { Max = playerArea.Max + gap };
        return area.Overlaps(playerArea) ? playerArea.Max.Y - area.Min.Y : 0;
    }

    /// <summary>
    /// Sends the player's tag to the other side of the body if there is room. It returns from below only after
    /// <see cref="ReturnDelay"/>.
    /// </summary>
    void UpdateSide()
    {
        var otherSide = NameArea.Moved(new(0, _distanceToOtherSide)).Grown(OtherSideMargin);
        var hasRoom = !CoversObstacle(otherSide);
        _secondsWithRoomAbove = _isBelowBody && hasRoom ? _secondsWithRoomAbove + Clock.Delta : 0;
        _isBelowBody = _isBelowBody
            ? _secondsWithRoomAbove < ReturnDelay
            : hasRoom && CoversObstacle(NameArea.Grown(ObstacleMargin));
    }

    /// <summary>Returns whether another character, a building or, if they count, a pickup is in the area.</summary>
    bool CoversObstacle(Bounds area, bool countsPickups = false)
    {
        if (CoversCharacter(area))
            return true;
        if (_arenaObjects.TryGet()?.SpawnedObjects is not { } objects)
            return false;
        for (var i = 0; i < objects.Count; i++)
        {
            if (!objects[i].IsAlive())
                continue;
            var isPickup = objects[i].Get<ColorPumpView>() is null;
            if (isPickup && !countsPickups)
                continue;
            var position = objects[i].Position.XY();
            var extent = isPickup ? BodyExtent : BuildingExtent;
            if (area.Overlaps(new(position - extent, position + extent)))
                return true;
        }
        return false;
    }

    /// <summary>Returns whether another character is in the area.</summary>
    bool CoversCharacter(Bounds area)
    {
        if (IGameModeController.Current is not { Characters: { } characters })
            return false;
        for (var i = 0; i < characters.Count; i++)
            if (
                characters[i] is { IsDead: false, IsPumping: false } character
                && character.UIContainer != this
                && area.Overlaps(
                    new(character.Position.XY() - BodyExtent, character.Position.XY() + BodyExtent)
                )
            )
                return true;
        return false;
    }

    /// <summary>
    /// Returns whether the name overlaps another character, or the visible name of one that is nearer to the player.
    /// </summary>
    bool CoversMoreImportantCharacter()
    {
        if (
            IGameModeController.Current is not { Characters: { } characters } mode
            || mode.MainPlayer?.UIContainer.AliveOrNull() is not { } playerTag
        )
            return false;
        var middle = playerTag.Position.XY();
        var distance = Vector2.DistanceSquared(Position.XY(), middle);
        var area = NameArea.Grown(_isNameHidden ? ReturnMargin : 0);
        if (CoversCharacter(area))
            return true;
        for (var i = 0; i < characters.Count; i++)
            if (
                characters[i] is { IsDead: false } character
                && character.UIContainer.AliveOrNull()
                    is PlayerHudView { _isNameHidden: false, Object.IsActive: true } tag
                && Vector2.DistanceSquared(tag.Position.XY(), middle) < distance
                && area.Overlaps(tag.NameArea)
            )
                return true;
        return false;
    }

    /// <summary>Also changes the elements that are attached to the tag.</summary>
    static void SetVisibility(SceneObject element, int renderQueue, float alpha)
    {
        // Particles keep their own queue, in which they do not cover the player's face.
        if (element.Get<Visual>() is { } visual and not ParticleEmitter)
            (visual.RenderQueue, visual.Tint) = (renderQueue, visual.Tint.WithAlpha(alpha));
        for (var i = 0; i < element.Children.Count; i++)
            SetVisibility(element.Children[i], renderQueue, alpha);
    }
}
