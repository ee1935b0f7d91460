using Lampwarren.Content.Sounds;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Art.Audio;

/// <summary>Chooses the sounds of walls. Callers write SfxSynth.WallSound, but <see cref="SfxSynth"/> itself knows nothing of walls.</summary>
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
