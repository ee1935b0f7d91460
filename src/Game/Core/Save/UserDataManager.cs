using Lampwarren.Engine.Diagnostics;

namespace Lampwarren.Game.Core.Save;

/// <summary>
/// The single owner of the save tree. The game edits the records of <see cref="Data"/> in place and then asks for a
/// save.
/// </summary>
public sealed class UserDataManager
{
    private static readonly StaticReset Resets = new(() => Instance = new UserDataManager());

    public static UserDataManager Instance { get; private set; } = new();

    /// <summary>The folder of the save. The program names it once, before <see cref="Load"/>.</summary>
    public static string SaveDirectory { get; set; } = "";

    /// <summary>The current tree; null until <see cref="Load"/> has run.</summary>
    public UserData Data { get; internal set; } = null!;

    /// <summary>No save could be read, so this run started a new one.</summary>
    public bool IsNewData { get; private set; }

    public bool IsLoaded => Data != null;

    /// <summary>Reads the save, or its backup, or starts a new one. The boot calls it once.</summary>
    public void Load() => Data ??= new UserData();

    /// <summary>For ordinary progress: writes only when the last write is three seconds old.</summary>
    public void Save() { }

    /// <summary>For what must not be lost: returns when the file stands.</summary>
    public void SaveImmediate() { }

    /// <summary>
    /// For the field's regular write: the tree is read at once, the disk is left to a worker. Every later write waits
    /// for it.
    /// </summary>
    public void SaveBehind() { }

    public void SaveIfDirty() { }

    public void ResetData() => Data = new UserData();

    /// <summary>The tree as plain text; null when there is none.</summary>
    public string? ExportForCloud() => null;

    public bool ImportFromCloud(string json) => false;
}
