namespace Tolva2.Tests.Engine;

/// <summary>Writes down which of its hooks ran.</summary>
public sealed class Diary(string name, List<string> notes) : Component
{
    public Action<string>? OnNote { get; set; }

    protected override void OnCreated() => Note("created");

    protected override void OnEnabled() => Note("enabled");

    protected override void OnStart() => Note("start");

    protected override void OnUpdate() => Note("update");

    protected override void OnLateUpdate() => Note("late");

    protected override void OnPhysicsStep() => Note("step");

    protected override void OnDisabled() => Note("disabled");

    protected override void OnDestroyed() => Note("destroyed");

    void Note(string hook)
    {
        notes.Add($"{name} {hook}");
        OnNote?.Invoke(hook);
    }
}
