namespace Tolva2.Presentation;

static class PresentationServices
{
    public static readonly RoomServices All = new()
    {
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
