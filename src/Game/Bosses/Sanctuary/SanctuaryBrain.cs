namespace Lampwarren.Game.Bosses.Sanctuary;

public sealed class SanctuaryBrain : BossBrain
{
    public override BossDef Def() => new()
    {
        Id = "sanctuary",
        NameKey = "bossname_sanctuary",
        AreaKey = "bossname_area_sanctuary",
        Rig = "Character_Monster_013",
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
