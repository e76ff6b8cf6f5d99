namespace Tolva2.Tests.Engine;

public sealed class PictureTests : EngineTest
{
    [Fact]
    public void A_stretched_picture_keeps_the_size_of_its_corners_and_shadow()
    {
        var frame = Picture.GetOrMake(
            "Test frame",
            100,
            100,
            drawing => drawing.Fill(Shape.Box(0, 0, 100, 100), "#FF0000"),
            sliceBorder: new(20, 30, 20, 10),
            overhang: new(0, 0, 0, 50)
        );
        var quads = new List<Quad>();

        frame.AddSlicedQuads(quads, new(1000, 500, 300, 200), Colour.White);
        frame.AddSlicedQuads(quads, new(0, 0, 20, 200), Colour.White);

        Assert.Equal(
            [(1000, 450), (1020, 450), (1280, 450), (1000, 510), (1020, 510), (1280, 510)],
            quads.Take(6).Select(quad => ((int)quad.LowerLeft.X, (int)quad.LowerLeft.Y))
        );
        Assert.Equal(new(1300, 700), quads[8].UpperRight);
        Assert.Equal(new(10, 170), quads[9 + 4].UpperRight);
        Assert.Equal("#FF0000", GetPixelColour(quads[0], 0.5f, 0.1f));
        Assert.Equal("#00000000", GetPixelColour(quads[0], 0.5f, 0.9f));
    }

    [Fact]
    public void A_picture_removed_from_the_full_texture_atlas_is_redrawn_when_shown_again()
    {
        // Changing the resolution clears the texture atlas, which may hold pictures from other tests.
        Atlas.PixelsPerCanvasUnit = 2;
        Atlas.PixelsPerCanvasUnit = 1;
        var kept = Picture.GetOrMake("Test kept", 10, 10, d =>
            d.Fill(Shape.Box(0, 0, 10, 10), "#00FF00")
        );
        var gone = kept.GetRegion();
        RunFrames();

        for (var i = 0; i < 12; i++)
        {
            MakeLargePicture(i).GetRegion();
            RunFrames();
        }

        Assert.InRange(Atlas.PageTextures.Count(), 1, 8);
        Assert.False(gone.IsValid);
        Assert.Equal(
            "#00FF00",
            GetPixelColour(kept.MakeQuad(new(0, 0, 10, 10), Colour.White), 0.5f, 0.5f)
        );

        static Picture MakeLargePicture(int i) =>
            Picture.GetOrMake($"Test {i}", 2000, 2000, d =>
                d.Fill(Shape.Box(0, 0, 2000, 2000), "#0000FF")
            );
    }

    [Fact]
    public void The_texture_atlas_can_move_pictures_from_several_pages_to_a_single_page()
    {
        Atlas.PixelsPerCanvasUnit = 2;
        Atlas.PixelsPerCanvasUnit = 1;
        var pictures = Enumerable
            .Range(0, 3)
            .Select(i => Picture.GetOrMake($"Test scattered {i}", 1900, 600 + i, _ => { }))
            .ToList();
        Picture.GetOrMake("Test crowd", 1900, 400, _ => { }).GetRegion();
        Assert.Equal(2, CountPages());
        RunFrames();

        Atlas.StartUsingSinglePage();
        var gathered = CountPages();
        Atlas.StopUsingSinglePage();

        Assert.Equal((1, 1), (gathered, CountPages()));

        int CountPages() => pictures.DistinctBy(picture => picture.GetRegion().Texture).Count();
    }

    [Fact]
    public void A_new_picture_gets_a_place_in_a_single_page_texture_atlas_right_after_a_window_resize()
    {
        Atlas.PixelsPerCanvasUnit = 2;
        Atlas.PixelsPerCanvasUnit = 1;

        Atlas.StartUsingSinglePage();
        var region = Picture.GetOrMake("Test resized", 100, 100, _ => { }).GetRegion();
        Atlas.StopUsingSinglePage();

        Assert.True(region.IsValid);
    }

    [Fact]
    public void Pictures_prepared_in_advance_are_not_drawn_again_when_they_are_shown()
    {
        var drawn = 0;
        var pictures = Enumerable
            .Range(0, 5)
            .Select(i => Picture.GetOrMake($"Test ahead {i}", 100, 100, _ => drawn++))
            .ToArray();
        UserInterface
            .AddCanvas("Canvas")
            .StartRoutine(Atlas.PredrawPictures(pictures, longestSide: 60));
        Assert.Equal(0, drawn);

        RunFrames(10);
        Assert.Equal(5, drawn);
        foreach (var picture in pictures)
            picture.MakeQuad(new(0, 0, 60, 60), Colour.White);

        Assert.Equal(5, drawn);
    }

    [Fact]
    public void Pictures_in_the_texture_atlas_are_packed_tightly_and_never_overlap()
    {
        var dice = new Dice(7);
        var pages = Atlas.PageTextures.Count();
        var regions = Enumerable
            .Range(0, 400)
            .Select(i =>
                Picture.GetOrMake($"Test size {i}", dice.Next(10, 300), dice.Next(10, 300), _ =>
                { })
            )
            .Select(picture => picture.GetRegion())
            .ToArray();

        for (var i = 0; i < regions.Length; i++)
        for (var other = 0; other < i; other++)
            Assert.False(Overlap(regions[i], regions[other]), $"{i} lies on {other}");
        // Some pictures may have been placed on pages that existed before the test.
        var added = Atlas.PageTextures.Count() - pages;
        Assert.True(regions.Sum(GetRegionArea) >= 0.6f * added);

        static bool Overlap(TextureRegion a, TextureRegion b) =>
            a.Texture == b.Texture
            && a.Min.X < b.Max.X
            && b.Min.X < a.Max.X
            && a.Min.Y < b.Max.Y
            && b.Min.Y < a.Max.Y;

        static float GetRegionArea(TextureRegion region) =>
            (region.Max.X - region.Min.X) * (region.Max.Y - region.Min.Y);
    }

    [Fact]
    public void A_picture_whose_drawing_code_throws_keeps_what_was_drawn_so_far()
    {
        var picture = Picture.GetOrMake("Test failing", 10, 10, drawing =>
        {
            drawing.Fill(Shape.Box(0, 0, 10, 10), "#123456");
            throw new InvalidOperationException("out of ink");
        });

        var quad = picture.MakeQuad(new(0, 0, 10, 10), Colour.White);

        ExpectError("out of ink");
        Assert.Equal("#123456", GetPixelColour(quad, 0.5f, 0.5f));
    }

    [Theory]
    [InlineData(1, 10, 10)]
    [InlineData(1, 40, 40)]
    [InlineData(0.5f, 40, 20)]
    public void A_picture_is_drawn_at_the_resolution_at_which_it_is_shown(
        float pixelsPerUnit,
        float shownSize,
        float expectedPixels
    )
    {
        Atlas.PixelsPerCanvasUnit = pixelsPerUnit;
        var picture = Picture.GetOrMake("Test dot", 10, 10, d =>
            d.Fill(Shape.Circle(5, 5, 5), "#000000")
        );

        var quad = picture.MakeQuad(new(0, 0, shownSize, shownSize), Colour.White);

        var drawn = (quad.MaxUv.X - quad.MinUv.X) * Atlas.PageSize;
        Assert.InRange(drawn, expectedPixels, expectedPixels * 1.2f);
        Atlas.PixelsPerCanvasUnit = 1;
    }

    /// <summary>Returns the colour at a point of a quad. Fractions go from 0 at the upper left corner to 1.</summary>
    static string GetPixelColour(Quad quad, float fractionX, float fractionY)
    {
        var share = new Vector2(fractionX, fractionY);
        var at = (quad.MinUv * (Vector2.One - share) + quad.MaxUv * share) * Atlas.PageSize;
        var pixel = quad.Texture.Pixels.AsSpan(((int)at.Y * Atlas.PageSize + (int)at.X) * 4, 4);
        return Colour.FromBytes(pixel[0], pixel[1], pixel[2], pixel[3]).ToHex();
    }
}
