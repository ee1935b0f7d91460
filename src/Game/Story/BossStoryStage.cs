using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Rigs;
using Lampwarren.Game.Core.Rigs;

namespace Lampwarren.Game.Story;

/// <summary>The stage of a story after a boss: its lair right after the win, and what the cats at home make of it.</summary>
/// <param name="episode">The story, whose first cut is set in that boss's lair.</param>
/// <param name="rig">The beaten boss; none is painted anew.</param>
/// <param name="rig2">The second of two.</param>
public abstract partial class BossStoryStage(string episode, string? rig = null, string? rig2 = null) : ComicStage
{
    protected const float BossX = 268, BossY = 1086, DropX = 328, DropY = 1206, HeroX = 528, HeroY = 1176, HeroS = 380;

    /// <summary>The last story happens where the twins lived.</summary>
    private readonly string lair = episode == BossStory.Deep ? "twins" : episode;

    protected StageFigure? boss, boss2;
    protected bool bossDown, boss2Down;

    protected static Sprite? Stick => Art("comic-sword-stick");

    protected static Sprite? Pickaxe => Art("comic-pick-stone");

    /// <summary>What the boss leaves behind.</summary>
    protected Sprite? Reward => Art("comic-reward-" + lair);

    protected override void OnInit()
    {
        boss = MakeBoss(rig);
        boss2 = MakeBoss(rig2);
    }

    /// <summary>The hero has his pick from the second story on.</summary>
    protected override void OnGo(int i)
    {
        hero.Hold(Pickaxe);
        (panic, keepShadow, flail) = (false, true, 0);
        (bossDown, boss2Down) = (false, false);
        boss?.Rest();
        boss2?.Rest();
    }

    private StageFigure? MakeBoss(string? id) =>
        Array.Find(Content.Bosses.Bosses.All, b => b.Id == id) is not { } found ? null
            : Enter(new StageFigure(new RigPlayer(found.Rig, RigSkins.GetBoss(found))) { Mirrored = found.Facing > 0 });
}
