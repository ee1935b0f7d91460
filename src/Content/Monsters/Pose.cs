namespace Lampwarren.Content.Monsters;

/// <summary>What a monster is seen doing: standing, going, drawing back before an attack, and attacking.</summary>
public enum Pose { Idle, Step, Windup, Strike }
