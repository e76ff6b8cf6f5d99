using System.Collections;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Tolva2.Engine;

/// <summary>
/// Copies a live object with all below it. References inside the tree lead to the copy, lists, arrays, handlers and
/// captured variables are copied, everything else is shared with the original.
/// </summary>
sealed class Cloning
{
    static readonly MethodInfo ShallowCopy = typeof(object).GetMethod(
        nameof(MemberwiseClone),
        BindingFlags.Instance | BindingFlags.NonPublic
    )!;

    static readonly Dictionary<Type, FieldInfo[]> KnownFields = [];

    readonly Dictionary<object, object> _copies = new(ReferenceEqualityComparer.Instance);

    public static SceneObject Copy(SceneObject original, SceneObject? parent)
    {
        var cloning = new Cloning();
        Lifecycle.Hold();
        try
        {
            var copy = cloning.CopyTree(original, parent);
            foreach (var component in copy.GetAll<Component>(inactive: true))
                cloning.Redirect(component, typeof(Component));
            foreach (var component in copy.GetAll<Component>(inactive: true))
                Component.Calls.Cloned(component);
            return copy;
        }
        finally
        {
            Lifecycle.Release();
        }
    }

    SceneObject CopyTree(SceneObject original, SceneObject? parent)
    {
        var copy = new SceneObject(original.Name, parent)
        {
            Tag = original.Tag,
            Layer = original.Layer,
            IsActive = original.IsActive,
            LocalPosition = original.LocalPosition,
            LocalRotation = original.LocalRotation,
            LocalScale = original.LocalScale,
        };
        _copies[original] = copy;
        foreach (var component in original.Components)
        {
            if (component.IsDestroyed)
                continue;
            var twin = component.CopyDetached();
            _copies[component] = twin;
            copy.Add(twin);
        }
        foreach (var child in original.Children)
            CopyTree(child, copy);
        return copy;
    }

    void Redirect(object holder, Type upTo)
    {
        for (var type = holder.GetType(); type is not null && type != upTo; type = type.BaseType)
            foreach (var field in ReferencesOf(type))
                field.SetValue(holder, Counterpart(field.GetValue(holder)));
    }

    object? Counterpart(object? value)
    {
        if (value is null or string or Type)
            return value;
        if (_copies.TryGetValue(value, out var copy))
            return copy;
        return value switch
        {
            EngineObject => value,
            Delegate handler => CopyHandler(handler),
            Array { Rank: 1 } array => CopyArray(array),
            IList list when IsGeneric(value, typeof(List<>)) => CopyList(list),
            IDictionary map when IsGeneric(value, typeof(Dictionary<,>)) => CopyMap(map),
            ValueType => CopyHolder(value),
            _ when value.GetType().IsDefined(typeof(CompilerGeneratedAttribute)) => CopyHolder(
                value
            ),
            _ => value,
        };
    }

    Delegate CopyHandler(Delegate handler)
    {
        var calls = handler.GetInvocationList();
        for (var i = 0; i < calls.Length; i++)
            if (
                calls[i].Target is { } target
                && Counterpart(target) is var other
                && other != target
            )
                calls[i] = Delegate.CreateDelegate(handler.GetType(), other, calls[i].Method);
        return Delegate.Combine(calls)!;
    }

    object CopyArray(Array array)
    {
        var copy = (Array)array.Clone();
        _copies[array] = copy;
        if (!array.GetType().GetElementType()!.IsPrimitive)
            for (var i = 0; i < copy.Length; i++)
                copy.SetValue(Counterpart(copy.GetValue(i)), i);
        return copy;
    }

    object CopyList(IList list)
    {
        var copy = (IList)Activator.CreateInstance(list.GetType())!;
        _copies[list] = copy;
        foreach (var item in list)
            copy.Add(Counterpart(item));
        return copy;
    }

    object CopyMap(IDictionary map)
    {
        var copy = (IDictionary)Activator.CreateInstance(map.GetType())!;
        _copies[map] = copy;
        foreach (DictionaryEntry entry in map)
            copy.Add(Counterpart(entry.Key)!, Counterpart(entry.Value));
        return copy;
    }

    object CopyHolder(object holder)
    {
        if (holder.GetType().IsPrimitive || holder.GetType().IsEnum)
            return holder;
        var copy = ShallowCopy.Invoke(holder, null)!;
        if (holder is not ValueType)
            _copies[holder] = copy;
        Redirect(copy, typeof(object));
        return copy;
    }

    static bool IsGeneric(object value, Type definition) =>
        value.GetType() is { IsGenericType: true } type
        && type.GetGenericTypeDefinition() == definition;

    static FieldInfo[] ReferencesOf(Type type)
    {
        if (KnownFields.TryGetValue(type, out var fields))
            return fields;
        var own = type.GetFields(
            BindingFlags.Instance
                | BindingFlags.Public
                | BindingFlags.NonPublic
                | BindingFlags.DeclaredOnly
        );
        return KnownFields[type] = Array.FindAll(own, f => MayRefer(f.FieldType));
    }

    static bool MayRefer(Type type)
    {
        if (!type.IsValueType)
            return type != typeof(string);
        if (type.IsPrimitive || type.IsEnum || type.IsPointer)
            return false;
        var parts = type.GetFields(
            BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic
        );
        return Array.Exists(parts, f => f.FieldType != type && MayRefer(f.FieldType));
    }
}
