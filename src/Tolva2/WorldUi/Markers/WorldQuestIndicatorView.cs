using System.Globalization;
using Tolva2.Ui;
using Tolva2.World;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.WorldUi;

/// <summary>
/// Marker of the active quest, with its task, its prize and the remaining time. It stands above the quest's country, or points
/// there from the edge of the screen.
/// </summary>
public sealed class WorldQuestIndicatorView : MapPin
{
    static readonly Vector2 PinSize = new(500, 208);
    const float TextWidth = 456;
    const float TitleWidth = 340;

    /// <summary>Height of the area for the task, in which long texts have two smaller lines.</summary>
    const float TaskHeight = 88;
    const float ArrowSize = 116;

    /// <summary>How far the arrow stands out from the marker, in canvas units.</summary>
    public const float ArrowLength = 66;

    /// <summary>Pivot of the marker. It lies below the marker, where the marker's arrow touches the country.</summary>
    static readonly Vector2 AboveSpot = new(0.5f, -ArrowLength / PinSize.Y);

    static readonly TextStyle Style = TextStyles.Numbers with { Size = 30 };
    static readonly TextStyle TaskStyle = Style with { Size = 40, Wraps = true };

    readonly CachedService<WorldQuestController> _quests = new();

    /// <summary>Turns towards the quest's country. The arrow on it slides along the edge of the marker.</summary>
    readonly Element _needle = new("Needle");
    readonly Image _arrow;
    readonly Label _time;
    readonly Label _task;
    int _shownSeconds = -1;

    public WorldQuestIndicatorView()
        : base("Quest")
    {
        SetSize(PinSize);
        Order = MapBuilder.OrderBelowScreens;
        Pivot = AboveSpot;
        Visibility = PinVisibility.Always;
        Rank = float.PositiveInfinity;
        var kit = new UiKit();
        _needle.Add(_arrow = kit.Icon(Arrow, ArrowSize).On(Middle));
        Add(_needle.On(Middle));
        DirectionArrow = _needle;
        var body = new Image("Body");
        body.Picture = ControlPictures.Panel(Palette.Danger, 40);
        Add(body);
        body.FillParent();
        var title = kit.Text("ChallengeHere", Style with { Align = TextAlign.Start }, TitleWidth);
        _time = kit.PlainText("", Style with { Align = TextAlign.End }, TextWidth - TitleWidth);
        var top = kit.Row(title, _time).FollowTextDirection();
        top.Spacing = 0;
        Add(top.On(Top, y: -34));
        Add(_task = kit.Text("", TaskStyle, TextWidth, TaskHeight).On(Middle, y: -1));
        Add(kit.Text("ChallengePrize", Style, TextWidth).On(Bottom, y: 34));
        SetVisible(false, instantly: true);
    }

    /// <summary>Shows the marker above the quest's country. If the quest is over or null, hides the marker.</summary>
    public void SetQuest(WorldV3ActiveQuestModel? quest)
    {
        if (quest is not null)
        {
            MarkedPosition = quest.Country.Position.WithZ(0);
            _task.Text = quest.Description;
        }
        SetVisible(quest is { IsOver: false });
    }

    protected override void OnUpdate()
    {
        MoveArrowToEdge();
        if (_quests.Get().LatestQuest is not { IsOver: false } quest)
        {
            SetVisible(false);
            return;
        }
        if (quest.RemainingSeconds == _shownSeconds)
            return;
        _shownSeconds = quest.RemainingSeconds;
        _time.Text = Format(_shownSeconds);
    }

    void MoveArrowToEdge()
    {
        var direction = Vector2.Abs(
            Vector3.Transform(Vector3.UnitY, _needle.Object.LocalRotation).XY()
        );
        var toEdge = PinSize / 2 / Vector2.Max(direction, new(0.001f));
        _arrow.AnchoredPosition = new(
            0,
            Math.Min(toEdge.X, toEdge.Y) + ArrowLength - ArrowSize / 2
        );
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
