namespace Lampwarren.Game.Bosses.Slime;

public sealed class SlimeBrain : BossBrain
{
    public override BossDef Def() => new()
    {
        Id = "slime",
        NameKey = "bossname_slime",
        AreaKey = "bossname_area_slime",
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
