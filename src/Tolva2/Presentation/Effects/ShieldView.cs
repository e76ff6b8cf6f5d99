using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>Draws the shield around a character that cannot be harmed.</summary>
public sealed class ShieldView : Visual
{
    /// <summary>Width and height of the shield in canvas units. Hats, tails and wings fit in too.</summary>
    const float Size = 220;

    /// <summary>How far the middle of the shield is above the character's position, since most heroes are taller than their body.</summary>
    const float Elevation = 14;
    const float RimWidth = 12;
    const float ShowSeconds = 0.3f;
    const float PlateScale = 1.45f;
    const float BreathsPerSecond = 0.8f;
    const float Breath = 0.04f;

    /// <summary>Looks of the shield. <see cref="PowerUpsConfig.DefenceChoice"/> is the index of the one in use.</summary>
    static readonly (string Name, Action<DrawingContext> Draw)[] Designs =
    [
        ("Shield", DrawBubbleShield),
        ("Shield of cells", DrawCellShield),
        ("Shield of plates", DrawPlateShield),
    ];

    PlayerVfxInstanceView _destroyParticles = null!;
    float _size;

    public override Bounds Bounds => Bounds.Around(Position.XY(), 3);

    /// <summary>Shows or hides the shield. A hidden shield bursts into drops if <paramref name="animate"/> is true.</summary>
    public void SetActivated(bool isActivated, bool animate)
    {
        Tweens.Kill(this);
        if (!isActivated)
        {
            _size = 0;
            if (animate)
                _destroyParticles.Play();
            return;
        }
        Tweens
            .FromTo(_size, 1, ShowSeconds, value => _size = value)
            .Ease(Ease.OutBack)
            .WithTarget(this);
    }

    protected override void OnCreated()
    {
        _destroyParticles = MatchParticleEffects.ShieldBreaks.Instantiate<PlayerVfxInstanceView>(
            Object
        );
        _destroyParticles.SetColor(Palette.ShieldGlow);
    }

    protected override void Draw(DrawList list)
    {
        if (_size <= 0)
            return;
        var breath = 1 + Breath * MathF.Sin(Clock.Time * BreathsPerSecond * MathF.Tau);
        var scale = _size * breath * Object.WorldScale.X / ArenaScale.CanvasUnitsPerWorldUnit;
        list.Add(
            [
                ShieldPicture.MakeQuad(
                    new(-Size / 2, Elevation - Size / 2, Size, Size),
                    Colour.White
                ),
            ],
            Matrix3x2.CreateScale(scale) * Matrix3x2.CreateTranslation(Position.XY()),
            Colour.White
        );
    }

    static Picture ShieldPicture
    {
        get
        {
            var choice = FeatureManager.Configuration.PowerUps.Config.DefenceChoice;
            var (name, draw) = Designs[choice % Designs.Length];
            return Picture.GetOrMake(name, Size, Size, draw);
        }
    }

    static void DrawBubbleShield(DrawingContext drawing)
    {
        var bubble = Shape.Circle(Size / 2, Size / 2, Size / 2 - 5);
        // The film is so thin that it does not take the colour from the character.
        drawing.FillRadialGradient(
            bubble,
            Colour.White.WithAlpha(0),
            Palette.ShieldGlow.Lighter(0.5f).WithAlpha(0.35f)
        );
        drawing.Stroke(
            Shape.Circle(Size / 2, Size / 2, Size / 2 - RimWidth / 2 - 5),
            Palette.ShieldGlow.WithAlpha(0.5f),
            RimWidth
        );
        drawing.Stroke(bubble, Colour.White.WithAlpha(0.9f), 6);
        drawing.Fill(
            Shape.Parse("M 29 94 Q 36 42 88 28 Q 100 27 96 36 Q 54 52 42 96 Q 32 106 29 94 Z"),
            Colour.White.WithAlpha(0.85f)
        );
        drawing.Fill(Shape.Circle(40, 121, 6.5f), Colour.White.WithAlpha(0.85f));
        drawing.Stroke(Shape.Parse("M 188 132 Q 178 170 142 187"), Colour.White.WithAlpha(0.5f), 7);
    }

    static void DrawCellShield(DrawingContext drawing)
    {
        DrawBubbleShield(drawing);
        for (var i = 0; i < 6; i++)
        {
            var place = new Vector2(Size / 2) + 65 * Maths.Direction(i * 60);
            drawing.Stroke(
                Shape.Star(place.X, place.Y, 34, 34, 3),
                Colour.White.WithAlpha(0.55f),
                4
            );
        }
    }

    static void DrawPlateShield(DrawingContext drawing)
    {
        var plate = Shape.Parse("M -40 -55 A 68 68 0 0 1 40 -55 L 28 -39 A 48 48 0 0 0 -28 -39 Z");
        for (var i = 0; i < 4; i++)
        {
            var turned = plate.Transformed(Size / 2, Size / 2, PlateScale, i * 90);
            drawing.Fill(turned, Palette.ShieldGlow.Lighter(0.4f), Palette.ShieldGlow);
            drawing.Stroke(turned, Colour.White, 4);
        }
    }
}
