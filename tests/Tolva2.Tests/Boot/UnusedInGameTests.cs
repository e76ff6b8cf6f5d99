using System.Reflection;
using System.Runtime.CompilerServices;

namespace Tolva2.Tests.Boot;

public sealed class UnusedInGameTests
{
    static readonly Assembly[] Programs =
    [
        typeof(EventBus).Assembly,
        typeof(SceneObject).Assembly,
        Assembly.Load("Tolva 2"),
    ];

    static readonly Type[] Types =
    [
        .. Programs[..2]
            .SelectMany(program => program.GetTypes())
            .Where(type => !type.IsNested && !type.IsDefined(typeof(CompilerGeneratedAttribute)))
            .Where(type => !HoldsOnlyConstants(type)),
    ];

    /// <summary>Whoever begins to use something takes it out of its mark; a new thing that nobody uses is marked, or goes.</summary>
    [Fact]
    public void Exactly_that_is_marked_to_which_the_game_never_comes()
    {
        var uses = Programs.SelectMany(CompiledCode.UsesIn).ToArray();
        var usedTypes = uses.SelectMany(use =>
                TypesIn(use.Used)
                    .Select(type => (User: Outermost(use.User.DeclaringType!), Used: type))
            )
            .Concat(
                Types.SelectMany(type => PartsOf(type).Select(part => (User: type, Used: part)))
            )
            .Where(use => use.User != use.Used && MarkOf(use.User) is not { Members: [] })
            .Select(use => use.Used)
            .ToHashSet();
        var heard = uses.Where(use => use.Used.Name.StartsWith("add_"))
            .Select(use => (Outermost(use.Used.DeclaringType!), use.Used.Name[4..]))
            .ToHashSet();

        var unreached =
            from type in Types
            let isUsed = usedTypes.Contains(type)
            let unheard = type.GetEvents(CompiledCode.Everything)
                .Select(e => e.Name)
                .Where(name => !type.IsInterface && !heard.Contains((type, name)))
            where !isUsed || unheard.Any()
            orderby type.Name
            select isUsed ? $"{type.Name}: {string.Join(", ", unheard)}" : type.Name;

        var marked =
            from type in Types
            let mark = MarkOf(type)
            where mark is not null
            orderby type.Name
            select mark.Members is []
                ? type.Name
                : $"{type.Name}: {string.Join(", ", mark.Members)}";
        Assert.Equal(unreached, marked);
    }

    static UnusedInGameAttribute? MarkOf(Type type) =>
        type.GetCustomAttribute<UnusedInGameAttribute>();

    /// <summary>Whoever uses those leaves no trace.</summary>
    static bool HoldsOnlyConstants(Type type) =>
        type.GetMembers(CompiledCode.Everything)
            .All(member => member is FieldInfo { IsLiteral: true });

    static IEnumerable<Type> TypesIn(MemberInfo used) =>
        (used is MethodInfo method ? method.GetGenericArguments() : [])
            .Append(used as Type ?? used.DeclaringType!)
            .SelectMany(Flat);

    /// <summary>What belongs to a type without any code of its own.</summary>
    static IEnumerable<Type> PartsOf(Type type)
    {
        var members = type.GetMembers(CompiledCode.Everything);
        return members
            .OfType<FieldInfo>()
            .Select(field => field.FieldType)
            .Concat(
                members
                    .OfType<MethodInfo>()
                    .SelectMany(method =>
                        method
                            .GetParameters()
                            .Select(it => it.ParameterType)
                            .Append(method.ReturnType)
                    )
            )
            .Concat(type.GetInterfaces())
            .Append(type.BaseType ?? typeof(object))
            .Concat(
                members
                    .Append(type)
                    .SelectMany(member => member.GetCustomAttributesData())
                    .SelectMany(mark =>
                        mark.NamedArguments.Select(it => it.TypedValue)
                            .Concat(mark.ConstructorArguments)
                            .Select(it => it.Value)
                            .OfType<Type>()
                            .Append(mark.AttributeType)
                    )
            )
            .SelectMany(Flat);
    }

    /// <summary>A type with all that it is made of, such as the items of a list.</summary>
    static IEnumerable<Type> Flat(Type type) =>
        type.HasElementType
            ? Flat(type.GetElementType()!)
            : type.GetGenericArguments().SelectMany(Flat).Append(Outermost(type));

    static Type Outermost(Type type)
    {
        while (type.DeclaringType is { } around)
            type = around;
        return type.IsGenericType ? type.GetGenericTypeDefinition() : type;
    }
}
