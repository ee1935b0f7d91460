namespace Lampwarren.Game.Bosses.Moss;

public sealed class MossBrain : BossBrain
{
    public override BossDef Def() => new()
    {
        Id = "moss",
        NameKey = "bossname_moss",
        AreaKey = "bossname_area_moss",
        Rig = "Character_Monster_004",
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
