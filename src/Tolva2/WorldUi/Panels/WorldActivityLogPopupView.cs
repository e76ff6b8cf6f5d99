using Tolva2.Audio;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>
/// Tells what opponents did to the player's countries, the newest first. What he has not seen yet is played before it takes its
/// place in the list.
/// </summary>
public sealed class WorldActivityLogPopupView : UIPopupView
{
    /// <summary>After it has popped up.</summary>
    const float ShieldSeconds = 1.2f;
    const float FlagSeconds = 0.9f;

    /// <summary>More than these are told faster.</summary>
    const float CalmCount = 4;
    const float SlideSeconds = 0.3f;

    const float ListWidth = 804;

    /// <summary>Attacks are played over the list, so a short one has room for them.</summary>
    const float LowestList = 340;
    const float HighestList = 640;
    const float RowSpacing = 14;

    /// <summary>The player's shields stay in sight above the log.</summary>
    const float RoomForShields = 80;

    readonly CachedService<WorldSimulationController> _simulation = new();

    /// <summary>The newest last.</summary>
    readonly List<WorldV3AttackLogEntryModel> _entries = [];

    Element _log = null!;
    RecyclingList _list = null!;
    RowKind _rows = null!;
    AttackScene _attack = null!;
    WorldGoldenShieldActivationView _goldenShield = null!;
    Show _show = null!;

    /// <summary>An attack that cost a shield is being seen.</summary>
    public event Action? ShieldBreak;

    /// <summary>Nothing is left to tell.</summary>
    public event Action? Told;

    /// <summary>The golden shield was bought.</summary>
    public event Action? Protected;

    public bool IsTelling { get; private set; }

    protected internal override Element Build(Kit kit)
    {
        _rows = RowKind.Create(
            () => WorldActivityLogEntryView.Make(kit),
            (row, index) => row.SetEntry(_entries[^(index + 1)])
        );
        _list = New<RecyclingList>("Log");
        _list.Spacing = RowSpacing;
        _attack = AttackScene.Make(kit);
        _goldenShield = WorldGoldenShieldActivationView.Make(kit);
        _goldenShield.Bought += () => Safely.Raise(Protected);
        _attack.Click += () => _show.TrySkip();
        _log = kit.Layers(_list, _attack);
        _list.FillParent();
        _attack.FillParent();
        _show = new(this, onFailure: ShowAll);
        return kit.Popup("ActivityLog", Close, _log, _goldenShield)
            .On(ElementLayout.Middle, y: -RoomForShields);
    }

    public override void Open(bool useTransition, UITransitionParams? transitionParams = null)
    {
        base.Open(useTransition, transitionParams);
        var state = _simulation.Get().StateModel;
        WorldV3AttackLogEntryModel[] news = [.. state.AttackLogPendingEntries];
        _entries.AddRange(state.AttackLogHistoryEntries);
        _simulation.Get().MovePendingAttacksToHistory();
        var rows =
            (_entries.Count + news.Length) * (WorldActivityLogEntryView.RowHeight + RowSpacing);
        _log.SetSize(new(ListWidth, Math.Clamp(rows, LowestList, HighestList)));
        ShowRows();
        IsTelling = news.Length > 0;
        _goldenShield.RefreshView(isOffered: !IsTelling);
        _show.Play(() => Tell(news));
    }

    /// <summary>The first tap beside the log hurries what is played.</summary>
    public override void GoBack()
    {
        if (!_show.TrySkip())
            Close();
    }

    protected override bool ClosesOnOutsideClick => true;

    async Task Tell(WorldV3AttackLogEntryModel[] news)
    {
        var pace = Math.Min(1, CalmCount / news.Length);
        await _show.Pause(SlideSeconds);
        foreach (var entry in news)
        {
            await _show.WaitFor(_attack.Begin(entry));
            var isFlag = entry.Type == WorldAttackLogEntryTypes.Takeover;
            if (entry.Type == WorldAttackLogEntryTypes.Attack)
            {
                _attack.Break();
                Safely.Raise(ShieldBreak);
            }
            else if (isFlag)
                _attack.TakeDown();
            else
                _attack.Hold();
            await _show.Pause((isFlag ? FlagSeconds : ShieldSeconds) * pace);
            await _show.WaitFor(_attack.End());
            _entries.Add(entry);
            ShowRows();
            await _show.WaitFor(_list.SlideInRow(0, SlideSeconds));
            Feedback.Play(HapticGroups.UiSmallImpact);
        }
        EndTelling();
    }

    void EndTelling()
    {
        if (!IsTelling)
            return;
        IsTelling = false;
        _goldenShield.Offer();
        Safely.Raise(Told);
    }

    void ShowRows() => _list.SetRows(_entries.Count, WorldActivityLogEntryView.RowHeight, _rows);

    /// <summary>What could not be played is in the list all the same.</summary>
    void ShowAll()
    {
        _attack.Object.IsActive = false;
        _entries.Clear();
        _entries.AddRange(_simulation.Get().StateModel.AttackLogHistoryEntries);
        ShowRows();
        EndTelling();
    }
}
