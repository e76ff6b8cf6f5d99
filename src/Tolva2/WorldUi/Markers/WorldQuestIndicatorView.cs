using System.Globalization;
using Tolva2.Ui;
using Tolva2.World;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.WorldUi;

/// <summary>
/// Marker of the active quest, with its country, its task, its prize and the remaining time. It stands beside the country, or
/// points there from the edge of the screen.
/// </summary>
public sealed class WorldQuestIndicatorView : MapPin
{
    static readonly Vector2 PinSize = new(540, 208);
    const float TextWidth = 496;
    const float TimeWidth = 90;
    const float TitleSpacing = 12;
    static readonly Vector2 FlagSize = new(54, 36);

    /// <summary>Height of the area for the task, in which long texts have two smaller lines.</summary>
    const float TaskHeight = 88;
    const float ArrowSize = 116;
    const float CornerRadius = 40;

    /// <summary>How far the arrow stands out from the marker, in canvas units.</summary>
    public const float ArrowLength = 66;

    /// <summary>How long the arrow can become to reach a small country, in canvas units.</summary>
    const float MaxArrowLength = 440;

    /// <summary>How far apart the lengths are that the arrow tries, and how far its tip reaches into the country.</summary>
    const float ArrowStep = 12;

    /// <summary>How far the picture of the arrow reaches from its upper end to its base, as a fraction of its height.</summary>
    const float ArrowBase = 0.74f;

    /// <summary>
    /// How far the marker keeps from the middle of its country at most, in world units. Its arrow ends inside larger countries.
    /// </summary>
    const float MaxReach = 22;

    /// <summary>Pivot of the marker. It lies below the marker, where the marker's arrow touches the country.</summary>
    static readonly Vector2 AboveSpot = new(0.5f, -ArrowLength / PinSize.Y);

    static readonly TextStyle Style = TextStyles.Numbers with { Size = 30 };
    static readonly TextStyle CountryStyle = Style with { Size = 38, Align = TextAlign.Start };
    static readonly TextStyle TaskStyle = Style with { Size = 40, Wraps = true };

    readonly CachedService<WorldQuestController> _quests = new();

    readonly CachedService<WorldCameraController> _camera = new();

    readonly Image _arrow;
    readonly Image _flag = new("Flag");
    readonly Label _country;
    readonly Label _time;
    readonly Label _task;
    int _shownSeconds = -1;
    WorldCountryView? _markedCountry;

    public WorldQuestIndicatorView()
        : base("Quest")
    {
        SetSize(PinSize);
        Order = MapBuilder.OrderBelowScreens;
        Pivot = AboveSpot;
        Visibility = PinVisibility.Always;
        Rank = float.PositiveInfinity;
        var kit = new UiKit();
        Add(_arrow = kit.Icon(Arrow, ArrowSize).On(Middle));
        var body = new Image("Body");
        body.Picture = ControlPictures.Panel(Palette.Danger, CornerRadius);
        Add(body);
        body.FillParent();
        _flag.SetSize(FlagSize);
        var countryWidth = TextWidth - FlagSize.X - TimeWidth - 2 * TitleSpacing;
        _country = kit.PlainText("", CountryStyle, countryWidth);
        _time = kit.PlainText("", Style with { Align = TextAlign.End }, TimeWidth);
        var top = kit.Row(_flag, _country, _time).FollowTextDirection();
        top.Spacing = TitleSpacing;
        Add(top.On(Top, y: -34));
        Add(_task = kit.Text("", TaskStyle, TextWidth, TaskHeight).On(Middle, y: -1));
        Add(kit.Text("ChallengePrize", Style, TextWidth).On(Bottom, y: 34));
        SetVisible(false, instantly: true);
    }

    /// <summary>Shows the marker beside the quest's country, which it raises in a red light.</summary>
    public void Show(WorldV3ActiveQuestModel quest, WorldCountryView country)
    {
        _markedCountry = country;
        country.MarkAsQuest();
        MarkedPosition = country.GetCenterPosition().WithZ(0);
        MarkedReach = Vector2.Min(country.Shape.MainlandBounds.Size / 2, new(MaxReach));
        _flag.Picture = quest.Country.Flag;
        _country.Text = quest.Country.LocalizedName;
        _task.Text = quest.Description;
        SetVisible(true);
    }

    /// <summary>Hides the marker, and lowers the quest's country.</summary>
    public void Hide()
    {
        SetVisible(false);
        _markedCountry?.RemoveQuestMark();
        _markedCountry = null;
    }

    protected override void OnUpdate()
    {
        PointArrowToPlace();
        if (_quests.Get().LatestQuest is not { IsOver: false } quest)
        {
            Hide();
            return;
        }
        if (quest.RemainingSeconds == _shownSeconds)
            return;
        _shownSeconds = quest.RemainingSeconds;
        _time.Text = Format(_shownSeconds);
    }

    /// <summary>Moves the arrow along the edge of the marker to where the quest's country is nearest.</summary>
    void PointArrowToPlace()
    {
        var place =
            CanvasToLocal(_camera.Get().Camera.WorldToCanvas(MarkedPosition)) - LocalArea.Centre;
        var inside = PinSize / 2 - new Vector2(CornerRadius);
        var start = Vector2.Clamp(place, -inside, inside);
        var degrees = (place - start).AngleInDegrees();
        var direction = Maths.Direction(degrees);
        var length = GetArrowLength(start, direction);
        var size = ArrowSize + (length - ArrowLength) / ArrowBase;
        _arrow.SetSize(new(ArrowSize, size));
        _arrow.AnchoredPosition = start + direction * (CornerRadius + length - size / 2);
        _arrow.Object.LocalRotation = Maths.RotationAboutZ(degrees - 90);
    }

    /// <summary>Returns the length at which the arrow reaches the country, which may be small or have an odd shape.</summary>
    /// <param name="start">Place from which the arrow starts, measured from the middle of the marker.</param>
    float GetArrowLength(Vector2 start, Vector2 direction)
    {
        var camera = _camera.Get().Camera;
        if (!camera.GetVisibleBounds().Contains(MarkedPosition.XY()))
            return ArrowLength;
        for (var length = ArrowLength; length < MaxArrowLength; length += ArrowStep)
        {
            var tip = LocalArea.Centre + start + direction * (CornerRadius + length - ArrowStep);
            var place = camera.CanvasToWorld(Vector2.Transform(tip, ToCanvasMatrix), 0).XY();
            if (_markedCountry?.Contains(place) != false)
                return length;
        }
        return ArrowLength;
    }

    /// <summary>Returns a time as minutes and seconds, such as 09:30.</summary>
    public static string Format(int seconds) =>
        TimeSpan.FromSeconds(seconds).ToString(@"mm\:ss", CultureInfo.InvariantCulture);

    static Picture Arrow => Picture.GetOrMake("Quest arrow", 100, 100, drawing =>
        {
            var arrow = Shape.Polygon(new(16, 74), new(50, 10), new(84, 74));
            drawing.Stroke(arrow, Colour.White, 12);
            drawing.Fill(arrow, Palette.Danger);
        });
}
