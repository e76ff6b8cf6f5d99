using System.Reflection;

namespace Tolva2.Engine;

/// <summary>Which of the frame's hooks a component class has.</summary>
[Flags]
enum HookKinds
{
    None = 0,
    Start = 1,
    Update = 2,
    LateUpdate = 4,
    PhysicsStep = 8,
    Contacts = 16,
}

/// <summary>Finds out once for each class which hooks it overrides, so that the others cost nothing.</summary>
static class HookTable
{
    static readonly Dictionary<Type, HookKinds> Known = [];
    static readonly Type[] OfContacts = [typeof(Collider), typeof(Collider)];

    public static HookKinds Of(Type type)
    {
        if (Known.TryGetValue(type, out var kinds))
            return kinds;
        kinds =
            When(type, "OnStart", HookKinds.Start)
            | When(type, "OnUpdate", HookKinds.Update)
            | When(type, "OnLateUpdate", HookKinds.LateUpdate)
            | When(type, "OnPhysicsStep", HookKinds.PhysicsStep)
            | When(type, "OnContactBegan", HookKinds.Contacts, OfContacts)
            | When(type, "OnContactStayed", HookKinds.Contacts, OfContacts)
            | When(type, "OnContactEnded", HookKinds.Contacts, OfContacts);
        return Known[type] = kinds;
    }

    static HookKinds When(Type type, string hook, HookKinds kind, Type[]? parameters = null)
    {
        var method = type.GetMethod(
            hook,
            BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public,
            parameters ?? []
        );
        return method!.DeclaringType == typeof(Component) ? HookKinds.None : kind;
    }
}
