using Lampwarren.Content.Painting;
using Lampwarren.Engine.Rigs;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Bosses;

/// <summary>A boss: its limbs, calm or raging, and its clips.</summary>
/// <param name="Id">What the boss is called among the pictures.</param>
/// <param name="RigId">What the fights call its rig; "P_" before it names the portrait.</param>
/// <param name="Height">What the field shows, in dots.</param>
/// <param name="Facing">+1 when it is painted looking right, −1 for left.</param>
/// <param name="Limbs">Carriers before what they carry.</param>
/// <param name="Clips">Its motions.</param>
/// <param name="Bust">The middle of the face and the width that a portrait shows around it.</param>
/// <param name="Ground">The colour behind the portrait.</param>
public sealed record Boss(string Id, string RigId, int Height, int Facing, Func<bool, Limb[]> Limbs, RigClip[] Clips, SKPoint3 Bust,
    string Ground)
{
    private const float DotsPerUnit = 43.2f;

    /// <summary>Room below the feet and around the limbs while painting.</summary>
    private const int Margin = 60;

    /// <summary>For playing; its pictures are the sprites "boss-ID/LIMB", those of the rage "boss-ID-rage/LIMB".</summary>
    public Rig Rig { get; } = new(Id, 1 / DotsPerUnit, Facing, Parts(Limbs(false)), [.. Clips, .. Asleep(Limbs(false), Clips)]);

    /// <summary>Its height in world units.</summary>
    public float HeightUnits => Height / DotsPerUnit;

    /// <summary>The pictures by limb. A scale below 1 paints a smaller boss with dots of the same size.</summary>
    public Dictionary<string, Picture> Pictures(bool rage = false, float scale = 1) =>
        Limbs(rage).Where(l => l.Paint != null).ToDictionary(l => l.Name, l => Paint(l, scale));

    /// <summary>Head and shoulders on 64 × 64 dots.</summary>
    public Dots Portrait()
    {
        var scale = 64 / Bust.Z;
        var ground = Hex(Ground);
        var d = new Dots(64, 64).Rect(0, 0, 64, 64, ground.Darken(.25f)).Oval(32, 34, 29, 29, ground.Lighten(.12f));
        var player = new RigPlayer(Rig);
        player.Play("Idle");
        RigPainter.Draw(d.Canvas, player, Pictures(scale: scale), MathF.Round(32 - Bust.X * scale), MathF.Round(32 - Bust.Y * scale),
            scale);
        return d;
    }

    /// <summary>One limb as it is painted, turning about its joint.</summary>
    public Picture Paint(Limb limb, float scale = 1)
    {
        var d = new Dots((int)(Height * 2.4f * scale), (int)((Height + Margin * 2) * scale));
        var (x, y) = (d.Width / 2, d.Height - (int)(Margin * scale));
        d.Canvas.Translate(x, y);
        d.Canvas.Scale(scale);
        limb.Paint!(d);
        if (!limb.Bare) d.OutlineBody();
        return new Picture(d, limb.X + x / scale, limb.Y + y / scale, scale).Trimmed();
    }

    /// <summary>"Sleep" is "Idle" with shut eyes.</summary>
    private static IEnumerable<RigClip> Asleep(Limb[] limbs, RigClip[] clips) =>
        from limb in limbs
        where limb.Name == "Head.asleep"
        let idle = clips.First(static c => c.Name == "Idle")
        select new RigClip("Sleep", idle.Length, true, new(idle.Tracks), [.. idle.Swaps, new RigSwap(0, "Head", limb.Name)]);

    private static RigPart[] Parts(Limb[] limbs) =>
    [
        .. limbs.Where(l => !l.Name.Contains('.')).Select(l =>
        {
            var on = limbs.FirstOrDefault(p => p.Name == l.On);
            return new RigPart(l.Name, l.X - (on?.X ?? 0), (on?.Y ?? 0) - l.Y, l.On, l.Paint == null ? null : l.Name, l.Order,
                StartsHidden: l.Hidden);
        }),
    ];
}
