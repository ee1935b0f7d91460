using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Platform;
using Lampwarren.Tests.Ui;

namespace Lampwarren.Tests.Inputs;

public sealed class SystemTextInputTests : UiTest
{
    private static string Typed => string.Concat(Input.Keystrokes.Select(static stroke => stroke.Typed));

    // There is no window. The tests send the events of the input method themselves.
    private readonly unsafe SystemTextInput system = new(null);

    [Fact]
    public void AcceptedCompositionIsNotTypedAgain()
    {
        MoveToNextTextFieldWhileComposing("고");
        // The first field has kept the syllable. The input method sends it only now, and it must not be typed into the second field.
        system.Compose("");
        system.Type("고");
        Assert.Equal("", Typed);
        // If the same syllable comes once more, the player has typed it again.
        system.Type("고");
        Assert.Equal("고", Typed);
    }

    [Fact]
    public void TheSameSyllableIsTypedIfThePlayerComposesItAgain()
    {
        MoveToNextTextFieldWhileComposing("양");
        // The player begins a new syllable in the second field and finishes it. It is the same as the one in the first field.
        system.Compose("야");
        system.Type("양");
        Assert.Equal("양", Typed);
    }

    /// <summary>Leaves a text field before the Korean syllable in it is finished, and enters a second field.</summary>
    private void MoveToNextTextFieldWhileComposing(string unfinishedSyllable)
    {
        system.Compose(unfinishedSyllable);
        system.End();
        system.Begin(default);
    }
}
