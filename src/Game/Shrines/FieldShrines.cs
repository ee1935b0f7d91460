using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Shrines.Crystal;
using Lampwarren.Game.Shrines.Forest;
using Lampwarren.Game.Shrines.Frost;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Shrines;

/// <summary>
/// The puzzles of four regions: forest and frost give blessings that keep storms off, crystal and hell open the gates to
/// the last bosses. Each is a chain of its own; this is what the rest of the game knows of them.
/// </summary>
public sealed partial class FieldShrines : Component
{
    private const float HintUp = 2.2f;

    private static readonly Color HeatHint = Color.Parse("#bfeeff"), SandHint = Color.Parse("#9dffb8");

    private ShrineChain[] chains = [];
    private ForestShrines forest = null!;
    private FrostShrines frost = null!;
    private GameField? field;
    private BossPaint paint = null!;
    private RegionId region;
    private bool toldHeat, toldSand;

    internal CrystalGate CrystalGate { get; private set; } = null!;

    /// <summary>Seconds since the field began.</summary>
    internal float Time { get; private set; }

    internal Vector2 HeroAt { get; private set; }

    /// <summary>Nothing keeps the hero from acting on a shrine that is near.</summary>
    internal bool CanAct => this.field?.Hero != null && Cut == null && !BossFight.Fighting && this.field.HeroHealth is not { IsDown: true };

    /// <summary>The hero and the world stand by now.</summary>
    public void Init(GameField f)
    {
        field = f;
        HeroAt = f.Hero!.Object.WorldPosition;
        region = f.World!.Generator.RegionAt((int)HeroAt.X, (int)HeroAt.Y);
        paint = new SceneObject("ShrinePaint", Object).Add<BossPaint>();
        paint.Init();
        chains = [forest = new(this, f), frost = new(this, f), CrystalGate = new(this, f)];
    }

    /// <summary>The hero stands at a shrine or spirit that can be woken.</summary>
    public bool NearShrine => forest.Near() != null;

    /// <summary>Above what <see cref="NearShrine"/> means.</summary>
    public Vector2 ShrineSpot => forest.Near()?.Bubble ?? default;

    /// <summary>What the hero can press: 0 nothing, 1 a brazier, 2 the slab that resets them.</summary>
    public int NearBrazierAct => 0;

    /// <summary>Above what <see cref="NearBrazierAct"/> means.</summary>
    public Vector2 BrazierSpot => default;

    public void WakeShrine()
    {
        if (forest.Near() is { } shrine) forest.Wake(shrine);
    }

    public void PressBrazier()
    {
    }

    protected override void OnUpdate()
    {
        if (field?.Hero == null) return;
        var dt = Clock.Delta;
        Time += dt;
        HeroAt = field.Hero.Object.WorldPosition;
        if (Cut != null) StepCut(dt);
        else
        {
            TellOfStorms();
            foreach (var chain in chains) chain.Step(dt);
        }
        foreach (var chain in chains) chain.AddLights();
    }

    protected override void OnLateUpdate()
    {
        if (field?.Hero == null) return;
        paint.BeginFrame();
        foreach (var chain in chains) chain.Draw(paint);
        DrawFade();
        paint.EndFrame();
    }

    /// <summary>Whoever enters a region of storms hears once what would keep them off.</summary>
    private void TellOfStorms()
    {
        if (field!.Region.Id == region) return;
        region = field.Region.Id;
        if (region == RegionId.Hell && !HeatProof && !toldHeat)
        {
            toldHeat = true;
            FieldText.Show(HeroAt + new Vector2(0, HintUp), TextIcon.Heat + Loc.Get("shrine_heat_hint"), HeatHint, big: true);
        }
        if (region == RegionId.Desert && !SandProof && !toldSand)
        {
            toldSand = true;
            FieldText.Show(HeroAt + new Vector2(0, HintUp), TextIcon.Sand + Loc.Get("shrine_sand_hint"), SandHint, big: true);
        }
        if (region != RegionId.Moss || field.Save!.Data.MossSeen) return;
        field.Save.Data.MossSeen = true;
        field.Save.MarkDirty();
    }
}
