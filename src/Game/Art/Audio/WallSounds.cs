using Lampwarren.Content.Sounds;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Art.Audio;

/// <summary>Which of the recipe book's materials a wall sounds like.</summary>
public static class WallSounds
{
    extension(SfxSynth)
    {
        /// <summary>The material's word in the mining sounds "mine_…" and "break_…".</summary>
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
