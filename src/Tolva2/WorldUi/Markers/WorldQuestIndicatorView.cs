using System.Globalization;
using Tolva2.Ui;
using Tolva2.World;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.WorldUi;

/// <summary>
/// Marker of the active quest, with the remaining time. It stands above the quest's country, or points there from the edge of the
/// screen.
/// </summary>
public sealed class WorldQuestIndicatorView : MapPin
{
    static readonly Vector2 PinSize = new(216, 120);

    /// <summary>Pivot of the marker. It lies below the marker, where the marker's arrow touches the country.</summary>
    static readonly Vector2 AboveSpot = new(0.5f, -0.23f);

    readonly CachedService<WorldQuestController> _quests = new();

    readonly Label _time;
    int _shownSeconds = -1;

    public WorldQuestIndicatorView()
        : base("Quest")
    {
        SetSize(PinSize);
        Order = MapBuilder.OrderBelowScreens;
        Pivot = AboveSpot;
        Visibility = PinVisibility.Always;
        var kit = new UiKit();
        var needle = kit.Icon(Arrow, PinSize.X);
        Add(needle.On(Middle));
        DirectionArrow = needle;
        var body = new Image("Body");
        body.Picture = ControlPictures.Panel(Palette.Danger, 40);
        Add(body);
        body.FillParent();
        Add(kit.Text("ChallengeHere", TextStyles.Numbers with { Size = 28 }, 190).On(Top, y: -26));
        Add(kit.Icon(Icons.Crown, 62).On(new(0, 0.5f), 48, -12));
        _time = kit.PlainText("", TextStyles.Numbers with { Size = 42 }, 130);
        Add(_time.On(new(1, 0.5f), -78, -13));
        SetVisible(false, instantly: true);
    }

    /// <summary>Shows the marker above the quest's country. If the quest is over or null, hides the marker.</summary>
    public void SetQuest(WorldV3ActiveQuestModel? quest)
    {
        if (quest is not null)
            MarkedPosition = quest.Country.Position.WithZ(0);
        SetVisible(quest is { IsOver: false });
    }

    protected override void OnUpdate()
    {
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

    /// <summary>Returns a time as minutes and seconds, such as 09:30.</summary>
    public static string Format(int seconds) =>
        TimeSpan.FromSeconds(seconds).ToString(@"mm\:ss", CultureInfo.InvariantCulture);

    static Picture Arrow =>
        Picture.GetOrMake("Quest arrow", 100, 100, drawing =>
            drawing.Fill(Shape.Polygon(new(36, 32), new(50, 8), new(64, 32)), Palette.Danger)
        );
}
