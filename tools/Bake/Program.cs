using Lampwarren.Bake;
using Lampwarren.Engine.Assets;

// Paints what the build needs into a folder; with --sheets it lays everything out to look at instead.
if (args is ["--sheets", var sheets, ..]) return Sheets.Write(sheets);
var folder = args.ElementAtOrDefault(0) ?? BakedFiles.Folder;
Directory.CreateDirectory(folder);
PictureStep.Run(folder);
return 0;
