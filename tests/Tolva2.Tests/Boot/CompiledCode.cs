using System.Reflection;
using System.Reflection.Emit;

namespace Tolva2.Tests.Boot;

/// <summary>Reads the compiled code of the game to find unused types and members.</summary>
static class CompiledCode
{
    public const BindingFlags AllDeclaredMembers =
        BindingFlags.Public
        | BindingFlags.NonPublic
        | BindingFlags.Static
        | BindingFlags.Instance
        | BindingFlags.DeclaredOnly;

    static readonly Dictionary<short, OpCode> OpCodesByValue = typeof(OpCodes)
        .GetFields()
        .Select(field => (OpCode)field.GetValue(null)!)
        .ToDictionary(code => code.Value);

    /// <summary>Returns each use of a field, method or type in the assembly, with the method that contains it.</summary>
    public static IEnumerable<(MethodBase User, MemberInfo Used)> FindMemberUses(
        Assembly assembly
    ) =>
        from type in assembly.GetTypes()
        from user in type.GetMethods(AllDeclaredMembers)
            .Concat<MethodBase>(type.GetConstructors(AllDeclaredMembers))
        from used in GetMembersUsedBy(user)
        select (user, used);

    static IEnumerable<MemberInfo> GetMembersUsedBy(MethodBase method)
    {
        var code = method.GetMethodBody()?.GetILAsByteArray() ?? [];
        for (var at = 0; at < code.Length; )
        {
            // First byte of operation codes that are two bytes long.
            const byte prefix = 0xFE;
            var operation = OpCodesByValue[
                code[at] == prefix ? (short)(prefix << 8 | code[at + 1]) : code[at]
            ];
            at += operation.Size;
            if (
                operation.OperandType
                    is OperandType.InlineField
                        or OperandType.InlineMethod
                        or OperandType.InlineType
                        or OperandType.InlineTok
                && operation != OpCodes.Stfld
            )
                yield return method.Module.ResolveMember(
                    BitConverter.ToInt32(code, at),
                    method.DeclaringType!.GetGenericArguments(),
                    method is MethodInfo ? method.GetGenericArguments() : null
                )!;
            at += GetOperandSize(operation, code, at);
        }
    }

    static int GetOperandSize(OpCode operation, byte[] code, int offset) =>
        operation.OperandType switch
        {
            OperandType.InlineNone => 0,
            OperandType.ShortInlineBrTarget
            or OperandType.ShortInlineI
            or OperandType.ShortInlineVar => 1,
            OperandType.InlineVar => 2,
            OperandType.InlineI8 or OperandType.InlineR => 8,
            OperandType.InlineSwitch => 4 + 4 * BitConverter.ToInt32(code, offset),
            _ => 4,
        };
}
