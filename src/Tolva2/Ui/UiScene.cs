namespace Tolva2.Ui;

/// <summary>Puts the scene of the interface together: what lies over every match and menu.</summary>
public static class UiScene
{
    public static void Build()
    {
        var canvas = Interface.AddCanvas("Interface").Object;
        new SceneObject("Interface Services").Add(
            new SceneServiceController
            {
                Id = ServiceControllerIds.SceneUI,
                SceneServices = [canvas.Add(new UIController())],
            }
        );
    }
}
