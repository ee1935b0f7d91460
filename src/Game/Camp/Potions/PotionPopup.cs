using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Training;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Camp.Potions;

/// <summary>The potion seller's stall.</summary>
public sealed class PotionPopup : PixelPopup
{
    private const string DefaultLine = "potion_line_default";

    private static readonly string[] Thanks = ["potion_thanks_0", "potion_thanks_1", "potion_thanks_2"];

    public NpcBox npc = null!;
    public Label gemText = null!;
    public LinearLayout rows = null!;
    public Func<PotionRow> rowTemplate = null!;

    private string line = DefaultLine;

    public override void OnOpen()
    {
        line = DefaultLine;
        base.OnOpen();
    }

    public override void Refresh()
    {
        npc.Set("potion", Loc.Get(line));
        var gems = Data.Currency.Gems;
        gemText.Text = gems.ToString("N0");
        var all = PixelUi.Sync(rows, rowTemplate, TrainBalance.Potions.Length);
        for (var i = 0; i < all.Count; i++)
        {
            var potion = TrainBalance.Potions[i];
            all[i].Bind(potion, gems, [Pays] () => Buy(potion));
        }
    }

    private void Buy(TrainBalance.Potion potion)
    {
        var before = TrainBalance.PotCount(potion.Id);
        if (TrainBalance.Buy(potion.Id) is { } told) Toast(told);
        if (TrainBalance.PotCount(potion.Id) > before) line = Thanks[Rand.Looks.NextInt(0, Thanks.Length)];
        Refresh();
    }
}
