using Tolva2.Presentation;
using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.SeasonPass;

/// <summary>Something in the landscape of a season, such as a palm, a cloud or a raindrop.</summary>
public sealed class SeasonThing
{
    /// <summary>Name of the picture. <see cref="GetPicture"/> lists them.</summary>
    public required string Name { get; init; }

    /// <summary>Position of the middle of the lower edge, on which plants stand.</summary>
    public required float X { get; init; }

    public required float Y { get; init; }

    public float Scale { get; init; } = 1;

    /// <summary>How far the thing leans to the right.</summary>
    public float Degrees { get; init; }

    public void Draw(DrawingContext drawing)
    {
        var picture = GetPicture(Name);
        drawing.DrawAt(
            new(X, Y),
            () =>
                drawing.DrawAt(new(-picture.Size.X / 2, -picture.Size.Y), () =>
                    drawing.Draw(picture)
                ),
            Scale,
            Degrees
        );
    }

    static Picture GetPicture(string name) =>
        name switch
        {
            "Boat" => FestivePictures.Boat(Palette.Danger),
            "Parasol" => FestivePictures.Parasol(),
            "Pyramids" => MonumentPictures.Pyramids,
            "Windmill" => MonumentPictures.Windmill,
            "Aurora" => SeasonPictures.Aurora,
            "Bee" => SeasonPictures.Bee,
            "Bubble" => SeasonPictures.Bubble,
            "Comet" => SeasonPictures.Comet,
            "Coral" => SeasonPictures.Coral,
            "DarkCloud" => SeasonPictures.DarkCloud,
            "Ember" => SeasonPictures.Ember,
            "Honey" => SeasonPictures.Honey,
            "Lavender" => SeasonPictures.Lavender,
            "Leaf" => SeasonPictures.Leaf,
            "Lightning" => SeasonPictures.Lightning,
            "MangoTree" => SeasonPictures.MangoTree,
            "Petal" => SeasonPictures.Petal,
            "Raindrop" => SeasonPictures.Raindrop,
            "RoseBush" => SeasonPictures.RoseBush,
            "Snowflake" => SeasonPictures.Snowflake,
            "Stars" => SeasonPictures.Stars,
            "Sun" => SeasonPictures.Sun,
            "Volcano" => SeasonPictures.Volcano,
            _ => DecorationPictures.Get(name),
        };
}
