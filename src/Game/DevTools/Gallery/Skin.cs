using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.DevTools.Gallery;

/// <summary>Colours of a button: rim, face, the lit line on top, the lip below, and its text.</summary>
internal sealed record Skin(string Edge, string Fill, string Light, string Lip, string Text)
{
    public static readonly Skin Green = new("#2E6127", "#4E923F", "#86C46C", "#3B7A31", "#FFF4E0");
    public static readonly Skin Tan = new("#C08A63", "#FFF3DC", "#FFFFFF", "#F0D0A0", "#4A2E22");
    public static readonly Skin Red = new("#9C3A30", "#E0604A", "#F79C84", "#C44A3C", "#FFF4E0");
    public static readonly Skin Gold = new("#9A5E22", "#FFCC80", "#FFEBC2", "#E6A24E", "#4A2E22");
    public static readonly Skin Off = new("#CDBBAA", "#EEE5DC", "#F8F2EC", "#DDD0C3", "#8E6F5B");
    public static readonly Skin Hud = new("#5A3A2E", "#FFCC80", "#FFE8BC", "#DE9C50", "#4A2E22");

    public Color Ink => Color.Parse(Text);
}
