/*
 * Decodes the instructions of the program's own methods and constructors once, in the constructor,
 * and notes each field they touch as read, written or both. Note walks a method body instruction
 * by instruction and fills the two sets, which IsRead and IsWritten then only look up. Access
 * through reflection names no field in the instructions and is not seen.
 */
using System.Reflection;
using System.Reflection.Emit;

namespace Cindertide.Engine;

/// <summary>Which fields the program's own methods read and which they write, as their instructions say it.</summary>
public sealed class FieldsInCode
{
    /// <summary>
    /// Without inherited members, a method is scanned only under the type that declares it. Static
    /// covers type initializers too.
    /// </summary>
    private const BindingFlags Declared = BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly Dictionary<short, OpCode> codes =
        typeof(OpCodes).GetFields(BindingFlags.Public | BindingFlags.Static).Select(field => (OpCode)field.GetValue(null)!).ToDictionary(code => code.Value);

    // A field is the same one whichever class it was asked of.
    private readonly HashSet<(Module, int)> read = [];
    private readonly HashSet<(Module, int)> written = [];

    public FieldsInCode()
    {
        foreach (var type in TypeNames.OwnAssemblies().SelectMany(assembly => assembly.GetTypes()))
        {
            foreach (var method in type.GetMethods(Declared).Concat<MethodBase>(type.GetConstructors(Declared)))
            {
                // Abstract methods have no body. The generic arguments are needed to resolve
                // fields that are named inside generic code.
                if (method.GetMethodBody()?.GetILAsByteArray() is { } body)
                    Note(body, method.Module, type.IsGenericType ? type.GetGenericArguments() : null, method.IsGenericMethod ? method.GetGenericArguments() : null);
            }
        }
    }

    /// <summary>
    /// A token is unique only within its module, hence the pair.
    /// </summary>
    public bool IsRead(FieldInfo field) => read.Contains((field.Module, field.MetadataToken));

    /// <summary>Also by who gets a reference to it, as "out" does.</summary>
    public bool IsWritten(FieldInfo field) => written.Contains((field.Module, field.MetadataToken));

    private void Note(byte[] body, Module module, Type[]? ofType, Type[]? ofMethod)
    {
        // Each step must land exactly on the next instruction; one wrong size would turn operands
        // into codes.
        for (int at = 0; at < body.Length;)
        {
            // Codes of two bytes begin with FE.
            var code = body[at] == 0xFE ? codes[(short)(0xFE00 | body[at + 1])] : codes[body[at]];
            at += code.Size;
            if (code.OperandType == OperandType.InlineField)
            {
                // The token in the code may be a reference valid only in the calling module, so
                // the resolved field's own module and token are stored.
                var field = module.ResolveField(BitConverter.ToInt32(body, at), ofType, ofMethod)!;
                // Anything but a plain store counts as a read, and below anything but a plain load
                // as a write. Taking the address therefore counts as both.
                if (code != OpCodes.Stfld && code != OpCodes.Stsfld)
                    read.Add((field.Module, field.MetadataToken));
                if (code != OpCodes.Ldfld && code != OpCodes.Ldsfld)
                    written.Add((field.Module, field.MetadataToken));
            }
            // A switch holds a count and that many targets: three targets take 4 + 12 = 16 bytes.
            // Tokens, long jumps and 32-bit numbers fall under the last case.
            at += code.OperandType switch
            {
                OperandType.InlineNone => 0,
                OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar => 1,
                OperandType.InlineVar => 2,
                OperandType.InlineI8 or OperandType.InlineR => 8,
                OperandType.InlineSwitch => 4 + 4 * BitConverter.ToInt32(body, at),
                _ => 4,
            };
        }
    }
}
