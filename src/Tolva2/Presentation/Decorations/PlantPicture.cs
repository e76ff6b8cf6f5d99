using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>
/// Picture of a plant, flag or building on land, which stands on the middle of its lower edge, or of a field that lies flat. It has
/// up to three layers, which are drawn over each other in different colours.
/// </summary>
/// <param name="DrawSides">Draws the lower sides, or the darker fields in a group.</param>
/// <param name="DrawTop">Draws the walls of a building, the leaves of a tree, or the lighter fields in a group.</param>
sealed record PlantPicture(
    string Name,
    Action<DrawingContext> DrawSides,
    Action<DrawingContext> DrawTop
)
{
    public static readonly Vector2 Size = new(84, 96);

    /// <summary>X of the middle of the picture.</summary>
    public const float Middle = 42;

    /// <summary>How far the sides reach below the top.</summary>
    public const float Thickness = 6;

    /// <summary>How much of the land's colour is in everything on it, so that characters and pickups are stronger.</summary>
    const float LandShare = 0.2f;

    const float SideDarkness = 0.25f;

    /// <summary>Shadows have a deep shade of the land's own colour, because ink alone would look like grey dirt.</summary>
    const float ShadowDepth = 2.4f;
    const float ShadowDarkness = 0.45f;
    const float ShadowOpacity = 0.42f;

    /// <summary>Resolution of shadows compared with that of the window. A low one makes their edges soft.</summary>
    const float ShadowResolution = 0.4f;

    /// <summary>How far shadows reach beyond the picture.</summary>
    static readonly Insets ShadowOverhang = new(0, 0, 40, 34);

    const float SlopeStrength = 0.5f;
    const float SlopeDarkness = 0.16f;

    /// <summary>How much lighter than the land tufts of grass are, from 0 to 1.</summary>
    const float GrassLightness = 0.2f;

    /// <summary>How much lighter than the land light fields and flowers are, from 0 to 1.</summary>
    const float FlatTopLightness = 0.38f;

    /// <summary>Resolution of fields and lakes compared with that of the window. They are large, but have no fine details.</summary>
    const float FlatResolution = 0.6f;

    // How much ink or white is mixed into the shades of a rival's land that its trees and houses have, from 0 to 1.
    const float RivalDarkness = 0.3f;
    const float RivalLightness = 0.28f;
    const float RivalPaleness = 0.6f;

    /// <summary>The same for trunks. They are darker than their shadow, without which round trees would look like pearls.</summary>
    const float RivalTrunkDarkness = 0.55f;

    /// <summary>Opacity of fields and meadows on land of rivals. They are clearer on the player's own land.</summary>
    const float RivalFieldOpacity = 0.7f;

    /// <summary>Colour of the top. Not used for what lies flat.</summary>
    public Colour Colour { get; init; } = Colour.White;

    /// <summary>Colour of the top on land that looks like <see cref="Colour"/>.</summary>
    public Colour SecondColour { get; init; } = Colour.White;

    /// <summary>Draws the shadow on the ground in white, or null if there is none, as for fields.</summary>
    public Action<DrawingContext>? DrawShadow { get; init; }

    /// <summary>Draws the roof of a building, the leaves of a palm or the snow on a fir, or null if there is no such layer.</summary>
    public Action<DrawingContext>? DrawCover { get; init; }

    /// <summary>Colours that the cover can have, the usual one first.</summary>
    public Colour[] CoverColours { get; init; } = [];

    /// <summary>Whether this is a plant, not a building.</summary>
    public bool IsPlant { get; init; }

    /// <summary>Whether this lies on the land, in lighter and darker tones of its colour.</summary>
    public bool IsFlat { get; init; }

    /// <summary>Whether the lower layer is a strong, darker tone of the land, as in dark fields.</summary>
    public bool HasDarkSides { get; init; }

    // Made when they are first shown, because a match needs only the buildings of one country.
    public Picture? Shadow =>
        field ??= DrawShadow is null
            ? null
            : Picture.GetOrMake(
                $"{Name}, shadow",
                Size.X,
                Size.Y,
                DrawShadow,
                overhang: ShadowOverhang,
                resolutionScale: ShadowResolution
            );

    public Picture Sides => field ??= Make("sides", DrawSides);

    public Picture Top => field ??= Make("top", DrawTop);

    public Picture? Cover => field ??= DrawCover is null ? null : Make("cover", DrawCover);

    /// <summary>Returns the colours of all layers on land of this colour.</summary>
    /// <param name="usesSecondCover">Whether the cover has another colour than usual, as the roofs of some houses.</param>
    public PlantColours GetColoursOn(Colour land, bool usesSecondCover = false)
    {
        var (firstCover, secondCover) = CoverColours is [] ? default : GetCoverColoursOn(land);
        var top = (Colour.IsSimilarTo(land) ? SecondColour : Colour).Mix(land, LandShare);
        var (sides, ownTop) = !IsFlat
            ? (top.Darker(SideDarkness), top)
            : (
                HasDarkSides
                    ? land.Mix(land * land, SlopeStrength).Darker(SlopeDarkness)
                    : land.Lighter(GrassLightness),
                land.Lighter(FlatTopLightness)
            );
        return new(GetShadowOn(land), sides, ownTop, usesSecondCover ? secondCover : firstCover);
    }

    /// <summary>
    /// Returns the colours on land of a rival. All of them are shades of the land, and only walls and snow are pale.
    /// </summary>
    public PlantColours GetRivalColoursOn(Colour land)
    {
        if (IsFlat)
        {
            var own = GetColoursOn(land);
            return own with
            {
                Sides = own.Sides.WithAlpha(RivalFieldOpacity),
                Top = own.Top.WithAlpha(RivalFieldOpacity),
            };
        }
        var (shadow, dark, light, pale) = (
            GetShadowOn(land),
            land.Darker(RivalDarkness),
            land.Lighter(RivalLightness),
            land.Lighter(RivalPaleness)
        );
        if (!IsPlant)
            return new(shadow, dark, pale, dark);
        var trunk = land.Darker(RivalTrunkDarkness);
        // The cover of a tree is the snow on a fir, or the leaves of a palm. The top of a palm is only its trunk.
        return DrawCover is null ? new(shadow, trunk, light, light)
            : CoverColours[0] == Colour.White ? new(shadow, trunk, light, pale)
            : new(shadow, trunk, trunk, light);
    }

    static Colour GetShadowOn(Colour land) =>
        land.Shaded(ShadowDepth).Darker(ShadowDarkness).WithAlpha(ShadowOpacity);

    /// <summary>Returns two colours for the cover that differ from the colour of the land, if there are two.</summary>
    public (Colour First, Colour Second) GetCoverColoursOn(Colour land)
    {
        Colour? first = null;
        foreach (var colour in CoverColours)
        {
            if (colour.IsSimilarTo(land))
                continue;
            if (first is { } found)
                return (found, colour);
            first = colour;
        }
        return (first ?? CoverColours[0], first ?? CoverColours[0]);
    }

    /// <summary>Draws all layers over each other.</summary>
    public void AddTo(DrawList list, Vector2 size, in Matrix4x4 pose, in PlantColours colours)
    {
        if (Shadow is { } shadow)
            list.AddPicture(shadow, size, pose, colours.Shadow);
        list.AddPicture(Sides, size, pose, colours.Sides);
        list.AddPicture(Top, size, pose, colours.Top);
        if (Cover is { } cover)
            list.AddPicture(cover, size, pose, colours.Cover);
    }

    /// <summary>Draws all layers as a part of a larger picture.</summary>
    public void Draw(DrawingContext drawing, PlantColours colours)
    {
        DrawLayer(DrawShadow, colours.Shadow);
        DrawLayer(DrawSides, colours.Sides);
        DrawLayer(DrawTop, colours.Top);
        DrawLayer(DrawCover, colours.Cover);

        void DrawLayer(Action<DrawingContext>? draw, Colour colour)
        {
            if (draw is not null)
                drawing.DrawTinted(colour, () => draw(drawing));
        }
    }

    Picture Make(string layer, Action<DrawingContext> draw) =>
        Picture.GetOrMake(
            $"{Name}, {layer}",
            Size.X,
            Size.Y,
            draw,
            resolutionScale: IsFlat ? FlatResolution : 1
        );

    /// <summary>Makes something that stands on the land.</summary>
    /// <param name="drawShadow">Draws the shadow on the ground in white.</param>
    /// <param name="draw">Draws the top, moved down by the given distance.</param>
    /// <param name="stem">SVG path of the trunk or pole, which belongs to the sides, or null.</param>
    public static PlantPicture MakeStanding(
        string name,
        Action<DrawingContext> drawShadow,
        Action<DrawingContext, float> draw,
        string? stem = null
    ) =>
        new(
            name,
            drawing =>
            {
                if (stem is not null)
                    drawing.Stroke(Shape.Parse(stem), Colour.White, 8);
                draw(drawing, Thickness);
            },
            drawing => draw(drawing, 0)
        )
        {
            DrawShadow = drawShadow,
        };
}

/// <summary>Colours of the layers of a <see cref="PlantPicture"/>.</summary>
readonly record struct PlantColours(Colour Shadow, Colour Sides, Colour Top, Colour Cover)
{
    /// <summary>Returns the same colours with a fraction of the land's colour in them.</summary>
    public PlantColours Faded(Colour land, float fraction)
    {
        return new(Fade(Shadow), Fade(Sides), Fade(Top), Fade(Cover));

        Colour Fade(Colour colour) => colour.Mix(land.WithAlpha(colour.A), fraction);
    }
}
