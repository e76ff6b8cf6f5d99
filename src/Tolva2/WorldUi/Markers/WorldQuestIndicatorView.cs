using System.Globalization;
using Tolva2.Ui;
using Tolva2.World;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.WorldUi;

/// <summary>
/// Marker of the active quest, with the remaining time. It stands on the quest's country, or points there from the edge of the
/// screen.
/// </summary>
public sealed class WorldQuestIndicatorView : MapPin
{
    static readonly Vector2 PinSize = new(216, 92);

    /// <summary>Pivot of the marker. It lies below the marker, where the marker's arrow touches the country.</summary>
    static readonly Vector2 AboveSpot = new(0.5f, -0.45f);

    readonly CachedService<WorldQuestController> _quests = new();

    readonly Label _time;
    int _shownSeconds = -1;
    WorldCountryView? _markedCountry;

    public WorldQuestIndicatorView()
        : base("Quest")
    {
        SetSize(PinSize);
        Order = MapBuilder.OrderBelowScreens;
        Pivot = AboveSpot;
        Visibility = PinVisibility.Always;
        var kit = new UiKit();
        Add(DirectionArrow = kit.Icon(Arrow, PinSize.X).On(Middle));
        this.AddBackground(ControlPictures.Panel(Palette.Danger, 40));
        Add(kit.Icon(Icons.Crown, 62).On(new(0, 0.5f), 48, 5));
        _time = kit.PlainText("", TextStyles.Numbers with { Size = 42 }, 130);
        Add(_time.On(new(1, 0.5f), -78, 4));
        SetVisible(false, instantly: true);
    }

    /// <summary>Shows the marker on the quest's country, which gets a red border.</summary>
    public void Show(WorldCountryView country)
    {
        _markedCountry = country;
        country.MarkAsQuest();
        MarkedPosition = country.GetCenterPosition().WithZ(0);
        SetVisible(true);
    }

    /// <summary>Hides the marker, and removes the border of the quest's country.</summary>
    public void Hide()
    {
        SetVisible(false);
        _markedCountry?.RemoveQuestMark();
        _markedCountry = null;
    }

    protected override void OnUpdate()
    {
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

    /// <summary>Returns a time as minutes and seconds, such as 09:30.</summary>
    public static string Format(int seconds) =>
        TimeSpan.FromSeconds(seconds).ToString(@"mm\:ss", CultureInfo.InvariantCulture);

    static Picture Arrow =>
        Picture.GetOrMake("Quest arrow", 100, 100, drawing =>
            drawing.Fill(Shape.Polygon(new(36, 32), new(50, 8), new(64, 32)), Palette.Danger)
        );
}
