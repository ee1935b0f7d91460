using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;
using static Lampwarren.Game.World.FieldShrineMaps;

namespace Lampwarren.Game.Shrines.Hell;

/// <summary>
/// Three little cats of fire that sleep on their altars. Each can be woken when its site is done with: the doors are open, or the
/// braziers burn. Awake, it lights a brazier before the gate of hell.
/// </summary>
internal sealed partial class HellSpirits(FieldShrines shrines, GameField field, HellDoors doors, HellBraziers braziers) : ShrineChain(shrines, field)
{
    private const float Reach = 1.9f, Before = 0.6f, BubbleUp = 205 / CellPx;

    private static readonly Color SiteText = Color.Parse("#ffb070");

    private readonly Instant[] wokenAt = [Instant.LongAgo, Instant.LongAgo, Instant.LongAgo];
    private readonly bool[] told = new bool[HellSites.Length];

    /// <summary>The site whose spirit the hero can wake where he stands.</summary>
    public HellSite? Near()
    {
        if (!Shrines.CanAct) return null;
        foreach (var site in HellSites)
            if (Vector2.Distance(Hero, At(site) - new Vector2(0, Before)) < Reach && !IsAwake(site) && IsReady(site)) return site;
        return null;
    }

    public static Vector2 Bubble(HellSite site) => At(site) + new Vector2(0, BubbleUp);

    public void Wake(HellSite site)
    {
        if (IsAwake(site) || Shrines.InCut) return;
        var i = Array.IndexOf(HellSites, site);
        Data.HellAwake.Add(site.Id);
        wokenAt[i] = Time;
        Save();
        var (gate, color) = (Shrines.HellGate, HellFire.Texts[i]);
        Burst(At(site) + new Vector2(0, 1.2f), color, 30);
        FieldFx.Shake(0.2f);
        GameSfx.Play("shrine");
        GameSfx.Buzz(60);
        Say(At(site) + new Vector2(0, 3.4f), Loc.Get("shrine_hell_awake", gate.DoneCount, gate.Count), color);
        if (!gate.IsOpen) Shrines.StartCut(gate, gate.DoneCount, i);
    }

    /// <summary>Whoever enters a site hears once that somebody sleeps there.</summary>
    public override void Step(float dt)
    {
        var here = CellPos.FromPoint(Hero);
        for (var i = 0; i < HellSites.Length; i++)
        {
            var site = HellSites[i];
            if (told[i] || !site.Has(here.X, here.Y) || IsAwake(site) || Field.World!.IsSolid(here.X, here.Y)) continue;
            told[i] = true;
            Say(Hero + new Vector2(0, 2.2f), Loc.Get("shrine_hell_site_hint", site.Name), SiteText);
        }
    }

    private static Vector2 At(HellSite site) => new(site.Ax, site.Ay);

    private bool IsAwake(HellSite site) => Data.HellAwake.Contains(site.Id);

    private bool IsReady(HellSite site) => site.Kind == "delving" ? doors.AllOpen(site) : braziers.Done;
}
