namespace Lampwarren.Content.Bosses;

/// <summary>The expressions of a boss's face. Cry means shouting.</summary>
public enum Face { Calm, Asleep, Cry, Hurt }
