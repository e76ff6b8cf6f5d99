namespace Tolva2.Ui;

/// <summary>Icons for currencies, prizes, buttons and so on. Most are drawn on a square of 100 x 100 units.</summary>
public static class Icons
{
    const float Size = 100;

    /// <summary>How far the thick edge of an icon may reach beyond its size.</summary>
    const float EdgeWidth = 8;

    static readonly Colour Violet = "#A65BFF";

    /// <summary>Colour of gold in the shade.</summary>
    static readonly Colour GoldShade = "#C56800";

    /// <summary>The icon of the game in the task bar: the player's cube on yellow land.</summary>
    public static Picture Game => Draw("Icon Game", drawing =>
        {
            var land = Shape.Box(2, 2, 96, 91, 22);
            drawing.Fill(land.Transformed(0, 5), "#D98A00");
            drawing.Fill(land, "#FFDC5E", Palette.Amber);
            drawing.Fill(Shape.Box(14, 25, 72, 62, 19), Palette.PlayerBlue.Darker(0.4f));
            drawing.Fill(
                Shape.Box(14, 16, 72, 62, 19),
                Palette.PlayerBlue.Lighter(0.12f),
                Palette.PlayerBlue
            );
            foreach (var x in (ReadOnlySpan<int>)[37, 66])
            {
                drawing.Fill(Shape.Ellipse(x, 46, 11, 15), Colour.White);
                drawing.Fill(Shape.Ellipse(x + 3, 49, 6, 9), Palette.Ink);
            }
            drawing.Stroke(Shape.Parse("M 42 66 Q 51.5 74 61 66"), Palette.Ink, 4);
        });

    public static Picture Coin => Draw("Icon Coin", ToyDrawing.DrawCoin);

    public static Picture Gem => Draw("Icon Gem", drawing =>
        {
            var gem = Shape.Polygon(new(6, 40), new(28, 15), new(72, 15), new(94, 40), new(50, 92));
            // The outline keeps overlapping gems apart in a pile.
            drawing.Stroke(gem.Transformed(0, 3), "#0B5F96", 8);
            drawing.Stroke(gem, "#0B5F96", 8);
            drawing.Fill(gem, "#8BE8FF");
            drawing.Fill(
                Shape.Polygon(new(28, 15), new(72, 15), new(69, 40), new(31, 40)),
                "#DDFAFF"
            );
            drawing.Fill(Shape.Polygon(new(94, 40), new(72, 15), new(69, 40)), "#54C8F2");
            drawing.Fill(Shape.Polygon(new(6, 40), new(31, 40), new(50, 92)), "#45CDF5");
            drawing.Fill(
                Shape.Polygon(new(31, 40), new(69, 40), new(50, 92)),
                "#9DEEFF",
                "#37BDEE"
            );
            drawing.Fill(Shape.Polygon(new(69, 40), new(94, 40), new(50, 92)), "#1791CE");
            drawing.Fill(Shape.Star(30, 27, 13, 4, 4), Colour.White);
        });

    public static Picture Ticket => Draw("Icon Ticket", DrawTicket);

    /// <summary>
    /// A ticket, with which the player can skip a wait. The white outline makes it stand out on any background.
    /// </summary>
    public static Picture OutlinedTicket => Draw("Icon Rimmed Ticket", drawing =>
        {
            drawing.Fill(Shape.Box(0, 14, 100, 74, 15), Colour.White);
            DrawTicket(drawing);
        });

    public static Picture Star => Draw("Icon Star", drawing =>
        {
            var star = Shape.Star(50, 49, 41, 21, 5);
            drawing.Stroke(star.Transformed(0, 5), "#8A4B08", 13);
            drawing.Stroke(star, "#C97800", 13);
            drawing.DrawFacets(new(50, 49), (41, 21), 5, "#FFC62B", "#E07800");
        });

    /// <summary>A star for experience points, which raise the player's rank.</summary>
    public static Picture Experience => Draw("Icon Experience", drawing =>
        {
            var star = Shape.Star(50, 50, 40, 22, 5);
            drawing.Stroke(star.Transformed(0, 5), "#0B5F96", 15);
            drawing.Stroke(star, "#1FA4E8", 15);
            drawing.DrawFacets(new(50, 50), (40, 22), 5, "#B5E9FF", "#3FA9E8");
        });

    public static Picture Gear => Draw("Icon Gear", drawing =>
        {
            var gear = Shape.Circle(50, 50, 30);
            for (var i = 0; i < 8; i++)
                gear = gear.With(
                    Shape.Box(-8, -42, 16, 20, 5).Transformed(50, 50, degrees: i * 45)
                );
            drawing.Fill(gear.Without(Shape.Circle(50, 50, 13)), Colour.White);
        });

    public static Picture Cross => Draw("Icon Cross", drawing =>
        {
            drawing.Stroke(Shape.Polygon(new(30, 30), new(70, 70)), Colour.White, 17);
            drawing.Stroke(Shape.Polygon(new(70, 30), new(30, 70)), Colour.White, 17);
        });

    public static Picture Lock => Draw("Icon Lock", drawing =>
        {
            drawing.Stroke(Shape.Parse("M 34 48 V 34 A 16 16 0 0 1 66 34 V 48"), "#8792B4", 10);
            drawing.Fill(Shape.Box(22, 46, 56, 42, 10), "#8792B4");
            drawing.Fill(Shape.Circle(50, 66, 7), Colour.White);
        });

    /// <summary>A white lock on a dark disc, which stands out from any background.</summary>
    public static Picture LockBadge => Picture.GetOrMake("Icon Lock Badge", 100, 100, drawing =>
        {
            drawing.Fill(Shape.Circle(50, 50, 47), Colour.White);
            drawing.Fill(Shape.Circle(50, 50, 40), Palette.Ink);
            drawing.Stroke(Shape.Parse("M 38 48 V 38 A 12 12 0 0 1 62 38 V 48"), Colour.White, 8);
            drawing.Fill(Shape.Box(29, 46, 42, 30, 8), Colour.White);
            drawing.Fill(Shape.Circle(50, 60, 6), Palette.Ink);
        });

    public static Picture Crown => Draw("Icon Crown", ToyDrawing.DrawCrown);

    public static Picture Shield => Draw("Icon Shield", DrawShield);

    /// <summary>A shield that protects the player's countries from all attacks for a few days.</summary>
    public static Picture GoldenShield =>
        Draw("Icon Golden Shield", drawing =>
            drawing.DrawShield("#FFE58A", "#8A4B08", "#FFA91F", "#FFF3B0")
        );

    /// <summary>A grey shield in the place of a shield that is missing.</summary>
    public static Picture LostShield =>
        Draw("Icon Lost Shield", drawing =>
            drawing.DrawShield("#C3CCE4", "#5D688F", "#8792B4", star: null)
        );

    /// <summary>Draws a shield that protects one country. Other pictures show pieces of it.</summary>
    internal static void DrawShield(DrawingContext drawing) =>
        drawing.DrawShield("#DDF7E9", "#0F6B52", "#2FCB84", star: null);

    public static Picture Key => Draw("Icon Key", drawing =>
        {
            var key = Shape
                .Circle(50, 27, 23)
                .With(Shape.Box(43, 44, 14, 50, 5))
                .With(Shape.Box(50, 66, 22, 10, 4))
                .With(Shape.Box(50, 82, 26, 11, 4))
                .Without(Shape.Circle(50, 26, 9));
            drawing.DrawToy(key, Palette.Gold, GoldShade, new(38, 14));
        });

    /// <summary>A red cube with crosses for eyes, which stands for a kill.</summary>
    public static Picture Kill => Draw("Icon Kill", drawing =>
        {
            Colour colour = Palette.Danger;
            drawing.Fill(Shape.Box(13, 24, 74, 64, 20), colour.Darker(0.3f));
            drawing.Fill(Shape.Box(13, 12, 74, 62, 20), colour);
            drawing.Fill(Shape.Box(21, 16, 58, 18, 9), colour.Lighter(0.45f).WithAlpha(0.75f));
            foreach (var x in (ReadOnlySpan<int>)[34, 66])
            {
                drawing.Stroke(Shape.Polygon(new(x - 8, 42), new(x + 8, 58)), Colour.White, 8);
                drawing.Stroke(Shape.Polygon(new(x + 8, 42), new(x - 8, 58)), Colour.White, 8);
            }
        });

    public static Picture Flame => Draw("Icon Flame", drawing =>
        {
            var flame = Shape.Parse(
                "M 52 4 C 58 24 84 36 84 62 C 84 82 69 95 50 95 C 31 95 16 82 16 62 C 16 48 26 40 30 27 C 36 32 39 37 40 43 C 48 33 52 20 52 4"
            );
            drawing.DrawToy(flame, "#FF6A1F", "#A8200F", new(29, 57), () =>
                drawing.Fill(flame, "#FF9A1F", "#EE3A26")
            );
            var core = Shape.Parse(
                "M 51 48 C 54 58 67 63 67 76 C 67 86 60 91 50 91 C 40 91 33 86 33 76 C 33 66 46 62 51 48"
            );
            drawing.DrawShadow(core, "#FFE27AB0", 4, 0);
            drawing.FillRounded(core, Palette.Gold, 5, shade: GoldShade);
        });

    public static Picture Heart => Draw("Icon Heart", drawing =>
        {
            var heart = Shape.Parse(
                "M 50 90 C 20 68 5 50 5 32 C 5 14 19 6 30 6 C 40 6 47 12 50 20 C 53 12 60 6 70 6 C 81 6 95 14 95 32 C 95 50 80 68 50 90"
            );
            drawing.DrawToy(heart, Palette.Danger, "#A3173A", new(27, 25));
        });

    public static Picture Stopwatch => Draw("Icon Watch", drawing =>
        {
            drawing.Fill(Shape.Box(42, 2, 16, 18, 5), Palette.Ink);
            drawing.Fill(Shape.Circle(50, 55, 42), Palette.Ink);
            drawing.Fill(Shape.Circle(50, 55, 33), Colour.White);
            drawing.Fill(Shape.Parse("M 50 55 L 50 28 A 27 27 0 0 1 77 55 Z"), Palette.Green);
        });

    /// <summary>A stopwatch with the text "5s", for rewards in return for a wait of five seconds.</summary>
    public static Picture FiveSeconds => Draw("Icon 5 s", drawing =>
        {
            drawing.Fill(Shape.Box(42, 2, 16, 18, 5), Palette.Ink);
            drawing.Fill(Shape.Circle(50, 55, 42), Palette.Ink);
            drawing.Fill(Shape.Circle(50, 55, 35), Colour.White);
            var five = Shape.Parse(
                "M 50 39 L 34 39 L 32 53 C 41 47 52 51 51 60 C 50 71 37 72 30 66"
            );
            var second = Shape.Parse(
                "M 73 55 C 66 50 58 55 64 60 C 69 63 77 65 72 70 C 69 73 63 72 60 69"
            );
            drawing.Stroke(five, Palette.Green.Darker(0.35f), 9);
            drawing.Stroke(second, Palette.Green.Darker(0.35f), 6);
        });

    /// <summary>Stands for a prize or power-up that is still unknown.</summary>
    public static Picture QuestionMark => Draw("Icon Riddle", drawing =>
        {
            drawing.Fill(Shape.Box(10, 16, 80, 78, 20), Violet.Darker(0.3f));
            drawing.Fill(Shape.Box(10, 8, 80, 78, 20), Violet);
            var hook = Shape.Parse("M 34 36 C 34 20 66 20 66 37 C 66 48 50 47 50 58");
            drawing.Stroke(hook, Colour.White, 12);
            drawing.Fill(Shape.Circle(50, 73, 7), Colour.White);
        });

    /// <summary>The left loop of the bow on a gift.</summary>
    static Shape BowLoop => Shape.Parse("M 50 30 C 36 38 12 38 14 20 C 16 2 42 8 50 26 Z");

    public static Picture Gift => Draw("Icon Gift", drawing =>
        {
            var (box, lid) = (Shape.Box(14, 44, 72, 48, 9), Shape.Box(7, 32, 86, 23, 8));
            drawing.Stroke(box.With(lid).With(box.Transformed(0, 3)), "#8F1433", 6);
            drawing.FillRounded(box, Palette.Danger, 7, () =>
            {
                drawing.Fill(Shape.Box(40, 30, 20, 70), Palette.Gold);
                // The lid casts a shadow on the box.
                drawing.DrawShadow(lid, "#8F1433B0", 3, 5);
            });
            drawing.FillRounded(lid, Palette.Danger.Lighter(0.12f), 5, () =>
                drawing.Fill(Shape.Box(40, 30, 20, 30), Palette.Gold)
            );
            foreach (var loop in (ReadOnlySpan<Shape>)[BowLoop, BowLoop.Mirrored(50)])
            {
                drawing.Stroke(loop, "#A85F00", 5);
                drawing.FillRounded(loop, Palette.Gold, 4, shade: GoldShade);
            }
            foreach (var x in (ReadOnlySpan<float>)[30, 70])
                drawing.Fill(Shape.Ellipse(x, 21, 7, 5), "#B86A00");
            drawing.Stroke(Shape.Box(42, 20, 16, 16, 6), "#A85F00", 5);
            drawing.FillRounded(Shape.Box(42, 20, 16, 16, 6), Palette.Gold, 3, shade: GoldShade);
        });

    public static Picture CheckMark => Draw("Icon Check", drawing =>
        {
            var check = Shape.Parse("M 20 54 L 42 76 L 82 28");
            drawing.Stroke(check, Palette.Green.Darker(0.4f), 27);
            drawing.Stroke(check, Palette.Green, 15);
        });

    /// <summary>A white check mark on a green disc, which stands out from any background.</summary>
    public static Picture CheckBadge => Picture.GetOrMake("Icon Check Badge", 100, 100, drawing =>
        {
            drawing.Fill(Shape.Circle(50, 54, 45), Palette.Green.Darker(0.45f));
            drawing.Fill(Shape.Circle(50, 48, 45), Colour.White);
            drawing.Fill(Shape.Circle(50, 48, 37), Palette.Green.Lighter(0.15f), Palette.Green);
            drawing.Stroke(Shape.Parse("M 32 49 L 45 62 L 69 35"), Colour.White, 11);
        });

    /// <summary>An empty ring for something that the player has not done yet.</summary>
    public static Picture EmptyRing => Draw("Icon Empty Ring", drawing =>
        {
            drawing.Fill(Shape.Circle(50, 50, 42), Palette.GroundSide.Darker(0.25f));
            drawing.Fill(Shape.Circle(50, 50, 31), Palette.Ground);
        });

    /// <summary>A green arrow that marks what the player can upgrade now, for example a character.</summary>
    public static Picture UpgradeArrow => Picture.GetOrMake("Icon Growth", 60, 60, drawing =>
        {
            drawing.Fill(Shape.Circle(30, 30, 29), Colour.White);
            drawing.Fill(Shape.Circle(30, 30, 24), Palette.Green);
            drawing.Fill(Shape.Parse("M 30 14 L 45 30 H 36 V 45 H 24 V 30 H 15 Z"), Colour.White);
        });

    public static Picture Next => Arrow("Icon Next", 36, 66);

    public static Picture Back => Arrow("Icon Back", 64, 34);

    /// <summary>A card for upgrading a character. It flies to a counter or tab when the player gets it.</summary>
    public static Picture CharacterCard => Picture.GetOrMake("Card", 70, 100, drawing =>
        {
            drawing.Fill(Shape.Box(0, 0, 70, 100, 12), Colour.White);
            drawing.Fill(Shape.Box(7, 7, 56, 86, 8), Palette.PlayerBlue);
            drawing.Fill(Shape.Star(35, 50, 20, 9, 5), Palette.Gold);
        });

    /// <summary>Two cards for upgrading characters, shown beside the number of cards that the player has.</summary>
    public static Picture Cards => Draw("Icon Cards", drawing =>
        {
            var card = Shape.Box(-25, -34, 50, 68, 11);
            foreach (
                var (x, degrees, colour) in new[]
                {
                    (38f, -14f, Palette.PlayerBlue),
                    (61f, 10f, Palette.Gold),
                }
            )
            {
                drawing.Fill(card.Transformed(x, 56, degrees: degrees), colour.Darker(0.5f));
                drawing.Fill(card.Transformed(x, 50, degrees: degrees), Colour.White);
                drawing.Fill(card.Transformed(x, 50, 0.76f, degrees), colour);
            }
        });

    public static Picture Globe => Draw("Icon Globe", drawing =>
        {
            var globe = Shape.Circle(50, 50, 42);
            drawing.Fill(globe, "#3FB4E8");
            drawing.DrawInside(globe, () =>
            {
                drawing.Fill(Shape.Ellipse(34, 36, 21, 14), "#4CC76B");
                drawing.Fill(Shape.Ellipse(68, 62, 19, 13), "#4CC76B");
                drawing.Fill(Shape.Ellipse(34, 76, 11, 7), "#4CC76B");
            });
        });

    public static Picture Cube(Colour colour) => Draw($"Icon Cube {colour.ToHex()}", drawing =>
        {
            drawing.DrawCubeShadow();
            drawing.DrawCube(colour);
            drawing.DrawCubeFace(colour);
        });

    public static Picture Chest(ChestType type) => Chest(ChestPictures.GetColour(type));

    public static Picture Chest(Colour colour) =>
        Draw($"Icon Chest {colour.ToHex()}", drawing => ChestPictures.DrawIcon(drawing, colour));

    static Picture Arrow(string name, float foot, float tip) => Draw(name, drawing =>
        {
            drawing.Stroke(Shape.Parse($"M {foot} 22 L {tip} 50 L {foot} 78"), Colour.White, 18);
        });

    static void DrawTicket(DrawingContext drawing)
    {
        var notch = Shape.Circle(6, 50, 12).With(Shape.Circle(94, 50, 12));
        drawing.Fill(Shape.Box(6, 26, 88, 56, 10).Without(notch.Transformed(0, 4)), "#7B3FD0");
        drawing.Fill(Shape.Box(6, 20, 88, 56, 10).Without(notch), "#A65BFF");
        drawing.Fill(Shape.Star(50, 48, 19, 9, 5), Colour.White);
    }

    static Picture Draw(string name, Action<DrawingContext> draw) =>
        Picture.GetOrMake(name, Size, Size, draw, overhang: EdgeWidth);
}
