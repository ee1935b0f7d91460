namespace Lampwarren.Content.Cat;

/// <summary>Clothes on a cat's body.</summary>
public enum Dress { None, Apron, Robe, Gown, Belt, Mail, Vest }
