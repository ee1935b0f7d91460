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
/// A puzzle with nine braziers. Pressing one turns its own fire and those of its neighbours on or off. The puzzle is solved when all of
/// them burn. The hero can also press a slab, which resets the puzzle.
/// </summary>
internal sealed partial class HellBraziers : ShrinePuzzle
{
    /// <summary>The slab that resets the puzzle has the index after those of the braziers.</summary>
    public const int ResetSlabIndex = BrazierCount;

    private const int BrazierCount = 9;
    private const int BraziersPerRow = 3;
    private const float PressDistanceCells = 1.25f;
    private const float PressCooldownSeconds = 0.3f;
    private const float FlashSeconds = 0.35f;

    /// <summary>Pressing each of these braziers once solves the puzzle, because Reset lights all fires and then presses the same braziers.</summary>
    private static readonly int[] BraziersToggledAtStart = [0, 2, 4, 7, 8];

    private static readonly Color TextColor = Color.Parse("#ffe08a"), ResetTextColor = Color.Parse("#ffe0c0"), EmberColor = Color.Parse("#ffb070"),
        FlameColor = Color.Parse("#ffcc3a"), SmokeColor = Color.FromBytes(90, 80, 80);

    private readonly HellSite site = HellGet("h2")!;
    private readonly bool[] isLit = new bool[BrazierCount];
    private readonly float[] flashSecondsLeft = new float[BrazierCount];
    private float pressCooldownSecondsLeft;
    private Instant solvedAt = Instant.LongAgo;
    private int brazierPressCount;
    private bool hasShownHint;

    public HellBraziers(FieldShrines shrines, GameField field) : base(shrines, field) => RestartFromBeginning();

    public bool IsSolved => Data.HellPuzzleDone || Data.HellAwake.Contains(site.Id);

    private Vector2 AltarPosition => new(site.Ax, site.Ay);

    private Vector2 ResetSlabPosition => new(site.X0 + 4.5f, site.Y0 + 6);

    /// <summary>Returns the index of the brazier that the hero can press, ResetSlabIndex for the slab, or −1 for neither.</summary>
    public int FindPressableBrazierIndex()
    {
        var isHeroInSite = HellPacks.IsInOrNear(site, HeroPosition, margin: 0);
        if (!isHeroInSite || !Shrines.CanHeroUseShrines || IsSolved) return -1;
        var (best, bestDistance) = (-1, PressDistanceCells);
        for (var i = 0; i < BrazierCount; i++)
        {
            // The hero stands a little below a brazier when he presses it.
            var distance = Vector2.Distance(HeroPosition, GetPosition(i) - new Vector2(0, 0.7f));
            if (distance < bestDistance) (best, bestDistance) = (i, distance);
        }
        if (best >= 0) return best;
        // The slab only works when there is something to reset.
        return brazierPressCount > 0 && Vector2.Distance(HeroPosition, ResetSlabPosition - new Vector2(0, 0.6f)) < PressDistanceCells ? ResetSlabIndex : -1;
    }

    /// <summary>Returns the position of the action bubble above a brazier or the slab.</summary>
    public Vector2 GetActionBubblePosition(int index) =>
        index == ResetSlabIndex ? ResetSlabPosition + new Vector2(0, 120 / PxPerCell) : GetPosition(index) + new Vector2(0, 190 / PxPerCell);

    public void PressBrazierOrSlab()
    {
        var index = FindPressableBrazierIndex();
        if (index < 0 || pressCooldownSecondsLeft > 0) return;
        pressCooldownSecondsLeft = PressCooldownSeconds;
        if (index == ResetSlabIndex)
        {
            RestartFromBeginning();
            SpawnBurst(ResetSlabPosition + new Vector2(0, 0.6f), EmberColor, count: 16);
            GameSfx.Play("clank", volume: 0.7f);
            ShowText(ResetSlabPosition + new Vector2(0, 2), Loc.Get("shrine_brazier_reset"), ResetTextColor);
            return;
        }
        brazierPressCount++;
        ToggleWithNeighbours(index, showsEffects: true);
        GameSfx.Play("clank", volume: 1.1f);
        GameSfx.Buzz(milliseconds: 20);
        var lit = isLit.AsSpan().Count(true);
        if (lit == BrazierCount) OnSolved();
        // Show the number below the hero, because the action bubble and the HUD are above him.
        else ShowText(HeroPosition - new Vector2(0, 1.2f), Loc.Get("shrine_brazier_n", lit, BrazierCount), TextColor, big: false);
    }

    public override void Update(float dt)
    {
        pressCooldownSecondsLeft = MathF.Max(0, pressCooldownSecondsLeft - dt);
        for (var i = 0; i < BrazierCount; i++) flashSecondsLeft[i] = MathF.Max(0, flashSecondsLeft[i] - dt);
        if (hasShownHint || IsSolved) return;
        var cell = CellPos.FromPoint(HeroPosition);
        var brazierRoom = site.Rooms[0];
        var isHeroInRoom = InRoom(brazierRoom, cell.X - site.X0, cell.Y - site.Y0);
        if (!isHeroInRoom) return;
        hasShownHint = true;
        ShowText(HeroPosition + new Vector2(0, 2.4f), Loc.Get("shrine_brazier_hint"), TextColor);
    }

    private static bool AreSameOrNeighbours(int a, int b) =>
        Math.Abs(a % BraziersPerRow - b % BraziersPerRow) + Math.Abs(a / BraziersPerRow - b / BraziersPerRow) <= 1;

    private Vector2 GetPosition(int index) => new(site.X0 + 8.5f + 3 * (index % BraziersPerRow), site.Y0 + 12.4f - 3 * (index / BraziersPerRow));

    /// <summary>Resets the puzzle to its start, in which three fires burn. If it is already solved, all fires burn.</summary>
    public override void RestartFromBeginning()
    {
        Array.Fill(isLit, true);
        brazierPressCount = 0;
        if (IsSolved) return;
        foreach (var i in BraziersToggledAtStart) ToggleWithNeighbours(i, showsEffects: false);
    }

    /// <summary>Turns the fire of a brazier, and those of its neighbours, on or off. The effects are left out while the puzzle is set up.</summary>
    private void ToggleWithNeighbours(int index, bool showsEffects)
    {
        for (var i = 0; i < BrazierCount; i++)
        {
            if (!AreSameOrNeighbours(index, i)) continue;
            isLit[i] = !isLit[i];
            if (!showsEffects) continue;
            flashSecondsLeft[i] = FlashSeconds;
            var foot = GetPosition(i) - new Vector2(0, BrazierFootOffsetPx / PxPerCell);
            if (isLit[i]) SpawnBurst(foot + new Vector2(0, 1.4f), FlameColor, count: 12);
            else FieldFx.Instance?.Puff(foot + new Vector2(0, 1.2f), size: 0.6f, count: 2, SmokeColor);
        }
    }

    private void OnSolved()
    {
        Data.HellPuzzleDone = true;
        solvedAt = Time;
        Save();
        FieldFx.Shake(seconds: 0.25f);
        GameSfx.Play("shrineClean");
        // Show the text above the hero, because the spirit's altar may be outside of the view.
        ShowText(HeroPosition + new Vector2(0, 2.4f), Loc.Get("shrine_brazier_all"), TextColor);
        SpawnBurst(AltarPosition + new Vector2(0, 1), TextColor, count: 30);
    }
}
