using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Audio;

namespace Lampwarren.Bake.Checks;

/// <summary>Measures the sound bank, prints what it finds, and draws and writes the sounds when given a folder.</summary>
public static class SoundCheck
{
    public static int Run(string? folder)
    {
        var clips = ClipFile.Read(BakedFiles.Path("Audio/SfxBank"));
        var all = clips.AsParallel().AsOrdered().Select(c => (c.Group, Measure: new Measure(c.Clip))).ToList();
        Console.WriteLine(Measure.Head);
        foreach (var (_, m) in all) Console.WriteLine(m);
        return 0;
    }
}
