namespace Tolva2.Ui;

/// <summary>
/// A screen of a picture and of what is said and pressed about it. In a tall window both share the canvas. In a wide one the
/// picture has the left half, up to twice as large, and the words have the right one: there they draw together in the middle, or
/// are a <see cref="List"/>.
/// </summary>
public sealed class Sides : WindowFrame
{
    const float LargestPicture = 2;

    /// <summary>In a very wide window, both stay together.</summary>
    const float WidestHalf = 1750;

    /// <summary>Around the picture: the wallet stands above it, and the tabs of the menu below.</summary>
    static readonly Edges PictureMargin = new(70, 160, 70, 330);

    /// <summary>Around the words: the way out stands above them.</summary>
    static readonly Edges WordsMargin = new(0, 190, 0, 170);

    /// <summary>A list goes on behind the lower edge, and needs no air there.</summary>
    static readonly Edges ListMargin = new(0, 190, 0, 60);

    const float LargestWords = 1.25f;

    /// <summary>Between what hangs on the top of the words and what hangs on their foot.</summary>
    const float WordsGap = 70;

    /// <summary>Of the way that is left, sixty times a second.</summary>
    const float GlideShare = 0.2f;

    /// <summary>Until a view that opens has found its sizes.</summary>
    const float SecondsToSettle = 0.1f;

    Element _stage = null!;
    Element _words = null!;
    Vector2 _pictureSize;
    float _height;
    float _scale = 1;
    (float Foot, float Height) _listInTall;
    double _settledAt;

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

    /// <summary>One of the words. Beside the picture it takes the whole height.</summary>
    public Element? List
    {
        get;
        set
        {
            (field, _listInTall) = (value, (value!.AnchoredPosition.Y, value.Height));
            OnResized();
        }
    }

    /// <summary>Whether the words beside the picture draw together. Where others stand among them, all keep their places.</summary>
    public bool AreWordsOneGroup
    {
        get;
        set
        {
            field = value;
            OnResized();
        }
    } = true;

    /// <summary>What hangs on the right side of a wide window takes so much from the words.</summary>
    public float RoomBeside
    {
        get;
        set
        {
            field = value;
            OnResized();
        }
    }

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

    protected override void OnEnabled()
    {
        base.OnEnabled();
        _settledAt = Clock.RealTime + SecondsToSettle;
    }

    /// <summary>Words come and go while the view is open.</summary>
    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (AreApart && AreWordsOneGroup && List is null)
            DrawTogether(
                Clock.RealTime < _settledAt ? 1 : Maths.ShareIn(Clock.UnscaledDelta, GlideShare)
            );
    }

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
        var height = (Height - margin.Top - margin.Bottom) / scale;
        Put(_words, new(Camera.Canvas.X, height), (half - taken) / 2, margin);
        _words.Object.LocalScale = new(scale);
        if (List is not null)
            PutList(0, height);
        else if (AreWordsOneGroup)
            DrawTogether(share: 1);
    }

    /// <summary>Brings what hangs on the top of the words and what hangs on their foot nearer to the middle.</summary>
    /// <param name="share">Of the way there.</param>
    void DrawTogether(float share)
    {
        var (above, below) = (ReachFrom(top: true), ReachFrom(top: false));
        var gap = above.Far > 0 && below.Far > 0 ? WordsGap : 0;
        var scale = _words.Object.LocalScale.X;
        var room = (Height - WordsMargin.Top - WordsMargin.Bottom) / scale;
        var height = Math.Min(above.Far + gap + below.Far, above.Near + room + below.Near);
        var y = (WordsMargin.Bottom - WordsMargin.Top + (above.Near - below.Near) * scale) / 2;
        var way = new Vector2(y - _words.AnchoredPosition.Y, height - _words.Height);
        if (way.Length() < 1)
            return;
        _words.AnchoredPosition += new Vector2(0, way.X * share);
        _words.Height += way.Y * share;
    }

    /// <summary>Where those words begin and end that hang on the top or on the foot, as distances from there.</summary>
    (float Near, float Far) ReachFrom(bool top)
    {
        var (near, far) = (float.PositiveInfinity, 0f);
        var edge = top ? 1 : 0;
        for (var i = 0; i < _words.Object.ChildCount; i++)
        {
            var thing = _words.Object.Children[i];
            if (!thing.IsActive || thing.Get<Element>() is not { } part)
                continue;
            if (part.Anchors.Min.Y != edge || part.Anchors.Max.Y != edge)
                continue;
            var (y, inside) = (part.AnchoredPosition.Y, part.Inside);
            near = Math.Min(near, top ? -y - inside.Top : y + inside.Y);
            far = Math.Max(far, top ? -y - inside.Y : y + inside.Top);
        }
        return far == 0 ? default : (near, far);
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
