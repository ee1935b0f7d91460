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

/// <summary>The puzzles of four regions. The rest of the game uses them through this class.</summary>
public sealed partial class FieldShrines : Component
{
    // Each puzzle is a ShrinePuzzle. There are four groups:
    //   Forest: the hero clears shrines of bushes and wakes them. The reward is a blessing against sandstorms.
    //   Frost: the hero turns statues towards a heart of ice. The reward is a blessing against heat waves.
    //   Crystal: the hero breaks altars. This opens the crystal gate, behind which a last boss waits.
    //   Hell: the hero wakes three spirits in three sites. This opens the gate of hell, behind which the other last bosses wait.

    /// <summary>Distances of a hint above or below the hero, in cells.</summary>
    private const float HintCellsAboveHero = 2.2f, HintCellsBelowHero = 2.4f;

    private static readonly Color HeatHintColor = Color.Parse("#bfeeff"), SandHintColor = Color.Parse("#9dffb8");

    private ShrinePuzzle[] puzzles = [];
    private ForestShrines forest = null!;
    private FrostShrines frost = null!;
    private HellDoors doors = null!;
    private HellBraziers braziers = null!;
    private HellSpirits spirits = null!;
    private GameField? field;
    private BossPaint painter = null!;
    /// <summary>Null before the first check.</summary>
    private RegionId? heroRegionAtLastCheck;
    private bool hasShownHeatHint, hasShownSandHint;

    internal CrystalGate CrystalGate { get; private set; } = null!;

    internal HellGate HellGate { get; private set; } = null!;

    internal Vector2 HeroPosition { get; private set; }

    internal bool CanHeroUseShrines => this.field?.Hero != null && Cut == null && !BossFight.Fighting && this.field.HeroHealth is not { IsDown: true };

    /// <summary>Creates the puzzles. The field's hero and world must exist already.</summary>
    public void Init(GameField gameField)
    {
        field = gameField;
        HeroPosition = gameField.Hero!.Object.WorldPosition;
        painter = BossPaint.Create("ShrinePaint", Object);
        // Keep this order: the constructors add hazards, which are updated in the order in which they were added.
        doors = new HellDoors(this, gameField);
        braziers = new HellBraziers(this, gameField);
        forest = new ForestShrines(this, gameField);
        frost = new FrostShrines(this, gameField);
        var altars = Array.ConvertAll(FieldShrineMaps.Altars, CreateAltar);
        CrystalGate = new CrystalGate(this, gameField);
        var packs = new HellPacks(this, gameField);
        var waves = new HellWaves(this, gameField, doors);
        spirits = new HellSpirits(this, gameField, doors, braziers);
        HellGate = new HellGate(this, gameField);
        // The doors do nothing by themselves, so they aren't in the list.
        puzzles = [forest, frost, .. altars, CrystalGate, packs, waves, braziers, spirits, HellGate];

        Altar CreateAltar(FieldShrineMaps.Map map) => map.Kind switch
        {
            "blink" => new JumpAltar(this, gameField, map),
            "guard" => new GuardAltar(this, gameField, map),
            "rain" => new RainAltar(this, gameField, map),
            _ => new BeamAltar(this, gameField, map),
        };
    }

    /// <summary>True when the hero stands at a shrine or a spirit that he can wake.</summary>
    public bool NearShrine => forest.FindWakeable() != null || NearHellSpiritNow;

    public bool NearHellSpiritNow => spirits.FindWakeable() != null;

    /// <summary>Position of the action bubble above the shrine or spirit.</summary>
    public Vector2 ShrineSpot =>
        forest.FindWakeable()?.ActionBubblePosition ?? (spirits.FindWakeable() is { } site ? HellSpirits.GetActionBubblePosition(site) : default);

    /// <summary>What the hero can press here: 0 for nothing, 1 for a brazier, 2 for the slab that resets the braziers.</summary>
    public int NearBrazierAct => braziers.FindPressableBrazierIndex() switch
    {
        < 0 => 0,
        HellBraziers.ResetSlabIndex => 2,
        _ => 1,
    };

    /// <summary>Position of the action bubble above the brazier or the slab.</summary>
    public Vector2 BrazierSpot => braziers.FindPressableBrazierIndex() is >= 0 and var i ? braziers.GetActionBubblePosition(i) : default;

    public void WakeShrine()
    {
        if (forest.FindWakeable() is { } shrine) forest.Wake(shrine);
        else if (spirits.FindWakeable() is { } site) spirits.Wake(site);
    }

    public void PressBrazier() => braziers.PressBrazierOrSlab();

    public bool IsHellDoorOpen(string site, int group) => FieldShrineMaps.HellGet(site) is { } found && doors.IsOpen(found, group);

    /// <summary>Called when a boss in a site of hell was beaten. The boss will return, but its door stays open.</summary>
    public void HellBossFled(string id)
    {
        if (FieldShrineMaps.HellGet(id) is { } site) doors.OnBossFled(site);
    }

    protected override void OnUpdate()
    {
        if (field?.Hero == null) return;
        var dt = Clock.DeltaSeconds;
        HeroPosition = field.Hero.Object.WorldPosition;
        // During a cutscene, the puzzles stand still, but they are still visible and need their lights.
        if (Cut != null)
        {
            UpdateCutscene(dt);
        }
        else if (!ScreenFade.IsDark)
        {
            // Many texts of the puzzles appear only once, so they wait until the player can see the field.
            ReactToNewRegion();
            foreach (var puzzle in puzzles) puzzle.Update(dt);
        }
        foreach (var puzzle in puzzles) puzzle.AddLights();
    }

    protected override void OnLateUpdate()
    {
        if (field?.Hero == null) return;
        painter.BeginFrame();
        foreach (var puzzle in puzzles) puzzle.Draw(painter);
        DrawCutsceneFade();
        painter.EndFrame();
    }

    protected override void OnDestroyed()
    {
        foreach (var puzzle in puzzles) puzzle.OnFieldDestroyed();
    }

    private void ReactToNewRegion()
    {
        var region = field!.Region.Id;
        if (region == heroRegionAtLastCheck) return;
        var isFirstRegion = heroRegionAtLastCheck == null;
        heroRegionAtLastCheck = region;
        // The hint about storms is below the hero, because the region's name appears above him. The name of the first region isn't shown.
        ShowSandOrHeatHint(region, HeroPosition + new Vector2(0, isFirstRegion ? HintCellsAboveHero : -HintCellsBelowHero));
        // Moss is the forest. After the hero's first visit there, the world map shows roughly where its shrines are.
        if (region != RegionId.Moss || field.Save!.Data.MossSeen) return;
        field.Save.Data.MossSeen = true;
        field.Save.MarkDirty();
    }

    private void ShowSandOrHeatHint(RegionId region, Vector2 at)
    {
        if (region == RegionId.Hell && !HeatProof && !hasShownHeatHint)
        {
            hasShownHeatHint = true;
            FieldText.Show(at, TextIcon.Heat + Loc.Get("shrine_heat_hint"), HeatHintColor, big: true);
        }
        if (region == RegionId.Desert && !SandProof && !hasShownSandHint)
        {
            hasShownSandHint = true;
            FieldText.Show(at, TextIcon.Sand + Loc.Get("shrine_sand_hint"), SandHintColor, big: true);
        }
    }
}
