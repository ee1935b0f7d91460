using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Text;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Text;

public sealed class TextEntryTests : GameTest
{
    private readonly TextEntry entry = new() { MaxLength = 8 };
    private readonly List<string> changes = [];
    private int submitCount;

    public TextEntryTests()
    {
        entry.Changed += () => changes.Add(entry.Text);
        entry.Submitted += () => submitCount++;
    }

    [Fact]
    public void KoreanIsComposedInPlaceAndEnterFinishesSyllableAndLine()
    {
        entry.Text = "냥이";
        Press(Key.Left);
        foreach (var step in new[] { "ㅁ", "모", "목" }) Compose(step);
        Assert.Equal((1, 2), (entry.CompositionStart, entry.CompositionEnd));
        Compose("카", typed: "모");
        Assert.Equal(["냥ㅁ이", "냥모이", "냥목이", "냥모카이"], changes);

        Input.ReportText("카");
        Press(Key.Enter);
        Assert.Equal(("냥모카이", 3, 1), (entry.Text, entry.Caret, submitCount));

        // Other keys also finish the syllable and then do their own work. Only Backspace just takes the syllable apart.
        Compose("ㄱ");
        Press(Key.Backspace);
        Compose("", typed: "ㄱ", Key.Left);
        Assert.Equal(("냥모카ㄱ이", 3), (entry.Text, entry.Caret));
        Compose("ㄱ");
        Compose("", typed: "", Key.Backspace);
        Assert.Equal(("냥모카ㄱ이", 3), (entry.Text, entry.Caret));
    }

    /// <summary>During a slow frame, several keys and texts may arrive at once.</summary>
    [Fact]
    public void KeysAndTextOfOneFrameKeepTheirOrder()
    {
        entry.Text = "Moka";
        Input.ReportKeyDown(Key.Backspace);
        Input.ReportText("i");
        Press();
        Assert.Equal("Moki", entry.Text);
        Input.ReportKeyDown(Key.Left);
        Input.ReportText("x");
        Input.ReportKeyDown(Key.Backspace);
        Input.ReportKeyDown(Key.End);
        Input.ReportText("!");
        Press();
        Assert.Equal("Moki!", entry.Text);

        // A key may be reported before the syllable that it finished, or before a syllable that begins after it.
        Compose("ㅇ");
        Input.ReportKeyDown(Key.Left);
        Compose("", typed: "ㅇ");
        Assert.Equal(("Moki!ㅇ", 5), (entry.Text, entry.Caret));
        Input.ReportKeyDown(Key.Backspace);
        Compose("냥");
        Assert.Equal("Moki냥ㅇ", entry.Text);
    }

    [Fact]
    public void KeysBelongToTheInputMethodWhileItComposes()
    {
        entry.Text = "a";
        Compose("なか");
        Press(Key.Backspace);
        Assert.Equal("aなか", entry.Text);

        // Here, Enter only selects the ideographs. It must not submit the text.
        Input.ReportText("中");
        Press(Key.Enter);
        Assert.Equal(("a中", 0), (entry.Text, submitCount));
        Press(Key.Enter);
        Assert.Equal(1, submitCount);
    }

    [Fact]
    public void MaxLengthLimitsTypedTextButNotTheComposition()
    {
        entry.Text = "123456";
        Compose("なかむら");
        Assert.Equal("123456なかむら", entry.Text);
        Type("中村さん");
        Assert.Equal("123456中村", entry.Text);
        Compose("あ");
        Assert.Equal("123456中村", entry.Text);

        entry.Text = "1234567";
        Type("😀"); // only half of it would fit
        Assert.Equal("1234567", entry.Text);
    }

    [Fact]
    public void AcceptedCompositionStays()
    {
        Compose("고양이");
        entry.AcceptComposition();
        Compose("");
        Assert.Equal("고양이", entry.Text);
    }

    [Fact]
    public void CaretAndSelectionFollowTheKeys()
    {
        Type("a😀bc");
        Press(Key.Left, Key.Left, Key.Left);
        Assert.Equal(1, entry.Caret);
        Press(Key.Delete);
        Assert.Equal("abc", entry.Text);
        Input.ReportKeyDown(Key.End, shift: true);
        Press();
        Assert.Equal((1, 3), (entry.SelectionStart, entry.SelectionEnd));
        Type("x");
        Assert.Equal("ax", entry.Text);
        Input.ReportKeyDown(Key.A, control: true);
        Press(Key.Backspace, Key.Backspace);
        Assert.Equal("", entry.Text);
    }

    private void Compose(string text, string typed = "", params Key[] keys)
    {
        if (typed.Length > 0) Input.ReportText(typed);
        Input.ReportComposition(text);
        Press(keys);
    }

    private void Type(string text)
    {
        Input.ReportText(text);
        Press();
    }

    private void Press(params Key[] keys)
    {
        foreach (var key in keys) Input.ReportKeyDown(key);
        entry.Update();
        Input.EndFrame();
    }
}
