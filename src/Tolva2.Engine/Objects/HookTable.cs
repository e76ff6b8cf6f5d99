using System.Reflection;

namespace Tolva2.Engine;

/// <summary>The hooks that a component class overrides.</summary>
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

/// <summary>Finds out which hooks each component class overrides, so that the others are never called.</summary>
static class HookTable
{
    static readonly Dictionary<Type, HookKinds> HooksByType = [];
    static readonly Type[] ContactParameters = [typeof(Collider), typeof(Collider)];

    public static HookKinds GetHooks(Type type)
    {
        if (HooksByType.TryGetValue(type, out var kinds))
            return kinds;
        kinds =
            GetKindIfOverridden(type, "OnStart", HookKinds.Start)
            | GetKindIfOverridden(type, "OnUpdate", HookKinds.Update)
            | GetKindIfOverridden(type, "OnLateUpdate", HookKinds.LateUpdate)
            | GetKindIfOverridden(type, "OnPhysicsStep", HookKinds.PhysicsStep)
            | GetKindIfOverridden(type, "OnContactBegan", HookKinds.Contacts, ContactParameters)
            | GetKindIfOverridden(type, "OnContactStayed", HookKinds.Contacts, ContactParameters)
            | GetKindIfOverridden(type, "OnContactEnded", HookKinds.Contacts, ContactParameters);
        return HooksByType[type] = kinds;
    }

    static HookKinds GetKindIfOverridden(
        Type type,
        string hookName,
        HookKinds kind,
        Type[]? parameters = null
    )
    {
        var method = type.GetMethod(
            hookName,
            BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public,
            parameters ?? []
        );
        return method!.DeclaringType == typeof(Component) ? HookKinds.None : kind;
    }
}
