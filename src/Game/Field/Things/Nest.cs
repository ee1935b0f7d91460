namespace Lampwarren.Game.Field.Things;

/// <summary>A nest that sends monsters at a hero who comes near.</summary>
public sealed class Nest : IFieldHittable
{
    public Vector2 Pos;
    public int Hp;

    public Vector2 HitPos => Pos;

    public float HitRadius => 30 / 86.4f;

    public bool CanHit => Hp > 0;

    public bool Targetable => true;

    public void Hit(int dmg, bool big, Vector2 from) => Hp -= dmg;
}
