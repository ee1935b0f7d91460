using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Art.Particles;

/// <summary>
/// All particles of one source. It knows no scene: whoever shows it draws it in the world or within a screen, where it is
/// clipped, faded and scaled like everything else.
/// </summary>
public sealed class ParticleCloud
{
    private const float DotsPerUnit = 43.2f;

    private readonly List<(ParticleLook Look, Particle[] Flying)> kinds = [];
    private int[] counts = [];

    public int Count => counts.Sum();

    /// <summary>Nothing happens when too many of its kind are in the air.</summary>
    public void Emit(ParticleLook look, in Particle one)
    {
        var i = 0;
        while (i < kinds.Count && kinds[i].Look != look) i++;
        if (i == kinds.Count)
        {
            kinds.Add((look, new Particle[ParticleLook.Most]));
            Array.Resize(ref counts, kinds.Count);
        }
        if (counts[i] < ParticleLook.Most) kinds[i].Flying[counts[i]++] = one;
    }

    public void Clear() => Array.Clear(counts);

    public void Step(float dt)
    {
        for (var i = 0; i < kinds.Count; i++)
        {
            var (look, flying) = kinds[i];
            var kept = 0;
            for (var k = 0; k < counts[i]; k++)
            {
                var one = flying[k];
                if ((one.Age += dt) >= one.Life) continue;
                Drift(look, ref one, dt);
                flying[kept++] = one;
            }
            counts[i] = kept;
        }
    }

    /// <param name="list">Where it is drawn; its material is plain again afterwards.</param>
    /// <param name="place">From the cloud's units into the view.</param>
    /// <param name="tint">Multiplies all colours.</param>
    /// <param name="onPaper">Behind it is a bright page, on which added light would only be white: it's painted instead.</param>
    public void Draw(DrawList list, in Matrix3x2 place, Color tint, bool onPaper = false)
    {
        for (var i = 0; i < kinds.Count; i++)
        {
            var (look, flying) = kinds[i];
            if (counts[i] == 0) continue;
            list.Material = look.Light && !onPaper ? Material.Additive : null;
            for (var k = 0; k < counts[i]; k++) Draw(list, look, flying[k], place, tint);
        }
        list.Material = null;
    }

    private static void Drift(ParticleLook look, ref Particle one, float dt)
    {
        var speed = one.Speed;
        one.Turn += one.Spin * dt;
        if (look.Sway > 0)
        {
            var swing = MathF.Tau * look.SwayCycles;
            var (sin, cos) = MathF.SinCos(swing * one.Age / one.Life);
            speed.X += one.Side * look.Sway * sin;
            one.Turn += one.Side * look.Tilt * swing / one.Life * cos * dt;
        }
        if (look.Noise > 0)
        {
            // Where it is decides where the air goes, so neighbours drift alike.
            var (x, y) = (one.At.X * 9 + one.Age * 5, one.At.Y * 9 - one.Age * 4);
            speed += look.Noise * new Vector2(MathF.Sin(x + 1.7f * MathF.Sin(y)), MathF.Cos(y + 1.3f * MathF.Sin(x)));
        }
        one.At += speed * dt;
    }

    private static void Draw(DrawList list, ParticleLook look, in Particle one, in Matrix3x2 place, Color tint)
    {
        var t = one.Age / one.Life;
        var color = one.Color * tint;
        if (look.Heat.Length > 0)
        {
            var at = t * (look.Heat.Length - 1);
            var from = Math.Min((int)at, look.Heat.Length - 2);
            color *= Color.Lerp(look.Heat[from], look.Heat[from + 1], at - from);
        }
        color = color.Fade(look.Alpha.At(t));
        var size = one.Size * new Vector2(look.Width.At(t), look.Height.At(t));
        var dots = Math.Max((int)MathF.Round(size.X * DotsPerUnit), 1);
        var sprite = look.Picture(dots);
        var shape = look.Crisp ? Matrix3x2.Identity : Matrix3x2.CreateScale(size / sprite.Size);
        if (!look.Crisp || look.Tilt > 0) shape *= Matrix3x2.CreateRotation(one.Turn * (MathF.PI / 180));
        shape.Translation = one.At;
        list.Sprite(sprite, shape * place, color);
    }
}
