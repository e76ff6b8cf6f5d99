using Tolva2.Profiles;
using Tolva2.Ui;

namespace Tolva2.Skins;

/// <summary>
/// The pictures of a skin: the whole character for menus, and layers that are drawn behind and in front of the cube in the arena.
/// </summary>
public sealed class SkinPictures
{
    /// <summary>Width and height of a skin picture.</summary>
    public const float Size = 100;

    /// <summary>Width of the character's cube in a skin picture.</summary>
    public const float CubeWidth = 70;

    /// <summary>Width of the white outline of the player's own character in a skin picture.</summary>
    const float OutlineWidth = 7;

    /// <summary>Width of the dark rim around that outline, which sets a pale character off from snow and sand.</summary>
    internal const float RimWidth = 3;

    /// <summary>Space around the pictures for hats, tails and wings that reach beyond the edge.</summary>
    static readonly Insets Overhang = new(32, 46, 32, 26);

    /// <summary>Space around the picture of the outline, which is wider than the parts that it surrounds.</summary>
    static readonly Insets OutlineOverhang = new(42, 56, 42, 36);

    /// <summary>Middle of the cube's lower edge, which stays in place if a picture is shrunk.</summary>
    static readonly Vector2 Feet = new(50, 87);

    static readonly Shape Face = Shape.Box(15, 14, 70, 58, 19);

    readonly SkinOutfitData _outfit;

    /// <summary>Name for the picture cache. Skins that look the same have the same name, and share their pictures.</summary>
    readonly string _name;

    /// <summary>What the cube wears. If there is nothing else, it smiles.</summary>
    readonly (SkinPart Part, Colour Colour)[] _parts;
    readonly Lazy<SkinMeshes> _meshes;

    /// <summary>Corners of the smallest box around the cube and all its parts, in units of the pictures.</summary>
    readonly Lazy<(Vector2 Min, Vector2 Max)> _partsArea;

    internal SkinPictures(SkinOutfitData outfit)
    {
        _outfit = outfit;
        _name = $"{outfit.Body.ToHex()} {string.Join(' ', outfit.Parts)}";
        _parts = outfit.Parts is { Count: > 0 } parts
            ? [.. parts.Select(ParsePart)]
            : [ParsePart(nameof(MarkingParts.PlainFace))];
        _meshes = new(() => new(_outfit.Body, _parts));
        _partsArea = new(MeasureParts);
        Crown = GetCrownPlacement();
        Height = GetMaxPartHeight(_ => true);
        FullBody = MakePicture("Whole", DrawFullBody);
        BackLayer = MakeLayer(SkinLayer.Behind);
        MarkingsLayer = MakeLayer(SkinLayer.Markings);
        FrontLayer = MakeLayer(SkinLayer.Front);
        if (BackLayer is not null || FrontLayer is not null)
            Outline = MakeOutline();
    }

    /// <summary>The 3D model of the skin. It is made on first use, which takes longer than a frame.</summary>
    public SkinMeshes Meshes => _meshes.Value;

    /// <summary>How far the highest part reaches above the cube, in units of the pictures.</summary>
    public float Height { get; }

    /// <summary>Where a character with this skin wears a crown.</summary>
    public CrownPlacement Crown { get; }

    /// <summary>The whole character: the cube, its eyes and everything that it wears.</summary>
    public Picture FullBody { get; }

    /// <summary>The whole character on a coloured tile, like other profile pictures in a list of players.</summary>
    public Picture Portrait => field ??= MakePicture("Portrait", DrawPortrait);

    /// <summary>Parts that are drawn behind the cube, or null if there are none.</summary>
    public Picture? BackLayer { get; }

    /// <summary>Parts that are painted on the face, or null if there are none. The eyes are drawn over them.</summary>
    public Picture? MarkingsLayer { get; }

    /// <summary>Parts that are drawn over the eyes, or null if there are none.</summary>
    public Picture? FrontLayer { get; }

    /// <summary>
    /// A white outline with a dark rim for the parts behind the cube and in front of its eyes, or null if there are none.
    /// </summary>
    public Picture? Outline { get; }

    /// <summary>Makes the 3D models of skins in the background, so that the game does not stop when it needs them.</summary>
    public static void PreloadMeshes(IEnumerable<SkinModel> skins)
    {
        SkinPictures[] all = [.. skins.Select(skin => skin.Pictures)];
        Task.Run(() => Array.ForEach(all, static pictures => _ = pictures.Meshes))
            .Forget("Making the 3D models of skins in advance");
    }

    /// <summary>
    /// Returns the whole character for a card. It is smaller or moved if its hat, wings or tail would otherwise cover what is beside
    /// the picture.
    /// </summary>
    /// <param name="maxOverhang">How far parts can reach beyond each edge, in units of the picture.</param>
    public Picture GetPictureForCard(Insets maxOverhang)
    {
        var (scale, offset) = FitParts(maxOverhang);
        return scale == 1 && offset == default
            ? FullBody
            : MakePicture($"Card {maxOverhang}", drawing =>
                drawing.DrawAt(offset, () => DrawFullBody(drawing), scale)
            );
    }

    /// <summary>Returns the scale and offset at which no part reaches further beyond the picture than allowed.</summary>
    (float Scale, Vector2 Offset) FitParts(Insets maxOverhang)
    {
        var (partsMin, partsMax) = _partsArea.Value;
        var min = new Vector2(-maxOverhang.Left, -maxOverhang.Top);
        var max = new Vector2(Size + maxOverhang.Right, Size + maxOverhang.Bottom);
        var room = (max - min) / (partsMax - partsMin);
        var scale = Math.Min(1, Math.Min(room.X, room.Y));
        var offset = Vector2.Clamp(
            Feet * (1 - scale),
            min - partsMin * scale,
            max - partsMax * scale
        );
        return (scale, offset);
    }

    (Vector2 Min, Vector2 Max) MeasureParts()
    {
        var measurer = new SkinPartMeasurer(_outfit.Body);
        foreach (var (part, _) in _parts)
            part.Draw(measurer);
        return (measurer.Min, measurer.Max);
    }

    (SkinPart, Colour) ParsePart(string partWithColour)
    {
        var (name, colour) = partWithColour.Split(' ') is [var first, var second]
            ? (first, second)
            : (partWithColour, null);
        var part = SkinPart.Find(name);
        return (part, colour is null ? part.DefaultColour ?? _outfit.Body : colour);
    }

    /// <summary>Returns the place that a part has reserved for the crown, or else a place on top of the hat or head.</summary>
    CrownPlacement GetCrownPlacement()
    {
        var place = _parts
            .Select(worn => worn.Part.Crown)
            .LastOrDefault(place => place is not null);
        var hat = GetMaxPartHeight(part => part.Layer == SkinLayer.Front);
        return place ?? CrownPlacement.OnHat(hat);
    }

    float GetMaxPartHeight(Func<SkinPart, bool> filter) =>
        _parts
            .Where(worn => filter(worn.Part))
            .Select(worn => worn.Part.Height)
            .DefaultIfEmpty()
            .Max();

    Picture MakePicture(string name, Action<DrawingContext> draw) =>
        Picture.GetOrMake($"{name} {_name}", Size, Size, draw, overhang: Overhang);

    Picture? MakeLayer(SkinLayer layer) =>
        Array.Exists(_parts, worn => worn.Part.Layer == layer)
            ? MakePicture($"{layer}", drawing => DrawLayer(drawing, layer))
            : null;

    void DrawFullBody(DrawingContext drawing)
    {
        drawing.DrawCubeShadow();
        DrawParts(drawing, SkinLayer.Behind);
        drawing.DrawCube(_outfit.Body, () => DrawParts(drawing, SkinLayer.Markings));
        drawing.DrawCubeEyes();
        DrawParts(drawing, SkinLayer.Front);
    }

    void DrawPortrait(DrawingContext drawing)
    {
        ProfilePictures.DrawBackground(drawing, Palette.PlayerBlue);
        drawing.DrawAt(new(15, 19), () => DrawFullBody(drawing), scale: 0.7f);
    }

    Picture MakeOutline() =>
        Picture.GetOrMake(
            $"Rim {_name}",
            Size,
            Size,
            drawing =>
            {
                DrawPartOutlines(new(drawing, Palette.Ink, OutlineWidth + RimWidth));
                DrawPartOutlines(new(drawing, Colour.White, OutlineWidth));
            },
            overhang: OutlineOverhang
        );

    void DrawPartOutlines(SkinOutlinePainter painter)
    {
        foreach (var (part, _) in _parts)
            if (part.Layer != SkinLayer.Markings)
                part.Draw(painter);
    }

    void DrawLayer(DrawingContext drawing, SkinLayer layer)
    {
        if (layer == SkinLayer.Markings)
            drawing.DrawInside(Face, () => DrawParts(drawing, layer));
        else
            DrawParts(drawing, layer);
    }

    void DrawParts(DrawingContext drawing, SkinLayer layer)
    {
        foreach (var (part, colour) in _parts)
            if (part.Layer == layer)
                part.Draw(new SkinPicturePainter(drawing, _outfit.Body, colour));
    }
}
