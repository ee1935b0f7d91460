namespace Lampwarren.Content.Cat;

/// <summary>Additional features of a cat's face.</summary>
public enum Extra { None, Glasses, Moustache, Lashes, Scar, Monocle }
