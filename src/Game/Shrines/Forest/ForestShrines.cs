using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Shrines.Blessing;
using Lampwarren.Game.World;
using static Lampwarren.Game.Hazards.FieldHazards;

namespace Lampwarren.Game.Shrines.Forest;

/// <summary>
/// Stones overgrown by spore bushes. Blows clear the bushes away; a shrine that is free of them wakes at the hero's touch.
/// </summary>
internal sealed partial class ForestShrines : ShrineChain
{
    /// <summary>The hero stands before the stone, not on it.</summary>
    private const float StandOffset = 0.6f;

    private const float TextHeightUnderBubble = 0.9f;

    private static readonly Color Green = Color.Parse("#9dffb8");

    private readonly ForestShrine[] shrines;

    public ForestShrines(FieldShrines owner, GameField field) : base(owner, field)
    {
        shrines = Array.ConvertAll(FieldShrineMaps.Shrines, CreateShrine);
        Hazards.OnPure = OnBushCleared;
    }

    public int Count => shrines.Length;

    public int AwakeCount => CountDone(FieldShrineMaps.Shrines, Data.ShrineAwake);

    /// <summary>The shrine that the hero can wake where he stands.</summary>
    public ForestShrine? FindWakeable()
    {
        if (!Shrines.CanAct) return null;
        foreach (var q in shrines)
            if (!IsAwake(q.M) && Vector2.Distance(HeroPosition, q.Position - new Vector2(0, StandOffset)) < FieldShrineMaps.WakeR && q.IsFree) return q;
        return null;
    }

    public void Wake(ForestShrine q)
    {
        Data.ShrineAwake.Add(q.M.Id);
        q.WokenAt = Time;
        Save();
        SpawnBurst(q.Position + new Vector2(0, 1.2f), Green, 30);
        FieldFx.Shake(0.2f);
        GameSfx.Play("shrine");
        GameSfx.Buzz(60);
        if (Shrines.SandProof) BlessPopup.OpenLater(Shrines, isFrost: false);
        else ShowText(q.Position + new Vector2(0, 3.2f), Loc.Get("shrine_forest_awake", AwakeCount, Count), Green);
    }

    private bool IsAwake(FieldShrineMaps.Map map) => Data.ShrineAwake.Contains(map.Id);

    private ForestShrine CreateShrine(FieldShrineMaps.Map map)
    {
        var layout = map.Kind == "A" ? 0 : 1;
        Hz[] bushes = [.. FieldShrineMaps.ShrineBushes[layout].Select((spot, i) => AddHazard(K.Spore, map.P(spot), bush =>
        {
            (bush.Pure, bush.Shrine) = ($"{map.Id}:{i}", map.Id);
            bush.Max = bush.Hp = FieldShrineMaps.BushHits;
            bush.Gone = Data.ShrineBroke.Contains(bush.Pure);
        }))];
        foreach (var spot in FieldShrineMaps.ShrineVines[layout]) AddHazard(K.Vine, map.P(spot));
        return new ForestShrine(map, bushes);
    }

    /// <summary>Blows have cleared a bush away.</summary>
    private void OnBushCleared(Hz bush)
    {
        if (!Data.ShrineBroke.Contains(bush.Pure!)) Data.ShrineBroke.Add(bush.Pure!);
        Field.Save!.MarkDirty();
        GameSfx.Play("shrinePure");
        GameSfx.Buzz(40);
        var q = Array.Find(shrines, s => s.M.Id == bush.Shrine)!;
        if (q.BushesLeft is > 0 and var left)
        {
            ShowText(new Vector2(bush.X / CellPx, bush.Y / CellPx + 1.3f), Loc.Get("shrine_bush_left", left), Green);
            return;
        }
        GameSfx.Play("shrineClean");
        // Whoever stands at the stone is offered at once to wake it.
        ShowText(q.Position + new Vector2(0, FindWakeable() == q ? TextHeightUnderBubble : 2.6f), Loc.Get("shrine_vines_gone"), Green);
        SpawnBurst(q.Position + new Vector2(0, 1), Green, 24);
    }

    /// <summary>One shrine.</summary>
    /// <param name="M">Its place.</param>
    /// <param name="Bush">What grows over it.</param>
    internal sealed record ForestShrine(FieldShrineMaps.Map M, Hz[] Bush)
    {
        private const float BubbleHeight = 205 / CellPx;

        public Vector2 Position { get; } = new(M.Ax, M.Ay);

        /// <summary>When it woke.</summary>
        public Instant WokenAt { get; set; } = Instant.LongAgo;

        public Vector2 BubblePosition => Position + new Vector2(0, BubbleHeight);

        public bool IsFree => BushesLeft == 0;

        public int BushesLeft
        {
            get
            {
                var left = 0;
                foreach (var bush in Bush)
                    if (!bush.Gone) left++;
                return left;
            }
        }
    }
}
