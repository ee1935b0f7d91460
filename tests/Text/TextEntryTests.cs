using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Text;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Text;

public sealed class TextEntryTests : GameTest
{
    private const int MaxLength = 8;

    private readonly TextEntry entry = new() { MaxLength = MaxLength };
    private readonly List<string> changedTexts = [];
    private int submitCount;

    public TextEntryTests()
    {
        entry.Changed += () => changedTexts.Add(entry.Text);
        entry.Submitted += () => submitCount++;
    }

    [Fact]
    public void KoreanSyllablesAreComposedAtTheCaret()
    {
        entry.Text = "냥이";
        Press(Key.Left);
        // The syllable grows with each letter. A letter that doesn't fit into it begins the next one.
        foreach (var step in new[] { "ㅁ", "모", "뫀" }) Compose(step);
        Assert.Equal(1, entry.UnfinishedWordStart);
        Assert.Equal(2, entry.UnfinishedWordEnd);
        // The input method finishes "모" and begins the next syllable.
        Compose("카", finished: "모");
        Assert.Equal(["냥ㅁ이", "냥모이", "냥뫀이", "냥모카이"], changedTexts);
    }

    [Fact]
    public void EnterFinishesTheSyllableAndSubmitsTheText()
    {
        entry.Text = "냥모이";
        Press(Key.Left);
        Compose("카");
        // The input method finishes the syllable, and also passes the key on.
        Input.ReportText("카");
        Press(Key.Enter);
        Assert.Equal("냥모카이", entry.Text);
        Assert.Equal(3, entry.Caret);
        Assert.Equal(1, submitCount);
    }

    [Fact]
    public void KeysThatChangeAnUnfinishedSyllableDoNotDeleteFinishedOnes()
    {
        entry.Text = "냥모카이";
        Press(Key.Left);
        // Backspace takes "가" apart. The input method does that itself and reports what is left, so the field must not delete anything.
        Compose("ㄱ");
        Press(Key.Backspace);
        // Other keys finish the syllable and then do their own work. This one moves the caret before the syllable.
        Compose("", finished: "ㄱ", keys: Key.Left);
        Assert.Equal("냥모카ㄱ이", entry.Text);
        Assert.Equal(3, entry.Caret);
        Compose("ㄱ");
        // This syllable has only one letter, so Backspace removes all of it.
        Compose("", finished: "", keys: Key.Backspace);
        Assert.Equal("냥모카ㄱ이", entry.Text);
        Assert.Equal(3, entry.Caret);
    }

    /// <summary>During a slow frame, several keys and texts may arrive at once.</summary>
    [Fact]
    public void KeysAndTextOfOneFrameKeepTheirOrder()
    {
        entry.Text = "Moka";
        Input.ReportKeyDown(Key.Backspace);
        Input.ReportText("i");
        RunFrame();
        Assert.Equal("Moki", entry.Text);
        // Type "x" before the last letter, delete it again, and go on at the end of the line.
        Input.ReportKeyDown(Key.Left);
        Input.ReportText("x");
        Input.ReportKeyDown(Key.Backspace);
        Input.ReportKeyDown(Key.End);
        Input.ReportText("!");
        RunFrame();
        Assert.Equal("Moki!", entry.Text);
    }

    [Fact]
    public void KeysWorkInTheSameFrameAsASyllable()
    {
        entry.Text = "Moki!";
        Compose("ㅇ");
        // The arrow finishes the syllable, but is reported first. It must move the caret before the syllable.
        Input.ReportKeyDown(Key.Left);
        Compose("", finished: "ㅇ");
        Assert.Equal("Moki!ㅇ", entry.Text);
        Assert.Equal(5, entry.Caret);
        // Backspace deletes the "!". In the same frame, a new syllable begins in its place.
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

        // The input method offers ideographs for this word. Enter selects one of them, and must not submit the text.
        Input.ReportText("中");
        Press(Key.Enter);
        Assert.Equal("a中", entry.Text);
        Assert.Equal(0, submitCount);
        Press(Key.Enter);
        Assert.Equal(1, submitCount);
    }

    [Fact]
    public void MaxLengthLimitsTypedTextButNotTheComposition()
    {
        // There is room for two more characters. A composition may be longer, because it becomes shorter when the player selects ideographs for it.
        entry.Text = "123456";
        Compose("なかむら");
        Assert.Equal("123456なかむら", entry.Text);
        Type("中村さん");
        Assert.Equal("123456中村", entry.Text);
        Assert.Equal(MaxLength, entry.Text.Length);
        // In a full line, no composition can begin.
        Compose("あ");
        Assert.Equal("123456中村", entry.Text);

        // An emoji counts as two characters, so only half of it would fit.
        entry.Text = "1234567";
        Type("😀");
        Assert.Equal("1234567", entry.Text);
    }

    [Fact]
    public void AnUnfinishedWordIsKeptWhenThePlayerLeavesTheTextField()
    {
        // The input method clears its composition after the player has left the field.
        Compose("고양이");
        entry.AcceptUnfinishedWord();
        Compose("");
        Assert.Equal("고양이", entry.Text);
    }

    [Fact]
    public void CaretAndSelectionFollowTheKeys()
    {
        // The caret goes over the whole emoji at once, and the next key deletes the whole emoji.
        Type("a😀bc");
        Press(Key.Left, Key.Left, Key.Left);
        Assert.Equal(1, entry.Caret);
        Press(Key.Delete);
        Assert.Equal("abc", entry.Text);
        Input.ReportKeyDown(Key.End, shift: true);
        RunFrame();
        Assert.Equal(1, entry.SelectionStart);
        Assert.Equal(3, entry.SelectionEnd);
        Type("x");
        Assert.Equal("ax", entry.Text);
        Input.ReportKeyDown(Key.A, control: true);
        Press(Key.Backspace, Key.Backspace);
        Assert.Equal("", entry.Text);
    }

    /// <summary>Reports what the input method does in one frame: it finishes a text, shows an unfinished one, and passes keys on.</summary>
    private void Compose(string unfinished, string finished = "", params Key[] keys)
    {
        if (finished.Length > 0) Input.ReportText(finished);
        Input.ReportUnfinishedWord(unfinished);
        Press(keys);
    }

    private void Type(string text)
    {
        Input.ReportText(text);
        RunFrame();
    }

    private void Press(params Key[] keys)
    {
        foreach (var key in keys) Input.ReportKeyDown(key);
        RunFrame();
    }

    private void RunFrame()
    {
        entry.Update();
        Input.EndFrame();
    }
}
