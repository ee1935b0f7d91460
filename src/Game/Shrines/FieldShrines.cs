using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core.Boot;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Shrines.Crystal;
using Lampwarren.Game.Shrines.Forest;
using Lampwarren.Game.Shrines.Frost;
using Lampwarren.Game.Shrines.Hell;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Shrines;

/// <summary>
/// The puzzles of four regions: forest and frost give blessings that keep storms off, crystal and hell open the gates to
/// the last bosses. Each is a chain of its own; this is what the rest of the game knows of them.
/// </summary>
public sealed partial class FieldShrines : Component
{
    /// <summary>Above the hero stands the name of a region that he enters, and then the warning of its storm: the hint is below him.</summary>
    private const float HintHeightAbove = 2.2f, HintDepthBelow = 2.4f;

    private static readonly Color HeatHint = Color.Parse("#bfeeff"), SandHint = Color.Parse("#9dffb8");

    private ShrineChain[] chains = [];
    private ForestShrines forest = null!;
    private FrostShrines frost = null!;
    private HellDoors doors = null!;
    private HellBraziers braziers = null!;
    private HellSpirits spirits = null!;
    private GameField? field;
    private BossPaint painter = null!;
    /// <summary>The last that he was seen in; null before he is.</summary>
    private RegionId? lastRegion;
    private bool hasShownHeatHint, hasShownSandHint;

    internal CrystalGate CrystalGate { get; private set; } = null!;

    internal HellGate HellGate { get; private set; } = null!;

    internal Vector2 HeroPosition { get; private set; }

    /// <summary>Nothing keeps the hero from acting on a shrine that is near.</summary>
    internal bool CanAct => this.field?.Hero != null && Cut == null && !BossFight.Fighting && this.field.HeroHealth is not { IsDown: true };

    /// <summary>The hero and the world stand by now.</summary>
    public void Init(GameField f)
    {
        field = f;
        HeroPosition = f.Hero!.Object.WorldPosition;
        painter = BossPaint.Create("ShrinePaint", Object);
        doors = new HellDoors(this, f);
        braziers = new HellBraziers(this, f);
        chains =
        [
            forest = new(this, f), frost = new(this, f),
            .. FieldShrineMaps.Altars.Select(AltarOf), CrystalGate = new(this, f),
            new HellPacks(this, f), new HellWaves(this, f, doors), braziers, spirits = new(this, f, doors, braziers), HellGate = new(this, f),
        ];

        Altar AltarOf(FieldShrineMaps.Map map) => map.Kind switch
        {
            "blink" => new BlinkAltar(this, f, map),
            "guard" => new GuardAltar(this, f, map),
            "rain" => new RainAltar(this, f, map),
            _ => new SweepAltar(this, f, map),
        };
    }

    /// <summary>The hero stands at a shrine or spirit that can be woken.</summary>
    public bool NearShrine => forest.FindWakeable() != null || NearHellSpiritNow;

    /// <summary>The one he stands at is a spirit of hell.</summary>
    public bool NearHellSpiritNow => spirits.FindWakeable() != null;

    /// <summary>Above what <see cref="NearShrine"/> means.</summary>
    public Vector2 ShrineSpot => forest.FindWakeable()?.BubblePosition ?? (spirits.FindWakeable() is { } site ? HellSpirits.GetBubblePosition(site) : default);

    /// <summary>What the hero can press: 0 nothing, 1 a brazier, 2 the slab that resets them.</summary>
    public int NearBrazierAct => braziers.FindPressable() switch
    {
        < 0 => 0,
        HellBraziers.SlabNumber => 2,
        _ => 1,
    };

    /// <summary>Above what <see cref="NearBrazierAct"/> means.</summary>
    public Vector2 BrazierSpot => braziers.FindPressable() is >= 0 and var i ? braziers.GetBubblePosition(i) : default;

    public void WakeShrine()
    {
        if (forest.FindWakeable() is { } shrine) forest.Wake(shrine);
        else if (spirits.FindWakeable() is { } site) spirits.Wake(site);
    }

    public void PressBrazier() => braziers.Press();

    public bool IsHellDoorOpen(string site, int group) => FieldShrineMaps.HellGet(site) is { } found && doors.IsOpen(found, group);

    /// <summary>A boss in a site of hell was beaten. It isn't gone for good, but its door stays open.</summary>
    public void HellBossFled(string id)
    {
        if (FieldShrineMaps.HellGet(id) is { } site) doors.OnBossFled(site);
    }

    protected override void OnUpdate()
    {
        if (field?.Hero == null) return;
        var dt = Clock.Delta;
        HeroPosition = field.Hero.Object.WorldPosition;
        if (Cut != null) UpdateCutscene(dt);
        // Much here is told only once: not to who doesn't see the field yet.
        else if (!ScreenFade.IsDark)
        {
            ShowStormHint();
            foreach (var chain in chains) chain.Update(dt);
        }
        foreach (var chain in chains) chain.AddLights();
    }

    protected override void OnLateUpdate()
    {
        if (field?.Hero == null) return;
        painter.BeginFrame();
        foreach (var chain in chains) chain.Draw(painter);
        DrawFade();
        painter.EndFrame();
    }

    protected override void OnDestroyed()
    {
        foreach (var chain in chains) chain.OnFieldDestroyed();
    }

    /// <summary>Whoever enters a region of storms, or begins there, hears once what would keep them off.</summary>
    private void ShowStormHint()
    {
        if (field!.Region.Id == lastRegion) return;
        var at = HeroPosition + new Vector2(0, lastRegion == null ? HintHeightAbove : -HintDepthBelow);
        lastRegion = field.Region.Id;
        if (lastRegion == RegionId.Hell && !HeatProof && !hasShownHeatHint)
        {
            hasShownHeatHint = true;
            FieldText.Show(at, TextIcon.Heat + Loc.Get("shrine_heat_hint"), HeatHint, big: true);
        }
        if (lastRegion == RegionId.Desert && !SandProof && !hasShownSandHint)
        {
            hasShownSandHint = true;
            FieldText.Show(at, TextIcon.Sand + Loc.Get("shrine_sand_hint"), SandHint, big: true);
        }
        if (lastRegion != RegionId.Moss || field.Save!.Data.MossSeen) return;
        field.Save.Data.MossSeen = true;
        field.Save.MarkDirty();
    }
}
