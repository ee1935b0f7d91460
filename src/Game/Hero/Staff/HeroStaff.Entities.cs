using System.Runtime.InteropServices;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Hero.Staff;

// What spells have created: entities, such as a star or a cloud, and particles.
public sealed partial class HeroStaff
{
    private const int MaxParticles = 500;

    private readonly List<SpellEntity> entities = [], newEntities = [];
    private readonly Dictionary<Type, Stack<SpellEntity>> unusedEntities = [];
    private readonly List<SpellParticle> particles = [];

    internal IReadOnlyList<SpellEntity> Entities => entities;

    internal int ParticleCount => particles.Count;

    /// <summary>
    /// Creates an entity, or reuses an old one. It is updated from the next frame on. The caller must set all fields that the
    /// entity's own class declares, because a reused entity still contains the old values.
    /// </summary>
    public T Spawn<T>(Spell spell, Vector2 position, int attack, object? target) where T : SpellEntity, new()
    {
        var entity = unusedEntities.TryGetValue(typeof(T), out var unused) && unused.TryPop(out var reused) ? (T)reused : new T();
        entity.Begin(this, spell, position, attack, target);
        newEntities.Add(entity);
        return entity;
    }

    public void Emit(in SpellParticle particle) => particles.Add(particle);

    /// <summary>Emits a ring and flying particles where a spell hit its target.</summary>
    /// <param name="strength">1 for a normal hit. A stronger one has a larger ring, and more and faster particles.</param>
    public void Burst(Spell spell, Vector2 position, float strength)
    {
        Emit(new SpellParticle(SpellParticle.Shape.Ring, position, spell.LightColor)
        {
            RingGrowthPx = 30 + 26 * strength, Life = 0.32f, SizePx = 12, IsShrinking = false,
        });
        var count = (int)MathF.Round(3 + 5 * MathF.Min(strength, 1.5f));
        for (var i = 0; i < count; i++)
        {
            var particle = spell.CreateParticle(position, scale: 1.2f);
            var (sin, cos) = MathF.SinCos(GetRandom(0, MathF.Tau));
            particle.Velocity = new Vector2(cos, sin) * ((0.7f + 0.3f * strength) * GetRandom(90, 180));
            (particle.Drag, particle.Life) = (5, GetRandom(0.3f, 0.5f));
            Emit(particle);
        }
    }

    private static float GetRandom(float from, float to) => Rand.Visuals.NextFloat(from, to);

    private void UpdateSpellEntities(float dt)
    {
        if (entities.Count > 0)
        {
            RefreshTargets();
            for (var i = 0; i < entities.Count; i++) entities[i].Advance(dt);
            // Move the entities that aren't done to the front of the list, and remove the rest.
            var writeIndex = 0;
            for (var i = 0; i < entities.Count; i++)
            {
                if (entities[i].IsDone) KeepForReuse(entities[i]);
                else entities[writeIndex++] = entities[i];
            }
            entities.RemoveRange(writeIndex, entities.Count - writeIndex);
        }
        // Entities that were created while the others were updated are updated from the next frame on.
        entities.AddRange(newEntities);
        newEntities.Clear();
    }

    private void KeepForReuse(SpellEntity entity)
    {
        if (!unusedEntities.TryGetValue(entity.GetType(), out var unused))
        {
            unused = new Stack<SpellEntity>();
            unusedEntities[entity.GetType()] = unused;
        }
        unused.Push(entity);
    }

    private void UpdateParticles(float dt)
    {
        // Move the living particles to the front of the list. Bubbles that burst add new rings at its end, behind the oldCount old particles.
        var (writeIndex, oldCount) = (0, particles.Count);
        for (var i = 0; i < oldCount; i++)
        {
            // Get the span again each time, because Emit may replace the list's array.
            ref var particle = ref CollectionsMarshal.AsSpan(particles)[i];
            if (particle.UpdateAndCheckAlive(dt)) CollectionsMarshal.AsSpan(particles)[writeIndex++] = particle;
            else if (particle.HasBurstRing) EmitBurstRing(particle);
        }
        // Remove the rest of the old particles, but keep the new rings.
        particles.RemoveRange(writeIndex, oldCount - writeIndex);
        if (particles.Count > MaxParticles) particles.RemoveRange(0, particles.Count - MaxParticles);
    }

    private void EmitBurstRing(in SpellParticle bubble) => Emit(new SpellParticle(SpellParticle.Shape.Ring, bubble.Position, Color.White)
    {
        RingGrowthPx = 6, Life = 0.14f, SizePx = 2 * bubble.SizePx, IsShrinking = false,
    });
}
