using System.Collections;
using System.Reflection;
using System.Reflection.Emit;
using System.Runtime.CompilerServices;

namespace Cindertide.Engine;

/// <summary>
/// What the program's own methods do, as their instructions say it: the fields that they read and write, the texts that they hold.
/// Methods that nothing can reach count for nothing.
/// </summary>
public sealed class ProgramCode
{
    internal const BindingFlags Declared = BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>Records have them from the compiler; they look at every field.</summary>
    private static readonly string[] madeForRecords = ["Equals", "GetHashCode", "PrintMembers", "ToString"];

    private static readonly Dictionary<short, OpCode> codes =
        typeof(OpCodes).GetFields(BindingFlags.Public | BindingFlags.Static).Select(field => (OpCode)field.GetValue(null)!).ToDictionary(code => code.Value);

    // A member is the same one whichever class it was asked of.
    private readonly Dictionary<(Module, int), Deeds> methods = [];
    private readonly HashSet<Deeds> reached;
    private readonly HashSet<(Module, int)> read = [];
    private readonly HashSet<(Module, int)> readAnywhere = [];
    private readonly HashSet<(Module, int)> written = [];
    private readonly HashSet<string> texts = [];

    /// <param name="isNamed">Whether something else than code calls the method: a template, for one. What the runtime calls is known.</param>
    public ProgramCode(Predicate<MethodBase> isNamed)
    {
        foreach (var type in TypeNames.OwnAssemblies().SelectMany(assembly => assembly.GetTypes()))
        {
            foreach (var method in type.GetMethods(Declared).Concat<MethodBase>(type.GetConstructors(Declared)))
            {
                if (method.GetMethodBody()?.GetILAsByteArray() is { } body)
                    methods.Add(KeyOf(method), Note(body, method));
            }
        }
        // A property without code of its own is read where something asks for it.
        var called = methods.Values.SelectMany(deeds => deeds.Calls).Select(call => call.Method).ToHashSet();
        readAnywhere.UnionWith(methods.Where(pair => called.Contains(pair.Key) || !IsMade(pair.Value.Method)).SelectMany(pair => pair.Value.Read));
        reached = Reach(isNamed);
        foreach (var deeds in reached)
        {
            read.UnionWith(deeds.Read);
            written.UnionWith(deeds.Written);
            texts.UnionWith(deeds.Texts);
        }
    }

    /// <summary>All texts that stand in methods.</summary>
    public IReadOnlySet<string> Texts => texts;

    public bool IsRead(FieldInfo field) => read.Contains(KeyOf(field));

    /// <summary>If only by a method that nothing calls yet.</summary>
    public bool IsReadAnywhere(FieldInfo field) => readAnywhere.Contains(KeyOf(field));

    /// <summary>Also by who gets a reference to it, as "out" does.</summary>
    public bool IsWritten(FieldInfo field) => written.Contains(KeyOf(field));

    /// <summary>The types for which a generic method is called, through other generic ones too.</summary>
    public IEnumerable<Type> TypesGivenTo(MethodInfo generic)
    {
        var key = KeyOf(generic);
        foreach (var deeds in reached)
        {
            foreach (var type in deeds.Calls.Where(call => call.Method == key).SelectMany(call => call.Types))
            {
                if (!type.IsGenericMethodParameter)
                    yield return type;
                else if (KeyOf(deeds.Method) != key)
                {
                    foreach (var given in TypesGivenTo((MethodInfo)deeds.Method))
                        yield return given;
                }
            }
        }
    }

    /// <summary>Methods that neither the runtime nor anything else calls, and those that only they call.</summary>
    /// <param name="isNamed">As above, with whatever else counts here.</param>
    public IEnumerable<MethodBase> Uncalled(Predicate<MethodBase> isNamed)
    {
        var called = Reach(isNamed);
        return methods.Values.Where(deeds => !called.Contains(deeds)).Select(deeds => deeds.Method);
    }

    private HashSet<Deeds> Reach(Predicate<MethodBase> isNamed)
    {
        var found = new HashSet<Deeds>();
        var waiting = new Stack<Deeds>(methods.Values.Where(deeds => IsCalledByRuntime(deeds.Method) || isNamed(deeds.Method)));
        while (waiting.TryPop(out var deeds))
        {
            if (!found.Add(deeds))
                continue;
            foreach (var (method, _, _) in deeds.Calls)
            {
                if (methods.TryGetValue(method, out var next))
                    waiting.Push(next);
            }
        }
        return found;
    }

    /// <summary>The types for which one of these generic methods is called, each with the text that stands before the call.</summary>
    public IEnumerable<(Type Type, string Text)> TypesWithTexts(params MethodInfo[] generic) =>
        from deeds in methods.Values
        from call in deeds.Calls
        where call.Text != null && Array.Exists(generic, method => KeyOf(method) == call.Method)
        from type in call.Types
        where !type.ContainsGenericParameters
        select (type, call.Text);

    /// <summary>Constructors, what stands for a method of a base class or an interface (a static one has its name before its own), and where programs begin.</summary>
    private static bool IsCalledByRuntime(MethodBase method) =>
        method is ConstructorInfo || method.IsVirtual && !IsRoutine(method.DeclaringType!) || method.IsStatic && method.Name.Contains('.') || method == method.Module.Assembly.EntryPoint;

    /// <summary>Holds what an iterator or an async method does: that happens when somebody calls the method.</summary>
    private static bool IsRoutine(Type type) => type.IsNested && IsMade(type) && (typeof(IEnumerator).IsAssignableFrom(type) || typeof(IAsyncStateMachine).IsAssignableFrom(type));

    /// <summary>By the compiler.</summary>
    internal static bool IsMade(MemberInfo member) => member.IsDefined(typeof(CompilerGeneratedAttribute), inherit: false);

    private static (Module, int) KeyOf(MemberInfo member) => (member.Module, member.MetadataToken);

    private static Deeds Note(byte[] body, MethodBase method)
    {
        var deeds = new Deeds(method);
        string? text = null;
        var module = method.Module;
        var ofType = method.DeclaringType is { IsGenericType: true } type ? type.GetGenericArguments() : null;
        var ofMethod = method.IsGenericMethod ? method.GetGenericArguments() : null;
        if (method.GetCustomAttribute<StateMachineAttribute>() is { } routine)
            deeds.Calls.AddRange(routine.StateMachineType.GetMethods(Declared).Select(step => (KeyOf(step), Type.EmptyTypes, text)));
        bool looksAtAll = Array.IndexOf(madeForRecords, method.Name) >= 0 && IsMade(method);
        for (int at = 0; at < body.Length;)
        {
            // Codes of two bytes begin with FE.
            var code = body[at] == 0xFE ? codes[(short)(0xFE00 | body[at + 1])] : codes[body[at]];
            at += code.Size;
            switch (code.OperandType)
            {
                case OperandType.InlineField:
                    var field = KeyOf(module.ResolveField(Token(), ofType, ofMethod)!);
                    if (code != OpCodes.Stfld && code != OpCodes.Stsfld && !looksAtAll)
                        deeds.Read.Add(field);
                    if (code != OpCodes.Ldfld && code != OpCodes.Ldsfld)
                        deeds.Written.Add(field);
                    break;
                case OperandType.InlineMethod:
                    var called = module.ResolveMethod(Token(), ofType, ofMethod)!;
                    if (!looksAtAll)
                        deeds.Calls.Add((KeyOf(called), called.IsGenericMethod ? called.GetGenericArguments() : [], text));
                    break;
                case OperandType.InlineString:
                    deeds.Texts.Add(text = module.ResolveString(Token()));
                    break;
            }
            at += code.OperandType switch
            {
                OperandType.InlineNone => 0,
                OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar => 1,
                OperandType.InlineVar => 2,
                OperandType.InlineI8 or OperandType.InlineR => 8,
                OperandType.InlineSwitch => 4 + 4 * BitConverter.ToInt32(body, at),
                _ => 4,
            };

            int Token() => BitConverter.ToInt32(body, at);
        }
        return deeds;
    }

    private sealed class Deeds(MethodBase method)
    {
        public MethodBase Method => method;
        public List<(Module, int)> Read { get; } = [];
        public List<(Module, int)> Written { get; } = [];

        /// <summary>The text is the last one that the method has named.</summary>
        public List<((Module, int) Method, Type[] Types, string? Text)> Calls { get; } = [];

        public List<string> Texts { get; } = [];
    }
}
