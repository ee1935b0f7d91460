using System.Collections.Immutable;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core.Events;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;

namespace Lampwarren.Game.Rules.Training;

// Potions: two of them can wait in quick slots. A drunk one works until its time is up or the game ends.
public static partial class TrainBalance
{
    /// <summary>Potions of one kind that the hero can carry.</summary>
    public const int PotMax = 10;
    /// <summary>How much a running potion adds to its option.</summary>
    public const float PotBuff = 30;
    /// <summary>The share of the health that a healing potion gives back each second.</summary>
    public const float HealRate = 0.01f;

    private const int QuickSlotCount = 2;
    /// <summary>The share of the mana in one bottle; "train_pot_mana_desc" tells it in words.</summary>
    private const float ManaRefillShare = 0.5f;

    /// <summary>When each running buff ends, by potion, in real seconds since the start.</summary>
    private static readonly Dictionary<string, double> BuffEndTimes = [];

    private static readonly StaticReset Resets = new(() =>
    {
        Changed = null;
        ManaDrunk = null;
        BuffEndTimes.Clear();
    });

    /// <summary>The hero drank mana: which share of his mana comes back.</summary>
    public static event Action<float>? ManaDrunk;

    public static ImmutableArray<Potion> Potions { get; } =
    [
        //  id       option   light     dark      sec  gems
        NewRow("heal",  null,    0xFF5F78, 0xB8314A, 60,  10),
        NewRow("power", "atk",   0xFF8F3A, 0xB85618, 180, 15),
        NewRow("swift", "aspd",  0xFFD23F, 0xC08F12, 180, 15),
        NewRow("wind",  "speed", 0x52D494, 0x1F8A58, 180, 15),
        NewRow("mana",  null,    0x4F9DFF, 0x2456B8, 0,   12),
    ];

    /// <summary>Outline g, cork k and K, glass e, a shine w on what is inside: L, dark D.</summary>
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

    /// <summary>Buys one potion and returns what to tell the player.</summary>
    public static string? Buy(string? id)
    {
        if (SavedTraining is not { } data || Pot(id) is not { } potion) return null;
        if (PotCount(id) >= PotMax) return Loc.Get("train_pot_max", potion.Name, Josa(potion.Name, "은", "는"), PotMax);
        if (!UserDataManager.Instance.Data.Currency.TrySpend(CurrencyType.Gem, potion.Gem)) return Loc.Get("train_no_gems");
        LogParams.GemUse("potion", potion.Gem);
        data.Pots[potion.Id] = PotCount(id) + 1;
        UserDataManager.Instance.SaveImmediate();
        NotifyChanged();
        return Loc.Get("train_pot_bought", potion.Name);
    }

    /// <summary>Drinks one potion.</summary>
    /// <param name="toast">What to tell the player, if anything.</param>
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
            ManaDrunk?.Invoke(ManaRefillShare);
            toast = Loc.Get("train_mana_plus");
        }
        else
        {
            StartBuff(potion.Id, potion.Dur);
            toast = potion.Dur >= 60
                ? Loc.Get("train_drink_min", potion.Name, potion.Dur / 60)
                : Loc.Get("train_drink_sec", potion.Name, potion.Dur);
        }
        NotifyChanged();
        return true;
    }

    /// <summary>Seconds that a potion still works.</summary>
    public static float BuffLeft(string id) =>
        BuffEndTimes.TryGetValue(id, out var end) ? (float)Math.Max(0, end - Clock.RealTime) : 0;

    /// <summary>Lets a potion work from now on; one that still does begins anew.</summary>
    public static void StartBuff(string id, float seconds) => BuffEndTimes[id] = Clock.RealTime + seconds;

    /// <summary>The potion in a quick slot, null for none.</summary>
    public static string? Slot(int slot) => SavedTraining?.Slots is { } slots && slot is >= 0 and < QuickSlotCount && slot < slots.Length ? slots[slot] : null;

    /// <summary>Puts a potion into a quick slot and out of the other one.</summary>
    public static void PutPot(int slot, string id)
    {
        var slots = GetOrCreateSlots(SavedTraining!);
        for (var i = 0; i < QuickSlotCount; i++)
            if (slots[i] == id) slots[i] = null;
        slots[slot] = id;
        SaveSlots();
    }

    public static void Unequip(int slot)
    {
        GetOrCreateSlots(SavedTraining!)[slot] = null;
        SaveSlots();
    }

    /// <summary>Finds a quick slot for a potion and returns it: a free one, else the two take turns.</summary>
    public static int Equip(string id)
    {
        var data = SavedTraining!;
        var slots = GetOrCreateSlots(data);
        var slot = Array.IndexOf(slots, id);
        if (slot >= 0) return slot;
        slot = Array.IndexOf(slots, null);
        if (slot < 0)
        {
            slot = data.Next == 1 ? 1 : 0;
            data.Next = 1 - slot;
        }
        PutPot(slot, id);
        return slot;
    }

    public static string BottleName(string id) => "px-potion-" + id;

    /// <summary>The same sprite each time; null for what is no potion.</summary>
    public static Sprite? BottleSprite(string? id) =>
        Pot(id) is { } potion ? FxSprites.Get($"px-potion-{potion.Id}", potion, MakeBottle) : null;

    public static Sprite MakeBottle(Potion potion) => PixelSprites.MakeGlyph(BottlePixels, BottlePalette(potion));

    public static Dictionary<char, Color> BottlePalette(Potion potion) =>
        new(PixelSprites.Palette("k#7A4A2E K#B07A4A g#3A2A40 e#D8EEF6 w#FFFFFF")) { ['L'] = potion.Light, ['D'] = potion.Dark };

    /// <summary>A colour written as 0xRRGGBB.</summary>
    public static Color C(int rgb) => Color.FromBytes(rgb >> 16 & 255, rgb >> 8 & 255, rgb & 255);

    private static void SaveSlots()
    {
        UserDataManager.Instance.Save();
        NotifyChanged();
    }

    private static string?[] GetOrCreateSlots(TrainData data) => data.Slots is { Length: QuickSlotCount } slots ? slots : data.Slots = new string?[QuickSlotCount];

    private static Potion NewRow(string id, string? opt, int light, int dark, int dur, int gem) => new()
    {
        Id = id,
        Opt = opt,
        NameKey = "train_pot_" + id,
        DescKey = $"train_pot_{id}_desc",
        Light = C(light),
        Dark = C(dark),
        Dur = dur,
        Gem = gem,
    };
}
