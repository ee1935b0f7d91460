using Lampwarren.Content.Sounds;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Art.Audio;

/// <summary>Extends <see cref="SfxSynth"/> with the sounds of walls. Its own project can't contain them, because it has no WallType.</summary>
public static class WallSounds
{
    extension(SfxSynth)
    {
        /// <summary>Returns the material in the names of the mining sounds, for example "honey" in "mine_honey" and "break_honey".</summary>
        public static string WallSound(WallType t, bool ore) => ore ? "ore" : t switch
        {
            WallType.Dirt => "soil",
            WallType.Moss => "moss",
            WallType.Honey => "honey",
            WallType.Sand => "sand",
            WallType.Ice => "ice",
            WallType.Lava => "lava",
            WallType.Quartz => "quartz",
            WallType.Plank => "wood",
            _ => "stone",
        };
    }
}
