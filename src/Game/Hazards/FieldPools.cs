using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Atlases;

namespace Lampwarren.Game.Hazards;

/// <summary>What monsters spill on the ground.</summary>
public sealed class FieldPools : Component
{
    public enum Kind { Honey = 0, Wax = 1, Spike = 2, Fire = 3 }

    private static readonly string[] HoneyNames = ["Field/Puddles/puddle-honey-0", "Field/Puddles/puddle-honey-1", "Field/Puddles/puddle-honey-2"];

    public static FieldPools? Instance => null;

    /// <summary>One of the pictures of spilled honey, or null where they are missing.</summary>
    public static Sprite? HoneyGoo(int i) => AtlasManager.Instance.Find(HoneyNames[Math.Abs(i % HoneyNames.Length)]);

    /// <summary>A puddle; lengths in design pixels.</summary>
    public void AddPool(Kind kind, Vector2 pos, float rPx, float life, int dmg, Color c0, Color c1)
    {
    }

    /// <summary>A ring of fire that spreads.</summary>
    public void AddRing(Vector2 pos, float r0Px, float r1Px, float life, int dmg, Color col)
    {
    }
}
