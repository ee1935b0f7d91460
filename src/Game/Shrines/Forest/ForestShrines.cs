using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Shrines.Blessing;
using Lampwarren.Game.World;
using Hazard = Lampwarren.Game.Hazards.FieldHazards.Hz;
using HazardKind = Lampwarren.Game.Hazards.FieldHazards.K;

namespace Lampwarren.Game.Shrines.Forest;

/// <summary>Shrines overgrown by spore bushes. The hero clears the bushes away by hitting them, and then wakes the shrine.</summary>
internal sealed partial class ForestShrines : ShrinePuzzle
{
    /// <summary>Distance from a shrine down to the point where the hero wakes it, because he can't stand on the stone. In cells.</summary>
    private const float WakePointBelowShrineCells = 0.6f;

    /// <summary>Height of a text above the shrine when the action bubble is also there. In cells.</summary>
    private const float TextHeightWithActionBubbleCells = 0.9f;

    private static readonly Color Green = Color.Parse("#9dffb8");

    private readonly ForestShrine[] shrines;

    public ForestShrines(FieldShrines owner, GameField field) : base(owner, field)
    {
        shrines = Array.ConvertAll(FieldShrineMaps.Shrines, CreateShrine);
        Hazards.OnPure = OnBushCleared;
    }

    public int Count => shrines.Length;

    public int AwakeCount => CountSolved(FieldShrineMaps.Shrines, Data.ShrineAwake);

    /// <summary>Returns the shrine that the hero can wake from his position, or null.</summary>
    public ForestShrine? FindWakeable()
    {
        if (!Shrines.CanHeroUseShrines) return null;
        foreach (var shrine in shrines)
        {
            var distance = Vector2.Distance(HeroPosition, shrine.Position - new Vector2(0, WakePointBelowShrineCells));
            if (distance < FieldShrineMaps.WakeR && !IsAwake(shrine.Map) && shrine.IsFreeOfBushes) return shrine;
        }
        return null;
    }

    public void Wake(ForestShrine shrine)
    {
        Data.ShrineAwake.Add(shrine.Map.Id);
        shrine.WokenAt = Time;
        Save();
        SpawnBurst(shrine.Position + new Vector2(0, 1.2f), Green, count: 30);
        FieldFx.Shake(seconds: 0.2f);
        GameSfx.Play("shrine");
        GameSfx.Buzz(milliseconds: 60);
        // SandProof becomes true with the last shrine: its blessing protects the hero from sandstorms.
        if (Shrines.SandProof) BlessPopup.OpenLater(Shrines, isFrost: false);
        else ShowText(shrine.Position + new Vector2(0, 3.2f), Loc.Get("shrine_forest_awake", AwakeCount, Count), Green);
    }

    private bool IsAwake(FieldShrineMaps.Map map) => Data.ShrineAwake.Contains(map.Id);

    private ForestShrine CreateShrine(FieldShrineMaps.Map map)
    {
        // There are two layouts, A and B, with different positions of the bushes and vines. P converts them to positions in the world.
        var layout = map.Kind == "A" ? 0 : 1;
        Hazard[] bushes = [.. FieldShrineMaps.ShrineBushes[layout].Select((spot, i) => AddHazard(HazardKind.Spore, map.P(spot), bush =>
        {
            (bush.ShrineBushSaveId, bush.Shrine) = ($"{map.Id}:{i}", map.Id);
            bush.MaxHp = bush.Hp = FieldShrineMaps.BushHits;
            bush.IsBushCleared = Data.ShrineBroke.Contains(bush.ShrineBushSaveId);
        }))];
        foreach (var spot in FieldShrineMaps.ShrineVines[layout]) AddHazard(HazardKind.Vine, map.P(spot));
        return new ForestShrine(map, bushes);
    }

    private void OnBushCleared(Hazard bush)
    {
        if (!Data.ShrineBroke.Contains(bush.ShrineBushSaveId!)) Data.ShrineBroke.Add(bush.ShrineBushSaveId!);
        Field.Save!.MarkDirty();
        GameSfx.Play("shrinePure");
        GameSfx.Buzz(milliseconds: 40);
        var shrine = Array.Find(shrines, s => s.Map.Id == bush.Shrine)!;
        var bushesLeft = shrine.BushesLeft;
        if (bushesLeft > 0)
        {
            ShowText(new Vector2(bush.X / PxPerCell, bush.Y / PxPerCell + 1.3f), Loc.Get("shrine_bush_left", bushesLeft), Green);
            return;
        }
        GameSfx.Play("shrineClean");
        // If the hero is near enough to wake the shrine, the action bubble appears at once. Show the text below the bubble.
        var textHeight = FindWakeable() == shrine ? TextHeightWithActionBubbleCells : 2.6f;
        ShowText(shrine.Position + new Vector2(0, textHeight), Loc.Get("shrine_vines_gone"), Green);
        SpawnBurst(shrine.Position + new Vector2(0, 1), Green, count: 24);
    }

    internal sealed record ForestShrine(FieldShrineMaps.Map Map, Hazard[] Bushes)
    {
        private const float ActionBubbleAboveShrineCells = 205 / PxPerCell;

        public Vector2 Position { get; } = new(Map.Ax, Map.Ay);

        public Instant WokenAt { get; set; } = Instant.LongAgo;

        /// <summary>Position of the action bubble, which the player presses to wake the shrine.</summary>
        public Vector2 ActionBubblePosition => Position + new Vector2(0, ActionBubbleAboveShrineCells);

        public bool IsFreeOfBushes => BushesLeft == 0;

        public int BushesLeft
        {
            get
            {
                var left = 0;
                foreach (var bush in Bushes)
                    if (!bush.IsBushCleared) left++;
                return left;
            }
        }
    }
}
