/*
 * Lists the headgear that a Look can give a cat.
 */
namespace Lampwarren.Content.Cat;

public enum Hat { None, Bandana, Headband, Hood, Tiara, Pointed, LampCap, Flower, Beret, Straw, Plume, Bow, Leaf }
