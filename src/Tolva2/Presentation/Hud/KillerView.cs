using Tolva2.ArenaItems;
using Tolva2.Match;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>
/// Helps players to understand their death. If their trail was cut off-screen, the killer's picture points to the cut. If no revive
/// is offered, a headline says what the offer would say.
/// </summary>
public sealed class KillerView : FullWidthElement
{
    const float DiscSize = 150;
    const float FaceSize = 84;
    const float OutlineScale = 1.14f;
    const float HeadlineSeconds = 1.5f;
    const float HeadlineStrength = 0.1f;

    /// <summary>Distance between the pointer and the edge of the screen. There is more above it, for the progress bar.</summary>
    static readonly Vector2 Margin = new(120, 380);

    /// <summary>The largest distance of the pointer above the middle of the screen at which no headline covers it.</summary>
    const float BelowHeadline = 230;

    readonly CachedService<ZoneManager> _players = new();
    readonly CachedService<MainCameraController> _camera = new();
    readonly CachedService<GameplayController> _match = new();
    readonly CachedService<GamePlayTextEffectController> _headlines = new();

    readonly Element _pointer;
    readonly Image _arrow;
    readonly Image _disc;
    readonly Image _face;

    bool _isPlayerDead;

    public KillerView(UiKit kit)
        : base("Killer")
    {
        Add(_pointer = new Element("PointerToCut").On(ElementLayout.Middle));
        _pointer.Add(_arrow = kit.Icon(Arrow, DiscSize * OutlineScale).On(ElementLayout.Middle));
        _arrow.Add(_disc = kit.Icon(Arrow, DiscSize).On(ElementLayout.Middle));
        _pointer.Add(_face = kit.Icon(Icons.Coin, FaceSize).On(ElementLayout.Middle));
        _pointer.Object.IsActive = false;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        var player = _players.TryGet()?.MainPlayer;
        var isDead = player is { IsDead: true };
        if (isDead == _isPlayerDead)
            return;
        _isPlayerDead = isDead;
        _pointer.Object.IsActive = false;
        if (player is not { IsDead: true, Killer: { } killer } || !killer.IsAlive())
            return;
        if (!_match.Get().IsWaitingForRevive)
            ShowHeadline(killer, player);
        if (player.DeathReason == DeathReason.hit_trail)
            PointToCut(killer, player.Trail.CoveredPosition ?? killer.Position.XY());
    }

    void ShowHeadline(PlayerBase killer, PlayerBase victim) =>
        _headlines
            .Get()
            .ShowTextEffect(
                new(
                    RevivePopupPlayerView.Describe(killer, victim),
                    Colour.White,
                    HeadlineStrength,
                    HeadlineSeconds,
                    IsInterruptable: false,
                    Character: killer.IsLocalPlayer ? null : killer
                )
            );

    /// <summary>Shows the killer's picture near the edge of the screen, unless the player can see the cut.</summary>
    void PointToCut(PlayerBase killer, Vector2 cutPosition)
    {
        var cut = CanvasToLocal(_camera.Get().Camera.WorldToCanvas(cutPosition.WithZ(0)));
        if (LocalArea.Contains(cut))
            return;
        // The pointer moves on an ellipse, which leaves the corners of the screen to the HUD.
        var way = cut - LocalArea.Centre;
        var reach = LocalArea.Size / 2 - Margin;
        var place = way / (way / reach).Length();
        if (_headlines.Get().IsShowing)
            place.Y = MathF.Min(place.Y, BelowHeadline);
        _pointer.AnchoredPosition = place;
        _arrow.Object.LocalDegreesAboutZ = (way - place).AngleInDegrees() - 90;
        _disc.Tint = killer.LandColour;
        _face.Picture = killer.ProfilePicture ?? Icons.Cube(killer.LandColour);
        _pointer.PopIn();
    }

    /// <summary>Disc with a tip that points up.</summary>
    static Picture Arrow => Picture.GetOrMake("Killer pointer", 150, 150, drawing =>
        {
            drawing.Fill(Shape.Polygon(new(42, 42), new(75, 2), new(108, 42)), Colour.White);
            drawing.Fill(Shape.Circle(75, 75, 54), Colour.White);
        });
}
