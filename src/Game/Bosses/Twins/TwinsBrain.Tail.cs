using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Art.Painting;

namespace Lampwarren.Game.Bosses.Twins;

// The tail strikes all around; who stands right under the dragon is safe.
public sealed partial class TwinsBrain
{
    private const float TailR = 373, TailDamage = 1;

    private static float TailInner => DragonD.Foot.X / 2;

    private void ToTail()
    {
        now.Tail = new TailS();
        (Dragon.St, Dragon.T) = ("tail", L.TailWarn + 0.35f);
        Dragon.Play("Idle");
    }

    private void StepTail(float dt)
    {
        if (now.Tail is not { } tail || Dragon.Dead) return;
        tail.T += dt;
        if (tail.Hit || tail.T < L.TailWarn) return;
        tail.Hit = true;
        B.Shake(0.25f);
        GameSfx.Play("swing", 1.2f);
        GameSfx.Play("hitBig", 0.9f);
        B.Burst(Dragon.X, Dragon.Y, 0.7f * TailR, 0.5f * TailR, 8, 162);
        if (Flat(Dragon.At, Hero) is var far && far > TailInner && far < TailR + HeroFoot) Hit(Dragon, TailDamage, Dragon.At);
    }

    private void PaintTail(BossPaint.Layer layer)
    {
        if (now.Tail is not { Hit: false } tail || Dragon.Dead) return;
        const float R = TailR + HeroFoot;
        ClipOn(layer);
        layer.Zone(Dragon.X, Dragon.Y, TailInner, R, Danger);
        layer.Zone(Dragon.X, Dragon.Y, TailInner, Lerp(TailInner, R, tail.T / L.TailWarn), ZoneFill);
        ClipOff(layer);
    }

    private sealed class TailS
    {
        public float T;
        public bool Hit;
    }
}
