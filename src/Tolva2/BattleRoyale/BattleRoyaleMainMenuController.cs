using Tolva2.Debugging;
using Tolva2.Events;
using Tolva2.Sdk;

namespace Tolva2.BattleRoyale;

/// <summary>Brings the ring of lava to the home screen while its event runs.</summary>
public sealed class BattleRoyaleMainMenuController : HomeScreenEventController
{
    /// <summary>A match has just been left; the menu comes back by itself.</summary>
    bool _hasJustPlayed;

    /// <summary>It was won, and the board has not been seen since.</summary>
    bool _hasNewCrown;

    public static bool IsEventActive => BattleRoyaleDataModel.Instance.IsBattleRoyaleActive;

    protected override EventConfig Config => FeatureManager.Configuration.BattleRoyale.Config;

    protected override bool ShouldOpenAutomatically => IsEventActive && _hasJustPlayed;

    protected override string Title => "Battle Royale Event";

    public override void OnEventStarted(int instanceId)
    {
        BattleRoyaleDataModel.Instance.IsBattleRoyaleActive = true;
        Refresh();
    }

    public override void OnEventExpired(int instanceId)
    {
        BattleRoyaleDataModel.Instance.IsBattleRoyaleActive = false;
        Refresh();
    }

    public override void Open()
    {
        var hasNewCrown = _hasNewCrown;
        (_hasJustPlayed, _hasNewCrown) = (false, false);
        TrackingHelper.TrackBattleRoyaleScreenOpened();
        var menu = Ui.OpenScreenSync<BattleRoyaleMainScreenView>();
        if (hasNewCrown)
            menu?.ShowLeaderboard(hasNewCrown: true);
    }

    /// <summary>From a match, to the home screen.</summary>
    public void OnReturnedFromMatch(bool hasWon) => (_hasJustPlayed, _hasNewCrown) = (true, hasWon);

    /// <summary>Into the lava, when the connection gate agrees.</summary>
    public static void StartBattleRoyale() => EventBus.FireGameModeRequested(GameMode.BattleRoyale);

    public override void DrawDebuggerMenu(FieldGroup group) => group.ButtonField("Open", Open);

    protected override void Refresh()
    {
        if (IsEventActive)
            Button.Initialize(EndDate);
        else
            Button.Disable();
    }
}
