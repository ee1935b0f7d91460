using Lampwarren.Bake;
using Lampwarren.Bake.Sound;
using Lampwarren.Engine.Assets;

// Writes what the build renders into a folder; with --check-sound it measures the sound bank instead.
if (args is ["--check-sound", ..]) return SoundCheck.Run(args.ElementAtOrDefault(1));
SoundStep.Run(args.ElementAtOrDefault(0) ?? BakedFiles.Folder);
return 0;
