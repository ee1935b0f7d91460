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

        // From now on, the same syllable is a new one.
        system.Type("고");
        // The player leaves the field again, but composes another syllable before the old one arrives. Then nothing is ignored.
        system.Compose("양");
        system.End();
        // The input method goes on, although there is no text field now.
        system.Compose("야");
        system.Type("양");
        Assert.Equal("고양", Typed);
    }
}
