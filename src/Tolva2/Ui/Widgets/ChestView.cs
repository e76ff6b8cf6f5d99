namespace Tolva2.Ui;

/// <summary>An element that shows a chest with a lid that opens and closes.</summary>
public sealed class ChestView : Element
{
    const float ChestWidth = 440;
    const float BodyHeight = 250;
    const float LidHeight = 170;
    const float LidRise = 150;
    const float LidTilt = 14;

    /// <summary>Number of jolts in one call of <see cref="Rattle"/>.</summary>
    const int JoltCount = 4;

    /// <summary>How much taller the strongest jolt makes the chest, as a fraction of its height.</summary>
    const float JoltSquash = 0.13f;

    /// <summary>How far the strongest jolt throws the lid up.</summary>
    const float JoltRise = 80;

    /// <summary>How far the strongest jolt tilts the lid, in degrees.</summary>
    const float JoltTilt = 9;

    /// <summary>Factor for the force of the weakest jolts, so that they are still easy to see.</summary>
    const float MinJoltForce = 0.65f;

    static readonly Colour Metal = "#FFCB2E";
    static readonly Colour MetalShade = "#D98A00";

    /// <summary>Body and lid. The pivot is at the bottom, so that jolts squash the chest towards the ground.</summary>
    readonly Element _box;
    readonly Image _body;
    readonly Image _lid;

    /// <summary>The glowing interior, which is visible while the lid is up.</summary>
    readonly Image _inside;
    readonly Image _light;
    readonly UIBumpAnimation _hops;

    public ChestView(UiKit kit)
        : base("Chest")
    {
        SetSize(new(ChestWidth, BodyHeight + LidHeight));
        Add(_light = kit.Icon(Light, 820).On(ElementLayout.Middle, y: 90));
        Add(_box = new Element("Box"));
        _box.SetSize(new(ChestWidth, BodyHeight));
        _box.Pivot = ElementLayout.Bottom;
        _box.On(ElementLayout.Middle, y: -BodyHeight / 2);
        _box.Add(_body = new Image("Body"));
        _body.SetSize(new(ChestWidth, BodyHeight));
        _box.Add(_inside = kit.Icon(InteriorGlow, 0).On(ElementLayout.Top, y: -32));
        _inside.SetSize(InteriorGlow.Size);
        _box.Add(_lid = new Image("Lid"));
        _lid.SetSize(new(ChestWidth + 24, LidHeight));
        _hops = Object.Add(new UIBumpAnimation { Height = 34, Duration = 0.3f });
    }

    static Vector2 ClosedLidPosition => new(0, BodyHeight / 2 + LidHeight / 2 - 64);

    /// <summary>Starts or stops the occasional hops that invite the player to open the chest.</summary>
    public void SetIdleHopping(bool isHopping) => _hops.Enabled = isHopping;

    public void Init(ChestType type) => Init(ChestStyle.GetFor(type));

    /// <summary>Sets the look of the chest and closes it, whatever it did before.</summary>
    public void Init(ChestStyle style)
    {
        _body.Picture = GetBodyPicture(style);
        _lid.Picture = GetLidPicture(style);
        Tweens.Kill(_box);
        Tweens.Kill(_lid);
        _box.Object.LocalScale = Vector3.One;
        _lid.AnchoredPosition = ClosedLidPosition;
        _lid.Object.LocalDegreesAboutZ = 0;
        (_light.Alpha, _inside.Alpha) = (0, 0);
    }

    /// <summary>Shakes the chest several times before it opens. The lid jumps, and light shines out.</summary>
    /// <param name="intensity">Strength of the shaking, from 0 to 1.</param>
    public Tween Rattle(float seconds, float intensity = 1) => Jolt(JoltCount, seconds, intensity);

    /// <summary>Makes the chest jump once without opening it.</summary>
    public Tween Hop(float seconds, float intensity) =>
        Jolt(1, seconds, intensity).OnComplete(() => (_light.Alpha, _inside.Alpha) = (0, 0));

    Tween Jolt(int count, float seconds, float intensity)
    {
        Tweens.Kill(_box);
        Tweens.Kill(_lid, complete: true);
        var force = float.Lerp(MinJoltForce, 1, intensity);
        return Tweens
            .FromTo(0, 1, seconds, share => Jolt(share * count, force))
            .Ease(Ease.Linear)
            .WithTarget(_box)
            .On(TimeSource.Unscaled);
    }

    /// <summary>
    /// Shows one moment of the jolts: 2.5 is the middle of the third one. In each jolt, the chest ducks, then stretches and
    /// throws up its lid.
    /// </summary>
    void Jolt(float joltProgress, float force)
    {
        force *= float.Lerp(MinJoltForce, 1, joltProgress / JoltCount);
        var swing = -MathF.Sin(joltProgress * MathF.Tau) * force;
        _box.Object.LocalScale = new(1 - swing * JoltSquash / 2, 1 + swing * JoltSquash, 1);
        var rise = Math.Max(0, swing);
        _lid.AnchoredPosition = ClosedLidPosition + new Vector2(0, rise * JoltRise);
        _lid.Object.LocalDegreesAboutZ = rise * ((int)joltProgress % 2 == 0 ? JoltTilt : -JoltTilt);
        _inside.Alpha = 1;
        _light.Alpha = force * 0.6f;
    }

    public void Open()
    {
        _ = _lid.GlideTo(ClosedLidPosition + new Vector2(0, LidRise), 0.25f).Ease(Ease.OutBack);
        _ = _lid.RotateTo(LidTilt, 0.25f).On(TimeSource.Unscaled);
        _ = _light.FadeTo(1, 0.15f);
        _inside.Alpha = 1;
    }

    public void Close()
    {
        // The chest may still be opening.
        foreach (var element in (Element[])[_lid, _light, _inside])
            Tweens.Kill(element);
        _ = _lid.GlideTo(ClosedLidPosition, 0.2f).Ease(Ease.InQuad);
        _ = _lid.RotateTo(0, 0.2f).On(TimeSource.Unscaled);
        _ = _light.FadeTo(0, 0.2f);
        _ = _inside.FadeTo(0, 0.2f);
    }

    static Picture Light =>
        Picture.GetOrMake(
            "Light of a chest",
            300,
            300,
            drawing => drawing.DrawShadow(Shape.Circle(150, 150, 70), "#FFE27AE6", 36, 0),
            resolutionScale: 0.35f
        );

    static Picture InteriorGlow =>
        Picture.GetOrMake("Light in a chest", ChestWidth - 32, 44, drawing =>
            drawing.Fill(Shape.Box(0, 0, ChestWidth - 32, 44, 18), "#FFF6C8", "#FFC928")
        );

    static Picture GetBodyPicture(ChestStyle style) =>
        Picture.GetOrMake(
            $"Chest body {style}",
            ChestWidth,
            BodyHeight,
            drawing =>
            {
                var colour = style.Colour;
                var box = Shape.Box(0, 0, ChestWidth, BodyHeight, 34);
                drawing.DrawShadow(box, Palette.Ink.WithAlpha(0.35f), 12, 16);
                drawing.Fill(box, colour.Darker(0.5f));
                drawing.Fill(
                    Shape.Box(0, 0, ChestWidth, BodyHeight - 26, 34),
                    colour.Darker(0.12f)
                );
                // The dark interior, which is visible while the lid is up.
                drawing.Fill(
                    Shape.Box(16, 10, ChestWidth - 32, 44, 18),
                    Palette.Ink.WithAlpha(0.75f)
                );
                foreach (var x in (ReadOnlySpan<float>)[58, ChestWidth - 58 - 40])
                {
                    drawing.Fill(Shape.Box(x, 60, 40, BodyHeight - 60, 6), MetalShade);
                    drawing.Fill(Shape.Box(x, 60, 40, BodyHeight - 84, 6), Metal);
                    DrawStuds(drawing, style, x + 20, 90, 150, 205);
                }
            },
            overhang: 34
        );

    static Picture GetLidPicture(ChestStyle style) =>
        Picture.GetOrMake(
            $"Chest lid {style}",
            ChestWidth + 24,
            LidHeight,
            drawing =>
            {
                var (colour, width) = (style.Colour, drawing.Width);
                if (style.HasCrown)
                    drawing.DrawAt(
                        new(width / 2 - 80, -112),
                        () => Icons.DrawCrown(drawing),
                        scale: 1.6f
                    );
                drawing.Fill(Shape.Box(0, 0, width, LidHeight, 60), colour.Darker(0.32f));
                drawing.Fill(Shape.Box(0, 0, width, LidHeight - 20, 56), colour.Lighter(0.1f));
                drawing.Fill(Shape.Box(50, 18, width - 100, 24, 12), Colour.White.WithAlpha(0.3f));
                foreach (var x in (ReadOnlySpan<float>)[70, width - 70 - 40])
                {
                    drawing.Fill(Shape.Box(x, 0, 40, LidHeight - 20, 4), Metal);
                    DrawStuds(drawing, style, x + 20, 34, 110);
                }
                DrawLock(drawing, style, width / 2);
            },
            overhang: new(0, 110, 0, 0)
        );

    static void DrawStuds(
        DrawingContext drawing,
        ChestStyle style,
        float x,
        params ReadOnlySpan<float> heights
    )
    {
        if (style.StudColour is not { } colour)
            return;
        foreach (var y in heights)
        {
            drawing.Fill(Shape.Circle(x, y + 3, 10), MetalShade);
            drawing.Fill(Shape.Circle(x, y, 10), colour);
        }
    }

    static void DrawLock(DrawingContext drawing, ChestStyle style, float x)
    {
        drawing.Fill(Shape.Box(x - 48, LidHeight - 96, 96, 96, 22), MetalShade);
        drawing.Fill(Shape.Box(x - 48, LidHeight - 96, 96, 84, 22), Metal);
        if (style.GemColour is { } gem)
        {
            var stone = Shape.Polygon(new(0, -30), new(28, 0), new(0, 30), new(-28, 0));
            drawing.Fill(stone.Transformed(x, LidHeight - 50), gem.Darker(0.45f));
            drawing.Fill(stone.Transformed(x, LidHeight - 56), gem);
            drawing.Fill(
                stone.Transformed(x - 5, LidHeight - 62, scale: 0.4f),
                Colour.White.WithAlpha(0.7f)
            );
            return;
        }
        drawing.Fill(Shape.Circle(x, LidHeight - 62, 14), "#8A5A00");
        drawing.Fill(Shape.Box(x - 7, LidHeight - 62, 14, 30, 4), "#8A5A00");
    }
}
