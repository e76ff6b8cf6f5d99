using Tolva2.Debugging;
using Tolva2.Ui;

namespace Tolva2.Standard;

/// <summary>
/// Example of a service: it raises an event for other classes, and removes itself from the debug menu at the end.
/// </summary>
public sealed class SimpleManagerService : IService, IDebuggable, IDisposable
{
    static readonly SimpleDataStructure DefaultData = new(SimpleEnum.First, Value: 10, "Sample");

    TolvaCodingStandard? _sample;

    public event Action? ValueChanged;

    public void OnServiceInitialize() =>
        ServiceController.Get<TolvaDebugger>().Add(this, "Coding Standard");

    public void Dispose() => ServiceController.TryGet<TolvaDebugger>()?.Remove(this);

    public void Update() => Safely.Raise(ValueChanged);

    public void DrawDebuggerMenu(FieldGroup group)
    {
        group.ToggleField("Show Sample", _sample.IsAlive(), Show, () => _sample.IsAlive());
        group.LabelField("Counter", () => $"{_sample.AliveOrNull()?.Counter}");
        group.FloatField("Move Up", 200, y => _sample.AliveOrNull()?.SetPosition(new(0, y)));
        group.ButtonField("Update", Update);
    }

    void Show(bool isShown)
    {
        _sample.AliveOrNull()?.Object.Destroy();
        if (isShown)
            ServiceController
                .Get<UIController>()
                .GetLayerRoot(UIViewLayerType.Overlay)
                .Add(_sample = new TolvaCodingStandard(new UiKit(), DefaultData));
    }
}
