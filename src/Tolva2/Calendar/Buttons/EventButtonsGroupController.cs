using Tolva2.Ui;

namespace Tolva2.Calendar;

/// <summary>
/// Column of buttons for events and offers. It exists before the services of the events start, so that each of these can get its
/// button. The home screen adds the column later.
/// </summary>
public sealed class EventButtonsGroupController : HomeVerticalButtonsController, IService
{
    const int SecondsBetweenAnimations = 3;

    static readonly (EventId Id, string TitleKey, Picture Icon)[] Looks =
    [
        (EventId.TeamBattle, "EventButton/Teams", Icons.Crown),
        (EventId.EndlessRewards, "Shop/Gifts", Icons.Gift),
        (EventId.KillToWin, "EventButton/Race", Icons.Kill),
        (EventId.CollectToWinSummer, "EventButton/Collecting", Icons.Key),
        (EventId.WeeklyMissions, "Missions", Icons.CheckMark),
        (EventId.SpecialOffer, "EventButton/Offer", Icons.Gem),
        (EventId.DynamicSpecialOffer, "EventButton/Offer", Icons.Chest("#C97A2B")),
        (EventId.BattleRoyale, "EventButton/Lava", Icons.Flame),
        (EventId.CharacterOutfits, "Outfits", Icons.Cube("#A65BFF")),
    ];

    readonly List<EventButtonView> _animatedButtons = [];
    int _secondsSinceAnimation;

    public EventButtonsGroupController(UiKit kit)
        : base("Event Buttons")
    {
        foreach (var (id, titleKey, icon) in Looks)
            AddButton(new EventButtonView(kit, id, titleKey, icon));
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
