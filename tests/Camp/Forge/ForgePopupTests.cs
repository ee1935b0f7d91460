using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Camp.Forge;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.DevTools;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Camp.Forge;

public sealed class ForgePopupTests : FieldTest
{
    private static ForgePopup Screen => PopupManager.Instance.FindOpen<ForgePopup>()!;

    private static ForgeRecipeTile[] RecipeTiles =>
        [.. Screen.needs.Object.Children.Where(static c => c.IsActive).Select(static c => c.Require<ForgeRecipeTile>())];

    [Fact]
    public void ACraftedPieceIsPaidEquippedAndSavedInOneStep()
    {
        using var folder = new TestFolder();
        OpenForge();
        // The first pick costs 10 dirt and 10 stones.
        Assert.False(Screen.craftButton.Button.IsInteractable);
        Inventory.AddMat("dirt", 12);
        Inventory.AddMat("stone", 10);
        Screen.Refresh();
        UserDataManager.SaveDirectory = folder.Path;
        CheatFlags.NoSave = false;
        var badSaves = 0;
        UserDataManager.Instance.Saving += () =>
        {
            // If the game were killed after this save, the player must have the pick or still have the materials.
            if (Inventory.Total("stone") == 0 && CraftBalance.Owned(CraftBalance.Cat.Pick, 1) == 0) badSaves++;
        };

        Screen.craftButton.Button.Click();
        Assert.Equal(1, CraftBalance.Owned(CraftBalance.Cat.Pick, 1));
        Assert.Equal((2, 0), (Inventory.Total("dirt"), Inventory.Total("stone")));
        Assert.Equal(0, badSaves);
        // The screen presents the new pick. The hero already holds it, so there is no button for that.
        Assert.True(Screen.reveal.IsPlaying);
        Assert.False(Screen.equipButton.Object.IsActive);
        Game.RunSeconds(3.3f);
        Assert.False(Screen.reveal.IsPlaying);
        Screen.confirmButton.Button.Click();
        Assert.False(Screen.reveal.Object.IsActive);

        // Now the screen shows the recipe of the next pick: its materials, and the present pick, which is used up.
        var materials = CraftBalance.Cost(CraftBalance.Cat.Pick, 2);
        Assert.Equal(materials.Count + 1, RecipeTiles.Length);

        // Finish writing the save, because its folder is deleted at the end of this test.
        UserDataManager.Instance.SaveImmediate();
        CheatFlags.NoSave = true;
    }

    [Fact]
    public void ANewPickaxeShowsHowMuchStrongerItIsThanTheOldOne()
    {
        OpenForge();
        foreach (var tier in (int[])[1, 2])
            foreach (var (key, n) in CraftBalance.Cost(CraftBalance.Cat.Pick, tier)) Inventory.AddMat(key, n);
        Screen.Refresh();
        for (var tier = 1; tier <= 2; tier++)
        {
            Screen.craftButton.Button.Click();
            RunFrames(20);
            Screen.reveal.skipArea.Click();
            // Close the first reveal. The second one stays open, because its text is checked below.
            if (tier == 1) Screen.confirmButton.Button.Click();
        }
        var gain = CraftBalance.Stat(CraftBalance.Cat.Pick, 2) - CraftBalance.Stat(CraftBalance.Cat.Pick, 1);
        Assert.Contains($"▲{gain:N0}", Screen.reveal.statText.Text);
    }

    [Theory]
    [InlineData(1, true, false, "This uses up your equipped piece. The new one takes its place")]
    [InlineData(3, true, false, "This uses up your equipped piece. The new one takes its place\nThe bonuses on your Iron Sword will be lost")]
    [InlineData(3, true, true, "This uses up your equipped piece. The new one takes its place\n" +
        "The bonuses on your Iron Sword will be lost\nYou'll also lose the new bonuses you rolled")]
    [InlineData(3, false, false, "The bonuses on your Iron Sword will be lost")]
    [InlineData(1, false, false, "")]
    public void TheScreenWarnsAboutWhatIsLostWithTheOldPiece(int tier, bool isWorn, bool hasUnacceptedBonuses, string warning)
    {
        OpenForge();
        Loc.Set("en");
        var piece = CraftBalance.MakeGear(CraftBalance.Cat.Weapon, tier);
        if (hasUnacceptedBonuses) piece.NewOpts = piece.Opts;
        CraftBalance.List(CraftBalance.Cat.Weapon).Add(piece);
        if (isWorn) CraftBalance.Equip(CraftBalance.Cat.Weapon, piece.Id);
        // Give the player the materials for the next weapon. Making the next weapon would use up the old one.
        foreach (var (key, n) in CraftBalance.Cost(CraftBalance.Cat.Weapon, tier + 1)) Inventory.AddMat(key, n);
        Screen.tabs[(int)CraftBalance.Cat.Weapon].onTap!();
        Assert.Equal(warning, Screen.lossText.Text);
        // The note around the warning is hidden when there is nothing to lose.
        Assert.Equal(warning.Length > 0, Screen.wornNote.IsActive);
    }

    [Fact]
    public void ATapOpensTheMaterialsTooltipAndASecondTapClosesIt()
    {
        OpenForge();
        var tile = RecipeTiles[0];
        tile.Object.Require<Engine.Ui.Button>().Click();
        Assert.True(Screen.materialTooltip.Object.IsActive);
        Assert.Equal(tile.MaterialName, Screen.tooltipTitle.Text);
        // The tooltip stays 12 pixels away from the left edge of the panel. Allow for rounding errors.
        const float Margin = 11.9f;
        Assert.True(Screen.materialTooltip.GetRectIn(Screen.panel).Min.X >= Screen.panel.LocalRect.Min.X + Margin);
        tile.Object.Require<Engine.Ui.Button>().Click();
        Assert.False(Screen.materialTooltip.Object.IsActive);
    }

    [Fact]
    public void ATapDuringTheRevealJumpsToItsEnd()
    {
        OpenForge();
        // A preview shows a weapon without making it, so the player doesn't get it.
        Screen.PreviewReveal(CraftBalance.Cat.Weapon, gearTier: 7);
        RunFrames(20);
        Screen.reveal.skipArea.Click();
        Assert.False(Screen.reveal.IsPlaying);
        Assert.Contains(CraftBalance.Stat(CraftBalance.Cat.Weapon, 7).ToString("N0"), Screen.reveal.statText.Text);
        // The boxes with the weapon's options have grown to their full size.
        Assert.All(Screen.reveal.pills, static p => Assert.Equal(Vector2.One, p.Object.Scale));
        Assert.True(Screen.equipButton.Object.IsActive);
        Screen.equipButton.Button.Click();
        Assert.Equal(0, CraftBalance.Owned(CraftBalance.Cat.Weapon, 7));
    }

    private void OpenForge()
    {
        LoadTablesAndAtlases();
        OpenField();
        PopupManager.Instance.OpenPopup<ForgePopup>();
        Assert.True(Game.RunUntil(static () => PopupManager.Instance.IsOpen<ForgePopup>()));
        RunFrames();
    }
}
