/*
 * Turns the command line into options, completes them and runs the game, whose result becomes the
 * exit code. Arguments that can't be used end it with 1.
 */
using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Platform;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Start;

var options = ProgramOptions.Parse(args, out var problem);
if (options == null)
{
    Console.Error.WriteLine(problem);
    return 1;
}
options = options with
{
    Version = BuildSettings.Get("Version"),
    WindowIconPaths = [BakedFiles.GetPath("Title/icon-64.png"), BakedFiles.GetPath("Title/icon-16.png")],
    GetSaveFolderErrorByIsLocked = GameStart.GetDataFolderProblem,
};
// Set before the game starts, which happens inside the next call.
Loc.DeviceLanguage = Device.ChooseLanguage("en", "ko", "ja");
return GameProgram.Run(options, GameStart.Run);
