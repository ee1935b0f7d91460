/*
 * Lists six cat coats; Tabby, being first, is the default.
 */
namespace Lampwarren.Content.Cat;

public enum Coat { Tabby, Plain, Mask, Patch, Tuxedo, Calico }
