namespace Lampwarren.Game.Bosses.Penguin;

public sealed class PenguinBrain : BossBrain
{
    public override BossDef Def() => new()
    {
        Id = "penguin",
        NameKey = "bossname_penguin",
        AreaKey = "bossname_area_penguin",
        Rig = "Character_Monster_007",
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
