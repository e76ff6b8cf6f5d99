using Tolva2.Profiles;
using Tolva2.Ui;

namespace Tolva2.Skins;

/// <summary>How a skin looks: whole for menus, and in layers around the body that runs through the arena.</summary>
public sealed class SkinPictures
{
    /// <summary>Of the pictures.</summary>
    public const float Size = 100;

    /// <summary>In the pictures.</summary>
    public const float CubeWidth = 70;

    /// <summary>Hats, tails and wings reach beyond the picture.</summary>
    static readonly Edges Room = new(32, 46, 32, 26);

    static readonly Shape Face = Shape.Box(15, 14, 70, 58, 19);

    readonly SkinOutfitData _outfit;

    /// <summary>Who looks the same shares the pictures.</summary>
    readonly string _name;
    readonly (SkinPart Part, Colour Colour)[] _parts;
    readonly Lazy<SkinSculpture> _sculpture;

    internal SkinPictures(SkinOutfitData outfit)
    {
        _outfit = outfit;
        _name = $"{outfit.Body.ToHex()} {string.Join(' ', outfit.Parts)}";
        _parts = [.. outfit.Parts.Select(Read)];
        _sculpture = new(() => new(_outfit.Body, _parts));
        Crown = FindCrown();
        Height = HeightOf(_ => true);
        Legs = Array.Exists(_parts, worn => worn.Part.Form!.IsStoodOn) ? ClayCube.Legs : 0;
        Whole = Make("Whole", DrawWhole);
        Behind = MakeLayer(SkinLayer.Behind);
        Marks = MakeLayer(SkinLayer.Marks);
        Front = MakeLayer(SkinLayer.Front);
        Rim = Behind is null && Front is null ? null : Make("Rim", DrawRim);
    }

    /// <summary>The same in the round, made when it is first asked for, which takes longer than a frame.</summary>
    public SkinSculpture Sculpture => _sculpture.Value;

    /// <summary>How far it reaches above the cube, in units of the pictures.</summary>
    public float Height { get; }

    /// <summary>Where it wears one.</summary>
    public CrownSeat Crown { get; }

    /// <summary>How high its cube stands above the ground.</summary>
    public float Legs { get; }

    /// <summary>The cube with its eyes and all that it wears.</summary>
    public Picture Whole { get; }

    /// <summary>The same on a tile, as wide as the faces of others in a list.</summary>
    public Picture Portrait => field ??= Make("Portrait", DrawPortrait);

    /// <summary>What is drawn before the body; nothing where the skin has no such part.</summary>
    public Picture? Behind { get; }

    /// <summary>In white, what looks out all around the former and what is over the eyes; nothing where the skin has neither.</summary>
    public Picture? Rim { get; }

    /// <summary>What is drawn between the body and its eyes.</summary>
    public Picture? Marks { get; }

    /// <summary>What is drawn over the eyes.</summary>
    public Picture? Front { get; }

    /// <summary>Makes sculptures beside the game, one after the other. Whoever is asked for meanwhile does not wait for them.</summary>
    public static void SculptAhead(IEnumerable<SkinModel> skins)
    {
        SkinPictures[] all = [.. skins.Select(skin => skin.Pictures)];
        Task.Run(() => Array.ForEach(all, static pictures => _ = pictures.Sculpture))
            .Forget("Sculpting ahead");
    }

    (SkinPart, Colour) Read(string words)
    {
        var (name, colour) = words.Split(' ') is [var first, var second]
            ? (first, second)
            : (words, null);
        var part = SkinPart.Find(name);
        return (part, colour is null ? part.Colour ?? _outfit.Body : colour);
    }

    /// <summary>On top of a hat, and between ears.</summary>
    CrownSeat FindCrown()
    {
        var seat = _parts.Select(worn => worn.Part.Crown).LastOrDefault(seat => seat is not null);
        var hat = HeightOf(part => part.Layer == SkinLayer.Front);
        return seat ?? CrownSeat.Usual with { Y = CrownSeat.Usual.Y - hat };
    }

    float HeightOf(Func<SkinPart, bool> counts) =>
        _parts
            .Where(worn => counts(worn.Part))
            .Select(worn => worn.Part.Height)
            .DefaultIfEmpty()
            .Max();

    Picture Make(string name, Action<Drawing> draw) =>
        Picture.Of($"{name} {_name}", Size, Size, draw, overhang: Room);

    Picture? MakeLayer(SkinLayer layer) =>
        Array.Exists(_parts, worn => worn.Part.Layer == layer)
            ? Make($"{layer}", drawing => DrawLayer(drawing, layer))
            : null;

    void DrawWhole(Drawing drawing)
    {
        var colour = _outfit.Body;
        drawing.Shadow(Shape.Ellipse(55, 86, 34, 9), Palette.Ink.WithAlpha(0.3f), 5, 0);
        DrawLayer(drawing, SkinLayer.Behind);
        drawing.Fill(Shape.Box(15, 26, 70, 60, 19), colour.Darker(0.3f));
        drawing.Fill(Face, colour.Lighter(0.08f), colour);
        drawing.Fill(Shape.Box(22, 18, 56, 18, 9), colour.Lighter(0.45f).WithAlpha(0.75f));
        DrawLayer(drawing, SkinLayer.Marks);
        foreach (var x in (ReadOnlySpan<float>)[36.4f, 63.6f])
        {
            drawing.Fill(Shape.Ellipse(x, 45, 9.8f, 12.5f), Colour.White);
            drawing.Fill(Shape.Ellipse(x + 1.5f, 46.5f, 5.4f, 7.8f), Palette.Ink);
            drawing.Fill(Shape.Circle(x - 0.3f, 43, 1.9f), Colour.White);
        }
        DrawLayer(drawing, SkinLayer.Front);
    }

    void DrawPortrait(Drawing drawing)
    {
        ProfilePictures.DrawBackground(drawing, Palette.PlayerBlue);
        drawing.At(new(15, 19), () => DrawWhole(drawing), scale: 0.7f);
    }

    void DrawRim(Drawing drawing)
    {
        foreach (var (part, colour) in _parts)
            if (part.Layer != SkinLayer.Marks)
                part.Draw(new SkinRimPen(drawing, _outfit.Body, colour));
    }

    void DrawLayer(Drawing drawing, SkinLayer layer)
    {
        if (layer == SkinLayer.Marks)
            drawing.Inside(Face, DrawParts);
        else
            DrawParts();

        void DrawParts()
        {
            foreach (var (part, colour) in _parts)
                if (part.Layer == layer)
                    part.Draw(new SkinPicturePen(drawing, _outfit.Body, colour));
        }
    }
}
