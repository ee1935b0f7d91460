namespace Lampwarren.Content.Cat;

/// <summary>The pattern of the fur.</summary>
public enum Coat { Tabby, Plain, Mask, Patch, Tuxedo, Calico }
