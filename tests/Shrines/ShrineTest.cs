using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Field;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Shrines;

/// <summary>Plays with a save on the disk, so that the game can be killed at any moment.</summary>
public abstract class ShrineTest : FieldTest
{
    private readonly TestFolder folder = new();

    protected ShrineTest()
    {
        LoadTablesAndAtlases();
        Play(null);
    }

    protected static CaveData Saved => Field.Save!.Data;

    /// <summary>Nothing is written any more; the next start finds what stands in the file.</summary>
    protected void Kill()
    {
        UserDataManager.Instance.FinishWriting();
        UserDataManager.Instance.Load();
        Play(UserDataManager.Instance.Data);
    }

    /// <summary>The hero falls where he is and wakes in the camp.</summary>
    protected void Faint()
    {
        Health.Smite(HeroPosition);
        DropBagAfterFaint();
        Assert.True(Health.IsDown && Game.RunUntil(static () => !Health.IsDown, 300));
        RunFrames(2);
    }

    /// <summary>The hero stands there until things that can be hit are no targets any more.</summary>
    protected void Fight(IEnumerable<IFieldHittable> things)
    {
        foreach (var thing in things.ToArray())
        {
            HeroPosition = thing.HitPos - new Vector2(0.8f, 0);
            Assert.True(Game.RunUntil(() => !thing.Targetable, 900));
        }
    }

    public override void Dispose()
    {
        base.Dispose();
        folder.Dispose();
    }

    private void Play(UserData? save)
    {
        OpenField(save);
        UserDataManager.SaveDirectory = folder.Path;
        CheatFlags.NoSave = false;
        GiveHeroManyHp();
        RunFrames();
    }
}
