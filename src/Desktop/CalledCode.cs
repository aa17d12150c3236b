using System.Collections;
using System.Reflection;
using System.Reflection.Emit;
using System.Runtime.CompilerServices;

namespace CoachHop.Desktop;

/// <summary>
/// Compiles the code that the game calls in libraries, before it's needed. This includes .NET's generic code, which is compiled separately
/// for each struct. There is no list of these methods, so this class searches the game's own methods for calls.
/// </summary>
sealed class CalledCode
{
    /// <summary>
    /// How many calls deep the search goes, starting from the game's own methods. Deeper, there are many more methods, but they are small
    /// and rarely needed.
    /// </summary>
    const int Deepest = 4;

    static readonly Dictionary<short, OpCode> codes = typeof(OpCodes).GetFields(BindingFlags.Public | BindingFlags.Static)
        .Select(field => (OpCode)field.GetValue(null)!).ToDictionary(code => code.Value);

    readonly HashSet<MethodBase> known = [];
    readonly HashSet<Type> made = [];
    readonly List<MethodBase> found = [];

    /// <summary>Compiles what these methods call. The methods themselves are already compiled.</summary>
    public void CompileFor(List<MethodBase> methods)
    {
        known.UnionWith(methods);
        for (var depth = 0; depth < Deepest; depth++)
        {
            found.Clear();
            methods.ForEach(ReadCalls);
            found.ForEach(Compiler.Compile);
            methods = [.. found];
        }
    }

    void ReadCalls(MethodBase method)
    {
        if (method.GetMethodBody()?.GetILAsByteArray() is not { } il)
            return;
        var (typeArguments, methodArguments) = GenericArguments(method);
        for (var offset = 0; offset < il.Length;)
        {
            short number = il[offset];
            offset++;
            if (number == OpCodes.Prefix1.Value)
            {
                number = (short)(number << 8 | il[offset]);
                offset++;
            }
            var code = codes[number];
            if (code.OperandType == OperandType.InlineMethod)
            {
                var called = method.Module.ResolveMethod(BitConverter.ToInt32(il, offset), typeArguments, methodArguments)!;
                Visit(called, isMade: code == OpCodes.Newobj);
            }
            else if (code == OpCodes.Ldsfld)
            {
                var field = method.Module.ResolveField(BitConverter.ToInt32(il, offset), typeArguments, methodArguments)!;
                InitialiseStatics(field.DeclaringType!);
            }
            offset += code.OperandType switch
            {
                OperandType.InlineNone => 0,
                OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar => 1,
                OperandType.InlineVar => 2,
                OperandType.InlineI8 or OperandType.InlineR => 8,
                OperandType.InlineSwitch => 4 + 4 * BitConverter.ToInt32(il, offset),
                _ => 4,
            };
        }
    }

    void Visit(MethodBase method, bool isMade)
    {
        if (method.DeclaringType is not { ContainsGenericParameters: false } type)
            return;
        // An iterator, a comparer or a task's continuation is created by one method and then called by .NET, so the search finds no calls
        // of its methods. That's why all methods of such a type are compiled.
        if (isMade && IsForStruct(type) && !type.IsSubclassOf(typeof(Delegate)) && !typeof(ICollection).IsAssignableFrom(type) && made.Add(type))
            foreach (var one in Compiler.MethodsOf(type))
                Add(one);
        if (!IsOfDotNet(type) || IsForStruct(type) || GenericArguments(method).Own.Any(HasStruct))
            Add(method);
    }

    /// <summary>
    /// Initialises the static fields of .NET's own generic types, such as a default comparer. The game's static fields aren't initialised
    /// in advance, because some of them may need a running game.
    /// </summary>
    static void InitialiseStatics(Type type)
    {
        if (type is { ContainsGenericParameters: false } && IsForStruct(type) && type.Assembly == typeof(object).Assembly)
            RuntimeHelpers.RunClassConstructor(type.TypeHandle);
    }

    void Add(MethodBase method)
    {
        if (!method.IsAbstract && !method.ContainsGenericParameters && known.Add(method))
            found.Add(method);
    }

    static (Type[] OfType, Type[] Own) GenericArguments(MethodBase method) =>
        (method.DeclaringType?.GetGenericArguments() ?? [], method.IsGenericMethod ? method.GetGenericArguments() : []);

    static bool IsOfDotNet(Type type) => type.Namespace?.StartsWith(nameof(System), StringComparison.Ordinal) == true;

    static bool IsForStruct(Type type) => type.IsGenericType && type.GetGenericArguments().Any(HasStruct);

    static bool HasStruct(Type type) => type.IsValueType || IsForStruct(type);
}
