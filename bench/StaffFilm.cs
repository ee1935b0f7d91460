/*
 * Films the staffs' spells one after another on a single stage, one PNG for each kind. Each round
 * puts the hero back, equips him, films, and then clears up for the next.
 */
using Lampwarren.Game.Hero;
using Lampwarren.Game.Hero.Staff;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.World;

namespace Lampwarren.Bench;

/// <summary>"StaffFilm DIR [KIND…]" writes a strip of each staff's spell, from the gesture to its end.</summary>
public static class StaffFilm
{
    public static void Run(string[] args)
    {
        var folder = args.Length > 0 ? args[0] : throw new ArgumentException("where to?");
        Directory.CreateDirectory(folder);
        using var stage = new FilmStage();
        stage.Yard(RegionId.Camp);
        // With just the folder given, all kinds are filmed, otherwise those whose Id is among the
        // arguments.
        foreach (var kind in StaffBalance.Kinds.Where(k => args.Length == 1 || args.Contains(k.Id)))
        {
            var staff = stage.Hero.Object.Get<HeroStaff>()!;
            stage.Hero.Teleport(stage.Middle + new Vector2(-1.4f, -0.4f));
            stage.Hero.Object.Get<HeroGear>()!.SetWeapon(kind.Idx);
            staff.Kind = kind.Id;
            stage.Pass(30);
            stage.Field.Mana.Refill(1);
            var foe = stage.Foe("Mush", new Vector2(1.2f, 0));
            // Only one cast.
            stage.Strip(Path.Combine(folder, kind.Id + ".png"), 40, 3, 330, 250, 90, stage.Middle, shot =>
            {
                // Mana lasts through shot 5, so that the cast can begin. Emptying it at each later
                // shot prevents another.
                if (shot > 5) stage.Field.Mana.Cur = 0;
            });
            // The foe and what is left of the spell must go, or they could show up in the next
            // strip.
            foe.Object.Destroy();
            staff.Clear();
            stage.Pass(5);
        }
    }
}
