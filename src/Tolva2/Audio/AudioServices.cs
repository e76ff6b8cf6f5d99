namespace Tolva2.Audio;

static class AudioServices
{
    public static readonly RoomServices All = new()
    {
        Plain =
        {
            [ServiceControllerIds.ProjectMain] =
            [
                typeof(AudioManager),
                typeof(HapticController),
                typeof(SettingsController),
            ],
        },
    };
}
