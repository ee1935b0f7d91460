using Lampwarren.Engine.Platform;
using Lampwarren.Game.Core.Boot;
using Lampwarren.Game.Core.Texts;

var options = ProgramOptions.Parse(args, out var problem);
if (options == null)
{
    Console.Error.WriteLine(problem);
    return 1;
}
return GameProgram.Run(options, () =>
{
    Loc.DeviceLanguage = Device.Language("en", "ko", "ja");
    GameStart.Run();
});
