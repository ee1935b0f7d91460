using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Core.Boot;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Hud.Tutorial;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.Monsters.Brains;
using Lampwarren.Game.Start;
using Lampwarren.Game.World;

namespace Lampwarren.Tests.Support;

/// <summary>Base class for tests that play the field scene. There is no window, and the save exists only in memory.</summary>
public abstract class FieldTest : GameTest
{
    protected static GameField Field => GameField.Instance!;

    protected static HeroController Hero => Field.Hero!;

    protected static HeroHealth Health => Field.HeroHealth!;

    protected static WorldGrid World => Field.World!;

    protected static Vector2 HeroPosition
    {
        get => Hero.Object.WorldPosition;
        set => Hero.Object.WorldPosition = value;
    }

    /// <summary>Loads tables and atlases, for tests in which the hero needs his gear. Call it before the field is opened.</summary>
    protected static void LoadTablesAndAtlases()
    {
        GameStart.PrepareForFirstScene();
        GameTables.Load();
        for (var loading = AtlasManager.Instance.Load(); loading.MoveNext(); AssetLoader.WaitForAllLoads()) AssetLoader.CompleteReadyRequests();
    }

    /// <summary>Opens the field and runs the first frame.</summary>
    /// <param name="monsters">True if the cave contains its usual monsters. Most tests create their own.</param>
    /// <param name="tutorial">True if the tutorial continues where the save left off. Otherwise it is already completed.</param>
    protected GameField OpenField(UserData? save = null, int seed = 7, bool monsters = false, bool tutorial = false)
    {
        GameStart.PrepareForFirstScene();
        TestSave.CreateInMemory();
        if (save != null) UserDataManager.Instance.Data = save;
        if (!tutorial) FieldTutorial.MarkAllAsDone(UserDataManager.Instance.Data.Camp);
        var scene = AssetLoader.LoadNow<Template>(GameSceneManager.MainGameSceneKey)!.Create();
        scene.GetInSelfOrChildren<GameField>()!.debugSeed = seed;
        scene.GetInSelfOrChildren<MonsterSpawner>()!.IsEnabled = monsters;
        SceneTree.OpenScene(scene);
        RunFrames();
        // The hazards don't use the game's clock but one of their own. Set it forward, to find hazards that fail after hours of play.
        Field.Hazards!.Time += (float)GameSecondsAtTestStart;
        return Field;
    }

    /// <summary>Gives the hero so many hit points that nothing defeats him. Gear, potions and pick-ups don't change them any more.</summary>
    protected static void GiveHeroManyHp(int hp = 1_000_000)
    {
        HeroStats.Instance!.IsEnabled = false;
        Health.SetMax(hp, fill: true);
    }

    protected static void SetHeroHp(int hp) => Health.Restore(hp);

    /// <summary>Removes everything around a cell, lays this kind of floor and puts the hero there.</summary>
    protected static void PutHeroOnOpenGround(int x, int y, int radius, FloorKind floor = FloorKind.Ground)
    {
        for (var cy = y - radius; cy <= y + radius; cy++)
            for (var cx = x - radius; cx <= x + radius; cx++) World.Set(cx, cy, new CellData { FloorKind = floor });
        HeroPosition = new CellPos(x, y).Center;
    }

    protected static void PlaceWalls(params (int X, int Y)[] cells)
    {
        foreach (var (x, y) in cells) World.Set(x, y, CellData.Wall(WallType.Stone, 0));
    }

    /// <summary>Creates a monster that does nothing. Its position is relative to the hero, in world units.</summary>
    protected static Monster SpawnIdleMonster(float x, float y = 0, float radius = 0.3f, int hp = 1000, bool asleep = false, Grade grade = Grade.Mob,
        string name = "Enemy")
    {
        var made = new SceneObject(name, Field.UnitRoot) { Position = HeroPosition + new Vector2(x, y) };
        made.Add<IdleBrain>();
        var enemy = made.Add(new Monster { grade = grade, stats = new MonsterStats { hp = hp, radius = radius } });
        enemy.Setup(asleep, hpFactor: 1, attackFactor: 1);
        enemy.NoWakeUntil = new Instant(double.MaxValue);
        enemy.OnSpawn();
        return enemy;
    }

    protected void HoldKeys(float seconds, params Key[] keys)
    {
        foreach (var key in keys) Input.ReportKeyDown(key);
        Game.RunSeconds(seconds);
        foreach (var key in keys) Input.ReportKeyUp(key);
    }

    /// <summary>Taps the middle of an element, or whatever covers it.</summary>
    protected void Tap(UiRect place) => Tap(place.ToScreen(place.LocalRect.Center));

    protected void Tap(Vector2 at)
    {
        Input.ReportPointer(0, PointerAction.Press, at);
        RunFrames(2);
        Input.ReportPointer(0, PointerAction.Release, at);
        RunFrames(2);
    }

    /// <summary>Closes the popup of a fainted hero without an answer. So he wakes in the camp, and his bag stays where he fainted.</summary>
    protected void CloseFaintPopupAndLoseBag()
    {
        RunFrames(2);
        Assert.True(FaintPopup.Waiting);
        PopupManager.Instance.CloseAll();
    }

    protected void OpenEmptyPopup()
    {
        var page = new Template(nameof(Page), static () => Widgets.Layer("Page").AddComponent(new Page()).Object);
        AssetLoader.Add("Popup/" + nameof(Page), () => page);
        PopupManager.Instance.OpenPopup<Page>();
        Assert.True(Game.RunUntil(() => PopupManager.Instance.IsAnyOpen, maxSeconds: 60));
        RunFrames();
    }

    protected static void AssertNear(Vector2 expected, Vector2 actual, float by = 0.001f) =>
        Assert.True(Vector2.Distance(expected, actual) <= by, $"expected {expected}, got {actual}");

    private sealed class Page : PopupBase;
}
