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
    private static BossPopup Board => PopupManager.Instance.Find<BossPopup>()!;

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
    public void TheBoardPromisesWhatTheFightPays(string id, int diff)
    {
        const int Times = 400;
        var boss = BossBalance.Get(id)!;
        foreach (var again in (bool[])[false, true])
        {
            Reset();
            var promised = BossPopup.GetRewards(boss, diff).ToDictionary(static r => r.Name, static r => r.Value);
            var (staffs, accs) = (0, 0);
            for (var i = 0; i < Times; i++)
            {
                Reset();
                var loot = BossRewards.Make(id, diff);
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
                (Camp.Cleared[id], Camp.KeyAcc[id]) = (again ? diff : diff - 1, again);
            }
        }

        static float Share(string value) => value == "Always" ? 1 : float.Parse(value.TrimEnd('%'), CultureInfo.InvariantCulture) / 100;
    }

    [Fact]
    public void HardOpensAfterANormalWinAndGoBeginsTheFight()
    {
        Beaten("slime");
        Open();
        Assert.Equal("Slime King", Board.nameText.Text);
        Board.hardTab.onTap!();
        Assert.True(Board.goButton.Object.IsActive);
        Camp.Cleared["slime"] = 1;
        Board.hardTab.onTap!();
        Assert.Equal((false, true), (Board.goButton.Object.IsActive, Board.goHardButton.Object.IsActive));
        Board.goHardButton.Button.Click();
        RunFrames(2);
        Assert.Equal((false, "slime", 2), (PopupManager.Instance.IsAnyOpen, BossFight.Instance!.Core!.Def.Id, BossFight.Instance.Core.Diff));
    }

    [Fact]
    public void WhoWasNeverBeatenIsAShadowAndNormalFightsComeInTheirOrder()
    {
        Beaten("slime", "moss");
        Open();
        Board.Pick(1);
        Assert.Equal((true, false, true, false), (Board.lockMsg.IsActive, Board.areaTag.IsActive, Board.offButton.Object.IsActive, Board.hardPill.Object.IsActive));
        Board.offButton.Button.Click();
        Assert.True(PopupManager.Instance.IsOpen<BossPopup>());
        Board.Pick(2);
        Assert.Equal((false, true), (Board.lockMsg.IsActive, Board.offButton.Object.IsActive));
        Assert.Equal("First beat the Slime King on Normal", Board.offButton.label!.Text);
        Board.Pick(8);
        Board.Pick(-1);
        Assert.Equal("Bramble Lancer", Board.nameText.Text);
    }

    /// <summary>The first click moves the row.</summary>
    [Fact]
    public void ADoubleClickOnAFaceChoosesThatBoss()
    {
        Open();
        for (var slot = 0; slot < Board.icons.Length; slot++)
        {
            Board.Pick(3);
            WaitBeforeTap();
            var face = Board.icons[slot].Area;
            Tap(face);
            Tap(face);
            Assert.Equal(BossBalance.All[3 + slot - Board.icons.Length / 2].Name, Board.nameText.Text);
        }

        // Who taps on goes on with the row, as soon as he can see who is chosen.
        Board.Pick(0);
        WaitBeforeTap();
        for (var i = 0; i < 5; i++)
        {
            Tap(Board.icons[Board.icons.Length / 2 + 1].Area);
            RunFrames(11);
        }
        Assert.Equal(BossBalance.All[3].Name, Board.nameText.Text);
    }

    private static void Beaten(params string[] ids)
    {
        foreach (var id in ids) Field.Save!.Data.BossDown.Add(id);
    }

    private void Open()
    {
        Field.Camp!.Press(CampSite.Act.Totem);
        Assert.True(Game.RunUntil(static () => PopupManager.Instance.IsOpen<BossPopup>()));
    }
}
