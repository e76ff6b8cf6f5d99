namespace Tolva2.Ui;

/// <summary>Paper snippets that rain over everything, or burst out of the middle.</summary>
public sealed class Confetti : Element
{
    const int MostPieces = 160;
    const float Gravity = 900;
    const float Drag = 1.6f;
    const float Margin = 60;

    static readonly Vector2 PieceSize = new(22, 14);

    static readonly Colour[] Colours =
    [
        "#FF5B6E",
        "#FFB020",
        "#22C08A",
        "#A65BFF",
        "#FF7AC3",
        "#19B5D8",
        "#FFC928",
    ];

    readonly List<Piece> _pieces = new(MostPieces);

    /// <summary>Falls from above.</summary>
    public void Rain(int count)
    {
        var inside = Inside;
        for (var i = 0; i < count; i++)
            Add(
                new(
                    Dice.Effects.Between(inside.X, inside.Right),
                    inside.Top + Dice.Effects.Between(0, inside.Height * 0.5f)
                ),
                new(Dice.Effects.Between(-80, 80), -700)
            );
    }

    /// <summary>Flies up out of a place, and falls then.</summary>
    public void Burst(Vector2 place, int count)
    {
        for (var i = 0; i < count; i++)
            Add(
                place,
                Maths.Direction(Dice.Effects.Between(35, 145)) * Dice.Effects.Between(700, 2600)
            );
    }

    public void Clear() => _pieces.Clear();

    protected override void OnUpdate()
    {
        var seconds = Clock.UnscaledDelta;
        var slowing = MathF.Exp(-Drag * seconds);
        for (var i = _pieces.Count - 1; i >= 0; i--)
        {
            var piece = _pieces[i];
            piece.Speed = piece.Speed * slowing - new Vector2(0, Gravity * seconds);
            piece.Place += piece.Speed * seconds;
            piece.Angle += piece.Spin * seconds;
            _pieces[i] = piece;
            if (piece.Place.Y < Inside.Y - Margin)
                _pieces.RemoveAt(i);
        }
    }

    protected override void Draw(Painter painter)
    {
        foreach (var piece in _pieces)
        {
            // A snippet that tumbles shows its edge now and then.
            var width = PieceSize.X / 2 * Maths.Direction(piece.Angle);
            var height =
                PieceSize.Y
                / 2
                * MathF.Cos(piece.Angle * 0.05f)
                * Maths.Direction(piece.Angle + 90);
            painter.Add(
                [
                    new Quad(Atlas.White, new(0, 0, 1, 1), Colour.White, Colour.White)
                    {
                        UpperLeft = height - width,
                        UpperRight = height + width,
                        LowerRight = width - height,
                        LowerLeft = -width - height,
                    },
                ],
                piece.Place,
                piece.Colour
            );
        }
    }

    void Add(Vector2 place, Vector2 speed)
    {
        if (_pieces.Count < MostPieces)
            _pieces.Add(
                new()
                {
                    Place = place,
                    Speed = speed,
                    Angle = Dice.Effects.Between(0, 360),
                    Spin = Dice.Effects.Between(-260, 260),
                    Colour = Dice.Effects.Pick(Colours),
                }
            );
    }

    struct Piece
    {
        public Vector2 Place;
        public Vector2 Speed;
        public float Angle;
        public float Spin;
        public Colour Colour;
    }
}
