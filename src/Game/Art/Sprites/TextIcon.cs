namespace Lampwarren.Game.Art.Sprites;

/// <summary>Tags that show small icons in texts.</summary>
public static class TextIcon
{
    public static readonly string Magic = Tag("status-magic") + " ";
    public static readonly string Crown = Tag("status-crown") + " ";
    public static readonly string Rage = " " + Tag("status-rage");
    public static readonly string Sand = Tag("hazard-sandstorm") + " ";
    public static readonly string Heat = Tag("hazard-heatwave") + " ";
    public static readonly string Torch = Tag("map-torch") + " ";
    public static readonly string Bag = Tag("map-lost-bag") + " ";
    /// <summary>Icon of the accessory that a boss leaves behind.</summary>
    public static readonly string Acc = Tag("reward-boss-accessory") + " ";
    public static readonly string Sprout = Tag("shop-sprout") + " ";
    public static readonly string Bless = Tag("reward-blessing") + " ";
    public static readonly string House = Tag("map-abandoned-house");
    /// <summary>Icon of an area with many monsters around a chest.</summary>
    public static readonly string Dense = Tag("map-dense");
    public static readonly string Den = Tag("mission-den") + " ";
    public static readonly string Gem = Tag("goods-gem");

    /// <summary>Icons of the three branches of training: attack, body and magic.</summary>
    public static readonly IReadOnlyList<string> Branch = [Tag("tab-attack") + " ", Tag("tab-body") + " ", Tag("tab-magic") + " "];

    /// <summary>Returns the tag that shows the icon "icon-" + name in a text.</summary>
    public static string Tag(string name) => $"<sprite name=\"icon-{name}\">";
}
