using Tolva2.Boot;
using Tolva2.Ui;

namespace Tolva2.Stage;

/// <summary>Puts the pictures of each view side by side below its name, and these groups into columns.</summary>
static class SheetLayout
{
    /// <summary>The longer side of a picture on the sheet.</summary>
    const float LongSide = 640;
    const float Gap = 12;
    const float NameHeight = 44;
    const float Margin = 40;

    static readonly TextStyle NameStyle = Lettering.Strong with
    {
        Colour = Colour.White,
        Size = 32,
        SmallestSize = 12,
        Align = TextAlign.Left,
        Wraps = false,
    };

    /// <param name="folders">One for each language and window, with a picture for each view that was reached.</param>
    public static void Draw(IReadOnlyList<string> folders, string file)
    {
        var groups = UIConfiguration
            .Views.Select(view => (view.Type.Name, Photos: Read(folders, view.Type.Name)))
            .ToArray();
        foreach (var (name, _) in groups.Where(group => group.Photos is []))
            Console.WriteLine($"{name} was not reached");
        groups = [.. groups.Where(group => group.Photos is not [])];
        var cell = new Vector2(
            groups.Max(group => group.Photos.Sum(photo => SizeOf(photo).X + Gap)) + Margin,
            groups.Max(group => group.Photos.Max(photo => SizeOf(photo).Y)) + NameHeight + Margin
        );
        var columns = Math.Max(1, (int)MathF.Round(MathF.Sqrt(groups.Length * cell.Y / cell.X)));
        var rows = (groups.Length + columns - 1) / columns;
        Picture
            .Of("Sheet", columns * cell.X + Margin, rows * cell.Y + Margin, drawing =>
            {
                drawing.Fill(Shape.Box(0, 0, drawing.Width, drawing.Height, 0), Palette.Ink);
                for (var i = 0; i < groups.Length; i++)
                {
                    var corner = new Vector2(i % columns, i / columns) * cell + new Vector2(Margin);
                    DrawGroup(drawing, groups[i].Name, groups[i].Photos, corner);
                }
            })
            .SavePng(file);
    }

    static Photo[] Read(IReadOnlyList<string> folders, string view) =>
        [
            .. folders
                .Select(folder => Path.Combine(folder, $"{view}.png"))
                .Where(File.Exists)
                .Select(file => Photo.Read(File.ReadAllBytes(file)))
                .OfType<Photo>(),
        ];

    static void DrawGroup(Drawing drawing, string name, Photo[] photos, Vector2 corner)
    {
        var width = photos.Sum(photo => SizeOf(photo).X + Gap) - Gap;
        drawing.Text(name, NameStyle, corner.X, corner.Y, width, NameHeight);
        foreach (var photo in photos)
        {
            var size = SizeOf(photo);
            drawing.Show(photo, corner.X, corner.Y + NameHeight, size.X, size.Y);
            corner.X += size.X + Gap;
        }
    }

    static Vector2 SizeOf(Photo photo) =>
        new Vector2(photo.Width, photo.Height) * (LongSide / Math.Max(photo.Width, photo.Height));
}
