namespace Lampwarren.Game.Core.Tables;

/// <summary>One kind of gear: what it is called, what it does and how it looks.</summary>
public sealed class GearData
{
    public int idx { get; set; }
    public string type { get; set; } = "";
    public string key { get; set; } = "";
    public string name { get; set; } = "";
    public string desc { get; set; } = "";

    /// <summary>"base" for what the hero starts with, "craft" for the chain of the forge.</summary>
    public string source { get; set; } = "";

    public int tier { get; set; }
    public int grade { get; set; }
    public string label { get; set; } = "";
    public int atk { get; set; }
    public int hp { get; set; }
    public int mine { get; set; }

    /// <summary>Seconds between two blows of a pick.</summary>
    public float mine_sec { get; set; }

    /// <summary>The hardest ore that a pick breaks.</summary>
    public int mine_tier { get; set; }

    /// <summary>How many random options a new piece gets, and their level.</summary>
    public int opt_count { get; set; }
    public int opt_lv { get; set; }

    public string icon { get; set; } = "";

    /// <summary>The piece as it is held.</summary>
    public string art { get; set; } = "";

    /// <summary>The two layers of a worn cape.</summary>
    public string art_front { get; set; } = "";
    public string art_back { get; set; } = "";

    /// <summary>Colours of the slash, and of the last slash of a combo.</summary>
    public string trail { get; set; } = "";
    public string trail_final { get; set; } = "";

    public string aura { get; set; } = "";

    /// <summary>Options that every piece has: "mine:12,atk:3.5".</summary>
    public string opt_fix { get; set; } = "";

    /// <summary>The key of one of the texts that belong to a gear row.</summary>
    public static string TextKey(int idx, string field) => $"gear_{idx}_{field}";
}
