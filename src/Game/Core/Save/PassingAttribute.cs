namespace Lampwarren.Game.Core.Save;

/// <summary>Changes by itself, or by a mere walk or look: who has changed nothing else hasn't played.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class PassingAttribute : Attribute;
