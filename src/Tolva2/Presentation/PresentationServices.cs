using Tolva2.Audio;
using Tolva2.Ui;

namespace Tolva2.Presentation;

static class PresentationServices
{
    public static readonly RoomServices All = new()
    {
        Placed =
        {
            [ServiceControllerIds.SceneGameplay] = () =>
                [new SceneObject("Decorations").Add(new GameplayDecorationsView())],
        },
        Plain =
        {
            [ServiceControllerIds.ProjectMain] =
            [
                typeof(AudioManager),
                typeof(HapticController),
                typeof(TapSound),
                typeof(SettingsController),
            ],
        },
    };
}
