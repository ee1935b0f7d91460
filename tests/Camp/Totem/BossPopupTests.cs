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
    private static BossPopup Screen => PopupManager.Instance.Find<BossPopup>()!;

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
                for (var diff = 1; diff <= 2; diff++) all.Add(boss.Id, diff);
            return all;
        }
    }

    [Theory]
    [MemberData(nameof(Fights))]
    public void TheListedRewardsMatchTheRealOnes(string id, int diff)
    {
        const int Times = 400;
        var boss = BossBalance.Get(id)!;
        foreach (var isRepeated in (bool[])[false, true])
        {
            Reset();
            var promised = BossPopup.GetRewards(boss, diff).ToDictionary(static r => r.Name, static r => r.Value);
            var (staffs, accs) = (0, 0);
            for (var i = 0; i < Times; i++)
            {
                Reset();
                var loot = BossRewards.RecordWinAndRollLoot(id, diff);
                Assert.Equal(promised.GetValueOrDefault("Boss Token", "×0"), "×" + loot.Token);
                if (loot.Staff != null) staffs++;
                if (loot.Acc != null) accs++;
                var walls = loot.Mats.Where(static m => MaterialCatalog.Get(m.Key)!.Kind == MaterialCatalog.Kind.Wall).ToArray();
                Assert.Equal(promised.Values.Count(static v => v.Contains('~')), walls.Length);
                foreach (var (key, n) in walls)
                {
                    var range = promised[MaterialCatalog.Get(key)!.Name].Split('~').Select(int.Parse).ToArray();
                    Assert.InRange(n, range[0], range[1]);
                }
            }
            Assert.Equal(Share(promised[Loc.Get("bosspop_staff")]), (float)staffs / Times, 0.06f);
            if (boss.Acc == null) Assert.Equal(0, accs);
            else Assert.Equal(Share(promised[boss.AccName!]), (float)accs / Times, 0.08f);

            void Reset()
            {
                (Camp.Cleared[id], Camp.KeyAcc[id]) = (isRepeated ? diff : diff - 1, isRepeated);
            }
        }

        static float Share(string value) => value == "Always" ? 1 : float.Parse(value.TrimEnd('%'), CultureInfo.InvariantCulture) / 100;
    }

    [Fact]
    public void HardOpensAfterANormalWinAndTheButtonStartsTheFight()
    {
        MarkBeaten("slime");
        Open();
        Assert.Equal("Slime King", Screen.nameText.Text);
        Screen.hardTab.onTap!();
        Assert.True(Screen.goButton.Object.IsActive);
        Camp.Cleared["slime"] = 1;
        Screen.hardTab.onTap!();
        Assert.Equal((false, true), (Screen.goButton.Object.IsActive, Screen.goHardButton.Object.IsActive));
        Screen.goHardButton.Button.Click();
        RunFrames(2);
        Assert.Equal((false, "slime", 2), (PopupManager.Instance.IsAnyOpen, BossFight.Instance!.Core!.Def.Id, BossFight.Instance.Core.Diff));
    }

    [Fact]
    public void UnbeatenBossesAreLockedAndNormalFightsOpenInOrder()
    {
        MarkBeaten("slime", "moss");
        Open();
        Screen.Pick(1);
        Assert.Equal((true, false, true, false),
            (Screen.lockMsg.IsActive, Screen.areaTag.IsActive, Screen.offButton.Object.IsActive, Screen.hardPill.Object.IsActive));
        Screen.offButton.Button.Click();
        Assert.True(PopupManager.Instance.IsOpen<BossPopup>());
        Screen.Pick(2);
        Assert.Equal((false, true), (Screen.lockMsg.IsActive, Screen.offButton.Object.IsActive));
        Assert.Equal("First beat the Slime King on Normal", Screen.offButton.label!.Text);
        Screen.Pick(8);
        Screen.Pick(-1);
        Assert.Equal("Bramble Lancer", Screen.nameText.Text);
    }

    /// <summary>The first click moves the row, so that another boss is under the pointer at the second click.</summary>
    [Fact]
    public void ADoubleClickOnABossChoosesThatBoss()
    {
        Open();
        for (var slot = 0; slot < Screen.icons.Length; slot++)
        {
            Screen.Pick(3);
            WaitBeforeTap();
            var face = Screen.icons[slot].Area;
            Tap(face);
            Tap(face);
            Assert.Equal(BossBalance.All[3 + slot - Screen.icons.Length / 2].Name, Screen.nameText.Text);
        }

        // Slower taps at the same place move the row on each time.
        Screen.Pick(0);
        WaitBeforeTap();
        for (var i = 0; i < 5; i++)
        {
            Tap(Screen.icons[Screen.icons.Length / 2 + 1].Area);
            RunFrames(11);
        }
        Assert.Equal(BossBalance.All[3].Name, Screen.nameText.Text);
    }

    private static void MarkBeaten(params string[] ids)
    {
        foreach (var id in ids) Field.Save!.Data.BossDown.Add(id);
    }

    private void Open()
    {
        Field.Camp!.Press(CampSite.Act.Totem);
        Assert.True(Game.RunUntil(static () => PopupManager.Instance.IsOpen<BossPopup>()));
    }
}
