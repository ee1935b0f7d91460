namespace Lampwarren.Content.Cat;

/// <summary>What its face has besides.</summary>
public enum Extra { None, Glasses, Moustache, Lashes, Scar, Monocle }
