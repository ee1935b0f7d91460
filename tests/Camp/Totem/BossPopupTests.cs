using System.Globalization;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Camp;
using Lampwarren.Game.Camp.Totem;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Bosses;
using Lampwarren.Game.Rules.Materials;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Camp.Totem;

public sealed class BossPopupTests : FieldTest
{
    private static BossPopup Screen => PopupManager.Instance.FindOpen<BossPopup>()!;

    private static CampData Camp => UserDataManager.Instance.Data.Camp;

    public BossPopupTests()
    {
        LoadTablesAndAtlases();
        OpenField();
        Loc.Set("en");
    }

    public static TheoryData<string, int> Fights
    {
        get
        {
            var all = new TheoryData<string, int>();
            foreach (var boss in BossBalance.All)
                for (var difficulty = 1; difficulty <= 2; difficulty++) all.Add(boss.Id, difficulty);
            return all;
        }
    }

    [Theory]
    [MemberData(nameof(Fights))]
    public void TheListedRewardsMatchTheRealOnes(string id, int difficulty)
    {
        // Wins each fight many times and compares the loot with what the screen has announced.
        const int WinCount = 400;
        var boss = BossBalance.Get(id)!;
        foreach (var hasWonBefore in (bool[])[false, true])
        {
            SetEarlierWins();
            // The screen shows a number of tokens as "×2", a number of wall materials as "40~60", and a chance as "15%" or "Always".
            var listedRewards = BossPopup.GetRewards(boss, difficulty).ToDictionary(static r => r.Name, static r => r.Value);
            var (staffCount, accessoryCount) = (0, 0);
            for (var i = 0; i < WinCount; i++)
            {
                // Each win changes the rewards of the next one, so set the earlier wins again.
                SetEarlierWins();
                var loot = BossRewards.RecordWinAndRollLoot(id, difficulty);
                Assert.Equal(listedRewards.GetValueOrDefault("Boss Token", "×0"), "×" + loot.Token);
                AssertWallMaterialsMatchListedRanges(loot, listedRewards);
                if (loot.Staff != null) staffCount++;
                if (loot.Acc != null) accessoryCount++;
            }
            Assert.Equal(ParseChance(listedRewards[Loc.Get("bosspop_staff")]), (float)staffCount / WinCount, tolerance: 0.06f);
            if (boss.Acc == null) Assert.Equal(0, accessoryCount);
            else Assert.Equal(ParseChance(listedRewards[boss.AccName!]), (float)accessoryCount / WinCount, tolerance: 0.08f);

            // Cleared contains the highest difficulty on which the player has won, and KeyAcc whether they have received the boss's accessory.
            void SetEarlierWins() => (Camp.Cleared[id], Camp.KeyAcc[id]) = (hasWonBefore ? difficulty : difficulty - 1, hasWonBefore);
        }

        static float ParseChance(string value) => value == "Always" ? 1 : float.Parse(value.TrimEnd('%'), CultureInfo.InvariantCulture) / 100;
    }

    private static void AssertWallMaterialsMatchListedRanges(BossLoot loot, Dictionary<string, string> listedRewards)
    {
        var wallMaterials = loot.Mats.Where(static m => MaterialCatalog.Get(m.Key)!.Kind == MaterialCatalog.Kind.Wall).ToArray();
        Assert.Equal(listedRewards.Values.Count(static v => v.Contains('~')), wallMaterials.Length);
        foreach (var (key, count) in wallMaterials)
        {
            var range = listedRewards[MaterialCatalog.Get(key)!.Name].Split('~').Select(int.Parse).ToArray();
            Assert.InRange(count, range[0], range[1]);
        }
    }

    [Fact]
    public void HardModeOpensAfterANormalWinAndTheButtonStartsTheFight()
    {
        // The totem offers the bosses that were beaten in the present cave (BossDown). A hard fight also needs a recorded normal win (Cleared).
        UnlockBossesAtTotem("slime");
        OpenBossPopup();
        Assert.Equal("Slime King", Screen.nameText.Text);
        // Hard is still locked, so the button for a normal fight stays.
        Screen.hardTab.onTap!();
        Assert.True(Screen.goButton.Object.IsActive);
        Camp.Cleared["slime"] = 1;
        Screen.hardTab.onTap!();
        Assert.False(Screen.goButton.Object.IsActive);
        Assert.True(Screen.goHardButton.Object.IsActive);
        Screen.goHardButton.Button.Click();
        RunFrames(2);
        Assert.False(PopupManager.Instance.IsAnyOpen);
        Assert.Equal(("slime", 2), (BossFight.Instance!.Core!.Def.Id, BossFight.Instance.Core.Diff));
    }

    [Fact]
    public void UnbeatenBossesAreLockedAndNormalFightsOpenInOrder()
    {
        // A boss is locked until it is beaten in the cave. In the list, the Slime King has number 0, and the Bramble Lancer ("moss") has number 2.
        UnlockBossesAtTotem("slime", "moss");
        OpenBossPopup();
        // Boss 1 is locked. Instead of its region and its results, the screen shows a message and a grey button (offButton).
        Screen.Pick(1);
        Assert.True(Screen.lockMsg.IsActive);
        Assert.False(Screen.areaTag.IsActive);
        Assert.True(Screen.offButton.Object.IsActive);
        Assert.False(Screen.hardPill.Object.IsActive);
        Screen.offButton.Button.Click();
        Assert.True(PopupManager.Instance.IsOpen<BossPopup>());
        // Boss 2 isn't locked. But at the totem, the player has to beat the bosses in their order.
        Screen.Pick(2);
        Assert.False(Screen.lockMsg.IsActive);
        Assert.True(Screen.offButton.Object.IsActive);
        Assert.Equal("Beat the Slime King on Normal first", Screen.offButton.label!.Text);
        // There are no bosses with these numbers.
        Screen.Pick(8);
        Screen.Pick(-1);
        Assert.Equal("Bramble Lancer", Screen.nameText.Text);
    }

    [Fact]
    public void ADoubleClickOnABossChoosesThatBoss()
    {
        OpenBossPopup();
        // The chosen boss is in the middle of the row.
        var middle = Screen.icons.Length / 2;
        for (var slot = 0; slot < Screen.icons.Length; slot++)
        {
            Screen.Pick(3);
            WaitWhilePlayerReadsScreen();
            // The first tap moves the row, so that another boss is under the pointer at the second tap.
            var face = Screen.icons[slot].Area;
            Tap(face);
            Tap(face);
            Assert.Equal(BossBalance.All[3 + slot - middle].Name, Screen.nameText.Text);
        }

        // Each tap on the icon to the right of the middle chooses the next boss. But a tap only counts when the player has seen the change, which
        // takes 0.4 seconds. These taps come every 0.25 seconds, so the second and the fourth are ignored.
        Screen.Pick(0);
        WaitWhilePlayerReadsScreen();
        for (var i = 0; i < 5; i++)
        {
            Tap(Screen.icons[middle + 1].Area);
            RunFrames(11); // A quarter of a second, together with the 4 frames of the tap.
        }
        Assert.Equal(BossBalance.All[3].Name, Screen.nameText.Text);
    }

    /// <summary>Only bosses that were beaten in the cave can be fought at the totem.</summary>
    private static void UnlockBossesAtTotem(params string[] ids)
    {
        foreach (var id in ids) Field.Save!.Data.BossDown.Add(id);
    }

    private void OpenBossPopup()
    {
        Field.Camp!.Press(CampSite.Act.Totem);
        Assert.True(Game.RunUntil(static () => PopupManager.Instance.IsOpen<BossPopup>()));
    }
}
