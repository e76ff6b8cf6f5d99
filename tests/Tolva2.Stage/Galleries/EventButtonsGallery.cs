using Tolva2.Boot;
using Tolva2.Calendar;
using Tolva2.Cloud;
using Tolva2.Screens;
using Tolva2.Ui;

namespace Tolva2.Stage;

/// <summary>The home screen with sample event buttons. Scene "EventButtons" shows a few, "ManyEventButtons" all.</summary>
static class EventButtonsGallery
{
    public static void Register()
    {
        Scenes.Register("EventButtons", () => OpenHomeScreen(ShowSampleEvents));
        Scenes.Register("ManyEventButtons", () => OpenHomeScreen(ShowAll));
    }

    static void OpenHomeScreen(Action<EventButtonsGroupController, DateTime> showEvents) =>
        OpenHomeScreenAsync(showEvents).Forget("The gallery of events");

    static async Task OpenHomeScreenAsync(Action<EventButtonsGroupController, DateTime> showEvents)
    {
        Scenes.SwitchTo(GameScenes.Preloader).Forget("The game");
        await Wait.Until(() =>
            ServiceController.TryGet<UIController>()?.CurrentScreen is HomeScreenView
        );
        showEvents(
            ServiceController.Get<EventButtonsGroupController>(),
            ServiceController.Get<ITimeController>().LocalNow
        );
    }

    static void ShowSampleEvents(EventButtonsGroupController buttons, DateTime now)
    {
        buttons.GetEventButton(EventId.KillToWin).Initialize(now.AddHours(52.5));
        buttons.GetEventButton(EventId.CollectToWinSummer).Initialize(now.AddHours(11.7));
        ShowProgress(buttons);
        var missions = buttons.GetEventButton(EventId.WeeklyMissions);
        missions.Initialize();
        missions.SetClaimable(true);
        buttons.GetEventButton(EventId.SpecialOffer).Initialize(now.AddSeconds(20));
        buttons.GetEventButton(EventId.TeamBattle).Initialize(now.AddHours(3));
    }

    static void ShowAll(EventButtonsGroupController buttons, DateTime now)
    {
        foreach (var button in buttons.GetAll())
        {
            button.Initialize(now.AddHours(1 + (int)button.EventId * 9.3));
            button.SetClaimable((int)button.EventId % 3 == 0);
        }
        ShowProgress(buttons);
    }

    static void ShowProgress(EventButtonsGroupController buttons)
    {
        buttons.GetEventButton(EventId.KillToWin).ShowRank(2);
        var hunt = buttons.GetEventButton(EventId.CollectToWinSummer);
        hunt.SetBadgeText("12");
        hunt.SetBadgeFill(0.4f, Palette.Green);
    }
}
