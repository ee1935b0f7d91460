namespace Lampwarren.Game.Bosses.Queen;

public sealed class QueenBrain : BossBrain
{
    public override BossDef Def() => new()
    {
        Id = "queen",
        NameKey = "bossname_queen",
        AreaKey = "bossname_area_queen",
        Rig = "Character_Monster_Delving_03",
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
