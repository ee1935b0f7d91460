using System.Reflection;
using System.Text.Json;
using System.Text.Json.Serialization;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Save.Json;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Save;

public sealed class UserDataJsonTests : GameTest
{
    [Fact]
    public void TheTextHasTheFormatOfExistingSaves()
    {
        // Quotes are escaped, but Korean letters aren't.
        var camp = new CampData { Name = "냥\"이" };
        Assert.Contains("  \"Name\": \"냥\\\"이\",\n  \"Frame\": \"basic\",\n", UserDataJson.Serialize(camp));
        // Amounts of money are written as text, because they can be very large.
        Assert.Equal("""
            {
              "Gold": "-1250",
              "Gem": "0",
              "GemPaid": "0",
              "PrestigeCount": 0,
              "Feathers": 5
            }
            """, UserDataJson.Serialize(new CurrencyData { Gold = -1250 }));
        // Empty slots are written as null.
        Assert.Equal("""
            {
              "Lv": {},
              "Pots": {
                "heal": 2
              },
              "Slots": [
                null,
                "heal"
              ],
              "Next": 0
            }
            """, UserDataJson.Serialize(new TrainData { Pots = { ["heal"] = 2 }, Slots = [null, "heal"] }));
        // Whole floats end with ".0".
        Assert.Equal("""
            {
              "K": "stone",
              "X": -1.0,
              "Y": 0.25,
              "N": 3,
              "Laid": false
            }
            """, UserDataJson.Serialize(new CaveDrop { K = "stone", X = -1, Y = 0.25f, N = 3 }));
        Assert.Contains("\"LastSaveTimeUtc\": \"2026-01-05T12:00:00.5Z\"",
            UserDataJson.Serialize(new CommonData { LastSaveTimeUtc = ClockSource.UtcNow.AddMilliseconds(500) }));
    }

    /// <summary>Fields of unsupported types would be left out of the save without an error.</summary>
    [Fact]
    public void EveryFieldOfTheSaveIsWritten()
    {
        var problems = new Problems();
        // Check all types that a save contains. The list grows in the loop, because each type adds the types of its fields or elements.
        var types = new List<Type> { typeof(UserData) };
        for (var i = 0; i < types.Count; i++)
        {
            var type = types[i];
            var isRecord = JsonFormat.Get(type) is RecordFormat;
            if (!isRecord)
            {
                // For a collection or a nullable value, check the types that it contains instead.
                types.AddRange(type.GetGenericArguments().Append(type.GetElementType()).OfType<Type>().Except(types));
                continue;
            }
            // JsonFormat treats every type that it doesn't know as a record. That is right only for the game's own types.
            var isOwnType = type.Assembly == typeof(UserData).Assembly;
            if (!isOwnType)
            {
                problems.Add($"{type}: JsonFormat doesn't support this type");
                continue;
            }
            foreach (var field in type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic))
            {
                if (field.IsDefined(typeof(JsonIgnoreAttribute))) continue;
                problems.AddUnless(field.IsPublic, $"{type.Name}: {field.Name} isn't a public field");
                if (!types.Contains(field.FieldType)) types.Add(field.FieldType);
            }
        }
        problems.AssertNone();
    }

    [Fact]
    public void RandomSavesAreEqualAfterWritingAndReading()
    {
        var random = new Random(7);
        for (var i = 0; i < 300; i++)
        {
            var save = TestSaves.CreateRandom(random);
            var loaded = UserDataJson.Deserialize<UserData>(UserDataJson.Serialize(save));
            Assert.Null(TestSaves.FindDifference(save, loaded));
        }
    }

    [Theory]
    [InlineData("""{"Currency":{"Gold":"abc","Gem":42,"GemPaid":" -7 "}}""", 0, 42, -7)]
    [InlineData("""{"Currency":{"Gold":[1,[2]],"Gem":1.5,"GemPaid":null}}""", 0, 0, 0)]
    [InlineData("""{"Currency":null,"Unknown":{"Gem":[{}]}}""", 0, 0, 0)]
    [InlineData("{}", 0, 0, 0)]
    public void NumbersOfOlderAndUnusualSavesCanBeRead(string json, int gold, int gem, int paid)
    {
        // What can't be read as a whole number becomes 0. Feathers aren't in these texts, so they keep their initial number.
        var wallet = UserDataJson.Deserialize<UserData>(json)!.Currency;
        Assert.Equal((gold, gem, paid, 5), (wallet.Gold, wallet.Gem, wallet.GemPaid, wallet.Feathers));
    }

    [Fact]
    public void MissingAndNullFieldsKeepTheirInitialValues()
    {
        var cave = UserDataJson.Deserialize<CaveData>("""{"Hp":null,"Mp":null,"LostBag":null,"Broke":null,"Kills":2}""")!;
        Assert.Equal(2, cave.Kills);
        Assert.Equal((-1, -1, null, 5), (cave.Hp, cave.Mp, cave.LostBag, cave.TorchLeft));
        Assert.Empty(cave.Broke);
    }

    [Fact]
    public void OnlyListsWithEmptySlotsKeepNulls()
    {
        var data = UserDataJson.Deserialize<UserData>("""
            {"Inventory":{"Weapons":[null,{"Id":1,"Opts":[null]},null]},"Camp":{"Furnace":[null,{"Count":3}],"Regions":["ice",null]}}
            """)!;
        // Nulls are kept as empty slots of the furnace. The lists of weapons, options and regions have no slots, so nulls are removed.
        Assert.Empty(Assert.Single(data.Inventory.Weapons).Opts);
        Assert.Equal([null, 3], data.Camp.Furnace.Select(static job => job?.Count));
        Assert.Equal(["ice"], data.Camp.Regions);
    }

    [Theory]
    [InlineData(float.NaN)]
    [InlineData(float.NegativeInfinity)]
    public void InfinityAndNotANumberAreNeverWritten(float unusable)
    {
        var cave = new CaveData { Hp = unusable, HeroX = unusable, Torches = [[unusable, 2]] };
        var loaded = UserDataJson.Deserialize<CaveData>(UserDataJson.Serialize(cave))!;
        // After loading, a field with an unusable number has its initial value again, and an element of a list is 0.
        Assert.Equal((-1, 0), (loaded.Hp, loaded.HeroX));
        Assert.Equal([0, 2], loaded.Torches[0]);
    }

    [Fact]
    public void EmptyTextsGiveNullAndMalformedOnesThrow()
    {
        Assert.All(["", " \n", "null"], text => Assert.Null(UserDataJson.Deserialize<UserData>(text)));
        Assert.All(["{", "{}x", "[]", "5", """{"Camp":5}""", """{"Camp":{"Lv":1.5}}""", """{"Common":{"SaveCount":9e9}}""",
                """{"Cave":{"Hp":1e99}}"""],
            text => Assert.ThrowsAny<Exception>(() => UserDataJson.Deserialize<UserData>(text)));
    }

    [Fact]
    public void ADamagedTextIsReadOrThrowsAnExpectedException()
    {
        var random = new Random(3);
        const string JsonCharacters = "{}[],:\"\\0-9eE.ntu";
        var text = UserDataJson.Serialize(TestSaves.CreateRandom(random)).ToCharArray();
        for (var i = 0; i < 2000; i++)
        {
            // Replace up to three characters by others that have a meaning in JSON.
            var broken = (char[])text.Clone();
            for (var n = random.Next(1, 4); n > 0; n--) broken[random.Next(broken.Length)] = JsonCharacters[random.Next(JsonCharacters.Length)];
            try
            {
                UserDataJson.Deserialize<UserData>(new string(broken));
            }
            catch (Exception e) when (e is JsonException or FormatException or InvalidOperationException or OverflowException)
            {
                // These are the exceptions that callers expect.
            }
        }
    }
}
