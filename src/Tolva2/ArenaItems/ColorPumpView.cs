using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.ArenaItems;

/// <summary>Draws a building of the arena (a colour pump or a tower) as a tank of paint on a white platform.</summary>
public sealed class ColorPumpView : Visual
{
    const float Size = 240;
    const float GrowSeconds = 0.4f;
    const float PumpSeconds = 0.5f;
    const float PumpForce = 0.3f;
    const float LeaveSeconds = 0.35f;

    static readonly Rect Place = new(-Size / 2, -Size / 2, Size, Size);

    /// <summary>Which building to draw: a colour pump with a drop on it, or a tower with a snowflake or a flame.</summary>
    public TowerType TowerType { get; init; }

    /// <summary>Picture of the building, which also stands for it on arrows and on the minimap.</summary>
    public Picture Picture { get; private set; } = GetPumpPicture(Palette.PlayerBlue);

    public ColorPumpView() => RenderQueue = ArenaRenderQueues.GroundObject;

    public override Bounds Bounds => Bounds.Around(Position.XY(), 4);

    public void SetColour(Colour colour) => Picture = GetPumpPicture(colour, TowerType);

    public void Pump()
    {
        Tweens.Kill(Object, complete: true);
        Object.PunchScale(PumpForce, PumpSeconds);
    }

    public void ShrinkAndHide()
    {
        Tweens.Kill(Object, complete: true);
        Object.ScaleTo(0, LeaveSeconds, Ease.InBack);
    }

    protected override void OnStart()
    {
        Object.LocalScale = Vector3.Zero;
        Object.ScaleTo(1, GrowSeconds, Ease.OutBack);
    }

    protected override void Draw(DrawList list)
    {
        var scale = Object.WorldScale.X / ArenaScale.CanvasUnitsPerWorldUnit;
        if (scale > 0)
            list.Add(
                [Picture.MakeQuad(Place, Colour.White)],
                Matrix3x2.CreateScale(scale) * Matrix3x2.CreateTranslation(Position.XY()),
                Colour.White
            );
    }

    /// <summary>Returns a picture of a colour pump or tower whose tank is filled with paint of the given colour.</summary>
    public static Picture GetPumpPicture(
        Colour colour,
        TowerType kind = TowerType.ColorPumpTower
    ) => Picture.GetOrMake($"{kind} {colour.ToHex()}", Size, Size, drawing =>
        {
            var plate = Shape.Ellipse(120, 176, 100, 50);
            drawing.DrawShadow(plate, Palette.Ink.WithAlpha(0.3f), 8, 16);
            drawing.Fill(plate.Transformed(0, 12), Palette.GroundSide);
            drawing.Fill(plate, Colour.White);
            drawing.Fill(Shape.Ellipse(120, 176, 84, 39), Palette.GroundMark);
            drawing.Fill(Shape.Box(96, 20, 48, 50, 12), Palette.GroundSide);
            drawing.Fill(Shape.Box(96, 14, 48, 34, 12), Colour.White);
            drawing.Fill(Shape.Box(60, 60, 120, 122, 42), Palette.GroundSide);
            drawing.Fill(Shape.Box(60, 46, 120, 118, 42), Colour.White);
            drawing.Fill(Shape.Box(72, 58, 96, 94, 32), colour.Lighter(0.15f), colour);
            drawing.Fill(Shape.Box(84, 66, 72, 14, 7), Colour.White.WithAlpha(0.45f));
            drawing.Fill(GetTowerSymbol(kind), Colour.White);
        });

    static Shape GetTowerSymbol(TowerType kind) =>
        kind switch
        {
            TowerType.FreezeTower => Shape.Star(120, 112, 33, 9, 6),
            TowerType.FireTower => Shape.Parse(
                "M 122 78 C 126 92 145 101 145 119 C 145 133 134 142 121 142 C 107 142 96 133 96 119 C 96 110 104 105 106 96 C 111 99 113 103 114 107 C 119 100 123 91 122 78"
            ),
            _ => Shape.Parse(
                "M 120 84 C 128 97 141 105 141 120 C 141 133 131 141 120 141 C 109 141 99 133 99 120 C 99 105 112 97 120 84"
            ),
        };
}
