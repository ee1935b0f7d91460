namespace Lampwarren.Game.Core.Save;

/// <summary>Marks a saved field that changes by itself, or when the player merely walks or looks around. Such a change doesn't count as progress.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class MinorAttribute : Attribute;
