using Tolva2.Skins;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.ArenaItems;

/// <summary>Pictures of what the tasks of quests are about, as it looks in the arena.</summary>
public static class QuestIcons
{
    /// <summary>Returns the picture of the object that the task names, or null if it names none.</summary>
    public static Picture? Find(WorldMapQuestTasks task) =>
        task switch
        {
            WorldMapQuestTasks.UseXTimesColorPump => ColorPumpView.GetPumpPicture(
                ServiceController.Get<SkinController>().GetCurrentSkin().ZoneColor
            ),
            WorldMapQuestTasks.GetXCoins => Icons.Coin,
            WorldMapQuestTasks.BecomeTheKing or WorldMapQuestTasks.KillTheKing => Icons.Crown,
            _ => PowerUps
                .UsableInMatch.FirstOrDefault(powerUp =>
                    task != WorldMapQuestTasks.Undefined && powerUp.TrackingIds.Quest == task
                )
                ?.Icon,
        };
}
