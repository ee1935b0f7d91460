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
/// Three little cats of fire that sleep on altars. The hero can wake a cat when all doors of its site are open, or all its braziers burn. An awake cat lights a
/// brazier in front of the gate of hell.
/// </summary>
internal sealed partial class HellSpirits(FieldShrines shrines, GameField field, HellDoors doors, HellBraziers braziers) : ShrinePuzzle(shrines, field)
{
    /// <summary>Distance from an altar down to the point where the hero wakes its spirit, and how near to that point he must be. In cells.</summary>
    private const float WakePointBelowAltarCells = 0.6f, WakePointRadiusCells = 1.9f;
    private const float ActionBubbleAboveAltarCells = 205 / PxPerCell;

    private static readonly Color SiteTextColor = Color.Parse("#ffb070");

    private readonly Instant[] wokenAt = [Instant.LongAgo, Instant.LongAgo, Instant.LongAgo];
    private readonly bool[] hasShownHint = new bool[HellSites.Length];

    /// <summary>Returns the site whose spirit the hero can wake from his position, or null.</summary>
    public HellSite? FindWakeable()
    {
        if (!Shrines.CanHeroUseShrines) return null;
        foreach (var site in HellSites)
        {
            var wakePoint = GetPosition(site) - new Vector2(0, WakePointBelowAltarCells);
            if (Vector2.Distance(HeroPosition, wakePoint) < WakePointRadiusCells && !IsAwake(site) && IsPuzzleSolved(site)) return site;
        }
        return null;
    }

    /// <summary>Returns the position of the action bubble above a spirit.</summary>
    public static Vector2 GetActionBubblePosition(HellSite site) => GetPosition(site) + new Vector2(0, ActionBubbleAboveAltarCells);

    public void Wake(HellSite site)
    {
        // Each spirit that wakes starts a cutscene. None can wake during another one.
        if (IsAwake(site) || Shrines.InCut) return;
        var i = Array.IndexOf(HellSites, site);
        Data.HellAwake.Add(site.Id);
        wokenAt[i] = Time;
        Save();
        var (gate, color) = (Shrines.HellGate, HellFire.TextColors[i]);
        SpawnBurst(GetPosition(site) + new Vector2(0, 1.2f), color, count: 30);
        FieldFx.Shake(seconds: 0.2f);
        GameSfx.Play("shrine");
        GameSfx.Buzz(milliseconds: 60);
        ShowText(GetPosition(site) + new Vector2(0, 3.4f), Loc.Get("shrine_hell_awake", gate.SolvedPuzzleCount, gate.TorchCount), color);
        // The cutscene shows how the spirit's brazier at the gate is lit.
        if (!gate.IsOpen) Shrines.StartCut(gate, litTorchCount: gate.SolvedPuzzleCount, newTorchIndex: i);
    }

    public override void Update(float dt)
    {
        // Tell the player what a site is for, when the hero enters it for the first time.
        var here = CellPos.FromPoint(HeroPosition);
        for (var i = 0; i < HellSites.Length; i++)
        {
            var site = HellSites[i];
            if (hasShownHint[i] || IsAwake(site)) continue;
            // The area of the site includes its walls. Ignore a hero who was put into a wall, for example by a developer's command.
            var isHeroInside = site.Has(here.X, here.Y) && !Field.World!.IsSolid(here.X, here.Y);
            if (!isHeroInside) continue;
            hasShownHint[i] = true;
            ShowText(HeroPosition + new Vector2(0, 2.2f), Loc.Get("shrine_hell_site_hint", site.Name), SiteTextColor);
        }
    }

    private static Vector2 GetPosition(HellSite site) => new(site.Ax, site.Ay);

    private bool IsAwake(HellSite site) => Data.HellAwake.Contains(site.Id);

    private bool IsPuzzleSolved(HellSite site) => site.Kind == "delving" ? doors.AreAllOpen(site) : braziers.IsSolved; // Delvings have doors.
}
