using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Hero.Staff;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.World;

namespace Lampwarren.Bench.Fighting;

/// <summary>
/// "Crowd DIR" lets six monsters crowd around the hero, who strikes quickly, often critically, or casts, and tells how many of
/// the numbers that fly up could be read: for how long each stood apart from all others. Pictures show the thickest moments.
/// </summary>
public static class Crowd
{
    private const int Seconds = 12;
    /// <summary>Whoever looks there reads a number in so many frames.</summary>
    private const int Glance = 12;

    public static void Run(string[] args)
    {
        var folder = Directory.CreateDirectory(args.Need(0)).FullName;
        using var stage = new FilmStage();
        stage.Yard(RegionId.Moss, 5);
        Fight("sword", 1, 0.1f, null);
        Fight("fast", 2.2f, 0.1f, null);
        Fight("crits", 1.6f, 0.6f, null);
        foreach (var kind in StaffBalance.Kinds)
            if (args.Length < 2 || args.Contains(kind.Id)) Fight(kind.Id, 1.6f, 0.3f, kind.Id);

        void Fight(string name, float rate, float crit, string? staff)
        {
            Rand.Seed(5);
            var combat = stage.Hero.Object.Get<HeroCombat>()!;
            stage.Hero.Teleport(stage.Middle);
            stage.Hero.Object.Get<HeroStaff>()!.Kind = staff;
            var foes = Enumerable.Range(0, 6).Select(i => stage.Foe(i % 2 == 0 ? "Toad" : "Mush", 1.1f * new Vector2(MathF.Cos(i * MathF.Tau / 6), MathF.Sin(i * MathF.Tau / 6)), RegionId.Moss, still: false)).ToArray();
            var seen = new Dictionary<FieldNumber, (string Text, float Dot, int Clear)>();
            var (clear, live, most) = (new List<int>(), new List<FieldNumber>(), 0);
            for (var frame = 0; frame < Seconds * 60; frame++)
            {
                (combat.Attack, combat.AttackRate, combat.Crit, combat.Combo) = (47, rate, crit * 100, 4);
                stage.Field.HeroHealth!.SetMax(1_000_000, fill: true);
                stage.Field.Mana.Refill(1);
                foreach (var foe in foes) typeof(Game.Monsters.Monster).GetProperty("Hp")!.SetValue(foe, 1_000_000);
                FilmStage.Unseen();
                live.Clear();
                FieldText.Instance!.Object.GetAllBelow(live);
                live.RemoveAll(static n => !n.Running);
                foreach (var gone in seen.Keys.Where(n => !live.Contains(n)).ToArray())
                {
                    clear.Add(seen[gone].Clear);
                    seen.Remove(gone);
                }
                foreach (var number in live)
                {
                    var dot = number.Dot;
                    if (seen.TryGetValue(number, out var old) && (old.Text != number.Text || dot > 1.2f * old.Dot))
                    {
                        clear.Add(old.Clear);
                        old = default;
                    }
                    var free = number.Color.A > 0.4f && !live.Exists(other => other != number && other.Color.A > 0.4f && Merge(number, other));
                    seen[number] = (number.Text, dot, old.Clear + (free ? 1 : 0));
                }
                if (live.Count > most + 2 || frame % 60 == 30)
                {
                    most = Math.Max(most, live.Count);
                    FilmStage.Unseen();
                    PictureFile.WritePng(Cut(stage.Shot()), Path.Combine(folder, $"{name}-{frame:000}.png"));
                }
            }
            foreach (var foe in foes) foe.Object.Destroy();
            stage.Skip(90);
            clear.Sort();
            Console.WriteLine($"{name}: {clear.Count} numbers, at most {most} at once; {clear.Count(static c => c < Glance)} unread, {clear.Count(static c => c == 0)} never clear, "
                + (clear.Count > 0 ? $"clear for {clear[clear.Count / 10] / 60f:0.00} s (tenth), {clear[clear.Count / 2] / 60f:0.00} s (half)" : ""));
        }
    }

    /// <summary>One covers the other, or both stand in a row like a single number.</summary>
    private static bool Merge(FieldNumber a, FieldNumber b)
    {
        var (one, two, dot) = (a.Bounds.Grow(-2 * a.Dot), b.Bounds.Grow(-2 * b.Dot), MathF.Min(a.Dot, b.Dot));
        var rowed = MathF.Abs(one.Center.Y - two.Center.Y) < 4 * dot;
        var gap = MathF.Max(one.Left - two.Right, two.Left - one.Right);
        var above = MathF.Max(one.Bottom - two.Top, two.Bottom - one.Top);
        return gap < (rowed ? 4 * dot : -dot) && above < -dot;
    }

    private static Texture Cut(Texture shot)
    {
        var cut = new Texture(620, 560, "shot");
        FilmStage.Copy(shot, cut, 0, 0, 620, 560, 220);
        return cut;
    }
}
