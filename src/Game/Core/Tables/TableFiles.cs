using Lampwarren.Engine.Assets;

namespace Lampwarren.Game.Core.Tables;

/// <summary>Makes the tables from the authored files and offers them to the asset loader.</summary>
internal static class TableFiles
{
    public static void Register()
    {
        var read = new Lazy<TableBase[]>(Read);
        Type[] types = [typeof(Local), typeof(Gear), typeof(GearAcc), typeof(GearCraft), typeof(GearLantern), typeof(GearStaff)];
        foreach (var type in types)
            AssetLoader.Add("Table/" + type.Name, () => read.Value.First(t => t.GetType() == type), TableManager.TableLabel);
    }

    /// <summary>One file for each kind of gear holds all that belongs to a piece, its recipe included.</summary>
    private static TableBase[] Read()
    {
        var local = new Local { ListData = [.. TsvFile.In("Texts").Select(TsvFile.Open).SelectMany(Rows<LocalData>)] };
        var gear = new Gear();
        var craft = new GearCraft();
        foreach (var file in TsvFile.In("Tables").Select(TsvFile.Open))
        {
            var kind = file.Name["Tables/".Length..];
            foreach (var row in Rows<GearData>(file))
            {
                row.type = kind;
                gear.ListData.Add(row);
            }
            foreach (var row in Rows<GearCraftData>(file).Where(r => r.mats.Count > 0))
            {
                row.result = row.idx;
                craft.ListData.Add(row);
            }
        }
        gear.ListData.Sort((a, b) => a.idx.CompareTo(b.idx));
        var acc = new GearAcc { ListData = [.. Rows<GearAccData>(TsvFile.Open("Tables/acc"))] };
        var lantern = new GearLantern { ListData = [.. Rows<GearLanternData>(TsvFile.Open("Tables/lantern"))] };
        var staff = new GearStaff { ListData = [.. Rows<GearStaffData>(TsvFile.Open("Tables/staff"))] };
        AddTexts(local, gear, acc, staff);
        return [local, gear, acc, craft, lantern, staff];
    }

    /// <summary>The gear rows carry their Korean texts; they are written beside the other languages.</summary>
    private static void AddTexts(Local local, Gear gear, GearAcc acc, GearStaff staff)
    {
        local.Load();
        foreach (var row in gear.ListData)
        {
            row.name = Korean(row.idx, "name");
            row.desc = Korean(row.idx, "desc");
            row.label = Korean(row.idx, "label");
        }
        foreach (var row in acc.ListData)
        {
            row.kind = Korean(row.idx, "kind");
            row.rush_text = Korean(row.idx, "rush");
        }
        foreach (var row in staff.ListData) row.spell = Korean(row.idx, "spell");

        string Korean(int idx, string field) => local.GetData(GearData.TextKey(idx, field))?.ko ?? "";
    }

    private static IEnumerable<T> Rows<T>(TsvFile file) where T : new()
    {
        var reader = new RowReader<T>(file);
        return file.Rows.Select(reader.Read);
    }
}
