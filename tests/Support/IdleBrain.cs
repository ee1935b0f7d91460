using Lampwarren.Game.Monsters.Brains;

namespace Lampwarren.Tests.Support;

/// <summary>Makes a monster do nothing and stay where it is. Touching it causes no damage.</summary>
public sealed class IdleBrain : MonsterBrain
{
    private Vector2 position;

    public bool IsRangedFighter;

    public override bool BodyHits => false;

    public override bool IsCloseFighter => !IsRangedFighter;

    public override void ResetState() => position = m.Position;

    public override void Calm()
    {
    }

    public override void Tick(float dt, in MonsterSense sense) => m.Object.WorldPosition = position;
}
