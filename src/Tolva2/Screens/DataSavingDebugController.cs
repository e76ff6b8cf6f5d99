using Tolva2.Cloud;
using Tolva2.Debugging;

namespace Tolva2.Screens;

/// <summary>Debug page that lets testers switch to the development server for accounts and saved progress.</summary>
public sealed class DataSavingDebugController : IService, IDebuggable
{
    readonly CachedService<DataSavingController> _saving = new();

    public void OnServiceInitialize() =>
        ServiceController.Get<TolvaDebugger>().Add(this, "DataSaving");

    public void DrawDebuggerMenu(FieldGroup group)
    {
        group.ToggleField(
            "Dev environment",
            _saving.Get().EnvironmentType == NakamaEnvironmentType.Dev,
            isOn =>
                _saving.Get().EnvironmentType = isOn
                    ? NakamaEnvironmentType.Dev
                    : NakamaEnvironmentType.Prod
        );
        group.LabelField("Current email:", () => _saving.Get().Email);
        group.ButtonField("RestartGame", EventBus.FireGameReloadRequested);
    }
}
