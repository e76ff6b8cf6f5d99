namespace Tolva2.Configuration;

/// <summary>Reminders that an event has started or is about to end. The texts are translation keys.</summary>
[UnusedSettings(
    nameof(PaintFrenzyStartTitle),
    nameof(PaintFrenzyStartBody),
    nameof(PaintFrenzyEndTitle),
    nameof(PaintFrenzyEndBody),
    Reason = "the game has no such event"
)]
public sealed class EventLocalNotificationConfig() : OptionalFeatureConfig(isEnabled: false)
{
    public int SendHoursAfterStarting = 8;
    public int SendHoursBeforeEnding = 4;
    public string KillToWinStartTitle = "ktw_start_title";
    public string KillToWinStartBody = "ktw_start_body";
    public string KillToWinEndTitle = "ktw_end_title";
    public string KillToWinEndBody = "ktw_end_body";
    public string TeamBattleStartTitle = "tb_start_title";
    public string TeamBattleStartBody = "tb_start_body";
    public string TeamBattleEndTitle = "tb_end_title";
    public string TeamBattleEndBody = "tb_end_body";
    public string CollectToWinStartTitle = "ctw_start_title";
    public string CollectToWinStartBody = "ctw_start_body";
    public string CollectToWinEndTitle = "ctw_end_title";
    public string CollectToWinEndBody = "ctw_end_body";
    public string PaintFrenzyStartTitle = "pf_start_title";
    public string PaintFrenzyStartBody = "pf_start_body";
    public string PaintFrenzyEndTitle = "pf_end_title";
    public string PaintFrenzyEndBody = "pf_end_body";
}
