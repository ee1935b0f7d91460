namespace Lampwarren.Game.Bosses.Twins;

/// <param name="solo">"bat" or "dragon" fights alone; null is both.</param>
public sealed class TwinsBrain(string? solo = null) : BossBrain
{
    public override BossDef Def() => new()
    {
        Id = solo == null ? "twins" : "hell" + solo,
        NameKey = "bossname_" + (solo == null ? "twins" : "hell" + solo),
        AreaKey = "bossname_area_" + (solo == null ? "twins" : "hell" + solo),
        CustomBody = true,
        Height = 400,
        Foot = new Vector2(150, 110),
        Hp = 1000,
        Attack = 10,
    };

    public override void Cycle() => B.Breath(1);

    public override void Phase2() => B.Breath(1);

    public override void Update(float dt)
    {
    }
}
