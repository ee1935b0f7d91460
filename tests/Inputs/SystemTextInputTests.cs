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
        system.Compose("고");
        system.End();
        system.Begin(default);
        system.Compose("");
        system.Type("고");
        Assert.Equal("", Typed);

        system.Type("고");
        system.Compose("양");
        system.End();
        system.Compose("야");
        system.Type("양");
        Assert.Equal("고양", Typed);
    }
}
