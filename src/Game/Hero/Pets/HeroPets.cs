using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Rules.Gear;

namespace Lampwarren.Game.Hero.Pets;

/// <summary>The companions that belong to the accessories that the hero wears, and their skills.</summary>
public sealed partial class HeroPets : Component
{
    private const float PxPerCell = GameUnits.HtmlCellPx;

    private static readonly StaticFieldReset ResetBeforeNewGame = new(() => Hidden = false);

    private static readonly Color HealTextColor = Color.Parse("#8bd16a");
    private static readonly Color[] HealSparkColors = [Color.Parse("#c8f59a")];

    private readonly List<Pet> pets = [];
    /// <summary>The worn accessories to which the present companions belong.</summary>
    private (string? Acc, int Star) firstWorn, secondWorn;
    private HeroHealth? health;
    private HeroStats? stats;
    private HeroAnimator? animator;
    private BossPaint? skillEffectPainter;

    /// <summary>True while a cutscene hides the companions, and everything else that accompanies the hero.</summary>
    public static bool Hidden { get; set; }

    private float HeroAttack => stats?.Attack ?? 10;

    /// <summary>Rolls whether a broken ore gives twice as much. Only one companion rolls, even if both have this skill.</summary>
    public bool DoubleOre()
    {
        var firstWithSkill = pets.Find(static pet => pet.Info.Type == "double");
        if (firstWithSkill == null || !Rand.Gameplay.RollChance(firstWithSkill.SkillStrength)) return false;
        firstWithSkill.Act();
        return true;
    }

    protected override void OnCreated()
    {
        health = Object.Get<HeroHealth>();
        stats = Object.Get<HeroStats>();
        animator = Object.GetInSelfOrChildren<HeroAnimator>();
        Object.Require<HeroController>().TeleportedByOffset += distance =>
        {
            foreach (var pet in pets) pet.MoveBy(distance);
        };
        if (health != null) health.Hurted += OnHeroHurt;
    }

    protected override void OnUpdate()
    {
        if (GameField.Frozen) return;
        UpdatePets();
        var dt = Clock.DeltaSeconds;
        var hero = Object.WorldPosition;
        var facing = animator?.Side ?? 1;
        foreach (var pet in pets)
        {
            pet.Follow(dt, hero, facing, pets);
            if (health is { IsDown: true }) continue;
            // Companions that heal or throw stars do so at regular intervals. Thorns only grow when the hero is hurt (OnHeroHurt).
            if (pet.Info.Type == "heal") HealHeroWhenDue(pet, dt, hero);
            else if (pet.Info.Type == "star") ThrowStarWhenDue(pet, dt);
        }
        UpdateStars(dt);
        UpdateThorns(dt);
    }

    protected override void OnLateUpdate()
    {
        foreach (var pet in pets) pet.UpdateSprite(Hidden);
        PaintEffects();
    }

    protected override void OnDestroyed()
    {
        if (health != null) health.Hurted -= OnHeroHurt;
        foreach (var pet in pets) pet.Destroy();
        skillEffectPainter?.Object.Destroy();
    }

    private void UpdatePets()
    {
        if (!UserDataManager.Instance.IsLoaded) return;
        // The hero wears up to two accessories, and each may have a companion. Compare their keys and their numbers of stars.
        GearItem? firstItem = AccBalance.Worn(1), secondItem = AccBalance.Worn(2);
        var (first, second) = ((firstItem?.AccessoryKey, firstItem?.Star ?? 0), (secondItem?.AccessoryKey, secondItem?.Star ?? 0));
        if (first == firstWorn && second == secondWorn) return;
        (firstWorn, secondWorn) = (first, second);
        foreach (var pet in pets) pet.Destroy();
        pets.Clear();
        starShots.Clear();
        foreach (var item in (ReadOnlySpan<GearItem?>)[firstItem, secondItem])
            if (AccBalance.PetOf(item) is { } info) pets.Add(new Pet(info, pets.Count, GameField.Instance?.UnitRoot));
    }

    private void HealHeroWhenDue(Pet pet, float dt, Vector2 hero)
    {
        if (!pet.UpdateAndCheckSkillDue(dt)) return;
        if (health == null || health.Hp >= health.MaxHp)
        {
            pet.RetrySkillIn(seconds: 1);
            return;
        }
        var points = GetShareOf(pet.SkillStrength, health.MaxHp);
        health.HealPoints(points);
        FieldText.Show(hero + new Vector2(0, 1.8f), "+" + points, HealTextColor, big: false);
        FieldFx.Instance?.Splash(hero + new Vector2(0, 0.6f), HealSparkColors, count: 10);
        pet.Act();
    }

    /// <summary>Returns a share of a number, rounded, but at least 1.</summary>
    private static int GetShareOf(float share, float total) => Math.Max((int)MathF.Round(share * total), 1);
}
