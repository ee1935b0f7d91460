namespace Lampwarren.Content.Cat;

/// <summary>What a cat wears.</summary>
public enum Dress { None, Apron, Robe, Gown, Belt, Mail, Vest }
