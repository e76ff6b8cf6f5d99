namespace Tolva2.Tests.Engine;

/// <summary>Component that adds its name and the hook to a list whenever the engine calls one of its hooks.</summary>
public sealed class HookRecorder(string name, List<string> notes) : Component
{
    public Action<string>? OnHook { get; set; }

    protected override void OnCreated() => RecordHook("created");

    protected override void OnEnabled() => RecordHook("enabled");

    protected override void OnStart() => RecordHook("start");

    protected override void OnUpdate() => RecordHook("update");

    protected override void OnLateUpdate() => RecordHook("late");

    protected override void OnPhysicsStep() => RecordHook("step");

    protected override void OnDisabled() => RecordHook("disabled");

    protected override void OnDestroyed() => RecordHook("destroyed");

    void RecordHook(string hook)
    {
        notes.Add($"{name} {hook}");
        OnHook?.Invoke(hook);
    }
}
