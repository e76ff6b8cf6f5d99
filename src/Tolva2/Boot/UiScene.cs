using Tolva2.Calendar;
using Tolva2.EconomyUi;
using Tolva2.Presentation;
using Tolva2.Screens;
using Tolva2.Ui;

namespace Tolva2.Boot;

/// <summary>Builds the scene with the parts of the interface that all game modes share.</summary>
public static class UiScene
{
    public static void Build()
    {
        foreach (var currency in Enum.GetValues<Currency>())
            TextSprites.Add($"{currency}", UiKit.GetCurrencyIcon(currency));
        TextSprites.Add("CARDS", Icons.Cards);
        TextSprites.Add("WAIT", Icons.FiveSeconds);
        FocusFrame.Picture = ControlPictures.Focus;
        var kit = new UiKit();
        var ui = UserInterface
            .AddCanvas("Interface")
            .Object.Add(new UIController { Configuration = UIConfiguration.Views });
        var overScreens = ui.GetLayerRoot(UIViewLayerType.ScreensOverlay);
        var overAll = ui.GetLayerRoot(UIViewLayerType.Overlay);
        // Create the small texts first, so that the headlines appear in front of them.
        var flyingTexts = overScreens.Add(new FlyingTextController());
        var headlines = overScreens.Add(new GamePlayTextEffectView());
        new SceneObject("Interface Services").Add(
            new SceneServiceController
            {
                Id = ServiceControllerIds.SceneUI,
                SceneServices =
                [
                    ui,
                    overScreens.Add(new LevelProgressController(kit)),
                    flyingTexts,
                    new GamePlayTextEffectController { ScreenView = headlines },
                    NavBarController.AddTo(
                        ui.GetLayerRoot(UIViewLayerType.Screens),
                        kit,
                        NavBarTabs.All
                    ),
                    overScreens.Add(new HeaderView(kit)),
                    new EventButtonsGroupController(kit),
                    overAll.Add(new PersistentConfettiView()),
                    overAll.Add(new ToastController(kit)),
                    overAll.Add(new LoadingView(kit)),
                ],
                ServiceTypes = AdditionalServiceRegistryModel.GetServiceTypes(
                    ServiceControllerIds.SceneUI
                ),
            }
        );
    }
}
