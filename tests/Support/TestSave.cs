using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.DevTools;
using Lampwarren.Game.Hud.Tutorial;

namespace Lampwarren.Tests.Support;

public static class TestSave
{
    /// <summary>A new save tree of a player who needs no tutorial, for tests that play without a disk.</summary>
    public static UserData InMemory()
    {
        CheatFlags.NoSave = true;
        var save = UserDataManager.Instance.Data = new UserData();
        FieldTutorial.Skip(save.Camp);
        return save;
    }
}
