using Tolva2.ArenaItems;
using Tolva2.Chests;
using Tolva2.Presentation;
using Tolva2.Ui;
using Tolva2.World;
using static Tolva2.Ui.Placing;

namespace Tolva2.Screens;

/// <summary>What stands where.</summary>
public sealed partial class GameScreenView
{
    const float Margin = 36;
    const float BelowBar = -166;
    const float GearSize = 84;

    protected internal override Element Build(Kit kit)
    {
        var leaderboard = GameplayLeaderboardView.Make(kit).At(TopLeft, Margin, BelowBar);
        var coins = GameplayCurrencyView.Make(kit).At(TopRight, -Margin, BelowBar);
        var kills = GameplayKillCountView.Make(kit).At(TopRight, -Margin, BelowBar - 92);
        var powerUp = ActivePowerUpView.Make(kit);
        var minimap = GameplayMinimapView.Make(kit, opposite: powerUp);
        GameplayNotificationController = GameplayNotificationController
            .Make(
                kit,
                GameplayQuestView.Make(kit),
                GameplayChestroomView.Make(kit),
                MissionsNotificationView.Make(kit)
            )
            .At(Top, y: BelowBar);
        Enableables =
        [
            leaderboard,
            coins,
            kills,
            minimap,
            GameplayNotificationController,
            powerUp,
            MatchClockView.Make(kit).At(Bottom, y: Margin),
        ];
        // For those who play with the mouse alone.
        var settings = kit.IconButton(
                "Settings",
                Icons.Gear,
                "#93A3CC",
                EventBus.FireSettingsClick,
                GearSize
            )
            .At(TopRight, -Margin, BelowBar - 188);
        ScreenRect = New<WindowFrame>("Frame");
        foreach (var part in Enableables)
            ScreenRect.Add(part);
        ScreenRect.Add(settings);
        return kit.Layers(JoystickView.Make(kit), ScreenRect);
    }
}
