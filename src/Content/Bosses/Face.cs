namespace Lampwarren.Content.Bosses;

/// <summary>What a boss's eyes tell.</summary>
public enum Face { Calm, Asleep, Cry, Hurt }
