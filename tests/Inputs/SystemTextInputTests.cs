using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Platform;
using Lampwarren.Tests.Ui;

namespace Lampwarren.Tests.Inputs;

public sealed class SystemTextInputTests : UiTest
{
    private static string Typed => string.Concat(Input.Keystrokes.Select(static stroke => stroke.Typed));

    [Fact]
    public unsafe void AcceptedCompositionIsNotTypedAgain()
    {
        // There is no window. The test sends the events of the input method itself.
        var system = new SystemTextInput(null);
        // The player leaves a text field while a syllable is still open. The field keeps the syllable.
        system.Compose("고");
        system.End();
        // The player enters the next text field. Only now the input method sends the syllable. It must not be typed a second time.
        system.Begin(default);
        system.Compose("");
        system.Type("고");
        Assert.Equal("", Typed);

        // If the same syllable comes once more, the player has typed it again.
        system.Type("고");
        // The player leaves the field with an open syllable again. But then the input method begins another one.
        system.Compose("양");
        system.End();
        system.Compose("야");
        // So this is the end of the new syllable, even though it's the same as the old one.
        system.Type("양");
        Assert.Equal("고양", Typed);
    }
}
