using Tolva2.Scenery;
using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>
/// The disc on which a character stands, and its shadow. They stay on the ground, and shrink while the character is in the air.
/// </summary>
public sealed class GameplayShadowView : Visual
{
    /// <summary>Width of the shadow's picture in canvas units.</summary>
    const float Width = 116;
    const float Height = 62;
    const float ShowSeconds = 0.25f;

    /// <summary>Height of the character at which the shadow has half its size, in world units.</summary>
    const float HalfSizeHeight = 3;

    static readonly Vector2 Below = new(5, -34);

    /// <summary>Area of the shadow in canvas units from its centre.</summary>
    static readonly Rect Area = new(-Width / 2, -Height / 2, Width, Height);
    const float Opacity = 0.5f;

    /// <summary>Area of the disc under a rival, in canvas units from the centre of the shadow.</summary>
    static readonly Rect DiscArea = new(-70, -41, 132, 86);
    const float DiscBorder = 4;
    const float DiscThickness = 8;

    /// <summary>Depth of the disc's shade. It is lighter than the land, so that characters are visible on their own land.</summary>
    const float DiscDepth = 0.65f;

    /// <summary>How much white the disc's shade contains, from 0 to 1.</summary>
    const float DiscWhiteness = 0.18f;

    /// <summary>Area of the player's disc. It is the largest, so that players find their character at once.</summary>
    static readonly Rect PlayerDiscArea = new(-100, -52, 190, 112);
    const float PlayerDiscBorder = 9;
    const float PlayerDiscThickness = 14;
    const float PlayerDiscWhiteness = 0.5f;

    float _presence;
    bool _isVisible;

    public required CharacterView Character { get; init; }

    /// <summary>
    /// Colour of the character's land. The disc is a lighter shade of it, because the character's body can have another colour. There
    /// is no disc if this is null.
    /// </summary>
    public Colour? LandColour { get; set; }

    public override Bounds Bounds => Engine.Bounds.Around(Position.XY(), 4);

    public void Show(bool isVisible, bool animate)
    {
        if (_isVisible == isVisible)
            return;
        _isVisible = isVisible;
        Tweens.Kill(this);
        var presence = isVisible ? 1 : 0;
        if (animate)
            Tweens
                .To(() => _presence, value => _presence = value, presence, ShowSeconds)
                .WithTarget(this);
        else
            _presence = presence;
    }

    protected override void OnStart() =>
        Enabled = FeatureManager.Configuration.GameplayShadows.Config.IsEnabled;

    protected override void Draw(DrawList list)
    {
        if (_presence <= 0)
            return;
        var size = _presence * HalfSizeHeight / (HalfSizeHeight + Character.HeightAboveGround);
        var place =
            Matrix3x2.CreateScale(size)
            * Matrix3x2.CreateTranslation(Below)
            * Matrix3x2.CreateScale(Object.WorldScale.X / ArenaScale.CanvasUnitsPerWorldUnit)
            * Matrix3x2.CreateTranslation(Position.XY());
        if (LandColour is { } land)
            DrawDisc(list, place, land);
        list.Add([Shadow.MakeQuad(Area, Colour.White.WithAlpha(Opacity))], place, Colour.White);
    }

    void DrawDisc(DrawList list, Matrix3x2 place, Colour land)
    {
        // Only the player's own character has an outline.
        var (area, border, thickness, colour) = Character.HasOutline
            ? (
                PlayerDiscArea,
                PlayerDiscBorder,
                PlayerDiscThickness,
                land.Lighter(PlayerDiscWhiteness)
            )
            : (DiscArea, DiscBorder, DiscThickness, land.Shaded(DiscDepth).Lighter(DiscWhiteness));
        list.Add(
            [
                Disc.MakeQuad(area with { Y = area.Y - thickness }, land.Darker(0.4f)),
                Disc.MakeQuad(area, Colour.White),
                Disc.MakeQuad(area.Shrunk(border), colour),
            ],
            place,
            Colour.White
        );
    }

    static Picture Disc =>
        Picture.GetOrMake("Character Disc", DiscArea.Width, DiscArea.Height, drawing =>
        {
            var middle = DiscArea.Size / 2;
            drawing.Fill(Shape.Ellipse(middle.X, middle.Y, middle.X, middle.Y), Colour.White);
        });

    static Picture Shadow =>
        Picture.GetOrMake("Character Shadow", Width, Height, drawing =>
            drawing.DrawShadow(
                Shape.Ellipse(Width / 2, Height / 2, Width * 0.3f, Height * 0.24f),
                Palette.Ink,
                blur: 6,
                offsetY: 0
            )
        );
}
