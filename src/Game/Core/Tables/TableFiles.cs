using Lampwarren.Engine.Assets;

namespace Lampwarren.Game.Core.Tables;

/// <summary>
/// Creates the tables from the authored files. Each kind of gear has one file with all data of its pieces, including recipes and powers.
/// Here the columns of each row are distributed to several tables.
/// </summary>
internal static partial class TableFiles
{
    /// <summary>Makes the tables known to the asset loader. The files are only read when the first table is loaded.</summary>
    public static void AddTablesToAssetLoader()
    {
        var allTables = new Lazy<Dictionary<Type, TableBase>>(ReadAllTables);
        Add<Local>();
        Add<Gear>();
        Add<GearAcc>();
        Add<GearCraft>();
        Add<GearLantern>();
        Add<GearStaff>();

        void Add<T>() => AssetLoader.Add("Table/" + typeof(T).Name, () => allTables.Value[typeof(T)], TableManager.TableLabel);
    }

    private static Dictionary<Type, TableBase> ReadAllTables()
    {
        var texts = new Local();
        var gear = new Gear();
        var accessories = new GearAcc();
        var recipes = new GearCraft();
        var lanterns = new GearLantern();
        var staffs = new GearStaff();

        foreach (var file in TsvFile.ReadFolder("Texts/"))
            foreach (var row in file.Rows) texts.Rows.Add(CreateText(row));
        // Prepare the texts first, because the rows of the gear tables look up their names and descriptions there.
        texts.Load();

        // Each row of these files is a piece of gear. Some kinds of gear have additional values, which go into tables of their own.
        foreach (var file in TsvFile.ReadFolder("Tables/"))
        {
            var kind = file.Name["Tables/".Length..];
            foreach (var row in file.Rows)
            {
                gear.Rows.Add(CreateGear(row, kind, texts));
                if (row.GetText("mats").Length > 0) recipes.Rows.Add(CreateRecipe(row));
                if (kind == "acc") accessories.Rows.Add(CreateAccessory(row, texts));
                if (kind == "lantern") lanterns.Rows.Add(CreateLantern(row));
                if (kind == "staff") staffs.Rows.Add(CreateStaff(row, texts));
            }
        }
        return new()
        {
            [typeof(Local)] = texts,
            [typeof(Gear)] = gear,
            [typeof(GearAcc)] = accessories,
            [typeof(GearCraft)] = recipes,
            [typeof(GearLantern)] = lanterns,
            [typeof(GearStaff)] = staffs,
        };
    }
}
