using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Rules.Camp;
using Lampwarren.Game.Rules.Training;

namespace Lampwarren.Game.Hero;

// Temporary effects: the bonus for leaving the camp ("Trip"), a blessing ("Bless"), and potions. Their time also passes during pauses.
public sealed partial class HeroStats
{
    public const float TripSec = CampLevels.TripSec;
    public const float BlessSec = 300;

    private const float ToastSeconds = 1.7f;

    private double campExitBonusUntil, blessingUntil;
    private bool? wasInCamp;
    /// <summary>Bit i is set while potion i of <see cref="TrainBalance.Potions"/> changes the hero's values.</summary>
    private int activePotionBits;

    public bool TripOn => campExitBonusUntil > Clock.RealSecondsSinceStart;

    public bool BlessOn => blessingUntil > Clock.RealSecondsSinceStart;

    public float TripLeft => GetSecondsLeft(campExitBonusUntil);

    public float BlessLeft => GetSecondsLeft(blessingUntil);

    private static float GetSecondsLeft(double until) => (float)Math.Max(until - Clock.RealSecondsSinceStart, 0);

    private void TickBuffs()
    {
        if (GameField.Instance is not { } field) return;
        var isInCamp = field.InCampArea(Object.WorldPosition);
        var hasLeftCamp = wasInCamp == true && !isInCamp;
        wasInCamp = isInCamp;

        // Read the clock once, because it moves within a frame. Effects that begin together must also end together.
        var now = Clock.RealSecondsSinceStart;
        UpdateCampExitBonus(hasLeftCamp, now, out var exitBonusMessage);
        UpdateBlessing(hasLeftCamp, now, out var blessingMessage);

        if (exitBonusMessage != null) ShowToast(exitBonusMessage);
        if (blessingMessage == null) return;
        var blessingToast = TextIcon.Bless + blessingMessage;
        // Both effects often begin and end together, because they last equally long. Then show the second message after the first.
        if (exitBonusMessage == null) ShowToast(blessingToast);
        else StartRoutine(ShowToastLater(blessingToast, delay: 1.4f));
    }

    /// <param name="message">A message for the player, or null when nothing has changed.</param>
    private void UpdateCampExitBonus(bool hasLeftCamp, double now, out string? message)
    {
        if (hasLeftCamp && TryStartCampExitBonus(now, out message)) return;
        message = TryEndExpiredBuff(ref campExitBonusUntil, now) ? Loc.Get("hero_trip_end") : null;
    }

    /// <param name="message">A message for the player, or null when nothing has changed.</param>
    private void UpdateBlessing(bool hasLeftCamp, double now, out string? message)
    {
        if (hasLeftCamp && UserDataManager.Instance.Data.Camp.BlessPending) StartBlessing(now, out message);
        else message = TryEndExpiredBuff(ref blessingUntil, now) ? Loc.Get("hero_bless_end") : null;
    }

    /// <summary>Starts the bonus for leaving the camp. Returns false when the camp's level is too low for one.</summary>
    private bool TryStartCampExitBonus(double now, out string? message)
    {
        message = null;
        CampLevels.Trip(UserDataManager.Instance.Data.Camp.Lv, out var atk, out var hp);
        if (atk <= 0 && hp <= 0) return false;
        campExitBonusUntil = now + TripSec;
        needsRecompute = true;
        var parts = new List<string>();
        if (atk > 0) parts.Add(Loc.Get("hero_buff_atk", RoundToInt(atk * 100)));
        if (hp > 0) parts.Add(Loc.Get("hero_buff_hp", RoundToInt(hp * 100)));
        message = Loc.Get("hero_trip_start", RoundToInt(TripSec / 60), string.Join(" · ", parts));
        return true;
    }

    private void StartBlessing(double now, out string message)
    {
        UserDataManager.Instance.Data.Camp.BlessPending = false;
        UserDataManager.Instance.Save();
        blessingUntil = now + BlessSec;
        needsRecompute = true;
        message = Loc.Get("hero_bless_start", RoundToInt(BlessSec / 60), RoundToInt(BlessAtk * 100));
    }

    private bool TryEndExpiredBuff(ref double until, double now)
    {
        if (until <= 0 || now < until) return false;
        until = 0;
        needsRecompute = true;
        return true;
    }

    private static IEnumerator<Wait> ShowToastLater(string msg, float delay)
    {
        yield return Wait.Seconds(delay);
        ShowToast(msg);
    }

    private static void ShowToast(string text) => FieldHud.Instance?.Toast(text, ToastSeconds);

    private void TickPotions(float dt)
    {
        if (TrainBalance.BuffLeft("heal") > 0) health?.Heal(dt * TrainBalance.HealRate);
        // Calculate the hero's values again when the effect of a potion that changes them has begun or ended. Only such potions have an Opt.
        var newPotionBits = 0;
        var potions = TrainBalance.Potions;
        for (var i = 0; i < potions.Length; i++)
            if (potions[i].Opt != null && TrainBalance.BuffLeft(potions[i].Id) > 0) newPotionBits |= 1 << i;
        if (newPotionBits == activePotionBits) return;
        activePotionBits = newPotionBits;
        needsRecompute = true;
    }
}
