/*
 * Looks up the camp's sprites by name and prepares the templates of its four residents. These are
 * instance field initialisers, so they run while a CampSite is constructed, before Init hands the
 * sprites to the campfire, chest and safe line. The atlases therefore have to be able to answer by
 * then. Single sprites may be null, while the lists leave out what wasn't found.
 */
using Lampwarren.Content.Cat;
using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Rigs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Core.Rigs;

namespace Lampwarren.Game.Camp;

// The sprites and templates of the camp. Objects without a painted sprite stay invisible.
public sealed partial class CampSite
{
    public Sprite? fireBase = FindSprite("campfire-base");
    public Sprite? fireFront = FindSprite("campfire-front");
    /// <summary>
    /// Asks for campfire-flame-0 to campfire-flame-5, in playing order.
    /// </summary>
    public IReadOnlyList<Sprite> fireFrames = FindSprites(Enumerable.Range(0, 6).Select(i => "campfire-flame-" + i));
    public Sprite? fireGlow = FxSprites.TorchGlow;
    public Sprite? softGlow = FxSprites.SoftGlow;
    /// <summary>Sprite of all shadows, stretched to their size.</summary>
    public Sprite? circle = FxSprites.Circle;
    public Sprite? chestClosed = FindSprite("camp-chest-closed");
    public Sprite? chestOpen = FindSprite("camp-chest-open");
    public Sprite? anvil = FindSprite("camp-anvil");
    public IReadOnlyList<Sprite> furnaces = FindSprites(["furnace-lv1", "furnace-lv2", "furnace-lv3", "furnace-lv4"]);
    /// <summary>
    /// The first badge is for number 2, so index 0 holds badge 2, one step off from the furnaces
    /// list.
    /// </summary>
    public IReadOnlyList<Sprite> furnaceBadges = FindSprites(["camp-furnace-badge-2", "camp-furnace-badge-3", "camp-furnace-badge-4"]);
    public Sprite? safeLine = FindSprite("camp-safe-line");
    public Sprite? lanternTable = FindSprite("camp-lantern-table");
    public Sprite? lanternLamp = FindSprite("camp-lantern-lamp");
    public IReadOnlyList<Sprite> lanternTableItems = FindSprites(["camp-table-tools", "camp-table-glass", "camp-table-lamp"]);
    public Sprite? battleIcon = FindSprite("camp-totem-swords");

    public Template? smithTemplate = MakeNpcTemplate("smith");
    public Template? trainerTemplate = MakeNpcTemplate("trainer");
    public Template? potionTemplate = MakeNpcTemplate("potion");
    public Template? lanternTemplate = MakeNpcTemplate("lantern");

    /// <summary>Returns the template of somebody who works at a station: "smith", "trainer", "potion" or "lantern".</summary>
    public Template? RigTemplateOf(string id) => id switch
    {
        "smith" => smithTemplate,
        "trainer" => trainerTemplate,
        "potion" => potionTemplate,
        "lantern" => lanternTemplate,
        _ => null,
    };

    private static Sprite? FindSprite(string name) => AtlasManager.Instance.Find(name);

    /// <summary>
    /// OfType drops the nulls, so a missing name shortens the array and moves later sprites
    /// forward: without furnace-lv2, index 1 would hold furnace-lv3.
    /// </summary>
    private static Sprite[] FindSprites(IEnumerable<string> names) => [.. names.Select(FindSprite).OfType<Sprite>()];

    /// <summary>
    /// The look serves as template name, object name and cat skin, so it must be a skin that
    /// RigSkins knows. Each run of the lambda creates a new object with its own RigPlayer, so
    /// figures don't share their animation state.
    /// </summary>
    private static Template MakeNpcTemplate(string look) => new("Npc/" + look, () =>
    {
        var figure = new SceneObject(look);
        figure.Add<RigView>(v => v.Player = new RigPlayer(CatRig.Rig, RigSkins.GetCat(look)));
        return figure;
    });
}
