namespace Lampwarren.Content.Cat;

/// <summary>Hats and other things that a cat wears on its head.</summary>
public enum Hat { None, Bandana, Headband, Hood, Tiara, Pointed, LampCap, Flower, Beret, Straw, Plume, Bow, Leaf }
