using Tolva2.Scenery;

namespace Tolva2.Stage;

/// <summary>Scene "Grounds": a piece of each ground that countries can have while nobody owns them, climate by climate.</summary>
static class GroundGallery
{
    const int Columns = 2;
    static readonly Vector2 Size = new(60, 42);
    static readonly Vector2 Spacing = new(68, 48);

    public static void Register() => Scenes.Register("Grounds", BuildScene);

    static void BuildScene()
    {
        GroundColours[] grounds = Grounds.All;
        var rows = (grounds.Length + Columns - 1) / Columns;
        var centre = new Vector2(Columns, -rows) * Spacing / 2;
        new SceneObject("Camera") { LocalPosition = new(centre.X, centre.Y, -20) }.Add(
            new Camera { Size = rows * Spacing.Y / 2 }
        );
        for (var i = 0; i < grounds.Length; i++)
        {
            var corner = new Vector2(i % Columns, -i / Columns - 1) * Spacing;
            new SceneObject(grounds[i].Id)
                .Add(new GroundView { Colours = grounds[i] })
                .SetOutline([
                    corner,
                    corner + Size * Vector2.UnitX,
                    corner + Size,
                    corner + Size * Vector2.UnitY,
                ]);
        }
    }
}
