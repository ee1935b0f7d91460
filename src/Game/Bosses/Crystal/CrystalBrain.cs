using Lampwarren.Game.Art.Audio;

namespace Lampwarren.Game.Bosses.Crystal;

/// <summary>
/// A cactus that dives under the sand and bursts up below the hero, then shoots rings of spikes and throws nuts. Raging it
/// whirls in the middle, two streams of spikes around it; on hard it also lets spikes and nuts rain.
/// </summary>
public sealed partial class CrystalBrain : BossBrain
{
    private const float BreathT = 0.6f;

    /// <summary>What follows when it has come up again.</summary>
    private Then then;
    private int rages;

    private enum Then { Rings, Whirl, Rain }

    public override BossDef Def() => new()
    {
        Id = "crystal",
        NameKey = "bossname_crystal",
        AreaKey = "bossname_area_crystal",
        Rig = "Character_Monster_009",
        Light = C("#ffcf8a"),
        Smoke = C("#c39563"),
        Chip0 = C("#b9966c"),
        Chip1 = C("#6e5238"),
        Height = 487,
        Foot = new Vector2(136, 99),
        Shadow = new Vector3(136, 54, 0),
        ShadowColor = C("#3a241866"),
        Hp = 7500,
        Attack = 69,
        HardHpK = 1.8f,
        DrawDY = 57,
    };

    public override void Cycle() => Sink(Then.Rings);

    public override void Phase2() => Sink(D == 2 && rages++ % 2 == 1 ? Then.Rain : Then.Whirl);

    public override bool Busy() => B.State is "sink" or "under" or "popWarn" or "rise" or "rainUp";

    public override bool Ghost() => B.State is "under" or "popWarn" || B.State is "sink" or "rise" && B.Bury > 0.5f;

    public override void OnDead() => Forget();

    public override void OnRetreat()
    {
        rages = 0;
        Forget();
    }

    public override void OnDispose() => DismissMinions();

    public override void Update(float dt)
    {
        switch (B.State)
        {
            case "sink":
                StepSink();
                break;
            case "under":
                Dig(dt);
                break;
            case "popWarn":
                StepWarning();
                break;
            case "rise":
                StepRise();
                break;
            case "wave":
                StepWave(dt);
                break;
            case "waveRest":
                FaceHero();
                if (B.T <= 0) ToNuts();
                break;
            case "seed":
                ThrowNuts(dt);
                break;
            case "spin":
                Whirl(dt);
                break;
            case "rainUp":
                LaunchUps(dt);
                if (B.T <= 0) (B.State, B.T) = ("rain", RainTime);
                break;
            case "rain":
                LaunchUps(dt);
                StepRain(dt);
                break;
            case "rainEnd":
                if (drops.Count == 0) Rest(RainRest);
                break;
            default:
                HandleUnknownState();
                break;
        }
    }

    public override void UpdateAlways(float dt)
    {
        GameSfx.Loop("burrow", B.State == "under");
        StepSpikes(dt);
        StepNuts(dt);
        StepBushes(dt);
        StepUps(dt);
        StepDrops(dt);
    }

    public override void Pose(ref float stretchX, ref float stretchY)
    {
        switch (B.State)
        {
            case "seed":
                var shiver = 0.04f * Time.GetWave(30);
                (stretchX, stretchY) = (1 + shiver, 1 - shiver);
                break;
            case "rainUp" or "rain":
                var shake = 0.05f * Time.GetWave(24);
                (stretchX, stretchY) = (1 - shake, 1.06f + shake);
                break;
            case "sink":
                (stretchX, stretchY) = Sinking;
                break;
            case "rise":
                (stretchX, stretchY) = Rising;
                break;
        }
    }

    /// <summary>Everything that flies and grows, and its helpers.</summary>
    private void Forget()
    {
        spikes.Clear();
        nuts.Clear();
        bushes.Clear();
        drops.Clear();
        ups.Clear();
        DismissMinions();
    }

    private void Rest(float sec)
    {
        FaceHero();
        B.Breath(sec);
    }

    private void FaceHero() => B.FaceBoss(Hx - B.X);
}
