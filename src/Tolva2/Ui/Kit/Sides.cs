namespace Tolva2.Ui;

/// <summary>
/// A screen of a picture and of what is said and pressed about it. In a tall window both share the canvas. In a wide one the
/// picture has the left half, up to twice as large, and the words have the right one.
/// </summary>
public sealed class Sides : WindowFrame
{
    const float LargestPicture = 2;

    /// <summary>In a very wide window, both stay together.</summary>
    const float WidestHalf = 1750;

    /// <summary>Around the picture: the wallet stands above it, and the tabs of the menu below.</summary>
    static readonly Edges PictureMargin = new(70, 160, 70, 330);

    /// <summary>What hangs on the top and the foot of the words draws nearer together.</summary>
    static readonly Edges WordsMargin = new(0, 190, 0, 170);

    const float LargestWords = 1.25f;

    Element _stage = null!;
    Element _words = null!;
    Vector2 _pictureSize;
    float _height;
    float _scale = 1;

    /// <summary>The window has another shape.</summary>
    public event Action? Reshaped;

    /// <summary>How much lower a picture stands beside the words that reaches up to the wallet, and has no tabs below it.</summary>
    public float Lowering
    {
        get;
        set
        {
            field = value;
            OnResized();
        }
    }

    /// <summary>What a picture among the words leaves free at its sides, for what hangs there.</summary>
    public Edges Clearance
    {
        get;
        set
        {
            field = value;
            OnResized();
        }
    }

    /// <summary>Whether the picture and the words stand beside each other.</summary>
    public bool AreApart { get; private set; }

    /// <summary>How large the picture stands there now, in shares of its own size.</summary>
    public float PictureScale => _stage.Object.LocalScale.X;

    Vector2 PlaceAmongWords => new((Clearance.Left - Clearance.Right) / 2, _height);

    public static Sides Make(Element picture, float height, Element words)
    {
        var sides = New<Sides>("Sides");
        (sides._pictureSize, sides._height) = (picture.Size, height);
        // The picture has movements of its own.
        sides.Add(sides._stage = New<Element>("Stage"));
        sides._stage.SetSize(picture.Size);
        sides._stage.Add(picture);
        picture.Stretch();
        sides.Add(sides._words = words);
        sides.Fit();
        return sides;
    }

    /// <summary>Makes room for words: the picture goes to another height above the middle, where it stands among them.</summary>
    public void MovePicture(float height, float scale = 1, float seconds = 0)
    {
        (_height, _scale) = (height, scale);
        if (AreApart)
            return;
        Tweens.Kill(_stage);
        _stage.GlideTo(PlaceAmongWords, seconds);
        _stage.GrowTo(scale, seconds);
    }

    /// <summary>Whether an arrow leads from the picture, or something in it, to the words beside it.</summary>
    public static bool LeadToWords(Element picture, Vector2 arrow) =>
        arrow.X > 0 && picture.Object.GetAbove<Sides>() is { AreApart: true };

    protected override void OnResized()
    {
        if (_words is null || Height == 0)
            return;
        Tweens.Kill(_stage);
        AreApart = Width >= 2 * Camera.Canvas.X;
        if (AreApart)
            Part(Math.Min(Width / 2, WidestHalf));
        else
            Join();
        Safely.Raise(Reshaped);
    }

    void Part(float half)
    {
        var room = new Vector2(half, Height) - SizeOf(PictureMargin);
        var growth = Math.Min(room.X / _pictureSize.X, room.Y / _pictureSize.Y);
        Put(_stage, _pictureSize * Math.Min(growth, LargestPicture), -half / 2, PictureMargin);
        _stage.AnchoredPosition -= new Vector2(0, Lowering);
        _stage.Object.LocalScale = Vector3.One;
        var scale = Math.Min(half / Camera.Canvas.X, LargestWords);
        var height = (Height - WordsMargin.Top - WordsMargin.Bottom) / scale;
        Put(_words, new(Camera.Canvas.X, height), half / 2, WordsMargin);
        _words.Object.LocalScale = new(scale);
    }

    void Join()
    {
        Put(_stage, _pictureSize - SizeOf(Clearance), 0, default);
        _stage.AnchoredPosition = PlaceAmongWords;
        _stage.Object.LocalScale = new(_scale);
        Put(_words, Camera.Canvas, 0, default);
        _words.Object.LocalScale = Vector3.One;
    }

    static void Put(Element side, Vector2 size, float x, Edges margin)
    {
        side.SetSize(size);
        side.AnchoredPosition = new(x, (margin.Bottom - margin.Top) / 2);
    }

    static Vector2 SizeOf(Edges margin) =>
        new(margin.Left + margin.Right, margin.Top + margin.Bottom);
}
