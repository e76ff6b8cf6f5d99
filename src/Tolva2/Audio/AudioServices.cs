namespace Tolva2.Audio;

static class AudioServices
{
    public static readonly ServiceRegistrations All = new()
    {
        ServiceTypes =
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
