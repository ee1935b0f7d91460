using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.DevTools;
using Lampwarren.Game.Hud.Tutorial;

namespace Lampwarren.Tests.Support;

public static class TestSave
{
    /// <summary>Starts a new save that is never written to a file. The tutorial is already completed.</summary>
    public static UserData CreateInMemory()
    {
        CheatFlags.NoSave = true;
        var save = UserDataManager.Instance.Data = new UserData();
        FieldTutorial.MarkAllAsDone(save.Camp);
        return save;
    }
}
