namespace Lampwarren.Content.Monsters;

/// <summary>What a monster is doing: standing, walking, preparing an attack, or attacking.</summary>
public enum Pose { Idle, Step, Windup, Strike }
