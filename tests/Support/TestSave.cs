using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.DevTools;

namespace Lampwarren.Tests.Support;

public static class TestSave
{
    /// <summary>A new save tree as after the boot, for tests that play without a disk.</summary>
    public static UserData InMemory()
    {
        CheatFlags.NoSave = true;
        return UserDataManager.Instance.Data = new UserData();
    }
}
