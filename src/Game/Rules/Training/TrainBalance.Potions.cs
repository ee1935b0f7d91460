using System.Collections.Immutable;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core.Events;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;

namespace Lampwarren.Game.Rules.Training;

// Potions: buying and drinking them, and the two quick slots. The effect of a potion ends when its time is up or the game is
// closed.
public static partial class TrainBalance
{
    /// <summary>Largest number of potions of one kind that the hero can carry.</summary>
    public const int PotMax = 10;
    /// <summary>Percentage points that a potion adds to a value of the hero, such as attack, while it works.</summary>
    public const float PotBuff = 30;
    /// <summary>Share of the hero's health that a healing potion restores in each second.</summary>
    public const float HealRate = 0.01f;

    private const int QuickSlotCount = 2;
    /// <summary>Share of the hero's mana that a mana potion restores. The text "train_pot_mana_desc" mentions it in words.</summary>
    private const float ManaRefillShare = 0.5f;

    /// <summary>End of each working potion's effect, by potion id, in seconds of <see cref="Clock.RealSecondsSinceStart"/>.</summary>
    private static readonly Dictionary<string, double> BuffEndRealTimes = [];

    private static readonly StaticFieldReset ResetBeforeNewGame = new(() =>
    {
        Changed = null;
        ManaPotionDrunk = null;
        BuffEndRealTimes.Clear();
    });

    /// <summary>Called when the hero drinks a mana potion, with the share of his mana that it restores.</summary>
    public static event Action<float>? ManaPotionDrunk;

    public static ImmutableArray<Potion> Potions { get; } =
    [
        //        id       option   light     dark      sec  gems
        NewPotion("heal",  null,    0xFF5F78, 0xB8314A, 60,  10),
        NewPotion("power", "atk",   0xFF8F3A, 0xB85618, 180, 15),
        NewPotion("swift", "aspd",  0xFFD23F, 0xC08F12, 180, 15),
        NewPotion("wind",  "speed", 0x52D494, 0x1F8A58, 180, 15),
        NewPotion("mana",  null,    0x4F9DFF, 0x2456B8, 0,   12),
    ];

    /// <summary>The pixels of the bottle: g outline, k and K cork, e glass, L and D the light and dark colour of the potion, w a highlight.</summary>
    private static readonly string[] BottlePixels =
    [
        "....kkkk....",
        "....kKKk....",
        ".....gg.....",
        "....geeg....",
        "....geeg....",
        "...geeeeg...",
        "..gLLLLLLg..",
        ".gLLwLLLLLg.",
        ".gLwLLLLLLg.",
        ".gLLLLLLLLg.",
        ".gLLLLLLLDg.",
        ".gLLLLLLDDg.",
        "..gLLLLDDg..",
        "...gggggg...",
    ];

    public static Potion? Pot(string? id)
    {
        foreach (var potion in Potions)
            if (potion.Id == id) return potion;
        return null;
    }

    public static int PotCount(string? id) => id == null ? 0 : SavedTraining?.Pots.GetValueOrDefault(id) ?? 0;

    public static int PotTotal() => Potions.Sum(potion => PotCount(potion.Id));

    /// <returns>The message for the player, whether it succeeded or not. Null when there is no such potion.</returns>
    public static string? Buy(string? id)
    {
        if (SavedTraining is not { } data || Pot(id) is not { } potion) return null;
        // Josa chooses the Korean particle after the potion's name.
        if (PotCount(id) >= PotMax) return Loc.Get("train_pot_max", potion.Name, Josa(potion.Name, "은", "는"), PotMax);
        if (!UserDataManager.Instance.Data.Currency.TrySpend(CurrencyType.Gem, potion.Gem)) return Loc.Get("train_no_gems");
        LogParams.GemUse("potion", potion.Gem);
        data.Pots[potion.Id] = PotCount(id) + 1;
        UserDataManager.Instance.SaveImmediate();
        NotifyChanged();
        return Loc.Get("train_pot_bought", potion.Name);
    }

    /// <summary>Drinks one potion. Returns false when the hero has none.</summary>
    public static bool Drink(string? id, out string? toast)
    {
        toast = null;
        if (SavedTraining is not { } data || Pot(id) is not { } potion) return false;
        if (PotCount(id) <= 0)
        {
            toast = Loc.Get("train_no_potion");
            return false;
        }
        data.Pots[potion.Id]--;
        UserDataManager.Instance.Save();
        if (potion.Id == "mana")
        {
            ManaPotionDrunk?.Invoke(ManaRefillShare);
            toast = Loc.Get("train_mana_plus");
        }
        else
        {
            var seconds = potion.Dur;
            StartBuff(potion.Id, seconds);
            toast = seconds >= 60
                ? Loc.Get("train_drink_min", potion.Name, seconds / 60)
                : Loc.Get("train_drink_sec", potion.Name, seconds);
        }
        NotifyChanged();
        return true;
    }

    /// <summary>Returns the seconds that a potion still works, 0 when it doesn't.</summary>
    public static float BuffLeft(string id) => BuffEndRealTimes.TryGetValue(id, out var end) ? (float)Math.Max(0, end - Clock.RealSecondsSinceStart) : 0;

    /// <summary>Starts the effect of a potion. If the potion is working already, its time starts again from the beginning.</summary>
    public static void StartBuff(string id, float seconds) => BuffEndRealTimes[id] = Clock.RealSecondsSinceStart + seconds;

    public static string? Slot(int slot) => SavedTraining?.Slots is { } slots && slot is >= 0 and < QuickSlotCount && slot < slots.Length ? slots[slot] : null;

    /// <summary>Puts a potion into a quick slot. If it was in the other one, it is removed there.</summary>
    public static void PutPot(int slot, string id)
    {
        var slots = GetOrCreateQuickSlots(SavedTraining!);
        for (var i = 0; i < QuickSlotCount; i++)
            if (slots[i] == id) slots[i] = null;
        slots[slot] = id;
        SaveAndNotify();
    }

    public static void Unequip(int slot)
    {
        GetOrCreateQuickSlots(SavedTraining!)[slot] = null;
        SaveAndNotify();
    }

    /// <summary>Puts a potion into a free quick slot, otherwise into both in turn. A potion that has a slot keeps it. Returns the slot.</summary>
    public static int Equip(string id)
    {
        var data = SavedTraining!;
        var slots = GetOrCreateQuickSlots(data);
        var slot = Array.IndexOf(slots, id);
        if (slot >= 0) return slot;
        slot = Array.IndexOf(slots, null);
        if (slot < 0)
        {
            // Both slots are taken. Replace their potions in turn: Next is the slot whose turn it is. A damaged save may contain any number.
            slot = data.Next == 1 ? 1 : 0;
            data.Next = 1 - slot;
        }
        PutPot(slot, id);
        return slot;
    }

    public static string BottleName(string id) => "px-potion-" + id;

    /// <summary>Returns the bottle of a potion, always the same sprite for the same potion. Null when there is no such potion.</summary>
    public static Sprite? BottleSprite(string? id) => Pot(id) is { } potion ? FxSprites.Get($"px-potion-{potion.Id}", potion, MakeBottle) : null;

    public static Sprite MakeBottle(Potion potion) => PixelSprites.MakeGlyph(BottlePixels, BottlePalette(potion));

    public static Dictionary<char, Color> BottlePalette(Potion potion) =>
        new(PixelSprites.ParsePalette("k#7A4A2E K#B07A4A g#3A2A40 e#D8EEF6 w#FFFFFF")) { ['L'] = potion.Light, ['D'] = potion.Dark };

    /// <summary>Converts a colour that is written as 0xRRGGBB.</summary>
    public static Color C(int rgb) => Color.FromBytes(rgb >> 16 & 255, rgb >> 8 & 255, rgb & 255);

    private static void SaveAndNotify()
    {
        UserDataManager.Instance.Save();
        NotifyChanged();
    }

    private static string?[] GetOrCreateQuickSlots(TrainData data)
    {
        // A damaged save can contain more or fewer than two slots.
        if (data.Slots is not { Length: QuickSlotCount }) data.Slots = new string?[QuickSlotCount];
        return data.Slots;
    }

    private static Potion NewPotion(string id, string? option, int lightColor, int darkColor, int seconds, int gems) => new()
    {
        Id = id,
        Opt = option,
        NameKey = "train_pot_" + id,
        DescKey = $"train_pot_{id}_desc",
        Light = C(lightColor),
        Dark = C(darkColor),
        Dur = seconds,
        Gem = gems,
    };
}
