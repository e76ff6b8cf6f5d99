using Tolva2.Scenery;
using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>The shadow of a character. It stays on the ground, and shrinks while the character is in the air.</summary>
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

    /// <summary>Area of the shadow if the character has an outline, which would cover a smaller shadow.</summary>
    static readonly Rect AreaWithOutline = new(-92, -54, 174, 93);
    const float OpacityWithOutline = 0.8f;

    /// <summary>Area of the coloured disc under the character, in canvas units from the centre of the shadow.</summary>
    static readonly Rect DiscArea = new(-85, -46, 160, 102);
    const float DiscBorder = 6;
    const float DiscThickness = 11;

    /// <summary>Depth of the disc's shade. It is lighter than the land, so that characters are visible on their own land.</summary>
    const float DiscDepth = 0.65f;

    /// <summary>How much white the disc's shade contains, from 0 to 1.</summary>
    const float DiscWhiteness = 0.18f;

    float _presence;
    bool _isVisible;

    public required CharacterView Character { get; init; }

    /// <summary>Colour of the land whose owner stands on a disc in a lighter shade of it, or null for no disc.</summary>
    public Colour? DiscColour { get; set; }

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
        if (DiscColour is { } colour)
            list.Add(
                [
                    Disc.MakeQuad(
                        DiscArea with
                        {
                            Y = DiscArea.Y - DiscThickness,
                        },
                        colour.Darker(0.4f)
                    ),
                    Disc.MakeQuad(DiscArea, Colour.White),
                    Disc.MakeQuad(
                        DiscArea.Shrunk(DiscBorder),
                        colour.Shaded(DiscDepth).Lighter(DiscWhiteness)
                    ),
                ],
                place,
                Colour.White
            );
        var isLarge = Character.HasOutline && DiscColour is null;
        list.Add(
            [Shadow.MakeQuad(isLarge ? AreaWithOutline : Area, Colour.White)],
            place,
            Colour.White.WithAlpha(isLarge ? OpacityWithOutline : Opacity)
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
