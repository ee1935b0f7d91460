using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Rules.Camp;
using Lampwarren.Game.Rules.Training;

namespace Lampwarren.Game.Hero;

// What lasts for a while: the start from the camp, a blessing, potions. Real time counts, through pauses and screens.
public sealed partial class HeroStats
{
    public const float TripSec = CampLevels.TripSec, BlessSec = 300;

    private const float ToastSeconds = 1.7f;

    private double tripUntil, blessUntil;
    private bool? wasInCamp;
    private int activePotions;

    /// <summary>The hero has just left the camp.</summary>
    public bool TripOn => tripUntil > Clock.RealTime;

    public bool BlessOn => blessUntil > Clock.RealTime;

    public float TripLeft => GetSecondsLeft(tripUntil);

    public float BlessLeft => GetSecondsLeft(blessUntil);

    private static float GetSecondsLeft(double until) => (float)Math.Max(until - Clock.RealTime, 0);

    private void TickBuffs()
    {
        if (GameField.Instance is not { } field) return;
        var inCamp = field.InCampArea(Object.WorldPosition);
        var leaves = wasInCamp == true && !inCamp;
        wasInCamp = inCamp;

        // It moves within a frame, and what begins together must end together.
        var now = Clock.RealTime;
        var trip = leaves ? StartTrip(now) : null;
        if (trip == null && TryEndBuff(ref tripUntil, now)) trip = Loc.Get("hero_trip_end");
        var bless = leaves && UserDataManager.Instance.Data.Camp.BlessPending ? StartBlessing(now)
            : TryEndBuff(ref blessUntil, now) ? Loc.Get("hero_bless_end") : null;

        if (trip != null) Toast(trip);
        if (bless == null) return;
        // Both begin together and last equally long.
        if (trip != null) StartRoutine(ToastLater(TextIcon.Bless + bless, 1.4f));
        else Toast(TextIcon.Bless + bless);
    }

    /// <summary>Answers what to tell; null when the camp gives nothing yet.</summary>
    private string? StartTrip(double now)
    {
        CampLevels.Trip(UserDataManager.Instance.Data.Camp.Lv, out var atk, out var hp);
        if (atk <= 0 && hp <= 0) return null;
        tripUntil = now + TripSec;
        isDirty = true;
        var parts = new List<string>();
        if (atk > 0) parts.Add(Loc.Get("hero_buff_atk", RoundToInt(atk * 100)));
        if (hp > 0) parts.Add(Loc.Get("hero_buff_hp", RoundToInt(hp * 100)));
        return Loc.Get("hero_trip_start", RoundToInt(TripSec / 60), string.Join(" · ", parts));
    }

    private string StartBlessing(double now)
    {
        UserDataManager.Instance.Data.Camp.BlessPending = false;
        UserDataManager.Instance.Save();
        blessUntil = now + BlessSec;
        isDirty = true;
        return Loc.Get("hero_bless_start", RoundToInt(BlessSec / 60), RoundToInt(BlessAtk * 100));
    }

    private bool TryEndBuff(ref double until, double now)
    {
        if (until <= 0 || now < until) return false;
        until = 0;
        isDirty = true;
        return true;
    }

    // Not over the toast that is shown already.
    private static IEnumerator<Wait> ToastLater(string msg, float delay)
    {
        yield return Wait.Seconds(delay);
        Toast(msg);
    }

    private static void Toast(string text) => FieldHud.Instance?.Toast(text, ToastSeconds);

    private void TickPotions(float dt)
    {
        if (TrainBalance.BuffLeft("heal") > 0) health?.Heal(dt * TrainBalance.HealRate);
        var now = 0;
        var potions = TrainBalance.Potions;
        for (var i = 0; i < potions.Length; i++)
            if (potions[i].Opt != null && TrainBalance.BuffLeft(potions[i].Id) > 0) now |= 1 << i;
        if (now == activePotions) return;
        activePotions = now;
        isDirty = true;
    }
}
