using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;

var options = ProgramOptions.Parse(args, out var problem);
if (options == null)
{
    Console.Error.WriteLine(problem);
    return 1;
}
return GameProgram.Run(options, () => SceneTree.Open(new SceneObject("TestScene")));
