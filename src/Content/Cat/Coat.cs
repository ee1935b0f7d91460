namespace Lampwarren.Content.Cat;

/// <summary>Patterns of a cat's fur.</summary>
public enum Coat { Tabby, Plain, Mask, Patch, Tuxedo, Calico }
