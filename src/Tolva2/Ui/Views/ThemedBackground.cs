namespace Tolva2.Ui;

/// <summary>
/// Background in the colours of a screen, as large as the window: a soft light, darker corners, and a faint pattern of icons.
/// </summary>
public sealed class ThemedBackground : FullCanvasElement
{
    /// <summary>How far the icons continue above and below the canvas, for windows that are taller. In canvas units.</summary>
    const float ExtraHeight = 1200;

    public ThemedBackground(ScreenTheme theme)
        : base("Backdrop")
    {
        Theme = theme;
        AddLayer(new Element("Light")).Object.Add(new ThemedLightView(this));
        var page = AddLayer(new Element("Page") { ClipsChildren = true });
        page.FillParent(new(0, -ExtraHeight, 0, -ExtraHeight));
        var icons = new IconPattern(this);
        page.Add(icons);
        icons.FillParent();
    }

    public ScreenTheme Theme { get; set; }

    /// <summary>Element behind which the light is. If it is null, the light is above the middle of the window.</summary>
    public Element? LightSource { get; init; }

    Element AddLayer(Element layer)
    {
        Add(layer);
        layer.FillParent();
        return layer;
    }

    /// <summary>
    /// Draws the icons in rows. Every second row is shifted by half the distance between two icons. The page cuts off icons at its
    /// edges, because the next screen is there while the page slides.
    /// </summary>
    sealed class IconPattern(ThemedBackground background) : Element("Icons")
    {
        const float IconSize = 250;
        const float Distance = 480;
        const float RowHeight = 330;

        static readonly Colour Tint = Colour.White.WithAlpha(0.07f);

        protected override void Draw(Painter painter)
        {
            var icons = background.Theme.Icons;
            var rows = (int)MathF.Ceiling(Height / RowHeight / 2);
            var columns = (int)MathF.Ceiling(Width / Distance / 2);
            for (var row = -rows; row <= rows; row++)
            for (var column = -columns; column <= columns; column++)
            {
                var middle = new Vector2(
                    (column + (row % 2 == 0 ? 0 : 0.5f)) * Distance,
                    row * RowHeight
                );
                var icon = icons[(column + row + 2 * (rows + columns)) % icons.Count];
                painter.Add(icon, Rect.Around(middle, new(IconSize)), Tint);
            }
        }
    }
}

/// <summary>Draws the colours of a <see cref="ThemedBackground"/>.</summary>
sealed class ThemedLightView(ThemedBackground background) : WindowVisual(background, Light)
{
    /// <summary>
    /// In this code, "uv" is the distance from the middle of the canvas, in thousands of canvas units. "place" holds half the size of
    /// the canvas, and the position of the light.
    /// </summary>
    const string Paint = """
        uniform vec4 topColour;
        uniform vec4 bottomColour;
        uniform vec4 place;
        vec4 colour(vec4 texel, vec4 tint)
        {
            vec3 paint = mix(bottomColour.rgb, topColour.rgb, smoothstep(-place.y, place.y, uv.y));
            vec2 toLight = uv - place.zw;
            paint = mix(paint, vec3(1.0), 0.3 * exp(-1.6 * dot(toLight, toLight)));
            float corner = smoothstep(0.85, 1.45, length(uv / place.xy));
            return vec4(mix(paint, bottomColour.rgb * 0.75, 0.4 * corner), 1.0) * tint.a;
        }
        """;

    /// <summary>Height of the light above the middle of the canvas if there is no light source, in canvas units.</summary>
    const float LightY = 350;

    static readonly Material Light = new(Paint);

    protected override void Draw(DrawList list)
    {
        var light = background.LightSource is { } source
            ? source.CanvasCentre - Area.Centre
            : new(0, LightY);
        MaterialOverrides.Set("topColour", background.Theme.Top);
        MaterialOverrides.Set("bottomColour", background.Theme.Bottom);
        MaterialOverrides.Set(
            "place",
            new Vector4(Area.Size / 2, light.X, light.Y) / CanvasUnitsPerUv
        );
        Fill(list, Area.Centre);
    }
}
