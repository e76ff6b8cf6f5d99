using Tolva2.Ui;

namespace Tolva2.Calendar;

/// <summary>
/// Column of buttons for events and offers. It exists before the services of the events start, so that each of these can get its
/// button. The home screen adds the column later.
/// </summary>
public sealed class EventButtonsGroupController : HomeVerticalButtonsController, IService
{
    const int SecondsBetweenAnimations = 3;

    static readonly (EventId Id, string TitleKey, Colour Colour, Picture Icon)[] Looks =
    [
        (EventId.TeamBattle, "EventButton/Teams", "#FF5B6E", Icons.Crown),
        (EventId.EndlessRewards, "Shop/Gifts", "#22C08A", Icons.Gift),
        (EventId.KillToWin, "EventButton/Race", "#A65BFF", Icons.Kill),
        (EventId.CollectToWinSummer, "EventButton/Collecting", "#19B5D8", Icons.Key),
        (EventId.WeeklyMissions, "Missions", "#FFB020", Icons.CheckMark),
        (EventId.SpecialOffer, "EventButton/Offer", "#FF7AC3", Icons.Gem),
        (EventId.DynamicSpecialOffer, "EventButton/Offer", "#3D7BFF", Icons.Chest("#C97A2B")),
        (EventId.BattleRoyale, "EventButton/Lava", "#8A3A5C", Icons.Flame),
        (EventId.CharacterOutfits, "Outfits", "#7FB2E8", Icons.Cube("#A65BFF")),
    ];

    readonly List<EventButtonView> _animatedButtons = [];
    int _secondsSinceAnimation;

    public EventButtonsGroupController(UiKit kit)
        : base("Event Buttons")
    {
        foreach (var (id, titleKey, colour, icon) in Looks)
            AddButton(new EventButtonView(kit, id, titleKey, colour, icon));
        Object.IsActive = false;
    }

    public IEnumerable<EventButtonView> GetAll() => Buttons.Cast<EventButtonView>();

    public EventButtonView GetEventButton(EventId id) =>
        GetAll().FirstOrDefault(button => button.EventId == id)
        ?? throw new InvalidOperationException($"The event {id} has no button");

    /// <summary>Every few seconds, picks another visible button, which shakes if there is a reward to collect.</summary>
    protected override void OnSecondPassed()
    {
        if (++_secondsSinceAnimation < SecondsBetweenAnimations)
            return;
        _secondsSinceAnimation = 0;
        var waiting = GetAll().Where(button => button.IsShown).Except(_animatedButtons).ToArray();
        if (waiting is [])
        {
            _animatedButtons.Clear();
            return;
        }
        var next = Dice.Effects.Pick(waiting);
        next.Animate();
        _animatedButtons.Add(next);
    }
}
