using System.Reflection;
using System.Reflection.Emit;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core;

namespace Lampwarren.Tests.Ui;

public sealed class ClickMarkTests
{
    private const BindingFlags AllMethodFlags =
        BindingFlags.Static | BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly Dictionary<short, OpCode> OpCodesByValue =
        typeof(OpCodes).GetFields().Select(static f => (OpCode)f.GetValue(null)!).ToDictionary(static c => c.Value);

    [Fact]
    public void LambdasDoNotHideQuickClickAttributesOfCalledMethods()
    {
        // QuickClicks reads the attributes of the method that a button calls. If this is a lambda, such as () => Close(), the attributes of Close
        // don't count. So the lambda needs an attribute, too.
        var lambdasWithoutAttribute =
            from type in typeof(GameUnits).Assembly.GetTypes()
            from lambda in type.GetMethods(AllMethodFlags)
            where lambda.Name.Contains(">b__") && !HasQuickClickAttribute(lambda) // The compiler gives lambdas such names.
            from called in GetCalledMethods(lambda)
            where HasQuickClickAttribute(called)
            select $"{lambda.DeclaringType} {lambda.Name} calls {called.Name}";
        Assert.Empty(lambdasWithoutAttribute);
    }

    /// <summary>Returns whether a method has an attribute that tells how soon a second click may call it.</summary>
    private static bool HasQuickClickAttribute(MethodBase method) =>
        method.IsDefined(typeof(MovesOnAttribute)) || method.IsDefined(typeof(ClosesAttribute)) || method.IsDefined(typeof(NeedsTimeToReadAttribute));

    private static IEnumerable<MethodBase> GetCalledMethods(MethodInfo method)
    {
        var il = method.GetMethodBody()?.GetILAsByteArray() ?? [];
        for (var i = 0; i < il.Length;)
        {
            // An instruction is a code of one byte, or of two bytes if the first one is 0xFE, and then its operand.
            var code = OpCodesByValue[il[i] == 0xFE ? (short)(0xFE00 | il[i + 1]) : il[i]];
            i += code.Size;
            if (code.OperandType == OperandType.InlineMethod)
            {
                var token = BitConverter.ToInt32(il, i);
                yield return method.Module.ResolveMethod(token, method.DeclaringType!.GetGenericArguments(), method.GetGenericArguments())!;
            }
            // Skip the operand.
            i += code.OperandType switch
            {
                OperandType.InlineNone => 0,
                OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar => 1,
                OperandType.InlineVar => 2,
                OperandType.InlineI8 or OperandType.InlineR => 8,
                OperandType.InlineSwitch => 4 + 4 * BitConverter.ToInt32(il, i),
                _ => 4,
            };
        }
    }
}
