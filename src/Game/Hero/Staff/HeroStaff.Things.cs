/*
 * Keeps the things and flying bits that spells create, from their start to their removal. Spawn
 * puts a thing into born, and StepThings advances the things already listed, hands the dead ones
 * to free for Spawn to use again, and only then admits the newborn. Burst goes through Emit, which
 * appends to bits, and StepBits advances, compacts and caps that list.
 */
using System.Runtime.InteropServices;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Hero.Staff;

// What spells have called up, and the small things that fly.
public sealed partial class HeroStaff
{
    private const int MostBits = 500;

    private readonly List<SpellThing> things = [], born = [];
    /// <summary>
    /// Keyed by the exact runtime type, which is why the cast in Spawn can't fail.
    /// </summary>
    private readonly Dictionary<Type, Stack<SpellThing>> free = [];
    private readonly List<SpellBit> bits = [];

    /// <summary>What blows, rains or crawls at this moment.</summary>
    internal IReadOnlyList<SpellThing> Things => things;

    internal int Bits => bits.Count;

    /// <summary>Calls something up; it sets out with the next frame.</summary>
    public T Spawn<T>(Spell spell, Vector2 at, int atk, object? target) where T : SpellThing, new()
    {
        var made = free.TryGetValue(typeof(T), out var old) && old.TryPop(out var one) ? (T)one : new T();
        made.Begin(this, spell, at, atk, target);
        born.Add(made);
        return made;
    }

    public void Emit(in SpellBit bit) => bits.Add(bit);

    /// <summary>Where a spell hit somebody.</summary>
    public void Burst(Spell spell, Vector2 at, float power)
    {
        Emit(new SpellBit(SpellBit.Shape.Ring, at, spell.Light) { Grow = 30 + 26 * power, Life = 0.32f, Size = 12, Shrink = false });
        // Power 0.4 gives 5 bits and 1 gives 8. From 1.5 on it stays at 10, because 10.5 rounds to
        // the even number.
        var n = (int)MathF.Round(3 + 5 * MathF.Min(power, 1.5f));
        for (var i = 0; i < n; i++)
        {
            var bit = spell.Bit(at, 1.2f);
            var (sin, cos) = MathF.SinCos(R(0, MathF.Tau));
            bit.Vel = new Vector2(cos, sin) * ((0.7f + 0.3f * power) * R(90, 180));
            (bit.Drag, bit.Life) = (5, R(0.3f, 0.5f));
            Emit(bit);
        }
    }

    private static float R(float from, float to) => Rand.Looks.NextFloat(from, to);

    private void StepThings(float dt)
    {
        if (things.Count > 0)
        {
            Look();
            // Next may call Spawn, because that only touches born and leaves this list unchanged.
            for (var i = 0; i < things.Count; i++) things[i].Next(dt);
            var left = 0;
            for (var i = 0; i < things.Count; i++)
            {
                if (things[i].Dead) Free(things[i]);
                else things[left++] = things[i];
            }
            things.RemoveRange(left, things.Count - left);
        }
        // Must also run when things is empty, or the first thing would never get in.
        things.AddRange(born);
        born.Clear();
    }

    private void Free(SpellThing thing)
    {
        if (!free.TryGetValue(thing.GetType(), out var old)) free[thing.GetType()] = old = new Stack<SpellThing>();
        old.Push(thing);
    }

    private void StepBits(float dt)
    {
        // The end is fixed here, so rings added by the loop aren't stepped until the next call.
        var (left, end) = (0, bits.Count);
        for (var i = 0; i < end; i++)
        {
            ref var bit = ref CollectionsMarshal.AsSpan(bits)[i];
            if (bit.Step(dt)) CollectionsMarshal.AsSpan(bits)[left++] = bit;
            else if (bit.Pop) Emit(new SpellBit(SpellBit.Shape.Ring, bit.At, Color.White) { Grow = 6, Life = 0.14f, Size = 2 * bit.Size, Shrink = false });
        }
        // With 10 old bits, 7 of them alive, and 2 new rings, this removes indices 7 to 9, and the
        // rings move up behind the living.
        bits.RemoveRange(left, end - left);
        // Drops from the front, where the oldest bits are. Emit itself doesn't check the limit.
        if (bits.Count > MostBits) bits.RemoveRange(0, bits.Count - MostBits);
    }
}
