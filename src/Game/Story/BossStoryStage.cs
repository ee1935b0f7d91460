using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Rigs;
using Lampwarren.Game.Core.Rigs;

namespace Lampwarren.Game.Story;

/// <summary>Paints the story after the win over a boss: first the boss's lair, then how the cats at home react.</summary>
/// <param name="episode">Name of the story.</param>
/// <param name="rig">The boss whose figure is shown. Null when the story paints the boss itself.</param>
/// <param name="rig2">The second boss of a pair.</param>
public abstract partial class BossStoryStage(string episode, string? rig = null, string? rig2 = null) : ComicStage
{
    // Usual positions of the boss's feet, of the reward on the ground and of the hero's feet, and the hero's usual height.
    protected const float BossX = 268, BossY = 1086;
    protected const float DropX = 328, DropY = 1206;
    protected const float HeroX = 528, HeroY = 1176;
    protected const float HeroS = 380, HeroSize = HeroS;

    /// <summary>Name of the boss whose lair is shown. The last story takes place in the lair of the twins.</summary>
    private readonly string lairBossId = episode == BossStory.Deep ? "twins" : episode;

    protected StageFigure? boss, boss2;

    /// <summary>Whether the bosses have begun to fall over.</summary>
    protected bool bossDown, boss2Down;

    protected static Sprite? Stick => FindSprite("comic-sword-stick");

    protected static Sprite? Pickaxe => FindSprite("comic-pick-stone");

    protected Sprite? Reward => FindSprite("comic-reward-" + lairBossId);

    protected override void OnInit()
    {
        boss = CreateBoss(rig);
        boss2 = CreateBoss(rig2);
    }

    /// <summary>Resets the figures and gives the hero his pickaxe. Stories in which he holds something else override this.</summary>
    protected override void OnGo(int panelIndex)
    {
        hero.Hold(Pickaxe);
        (panic, keepShadow, flail) = (false, true, 0);
        (bossDown, boss2Down) = (false, false);
        boss?.ResetAnimation();
        boss2?.ResetAnimation();
    }

    private StageFigure? CreateBoss(string? id) =>
        Array.Find(Content.Bosses.Bosses.All, b => b.Id == id) is not { } found ? null
            : AddFigure(new StageFigure(new RigPlayer(found.Rig, RigSkins.GetBoss(found))) { IsFacingRight = found.Facing > 0 });
}
