using Lampwarren.Bake;
using Lampwarren.Bake.Checks;
using Lampwarren.Bake.Sound;
using Lampwarren.Engine.Assets;

// Makes what the build needs into a folder; with --sheets it lays all pictures out to look at instead, with
// --check-sound it measures every sound, and draws and writes them where a folder is named.
if (args is ["--sheets", var sheets, ..]) return Sheets.Write(sheets);
if (args is ["--check-sound", ..]) return SoundCheck.Run(args.ElementAtOrDefault(1));
var folder = args.ElementAtOrDefault(0) ?? BakedFiles.Folder;
Directory.CreateDirectory(folder);
PictureStep.Run(folder);
SoundStep.Run(folder);
return 0;
