using Lampwarren.Game.World;
using Lampwarren.Tools.Map;

// Draws the cave that belongs to a seed, or a part of it, as a PNG file.
// All arguments but the name of the file are numbers.
var areNumbersValid = args.Where((_, i) => i != 1).All(static a => int.TryParse(a, out _));
if (args.Length is not (2 or 7) || !areNumbersValid)
{
    Console.WriteLine("usage: dotnet run -c Release --project tools/Map -- SEED FILE.png [X Y WIDTH HEIGHT SCALE]");
    Console.WriteLine("X, Y, WIDTH and HEIGHT are counted in cells. SCALE is the number of pixels for each cell.");
    return 1;
}
// By default, draw the whole cave, but not the outermost cells of the world, which are always rock.
const int firstCell = WorldGenerator.WorldMin + 1, size = WorldGenerator.WorldSize - 2;
int[] part = args.Length == 7 ? [.. args[2..].Select(int.Parse)] : [firstCell, firstCell, size, size, 1];
WorldPicture.Write(args[1], int.Parse(args[0]), new(part[0], part[1], part[2], part[3]), part[4]);
return 0;
