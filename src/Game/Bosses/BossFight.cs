using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Rules.Bosses;
using Lampwarren.Game.Rules.Training;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Bosses;

/// <summary>
/// Makes fights of the lairs: a boss sleeps where the hero comes near, wakes when he steps into its arena, goes home when
/// he leaves it, and is forgotten when he is far away. There is one boss at a time.
/// </summary>
public sealed partial class BossFight : Component
{
    /// <summary>So many cells around an arena are free of monsters while a fight runs.</summary>
    public const int ArenaClear = 4;

    private const float CellPx = GameUnits.HtmlCellPx;

    /// <summary>How near a boss comes to be, and how far it is forgotten: a little later.</summary>
    private const float NearX = 24, NearY = 26, FarX = 30, FarY = 32;

    private static readonly StaticReset Resets = new(() =>
    {
        Instance = null;
        AllowMine = false;
    });

    private GameField? field;
    private bool revealed;

    public static BossFight? Instance { get; private set; }

    /// <summary>There is a boss, awake or asleep.</summary>
    public static bool Active => Instance?.Core != null;

    /// <summary>
    /// A fight runs and its boss is awake, or has just fallen: the arena is taken. Who asks whether it is still undecided reads
    /// <see cref="BossCore.Over"/>.
    /// </summary>
    public static bool Fighting => Instance is { Core: not null, Awake: true };

    /// <summary>The player looks at him: he is awake, or sleeps before a hero in the gate.</summary>
    public static bool InView => Fighting || Instance is { Core: not null, looks: true };

    /// <summary>The hero may mine in the fight: its boss raised walls.</summary>
    public static bool AllowMine { get; set; }

    public BossArt? Art { get; private set; }

    /// <summary>The boss himself, once he is there.</summary>
    public BossCore? Core { get; internal set; }

    /// <summary>Where he waits.</summary>
    public FieldLairs.Lair? Lair { get; internal set; }

    /// <summary>He woke up, and the hero is still there.</summary>
    public bool Awake { get; internal set; }

    /// <summary>A developer's fight: it pays nothing.</summary>
    public bool Test { get; private set; }

    /// <summary>Who is here, for the music.</summary>
    public string? MusicBossId => Core?.Def.Id;

    public bool MusicHard => Core is { Diff: 2 };

    protected override int ScriptOrder => ScriptOrders.BossFight;

    /// <summary>In the arena of a fight that runs, or just outside it.</summary>
    public static bool NearAwakeArena(Vector2 p) => Fighting && Instance!.Lair is { } lair && InArena(lair, p, ArenaClear);

    /// <summary>Where pixel (0, 0) of an arena lies, in pixels of the world.</summary>
    public static Vector2 Org(FieldLairs.Lair lair) => lair.Center * CellPx - BossBrain.Center;

    /// <summary>A rematch, chosen in the camp; false when there is no such boss.</summary>
    public bool Challenge(string id, int diff)
    {
        if (FieldLairs.Get(id) is not { } lair || !CanMeet(lair)) return false;
        field!.Things?.RemoveBossChest(lair.Id);
        field.Save?.Data.BossChests.RemoveAll(chest => chest.Id == lair.Id);
        return Meet(lair, diff);
    }

    /// <summary>For developers: a fight that changes no save.</summary>
    internal bool TestFight(string id, int diff)
    {
        if (FieldLairs.Get(id) is not { } lair || !CanMeet(lair)) return false;
        CheatFlags.NoSave = true;
        return Test = Meet(lair, diff);
    }

    /// <summary>For developers: the last blow.</summary>
    internal void DebugKill()
    {
        if (Fighting) Core!.Damage((int)MathF.Ceiling(Core.Hp), final: true, crit: false, quiet: false);
    }

    protected override void OnEnabled() => Instance = this;

    protected override void OnDisabled()
    {
        if (Instance != this) return;
        Instance = null;
        AllowMine = false;
    }

    /// <summary>Who leaves before the chest appears has won all the same.</summary>
    protected override void OnQuit()
    {
        if (Core is not { Won: true }) return;
        End(win: true);
        UserDataManager.Instance.SaveImmediate();
    }

    protected override void OnStart()
    {
        field = GameField.Instance;
        Art ??= new BossArt();
        camAnchor = new SceneObject("BossCamAnchor", Object);
        // After a journey the first picture stands over the hero.
        if (field is { Hero: { } hero }) hero.Carried += _ => camOff = default;
        RestoreChests();
    }

    protected override void OnUpdate()
    {
        if (field is not { Hero: { } hero, World: not null }) return;
        var (here, down) = (hero.Object.WorldPosition, field.HeroHealth is { IsDown: true });
        if (Core == null)
        {
            if (!down) Approach(here);
        }
        else if (!Awake)
        {
            if (down || Math.Abs(here.X - Lair!.X) > FarX || Math.Abs(here.Y - Lair.Y) > FarY) Discard();
            else if (InArena(Lair, here))
            {
                // Whoever froze the field may need what a fight takes away.
                if (!GameField.Frozen) Wake();
            }
            else if (InGate(Lair, here)) Reveal();
        }
        else
        {
            hero.LockInput(this, Core.WakeT > 0);
            if (Core.Won) WriteWin();
            if (down) Core.HeroDown();
            else if (!Core.Over && !InArena(Lair!, here)) Leave();
        }
    }

    /// <summary>Its cells, and so many around it.</summary>
    private static bool InArena(FieldLairs.Lair lair, Vector2 p, int margin = 0)
    {
        // A cell further on begins the ground outside.
        const float Edge = 0.001f;
        var edge = margin > 0 ? 0 : Edge;
        return p.X >= lair.X - FieldLairs.Left - margin && p.X <= lair.X + FieldLairs.Right + 1 + margin - edge
            && p.Y >= lair.Y - FieldLairs.Down - margin && p.Y <= lair.Y + FieldLairs.Up + 1 + margin - edge;
    }

    private bool CanMeet(FieldLairs.Lair lair) => field != null && BossDef.Has(lair.Battle);

    private void Approach(Vector2 here)
    {
        foreach (var lair in FieldLairs.All)
        {
            if (!IsNear(lair) || field!.Save?.Data.BossDown.Contains(lair.Id) == true || !BossDef.Has(lair.Battle)) continue;
            Begin(lair, 1);
            return;
        }
        foreach (var lair in FieldLairs.Hell)
        {
            if (!IsNear(lair) || IsGone(lair)) continue;
            Begin(lair, 1);
            return;
        }

        bool IsNear(FieldLairs.Lair lair) => Math.Abs(here.X - lair.X) < NearX && Math.Abs(here.Y - lair.Y) < NearY;
    }

    /// <summary>A boss of a hell site is gone once its door stands open.</summary>
    private bool IsGone(FieldLairs.Lair lair) =>
        FieldShrineMaps.HellGet(lair.Id) is not { } site || field!.Shrines?.IsHellDoorOpen(site.Id, site.BossDoor) != false;

    /// <summary>Puts the boss into its lair, asleep.</summary>
    private bool Begin(FieldLairs.Lair lair, int diff)
    {
        if (Core != null) return false;
        Core = BossCore.Create(lair.Battle, diff, Org(lair), Art, SlashFx.Instance?.VertexMaterial, field!.UnitRoot, sleep: true);
        if (Core == null) return false;
        Lair = lair;
        Awake = false;
        Test = false;
        revealed = false;
        Core.Ended += End;
        return true;
    }

    /// <summary>Puts the hero before a boss and wakes it.</summary>
    private bool Meet(FieldLairs.Lair lair, int diff)
    {
        Discard();
        if (field!.HeroHealth is { } health) health.SetMax(health.MaxHp, fill: true);
        field.Teleport(new Vector2(lair.X + 0.5f, lair.Y - FieldLairs.Down + 0.5f));
        if (!Begin(lair, diff)) return false;
        Wake();
        return true;
    }

    private void Wake()
    {
        Awake = true;
        StopHero();
        Core!.Resume();
        field!.Hero!.LockInput(this, Core.WakeT > 0);
        Reveal();
        field.Spawner?.ClearNear(IsClose);
        field.Things?.HideNests(IsClose);
        ZoomIn();
        FieldHud.Instance?.ShowMinimap(false);

        bool IsClose(Vector2 p) => InArena(Lair!, p, ArenaClear);
    }

    /// <summary>The hero sees all of the arena, from its gate on.</summary>
    private void Reveal()
    {
        if (revealed) return;
        revealed = true;
        for (var y = Lair!.Y - FieldLairs.Down - 1; y <= Lair.Y + FieldLairs.Up + 1; y++)
            for (var x = Lair.X - FieldLairs.Left - 1; x <= Lair.X + FieldLairs.Right + 1; x++) field!.Sight?.MarkSeen(x, y);
    }

    private void Leave()
    {
        Awake = false;
        Core!.Retreat();
        StopHero();
        ZoomOut();
        var name = Core.Def.Name;
        FieldHud.Instance?.Banner(Loc.Get("bossfx_retreat", BossBalance.InSentence(name), TrainBalance.Josa(name, "이", "가")), 2.4f);
    }

    private void StopHero() => field?.Hero?.Object.Get<HeroCombat>()?.Cancel();

    /// <summary>Takes the boss away, at whatever it is.</summary>
    private void Discard() => Forget()?.Object.Destroy();

    /// <summary>No fight any more, though the boss may still stand there.</summary>
    private BossCore? Forget()
    {
        var core = Core;
        AllowMine = false;
        Core = null;
        Lair = null;
        Awake = false;
        Test = false;
        prize = null;
        ZoomOut();
        return core;
    }
}
