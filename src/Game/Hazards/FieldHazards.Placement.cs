using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Hazards;

// Where hazards are.
public sealed partial class FieldHazards
{
    private static readonly (int, int) NoChunk = (-99, -99);

    /// <summary>A new hazard that is nowhere yet.</summary>
    public static Hz Make(K k, float x, float y)
    {
        var h = new Hz { Kind = k, X = x, Y = y, T = 2 * Rand.Rules.Value };
        switch (k)
        {
            case K.Vine:
                h.St = "ready";
                break;
            case K.Spore or K.Statue:
                h.St = "idle";
                break;
            case K.Gas or K.Roll:
                h.Off = 4 * Rand.Rules.Value;
                break;
            case K.Comb:
                h.Cd = 1.5f;
                break;
            case K.Thin:
                (h.St, h.R) = ("ok", 50);
                break;
            case K.Tower:
                (h.St, h.Hp, h.EndX, h.EndY, h.Ang) = ("spin", 3, x, y, 6 * Rand.Rules.Value);
                break;
            case K.Tiles:
                h.T = 0;
                break;
        }
        return h;
    }

    /// <summary>One that stays for good.</summary>
    public void AddFixed(Hz h)
    {
        (h.Chunk, h.Fixed) = (NoChunk, true);
        list.Add(h);
        if (h.Kind is K.Spore or K.Statue or K.Tower) FieldHittables.Add(h);
    }
}
