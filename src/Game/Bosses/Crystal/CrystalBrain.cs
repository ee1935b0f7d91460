namespace Lampwarren.Game.Bosses.Crystal;

public sealed class CrystalBrain : BossBrain
{
    public override BossDef Def() => new()
    {
        Id = "crystal",
        NameKey = "bossname_crystal",
        AreaKey = "bossname_area_crystal",
        Rig = "Character_Monster_009",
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
