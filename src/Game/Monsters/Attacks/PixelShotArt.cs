using Lampwarren.Content.Monsters;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core.Atlases;

namespace Lampwarren.Game.Monsters.Attacks;

/// <summary>The look of a shot: the sprites of a <see cref="ShotKind"/> for all directions, and the colours of its trail.</summary>
public sealed class PixelShotArt
{
    private static readonly Dictionary<string, PixelShotArt> LoadedArt = [];
    private static readonly StaticFieldReset ResetBeforeNewGame = new(LoadedArt.Clear);

    /// <summary>Sixteen sprites for each frame, one for each direction, clockwise from the right.</summary>
    public Sprite?[] sprites = [];
    public int frames = 1;
    /// <summary>True for shots that tumble. All others point in the direction in which they fly.</summary>
    public bool spin;
    /// <summary>True when the particles of the trail fall. Otherwise they rise.</summary>
    public bool drip;
    /// <summary>Colours of the trail and of the splash where the shot hits.</summary>
    public Color[] trail = [];

    /// <summary>Returns the look of a shot by its name. The atlases must be loaded before the first call.</summary>
    public static PixelShotArt Load(string name)
    {
        if (LoadedArt.TryGetValue(name, out var art)) return art;
        var kind = MonsterEffects.Shots.First(s => s.Name == name);
        return LoadedArt[name] = new PixelShotArt
        {
            sprites = [.. Enumerable.Range(0, MonsterEffects.ShotDirectionCount * kind.FrameCount)
                .Select(i => AtlasManager.Instance.Find($"shot-{name}-{i}"))],
            frames = kind.FrameCount,
            spin = kind.IsSpinning,
            drip = kind.IsDripping,
            trail = Array.ConvertAll(kind.TrailColours, static hex => Color.Parse(hex)),
        };
    }

    /// <param name="angle">In radians, clockwise from the right.</param>
    /// <param name="frame">Index of the frame. If it is too large, the last frame is used.</param>
    public Sprite? Get(float angle, int frame)
    {
        if (sprites.Length == 0) return null;
        const int Directions = MonsterEffects.ShotDirectionCount;
        var direction = (int)MathF.Round(angle / MathF.Tau * Directions) & (Directions - 1);
        return sprites[Math.Min(direction + Directions * Math.Clamp(frame, 0, frames - 1), sprites.Length - 1)];
    }
}
