using Tolva2.Audio;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>
/// Popup that lists the attacks on the player's countries, newest first. An attack that the player has not seen yet is animated
/// before it appears in the list.
/// </summary>
public sealed class WorldActivityLogPopupView : UIPopupView
{
    /// <summary>How long the log shows an attack on a shield before the next entry.</summary>
    const float ShieldSeconds = 1.2f;

    /// <summary>How long the log shows the loss of a country before the next entry.</summary>
    const float FlagSeconds = 0.9f;

    /// <summary>If there are more new attacks than this, each is shown for a shorter time.</summary>
    const float MaxUnhurriedAttacks = 4;
    const float SlideSeconds = 0.3f;

    const float ListWidth = 804;

    const float MaxListHeight = 612;

    const float RowSpacing = 14;

    /// <summary>How far the popup is moved down to keep the player's shields visible above it, in canvas units.</summary>
    const float RoomForShields = 80;

    readonly CachedService<WorldSimulationController> _simulation = new();

    /// <summary>The attacks in the list, oldest first.</summary>
    readonly List<WorldV3AttackLogEntryModel> _entries = [];

    readonly Element _log;
    readonly RecyclingList _list;
    readonly RowKind _rows;
    readonly SkippableAttackAnimation _attack;
    readonly WorldGoldenShieldActivationView _goldenShield;
    readonly Show _show;

    public WorldActivityLogPopupView()
    {
        var kit = new UiKit();
        _show = new(this, onFailure: ShowAll);
        _rows = RowKind.Create(
            () => new WorldActivityLogEntryView(kit),
            (row, index) => row.SetEntry(_entries[^(index + 1)])
        );
        _list = new RecyclingList("Log");
        _list.Spacing = RowSpacing;
        _attack = new SkippableAttackAnimation(kit);
        _goldenShield = new WorldGoldenShieldActivationView(kit);
        _goldenShield.Bought += () => Safely.Raise(GoldenShieldBought);
        _attack.Click += () => _show.TrySkip();
        _log = kit.Layers(_list, _attack);
        _list.FillParent();
        _attack.FillParent();
        SetContent(
            kit.Popup("ActivityLog", Close, _log, _goldenShield)
                .On(ElementLayout.Middle, y: -RoomForShields)
        );
    }

    /// <summary>Raised when the log shows an attack that broke one of the player's shields.</summary>
    public event Action? ShieldBreak;

    /// <summary>Raised when the log has shown all new attacks.</summary>
    public event Action? AllAttacksShown;

    public event Action? GoldenShieldBought;

    public bool IsShowingAttacks { get; private set; }

    public override void Open(bool useTransition, UITransitionParams? transitionParams = null)
    {
        base.Open(useTransition, transitionParams);
        var state = _simulation.Get().StateModel;
        WorldV3AttackLogEntryModel[] newAttacks = [.. state.AttackLogPendingEntries];
        _entries.AddRange(state.AttackLogHistoryEntries);
        _simulation.Get().MovePendingAttacksToHistory();
        var listHeight =
            (_entries.Count + newAttacks.Length)
                * (WorldActivityLogEntryView.RowHeight + RowSpacing)
            - RowSpacing;
        _log.SetSize(new(ListWidth, Math.Min(listHeight, MaxListHeight)));
        RefreshRows();
        IsShowingAttacks = newAttacks.Length > 0;
        _goldenShield.RefreshView(isOffered: !IsShowingAttacks);
        _show.Play(() => ShowAttacks(newAttacks));
    }

    /// <summary>Skips the animations of new attacks. If none is left to show, closes the log.</summary>
    public override void GoBack()
    {
        if (!_show.TrySkip())
            Close();
    }

    protected override bool ClosesOnOutsideClick => true;

    async Task ShowAttacks(WorldV3AttackLogEntryModel[] newEntries)
    {
        var pace = Math.Min(1, MaxUnhurriedAttacks / newEntries.Length);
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

    /// <summary>Shows all attacks in the list without animations. Called if an animation fails.</summary>
    void ShowAll()
    {
        _attack.Object.IsActive = false;
        _entries.Clear();
        _entries.AddRange(_simulation.Get().StateModel.AttackLogHistoryEntries);
        RefreshRows();
        FinishShowingAttacks();
    }
}
