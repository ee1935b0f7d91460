using Lampwarren.Content.Monsters;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core.Atlases;

namespace Lampwarren.Game.Monsters.Attacks;

/// <summary>How a shot looks: the pictures of a <see cref="ShotKind"/>, one for each of its directions.</summary>
public sealed class PixelShotArt
{
    private static readonly Dictionary<string, PixelShotArt> Known = [];
    private static readonly StaticReset Resets = new(Known.Clear);

    /// <summary>Sixteen directions for each frame, counted clockwise from the right.</summary>
    public Sprite?[] sprites = [];
    public int frames = 1;
    /// <summary>It tumbles; all others look where they fly.</summary>
    public bool spin;
    /// <summary>What it leaves behind falls instead of rising.</summary>
    public bool drip;
    /// <summary>Of the dots it leaves behind and scatters where it hits.</summary>
    public Color[] trail = [];

    /// <summary>The art of a kind, looked up at its first use: by then the atlases are there.</summary>
    public static PixelShotArt Load(string name)
    {
        if (Known.TryGetValue(name, out var art)) return art;
        var kind = MonsterEffects.Shots.First(s => s.Name == name);
        return Known[name] = new PixelShotArt
        {
            sprites = [.. Enumerable.Range(0, MonsterEffects.Directions * kind.Frames)
                .Select(i => AtlasManager.Instance.Find($"shot-{name}-{i}"))],
            frames = kind.Frames,
            spin = kind.Spins,
            drip = kind.Drips,
            trail = Array.ConvertAll(kind.Trail, static hex => Color.Parse(hex)),
        };
    }

    /// <param name="angle">In radians, clockwise from the right.</param>
    /// <param name="frame">Beyond the last it stays the last.</param>
    public Sprite? Get(float angle, int frame)
    {
        if (sprites.Length == 0) return null;
        const int Turn = MonsterEffects.Directions;
        var direction = (int)MathF.Round(angle / MathF.Tau * Turn) & (Turn - 1);
        return sprites[Math.Min(direction + Turn * Math.Clamp(frame, 0, frames - 1), sprites.Length - 1)];
    }
}
