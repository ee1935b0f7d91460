using Lampwarren.Tools.Map;

// Paints the world of a seed, or a part of it, so that its caves can be looked at before anybody walks them.
if (args.Length is not (2 or 7) || !args.Where((_, i) => i != 1).All(a => int.TryParse(a, out _)))
{
    Console.WriteLine("usage: dotnet run -c Release --project tools/Map -- SEED FILE.png [X Y WIDTH HEIGHT SCALE]");
    return 1;
}
int[] part = args.Length == 7 ? [.. args[2..].Select(int.Parse)] : [501, 501, 998, 998, 1];
WorldPicture.Write(args[1], int.Parse(args[0]), new(part[0], part[1], part[2], part[3]), part[4]);
return 0;
