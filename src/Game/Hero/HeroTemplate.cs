using Lampwarren.Content.Cat;
using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Rigs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Rigs;

namespace Lampwarren.Game.Hero;

[Template(Address)]
public sealed class HeroTemplate : ITemplate
{
    public const string Address = "Hero";

    public static SceneObject Build()
    {
        var hero = new SceneObject(Address);
        hero.Add<HeroController>();
        // In the camp, the hero recovers completely in about half a minute. Waiting longer would be boring.
        hero.Add<HeroHealth>(static h => h.campHealRate = 0.03f);
        hero.Add<HeroCombat>();
        hero.Add<HeroMiner>();
        hero.Add<HeroGear>();
        hero.Add<HeroStats>();

        // The figure is an object of its own, so that it can be mirrored, shaken and hidden as a whole.
        var visual = new SceneObject("Visual", hero);
        visual.Add<SortGroup>(static g => g.DrawOrder = DrawOrders.Figures);
        visual.Add<RigView>(static r => r.Player = new RigPlayer(CatRig.Rig, RigSkins.GetCat("hero")));
        visual.Add<RigSortOrder>();
        visual.Add<RigEvents>();
        visual.Add<HeroAnimator>();
        return hero;
    }
}
