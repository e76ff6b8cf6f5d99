using System.Reflection;
using System.Reflection.Emit;

namespace Tolva2.Tests.Boot;

/// <summary>Looks into the compiled game.</summary>
static class CompiledCode
{
    public const BindingFlags Everything =
        BindingFlags.Public
        | BindingFlags.NonPublic
        | BindingFlags.Static
        | BindingFlags.Instance
        | BindingFlags.DeclaredOnly;

    static readonly Dictionary<short, OpCode> Codes = typeof(OpCodes)
        .GetFields()
        .Select(field => (OpCode)field.GetValue(null)!)
        .ToDictionary(code => code.Value);

    /// <summary>Who uses which field, method or type.</summary>
    public static IEnumerable<(MethodBase User, MemberInfo Used)> UsesIn(Assembly program) =>
        from type in program.GetTypes()
        from user in type.GetMethods(Everything)
            .Concat<MethodBase>(type.GetConstructors(Everything))
        from used in UsesOf(user)
        select (user, used);

    static IEnumerable<MemberInfo> UsesOf(MethodBase user)
    {
        var code = user.GetMethodBody()?.GetILAsByteArray() ?? [];
        for (var at = 0; at < code.Length; )
        {
            // Rarer operations have two bytes, of which this is the first.
            const byte prefix = 0xFE;
            var operation = Codes[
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
                yield return user.Module.ResolveMember(
                    BitConverter.ToInt32(code, at),
                    user.DeclaringType!.GetGenericArguments(),
                    user is MethodInfo ? user.GetGenericArguments() : null
                )!;
            at += SizeOfOperand(operation, code, at);
        }
    }

    static int SizeOfOperand(OpCode operation, byte[] code, int at) =>
        operation.OperandType switch
        {
            OperandType.InlineNone => 0,
            OperandType.ShortInlineBrTarget
            or OperandType.ShortInlineI
            or OperandType.ShortInlineVar => 1,
            OperandType.InlineVar => 2,
            OperandType.InlineI8 or OperandType.InlineR => 8,
            OperandType.InlineSwitch => 4 + 4 * BitConverter.ToInt32(code, at),
            _ => 4,
        };
}
