using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.Field;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Shrines;

/// <summary>Base class for tests of the shrines. The save is on the disk, so that the game can be killed at any moment.</summary>
public abstract class ShrineTest : FieldTest
{
    private readonly TestFolder folder = new();

    protected ShrineTest()
    {
        LoadTablesAndAtlases();
        OpenFieldWithSave(null);
    }

    protected static CaveData SavedCave => Field.Save!.Data;

    /// <summary>When a shrine is solved, a cutscene shows the gate to which it belongs, and then returns to the hero.</summary>
    protected static bool IsCutscenePlaying => Field.Shrines!.InCut;

    protected static bool IsCutsceneAtGate => Field.Shrines!.CutAtGate;

    protected static void KillAllMonsters()
    {
        foreach (var monster in Monster.Active.ToArray())
            monster.Damage(1_000_000, isHeavy: false, HeroPosition, knockbackFactor: 0, isCritical: false);
    }

    /// <summary>Restarts the game as if it had been killed. Only what is in the file on the disk is left.</summary>
    protected void RestartGameFromSaveFile()
    {
        UserDataManager.Instance.FinishWriting();
        UserDataManager.Instance.Load();
        OpenFieldWithSave(UserDataManager.Instance.Data);
    }

    /// <summary>Lets the hero faint, and waits until he wakes in the camp.</summary>
    protected void Faint()
    {
        Health.Smite(HeroPosition);
        CloseFaintPopupAndLoseBag();
        Assert.True(Health.IsDown && Game.RunUntil(static () => !Health.IsDown, maxSeconds: 300));
        RunFrames(2);
    }

    /// <summary>Puts the hero beside one thing after another. He attacks each until it is no longer a target.</summary>
    protected void AttackAll(IEnumerable<IFieldHittable> things)
    {
        foreach (var thing in things.ToArray())
        {
            HeroPosition = thing.HitPos - new Vector2(0.8f, 0);
            Assert.True(Game.RunUntil(() => !thing.Targetable, maxSeconds: 900));
        }
    }

    public override void Dispose()
    {
        base.Dispose();
        folder.Dispose();
    }

    private void OpenFieldWithSave(UserData? save)
    {
        OpenField(save);
        UserDataManager.SaveDirectory = folder.Path;
        CheatFlags.NoSave = false;
        GiveHeroManyHp();
        RunFrames();
    }
}
