namespace Tolva2.Ui;

/// <summary>
/// A screen of a picture and of what is said and pressed about it. In a tall window both share the canvas. In a wide one the
/// picture has the left half, up to twice as large, and the words have the right one. Its properties are set before it is shown.
/// </summary>
public sealed class Sides : FullWidthElement
{
    const float LargestPicture = 2;

    /// <summary>Around the picture: the wallet stands above it, and the tabs of the menu below.</summary>
    static readonly Edges PictureMargin = new(70, 160, 70, 330);

    /// <summary>Around the words: the way out stands above them.</summary>
    static readonly Edges WordsMargin = new(0, 190, 0, 170);

    /// <summary>A list goes on behind the lower edge, and needs no air there.</summary>
    static readonly Edges ListMargin = new(0, 190, 0, 60);

    const float LargestWords = 1.25f;

    Element _stage = null!;
    Element _words = null!;
    Vector2 _pictureSize;
    float _height;
    float _scale = 1;
    float _wordsHeight = float.PositiveInfinity;
    (float Foot, float Height) _listInTall;

    /// <summary>The window has another shape.</summary>
    public event Action? Reshaped;

    /// <summary>In a window wider than two of these, both stay together.</summary>
    public float WidestHalf { get; set; } = 1750;

    /// <summary>How much lower a picture stands beside the words that reaches up to the wallet, and has no tabs below it.</summary>
    public float Lowering { get; set; }

    /// <summary>What a picture among the words leaves free at its sides, for what hangs there.</summary>
    public Edges Clearance { get; set; }

    /// <summary>One of the words. Beside the picture it takes the whole height.</summary>
    public Element? List
    {
        get;
        set => (field, _listInTall) = (value, (value!.AnchoredPosition.Y, value.Height));
    }

    /// <summary>What hangs on the right side of a wide window takes so much from the words.</summary>
    public float RoomBeside { get; set; }

    /// <summary>Whether a window has room for both beside each other.</summary>
    public static bool FitInto(float width) => width >= 2 * Camera.Canvas.X;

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
        picture.FillParent();
        sides.Add(sides._words = words);
        sides.FitToWindow();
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

    /// <summary>
    /// Beside the picture, the words hang on the top and the foot of so much instead of the whole side. Words that are still to come
    /// have their room there, too: what can be pressed does not move.
    /// </summary>
    public Sides DrawWordsTogether(float height)
    {
        _wordsHeight = height;
        OnResized();
        return this;
    }

    /// <summary>Whether an arrow leads from the picture, or something in it, to the words beside it.</summary>
    public static bool LeadToWords(Element picture, Vector2 arrow) =>
        arrow.X > 0 && picture.Object.GetAbove<Sides>() is { AreApart: true };

    protected override void OnResized()
    {
        if (_words is null || Height == 0)
            return;
        Tweens.Kill(_stage);
        AreApart = FitInto(Width);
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
        var taken = Math.Max(0, RoomBeside - (Width / 2 - half));
        var scale = Math.Min((half - taken) / Camera.Canvas.X, LargestWords);
        var margin = List is null ? WordsMargin : ListMargin;
        var height = Math.Min(_wordsHeight, (Height - margin.Top - margin.Bottom) / scale);
        Put(_words, new(Camera.Canvas.X, height), (half - taken) / 2, margin);
        _words.Object.LocalScale = new(scale);
        PutList(0, height);
    }

    void PutList(float foot, float height)
    {
        if (List is null)
            return;
        List.Height = height;
        List.AnchoredPosition = List.AnchoredPosition with { Y = foot };
    }

    void Join()
    {
        Put(_stage, _pictureSize - SizeOf(Clearance), 0, default);
        _stage.AnchoredPosition = PlaceAmongWords;
        _stage.Object.LocalScale = new(_scale);
        Put(_words, Camera.Canvas, 0, default);
        _words.Object.LocalScale = Vector3.One;
        PutList(_listInTall.Foot, _listInTall.Height);
    }

    static void Put(Element side, Vector2 size, float x, Edges margin)
    {
        side.SetSize(size);
        side.AnchoredPosition = new(x, (margin.Bottom - margin.Top) / 2);
    }

    static Vector2 SizeOf(Edges margin) =>
        new(margin.Left + margin.Right, margin.Top + margin.Bottom);
}
