using Tolva2.Debugging;
using Tolva2.Events;
using Tolva2.Sdk;

namespace Tolva2.BattleRoyale;

/// <summary>Controls the button of the battle royale event on the home screen, and the screen that it opens.</summary>
public sealed class BattleRoyaleMainMenuController : HomeScreenEventController
{
    /// <summary>Whether the player comes from a match of the event. Its screen then opens by itself.</summary>
    bool _hasJustPlayed;

    /// <summary>Whether the player has won a crown that the leaderboard has not shown yet.</summary>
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

    /// <summary>Called when the player returns from a battle royale to the home screen.</summary>
    public void OnReturnedFromMatch(bool hasWon) => (_hasJustPlayed, _hasNewCrown) = (true, hasWon);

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
