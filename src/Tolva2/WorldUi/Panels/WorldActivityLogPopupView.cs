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
    const float MaxUnhurriedAttacks = 4;
    const float SlideSeconds = 0.3f;

    const float ListWidth = 804;

    /// <summary>Attacks are played over the list, so a short one has room for them.</summary>
    const float MinListHeight = 340;
    const float MaxListHeight = 640;
    const float RowSpacing = 14;

    /// <summary>The player's shields stay in sight above the log.</summary>
    const float RoomForShields = 80;

    readonly CachedService<WorldSimulationController> _simulation = new();

    /// <summary>The newest last.</summary>
    readonly List<WorldV3AttackLogEntryModel> _entries = [];

    Element _log = null!;
    RecyclingList _list = null!;
    RowKind _rows = null!;
    SkippableAttackAnimation _attack = null!;
    WorldGoldenShieldActivationView _goldenShield = null!;
    Show _show = null!;

    /// <summary>An attack that cost a shield is being seen.</summary>
    public event Action? ShieldBreak;

    /// <summary>Nothing is left to tell.</summary>
    public event Action? AllAttacksShown;

    /// <summary>The golden shield was bought.</summary>
    public event Action? GoldenShieldBought;

    public bool IsShowingAttacks { get; private set; }

    protected internal override Element Build(UiKit kit)
    {
        _rows = RowKind.Create(
            () => WorldActivityLogEntryView.Make(kit),
            (row, index) => row.SetEntry(_entries[^(index + 1)])
        );
        _list = New<RecyclingList>("Log");
        _list.Spacing = RowSpacing;
        _attack = SkippableAttackAnimation.Make(kit);
        _goldenShield = WorldGoldenShieldActivationView.Make(kit);
        _goldenShield.Bought += () => Safely.Raise(GoldenShieldBought);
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
        _log.SetSize(new(ListWidth, Math.Clamp(rows, MinListHeight, MaxListHeight)));
        RefreshRows();
        IsShowingAttacks = news.Length > 0;
        _goldenShield.RefreshView(isOffered: !IsShowingAttacks);
        _show.Play(() => ShowAttacks(news));
    }

    /// <summary>The first tap beside the log hurries what is played.</summary>
    public override void GoBack()
    {
        if (!_show.TrySkip())
            Close();
    }

    protected override bool ClosesOnOutsideClick => true;

    async Task ShowAttacks(WorldV3AttackLogEntryModel[] newEntries)
    {
        var pace = Math.Min(1, MaxUnhurriedAttacks / newEntries.Length);
        await _show.Pause(SlideSeconds);
        foreach (var entry in newEntries)
        {
            await _show.WaitFor(_attack.FadeIn(entry));
            var isFlag = entry.Type == WorldAttackLogEntryTypes.Takeover;
            if (entry.Type == WorldAttackLogEntryTypes.Attack)
            {
                _attack.PlayShieldBreakAnimation();
                Safely.Raise(ShieldBreak);
            }
            else if (isFlag)
                _attack.PlayFlagLostAnimation();
            else
                _attack.PlayAttackBlockedAnimation();
            await _show.Pause((isFlag ? FlagSeconds : ShieldSeconds) * pace);
            await _show.WaitFor(_attack.FadeOut());
            _entries.Add(entry);
            RefreshRows();
            await _show.WaitFor(_list.SlideInRow(0, SlideSeconds));
            Feedback.Play(HapticGroups.UiSmallImpact);
        }
        FinishShowingAttacks();
    }

    void FinishShowingAttacks()
    {
        if (!IsShowingAttacks)
            return;
        IsShowingAttacks = false;
        _goldenShield.ShowOffer();
        Safely.Raise(AllAttacksShown);
    }

    void RefreshRows() => _list.SetRows(_entries.Count, WorldActivityLogEntryView.RowHeight, _rows);

    /// <summary>What could not be played is in the list all the same.</summary>
    void ShowAll()
    {
        _attack.Object.IsActive = false;
        _entries.Clear();
        _entries.AddRange(_simulation.Get().StateModel.AttackLogHistoryEntries);
        RefreshRows();
        FinishShowingAttacks();
    }
}
