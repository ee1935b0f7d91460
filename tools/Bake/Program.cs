using Lampwarren.Bake;
using Lampwarren.Bake.Checks;
using Lampwarren.Bake.Sound;
using Lampwarren.Engine.Assets;

// Each build runs this program to paint the atlases and render the sound effects:
//   Bake [FOLDER]                  writes what has changed into the folder
// Developers can also call it to check their work:
//   Bake --sheets FOLDER           draws all sprites and animations on contact sheets
//   Bake --check-sound [FOLDER]    measures all sounds; with a folder, it also writes them as WAV files and pictures
if (args is ["--sheets", var sheets, ..])
{
    ContactSheets.WriteAll(sheets);
    return 0;
}
if (args is ["--check-sound", ..]) return SoundCheck.PrintFaultsAndGetExitCode(args.ElementAtOrDefault(1));
var folder = args.ElementAtOrDefault(0) ?? BakedFiles.Folder;
Directory.CreateDirectory(folder);
PictureBaker.BakeChangedPictures(folder);
SoundBaker.BakeChangedSounds(folder);
return 0;
