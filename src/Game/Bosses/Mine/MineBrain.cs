namespace Lampwarren.Game.Bosses.Mine;

public sealed class MineBrain : BossBrain
{
    public override BossDef Def() => new()
    {
        Id = "mine",
        NameKey = "bossname_mine",
        AreaKey = "bossname_area_mine",
        Rig = "Character_Monster_002",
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
