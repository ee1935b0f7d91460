using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Bosses.Shapes;

namespace Lampwarren.Game.Bosses.Twins;

// The tail strikes all around; who stands right under the dragon is safe.
public sealed partial class TwinsBrain
{
    private const float TailR = 373, TailReach = 396, TailDamage = 1;

    /// <summary>At its end it also strikes who is only touched.</summary>
    private Ring TailSweep => new(Dragon.At, DragonD.Foot.X / 2, TailReach);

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
        Strike(Dragon, TailSweep, TailDamage);
    }

    private void PaintTail(BossPaint.Layer layer)
    {
        if (now.Tail is { Hit: false } tail && !Dragon.Dead) PaintWarning(layer, TailSweep, tail.T / L.TailWarn);
    }

    private sealed class TailS
    {
        public float T;
        public bool Hit;
    }
}
