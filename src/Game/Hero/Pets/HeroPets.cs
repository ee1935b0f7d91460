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

/// <summary>The companions that come with worn accessories, and what they do for the hero.</summary>
public sealed partial class HeroPets : Component
{
    private const float CellPx = GameUnits.HtmlCellPx;

    private static readonly StaticReset Resets = new(() => Hidden = false);

    private static readonly Color HealText = Color.Parse("#8bd16a");
    private static readonly Color[] HealSparks = [Color.Parse("#c8f59a")];

    private readonly List<Pet> pets = [];
    private (string? Acc, int Star) firstWorn, secondWorn;
    private HeroHealth? health;
    private HeroStats? stats;
    private HeroAnimator? animator;
    private BossPaint? paint;

    /// <summary>A cutscene doesn't want them in the picture.</summary>
    public static bool Hidden { get; set; }

    private float Attack => stats?.Attack ?? 10;

    /// <summary>Whether an ore that just broke gives twice as much. Only the first who can do that is asked.</summary>
    public bool DoubleOre()
    {
        foreach (var pet in pets)
        {
            if (pet.Info.Type != "double") continue;
            if (!Rand.Rules.RollChance(pet.Info.V)) return false;
            pet.Act();
            return true;
        }
        return false;
    }

    protected override void OnCreated()
    {
        health = Object.Get<HeroHealth>();
        stats = Object.Get<HeroStats>();
        animator = Object.GetInSelfOrChildren<HeroAnimator>();
        Object.Require<HeroController>().Carried += way =>
        {
            foreach (var pet in pets) pet.MoveBy(way);
        };
        if (health != null) health.Hurted += RaiseThorns;
    }

    protected override void OnUpdate()
    {
        if (GameField.Frozen) return;
        UpdateCompanions();
        var dt = Clock.Delta;
        var hero = Object.WorldPosition;
        var facing = animator?.Side ?? 1;
        foreach (var pet in pets)
        {
            pet.Follow(dt, hero, facing, pets);
            if (health is { IsDown: true }) continue;
            if (pet.Info.Type == "heal") HealHero(pet, dt, hero);
            else if (pet.Info.Type == "star") ThrowStar(pet, dt);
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
        if (health != null) health.Hurted -= RaiseThorns;
        foreach (var pet in pets) pet.Destroy();
        paint?.Object.Destroy();
    }

    /// <summary>Who isn't worn any more leaves; a better star comes as somebody new.</summary>
    private void UpdateCompanions()
    {
        if (!UserDataManager.Instance.IsLoaded) return;
        GearItem? one = AccBalance.Worn(1), two = AccBalance.Worn(2);
        var (now, other) = ((one?.Acc, one?.Star ?? 0), (two?.Acc, two?.Star ?? 0));
        if (now == firstWorn && other == secondWorn) return;
        (firstWorn, secondWorn) = (now, other);
        foreach (var pet in pets) pet.Destroy();
        pets.Clear();
        stars.Clear();
        foreach (var worn in (ReadOnlySpan<GearItem?>)[one, two])
            if (AccBalance.PetOf(worn) is { } info) pets.Add(new Pet(info, pets.Count, GameField.Instance?.UnitRoot));
    }

    private void HealHero(Pet pet, float dt, Vector2 hero)
    {
        if (!pet.TickSkillTimer(dt)) return;
        if (health == null || health.Hp >= health.MaxHp)
        {
            pet.RetrySkillIn(1);
            return;
        }
        var n = GetShareOf(pet.Info.V, health.MaxHp);
        health.HealPoints(n);
        FieldText.Show(hero + new Vector2(0, 1.8f), "+" + n, HealText, big: false);
        FieldFx.Instance?.Splash(hero + new Vector2(0, 0.6f), HealSparks, 10);
        pet.Act();
    }

    private static int GetShareOf(float share, float total) => Math.Max((int)MathF.Round(share * total), 1);
}
