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
        ChangeTextFieldWhileComposing("고");
        // Only now the input method sends the syllable, which the first field has kept. It must not be typed a second time.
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
        ChangeTextFieldWhileComposing("양");
        // The player begins a new syllable in the second field and finishes it. It is the same as the one in the first field.
        system.Compose("야");
        system.Type("양");
        Assert.Equal("양", Typed);
    }

    private void ChangeTextFieldWhileComposing(string unfinishedSyllable)
    {
        system.Compose(unfinishedSyllable);
        system.End();
        system.Begin(default);
    }
}
