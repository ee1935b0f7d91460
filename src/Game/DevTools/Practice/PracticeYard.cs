using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Core.Boot;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Tables;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hud.Tutorial;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;

namespace Lampwarren.Game.DevTools.Practice;

/// <summary>
/// The field with a trained and well-equipped hero in a clearing with straw puppets. Nothing is saved.
/// "dotnet run --project bench -- Practice" opens it in a window.
/// </summary>
public sealed class PracticeYard : Component
{
    public static readonly CellPos Middle = new(1016, 1000);

    private const int ClearingHalfSizeCells = 5;

    private static readonly Vector2[] PuppetOffsets = [new(2.4f, 0), new(3.6f, 0.6f), new(-3, 2), new(-3, -2)];

    /// <param name="lantern">Id of a lantern that the hero gets and wears. With null he keeps the one of a new save.</param>
    public static void Open(string? lantern = null)
    {
        FinishLoading(TableManager.Instance.LoadTables());
        FinishLoading(AtlasManager.Instance.Load());
        CheatFlags.NoSave = true;
        ReplaceSaveForPractice();
        // If the lantern is null, these calls change nothing.
        LanternBalance.Give(lantern);
        LanternBalance.Equip(lantern);
        var scene = AssetLoader.LoadNow<Template>(GameSceneManager.MainGameSceneKey)!.Create();
        // With a fixed seed, the cave is always the same.
        scene.GetInSelfOrChildren<GameField>()!.debugSeed = 7;
        scene.Add<PracticeYard>();
        SceneTree.OpenScene(scene);
    }

    protected override void OnStart() => StartRoutine(PlacePuppets());

    private static IEnumerator<Wait> PlacePuppets()
    {
        // Wait, because the field creates its world in its first frame.
        yield return Wait.NextFrame;
        var field = GameField.Instance!;
        for (var y = Middle.Y - ClearingHalfSizeCells; y <= Middle.Y + ClearingHalfSizeCells; y++)
            for (var x = Middle.X - ClearingHalfSizeCells; x <= Middle.X + ClearingHalfSizeCells; x++) field.World!.Clear(x, y, out _);
        foreach (var place in PuppetOffsets) new SceneObject("Puppet", field.PropRoot) { Position = Middle.Center + place }.Add<StrawPuppet>();
        field.Teleport(Middle.Center);
    }

    private static void ReplaceSaveForPractice()
    {
        // Replace the current save first, because Inventory.NewItem takes the id of each new piece of gear from the current save.
        var save = new UserData();
        UserDataManager.Instance.Data = save;
        FieldTutorial.MarkAllAsDone(save.Camp);
        save.Train.Lv["combo"] = 3;
        var bag = save.Inventory;
        bag.Started = true;
        bag.WeaponOn = AddGearAndGetId(bag.Weapons, GearDB.Weapon, "iron");
        bag.ArmorOn = AddGearAndGetId(bag.Armors, GearDB.Armor, "iron");
        bag.PickOn = AddGearAndGetId(bag.Picks, GearDB.Pick, "iron");
        bag.AccOn = AddGearAndGetId(bag.Accs, GearDB.Acc, "sandwing");
    }

    private static int AddGearAndGetId(List<GearItem> list, string type, string key)
    {
        list.Add(Inventory.NewItem(GearDB.IdxOf(type, key)));
        return list[^1].Id;
    }

    private static void FinishLoading(IEnumerator<Wait> loading)
    {
        for (; loading.MoveNext(); AssetLoader.CompleteReadyRequests()) Thread.Sleep(1);
    }
}
