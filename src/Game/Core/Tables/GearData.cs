namespace Lampwarren.Game.Core.Tables;

/// <summary>A piece of gear. src/Content/Tables/guide.md describes all columns.</summary>
public sealed class GearData
{
    /// <summary>The id of the row. Saves contain it, so it never changes.</summary>
    public int idx { get; set; }
    /// <summary>The kind of gear, such as "pick" or "weapon".</summary>
    public string type { get; set; } = "";
    /// <summary>The name of the piece within its kind.</summary>
    public string key { get; set; } = "";
    public string name { get; set; } = "";
    public string desc { get; set; } = "";
    /// <summary>"base" if the hero starts with the piece, "craft" if it is made in the forge.</summary>
    public string source { get; set; } = "";
    /// <summary>The step in the forge, from 1. Pieces with a higher tier are better.</summary>
    public int tier { get; set; }
    /// <summary>Decides the colour of the piece in lists.</summary>
    public int grade { get; set; }
    /// <summary>A short text that the player sees below the name, such as the tier.</summary>
    public string label { get; set; } = "";
    public int atk { get; set; }
    public int hp { get; set; }
    /// <summary>For picks: the damage to walls and ore, the seconds between two hits, and the highest tier of ore that the pick can break.</summary>
    public int mine { get; set; }
    public float mine_sec { get; set; }
    public int mine_tier { get; set; }
    /// <summary>Number and strength (1 to 5) of the random bonuses ("options") that a newly made piece gets.</summary>
    public int opt_count { get; set; }
    public int opt_lv { get; set; }
    /// <summary>The sprites in lists and in the hero's paw.</summary>
    public string icon { get; set; } = "";
    public string art { get; set; } = "";
    /// <summary>The sprites of a worn cape, in front of the hero and behind him.</summary>
    public string art_front { get; set; } = "";
    public string art_back { get; set; } = "";
    /// <summary>The colour of a slash, and the one of the last slash in a combo.</summary>
    public string trail { get; set; } = "";
    public string trail_final { get; set; } = "";
    /// <summary>The glow around the weapon. Empty for none.</summary>
    public string aura { get; set; } = "";
    /// <summary>Options that every piece of this row has, for example "mine:12,atk:3.5".</summary>
    public string opt_fix { get; set; } = "";

    /// <summary>Returns the localisation key for a text of a gear row, such as "name" or "desc".</summary>
    public static string GetTextKey(int idx, string field) => $"gear_{idx}_{field}";
}
