using System.Reflection;
using System.Reflection.Emit;

namespace Tolva2.Tests.Boot;

/// <summary>Looks into the compiled game.</summary>
static class CompiledCode
{
    const BindingFlags Everything =
        BindingFlags.Public
        | BindingFlags.NonPublic
        | BindingFlags.Static
        | BindingFlags.Instance
        | BindingFlags.DeclaredOnly;

    static readonly Dictionary<short, OpCode> Codes = typeof(OpCodes)
        .GetFields()
        .Select(field => (OpCode)field.GetValue(null)!)
        .ToDictionary(code => code.Value);

    /// <summary>Who reads which field, in the program to which the type belongs.</summary>
    public static IEnumerable<(MethodBase Reader, FieldInfo Field)> FieldsRead(Type ofProgram) =>
        from type in ofProgram.Assembly.GetTypes()
        from reader in type.GetMethods(Everything)
            .Concat<MethodBase>(type.GetConstructors(Everything))
        from field in FieldsRead(reader)
        select (reader, field);

    static IEnumerable<FieldInfo> FieldsRead(MethodBase reader)
    {
        var code = reader.GetMethodBody()?.GetILAsByteArray() ?? [];
        for (var at = 0; at < code.Length; )
        {
            // Rarer operations have two bytes, of which this is the first.
            const byte prefix = 0xFE;
            var operation = Codes[
                code[at] == prefix ? (short)(prefix << 8 | code[at + 1]) : code[at]
            ];
            at += operation.Size;
            if (operation == OpCodes.Ldfld || operation == OpCodes.Ldflda)
                yield return reader.Module.ResolveField(
                    BitConverter.ToInt32(code, at),
                    reader.DeclaringType!.GetGenericArguments(),
                    reader is MethodInfo ? reader.GetGenericArguments() : null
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
