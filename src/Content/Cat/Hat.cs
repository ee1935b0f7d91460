namespace Lampwarren.Content.Cat;

/// <summary>What sits on its head.</summary>
public enum Hat { None, Bandana, Headband, Hood, Tiara, Pointed, LampCap, Flower, Beret, Straw, Plume, Bow, Leaf }
