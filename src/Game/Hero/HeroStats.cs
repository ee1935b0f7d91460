using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Field;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Camp;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Rules.Training;

namespace Lampwarren.Game.Hero;

/// <summary>Calculates the hero's values, for example from gear, training and the camp. Anything that makes him stronger belongs here.</summary>
public sealed partial class HeroStats : Component
{
    public const int BaseHp = 100;
    /// <summary>Walking speed without gear, in design pixels per second.</summary>
    public const float BaseSpeed = 240;
    /// <summary>Reach of attacks without gear, in design pixels.</summary>
    public const float BaseRange = 100;
    /// <summary>Share by which a blessing increases the attack.</summary>
    public const float BlessAtk = 0.1f;
    /// <summary>Normal cooldown of a dash, in seconds.</summary>
    public const float DashBase = 5;
    /// <summary>Shortest possible cooldown of a dash, in seconds.</summary>
    public const float DashMin = 1.5f;

    private const float MinWalkPxPerSecond = 120, MaxWalkPxPerSecond = 720;
    /// <summary>Factor for the attack of shiny weapons and the hit points of shiny armour.</summary>
    private const float ShinyGearFactor = 1.1f;

    private static readonly StaticFieldReset ResetBeforeNewGame = new(() => Instance = null);

    private readonly List<GearOption> allOptions = [], accessoryOptions = [];
    private HeroController? controller;
    private HeroCombat? combat;
    private HeroHealth? health;
    private HeroGear? gear;
    private int campLevelAtRecompute = -1;
    private bool needsRecompute = true;

    public static HeroStats? Instance { get; private set; }

    /// <summary>Damage of a normal hit.</summary>
    public int Attack { get; private set; }

    public int MaxHp { get; private set; }

    /// <summary>Speed factor of the hero's attacks. 1 is normal.</summary>
    public float AtkRate { get; private set; } = 1;

    /// <summary>Chance of a critical hit, in percent.</summary>
    public float Crit { get; private set; }

    /// <summary>Damage of a critical hit, in percent of a normal one.</summary>
    public float CritDmg { get; private set; } = 150;

    /// <summary>Reach of the hero's attacks, in design pixels.</summary>
    public float Range { get; private set; } = BaseRange;

    /// <summary>Walking speed before it is limited, in design pixels per second.</summary>
    public float Speed { get; private set; } = BaseSpeed;

    /// <summary>How much less damage bosses do to the hero, in percent.</summary>
    public float Guard { get; private set; }

    /// <summary>How long the hero is invincible after a hit, in seconds.</summary>
    public float Invincible { get; private set; } = 1;

    /// <summary>How many attacks the hero's combo has. After the last one, he begins again with the first.</summary>
    public int Combo { get; private set; } = 1;

    /// <summary>True when the hero wears an accessory that lets him dash.</summary>
    public bool DashOn { get; private set; }

    public float DashCooldown { get; private set; } = DashBase;

    /// <param name="isNewHero">True for a hero who was just created. He starts with full health.</param>
    public void Recompute(bool isNewHero)
    {
        needsRecompute = false;
        if (!UserDataManager.Instance.IsLoaded) return;
        campLevelAtRecompute = UserDataManager.Instance.Data.Camp.Lv;
        var (weapon, armor) = (Inventory.EquippedWeapon, Inventory.EquippedArmor);
        CollectOptions(weapon, armor);
        AtkRate = GetOptionFactor("aspd");
        Crit = MathF.Min(Sum(allOptions, "crit"), 100);
        CritDmg = Sum(allOptions, "critDmg") + 150;
        Range = GetOptionFactor("range") * BaseRange;
        Guard = MathF.Min(Sum(allOptions, "guard"), 60);
        Invincible = Sum(allOptions, "inv") + 1;
        Speed = GetOptionFactor("speed") * BaseSpeed;
        Combo = TrainBalance.Combo;
        DashOn = accessoryOptions.Exists(static o => o.Id == "dash");
        // The option "dash" shortens the cooldown, because its values are negative seconds.
        DashCooldown = MathF.Max(Sum(accessoryOptions, "dash") + DashBase, DashMin);
        CalculateAttackAndMaxHp(weapon, armor);
        ApplyToHero(isNewHero);
    }

    /// <summary>Collects the options of gear, training and potions. An option is an additional effect, such as "crit" for critical hits.</summary>
    private void CollectOptions(GearItem? weapon, GearItem? armor)
    {
        // The hero wears accessories in slots 1 and 2.
        accessoryOptions.Clear();
        AccOpts(AccBalance.Worn(1), accessoryOptions);
        AccOpts(AccBalance.Worn(2), accessoryOptions);
        allOptions.Clear();
        allOptions.AddRange(weapon?.Opts ?? []);
        allOptions.AddRange(armor?.Opts ?? []);
        allOptions.AddRange(accessoryOptions);
        TrainBalance.ExtraOpts(allOptions);
    }

    private void CalculateAttackAndMaxHp(GearItem? weapon, GearItem? armor)
    {
        // The camp's level makes the hero stronger, and even more for some time after he has left the camp (while TripOn is true). These numbers are
        // shares: 0.1 means 10 % more.
        CampLevels.Buff(campLevelAtRecompute, out var campAtk, out var campHp);
        float campExitAtk = 0, campExitHp = 0;
        if (TripOn) CampLevels.Trip(campLevelAtRecompute, out campExitAtk, out campExitHp);
        var blessingAtk = BlessOn ? BlessAtk : 0;
        var attack = RoundToInt(GetOptionFactor("atk") * WeaponAttack(weapon));
        Attack = Math.Max(1, RoundToInt(attack * (campAtk + 1 + campExitAtk + blessingAtk)));
        var hp = RoundToInt((ArmorHp(armor) + BaseHp) * GetOptionFactor("hp"));
        MaxHp = Math.Max(1, RoundToInt(hp * (campHp + 1 + campExitHp)));
    }

    /// <summary>Makes the next frame calculate all values again.</summary>
    public void MarkDirty() => needsRecompute = true;

    public static int WeaponAttack(GearItem? weapon) => AddShinyBonus(CraftBalance.Stat(CraftBalance.Cat.Weapon, weapon), weapon);

    public static int ArmorHp(GearItem? armor) => AddShinyBonus(CraftBalance.Stat(CraftBalance.Cat.Armor, armor), armor);

    /// <summary>Adds an accessory's options: its fixed one, which is stronger with more stars, and its random ones.</summary>
    public static void AccOpts(GearItem? accessory, List<GearOption> outList)
    {
        if (accessory == null) return;
        if (AccBalance.Of(accessory) is { FixV.Count: > 0 } row)
            outList.Add(new GearOption { Id = row.Fix, V = row.FixV[Math.Clamp(accessory.Star, 1, row.FixV.Count) - 1] });
        outList.AddRange(accessory.Opts ?? []);
    }

    public static float Sum(List<GearOption> opts, string id)
    {
        var sum = 0f;
        foreach (var option in opts)
            if (option.Id == id) sum += option.V;
        return sum;
    }

    public override string ToString() =>
        $"공격력 {Attack} · 체력 {MaxHp} · 공속 ×{AtkRate:0.00} · 치명 {Crit:0.#}% / {CritDmg:0.#}% · 사거리 {Range:0} · " +
        $"속도 {Speed:0} · 연속 {Combo}단 · 출발 {(TripOn ? "켜짐" : "꺼짐")} · 축복 {(BlessOn ? "켜짐" : "꺼짐")}";

    protected override void OnCreated()
    {
        Instance = this;
        controller = Object.Get<HeroController>();
        combat = Object.Get<HeroCombat>();
        health = Object.Get<HeroHealth>();
        gear = Object.Get<HeroGear>();
        Inventory.Changed += MarkDirty;
        TrainBalance.Changed += MarkDirty;
    }

    // A hero from a save keeps his hit points, so he isn't treated as a new one.
    protected override void OnStart() => Recompute(isNewHero: false);

    protected override void OnUpdate()
    {
        if (!UserDataManager.Instance.IsLoaded) return;
        if (UserDataManager.Instance.Data.Camp.Lv != campLevelAtRecompute) needsRecompute = true;
        TickBuffs();
        TickPotions(Clock.DeltaSeconds);
        if (needsRecompute) Recompute(isNewHero: false);
    }

    protected override void OnDestroyed()
    {
        Inventory.Changed -= MarkDirty;
        TrainBalance.Changed -= MarkDirty;
        if (Instance == this) Instance = null;
    }

    private void ApplyToHero(bool isNewHero)
    {
        // Lengths and speeds are in design pixels here. The other components measure in cells, so HtmlPxToUnits converts them.
        if (combat != null)
        {
            combat.Attack = Attack;
            combat.AttackRate = AtkRate;
            combat.Crit = Crit;
            combat.CritDamage = CritDmg;
            combat.Range = GameUnits.HtmlPxToUnits(RoundToInt(Range));
            combat.Combo = Combo;
        }
        var speed = RoundToInt(Math.Clamp(Speed, MinWalkPxPerSecond, MaxWalkPxPerSecond));
        if (controller != null) controller.MoveSpeed = GameUnits.HtmlPxToUnits(speed);
        health?.ApplyStats(MaxHp, Invincible, isNewHero);
        gear?.SetMineRate(Sum(accessoryOptions, "mine") / 100 + 1);
        // Training changes how much mana the hero has, how quickly it returns, and how much his spells cost.
        GameField.Instance?.Mana.SetTrain(TrainBalance.ManaMax, TrainBalance.ManaRegen, TrainBalance.ManaThrift);
    }

    /// <summary>Adds up all options of one kind, which are in percent, and returns the result as a factor.</summary>
    private float GetOptionFactor(string optionId) => Sum(allOptions, optionId) / 100 + 1;

    private static int AddShinyBonus(int stat, GearItem? piece) => piece is { Shiny: true, Def: not null } ? RoundToInt(stat * ShinyGearFactor) : stat;

    private static int RoundToInt(float value) => (int)MathF.Round(value);
}
