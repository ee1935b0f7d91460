using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Hero.Lantern.Powers;

/// <summary>
/// Who does nothing for a while lies in ambush: his next hit is critical and stronger. Where no boss watches, monsters don't
/// see him meanwhile.
/// </summary>
public sealed class GhostPower : LanternPower
{
    private const float HideTime = 8, Faint = 0.38f;

    private static readonly Color Wisp = new(0.78f, 0.85f, 1);

    /// <summary>The hero's figure and what hangs on it: his staff, the shine of his blade.</summary>
    private readonly List<Drawable> figure = [];
    private float idle, hide;
    private bool ambush, wasHidden;

    public override bool Hides => hide > 0;

    public override bool Ambush => ambush;

    public override void Step(float dt)
    {
        if (Down || Hero.Combat is { IsActive: true } || Hero.Miner is { IsActive: true }) Reveal();
        else idle += dt;
        if (idle >= Row.AbTime && !ambush)
        {
            ambush = true;
            if (!BossFight.Fighting)
            {
                hide = HideTime;
                GameSfx.Play("blinkOut", 0.9f);
            }
        }
        if (hide > 0 && ((hide -= dt) <= 0 || BossFight.Fighting)) Reveal();
    }

    public override void Struck(Vector2 at)
    {
        ambush = false;
        idle = 0;
    }

    // Only a spell that hits spends the ambush.
    public override void Cast(Vector2 at) => idle = 0;

    public override void SpendAmbush() => ambush = false;

    public override void Hurt() => Reveal();

    public override void BeforeHit(ref bool crit, ref float critMul)
    {
        if (!ambush) return;
        crit = true;
        critMul += Row.AbValue;
    }

    public override void MarkHero(LanternFx fx)
    {
        if (!Hides && !ambush) return;
        var t = Clock.Time;
        for (var i = 0; i < 5; i++)
        {
            var h = t.GetCycleProgress(0.6f, i / 5f);
            var size = ((1 - h) * 0.06f + 0.07f) * 1.4f * 2.4f;
            fx.Put(LanternSprites.Glow, Feet + new Vector2(0.35f * t.GetWave(1, 2.3f * i), 0.25f + 1.15f * h), size, size,
                Wisp.WithAlpha(0.5f * (1 - h)), DrawOrders.HeroMarks + 3, light: true);
        }
    }

    public override void Dress()
    {
        var hidden = HeroLanternPower.Stealth;
        if (hidden || wasHidden) Show(hidden ? Faint + 0.06f * Clock.Time.GetWave(4) : 1);
        wasHidden = hidden;
    }

    public override void End() => Show(1);

    private void Show(float alpha)
    {
        figure.Clear();
        Hero.Object.Find("Visual")?.GetAllInSelfOrChildren(figure);
        foreach (var one in figure) one.Color = one.Color.WithAlpha(alpha);
    }

    private void Reveal() => idle = hide = 0;
}
