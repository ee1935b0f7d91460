namespace Lampwarren.Game.World;

// The cells of the sites as characters: X rock, W planks, D door, "," house floor, "." open ground. A space isn't part of the
// site. The letters of objects are explained at Obj. Columns count from the left, rows from the top.
public sealed partial class FieldSites
{
    private string[] CreateHouseRows(int slotX, int slotY)
    {
        // W is a wall, D the door, J a barrel, C the chest, and o a monster. Commas and dots are floor.
        var hasMonster = noise.Hash(slotX, slotY, channel: 511) >= 0.4;
        string[] rows =
        [
            "WWWWWWW",
            "W,J,,CW",
            "W,,,,,W",
            hasMonster ? "W,o,J,W" : "W,J,,,W",
            "W,,,,,W",
            "WWWDWWW",
            "  ...  ",
            " ..... ",
        ];
        // Half of the houses are mirrored.
        return noise.Hash(slotX, slotY, channel: 512) < 0.5 ? [.. rows.Select(row => new string([.. row.Reverse()]))] : rows;
    }

    private string[] CreateDenseCaveRows(int slotX, int slotY)
    {
        const int width = 15, height = 13, midColumn = 7, midRow = 6;
        var rows = CreateBlankRows(width, height);
        // Cells where an object may lie.
        var spots = new List<(int Row, int Column)>();
        for (var row = 0; row < height; row++)
            for (var column = 0; column < width; column++)
            {
                // The cave is an oval with a ragged edge.
                double y = (row - midRow) / 6.2, x = (column - midColumn) / 7.2;
                var ragged = (noise.Hash(column + slotX * 31, row + slotY * 17, channel: 513) - 0.5) * 0.25;
                if (y * y + x * x + ragged > 1) continue;
                rows[row][column] = '.';
                var isInside = row is > 0 and < height - 1 && column is > 0 and < width - 1;
                var isFarFromMiddle = Vector2.Distance(new(column, row), new(midColumn, midRow)) > 2.2f;
                if (isInside && isFarFromMiddle) spots.Add((row, column));
            }

        // Place 6 to 10 monsters (o), then one or two nests (n), and a chest (c) in the middle.
        var monsterCount = (int)(noise.Hash(slotX, slotY, channel: 514) * 5) + 6;
        for (var i = 0; i < monsterCount; i++) PlaceObject('o', channel: 520 + i);
        PlaceObject('n', channel: 540);
        if (noise.Hash(slotX, slotY, channel: 515) < 0.5) PlaceObject('n', channel: 541);
        rows[midRow][midColumn] = 'c';
        return JoinRows(rows);

        void PlaceObject(char ch, int channel)
        {
            if (spots.Count == 0) return;
            // Remove the chosen spot from the list, so that no other object is placed there.
            var index = (int)(noise.Hash(slotX, slotY, channel) * spots.Count);
            var (row, column) = spots[index];
            rows[row][column] = ch;
            spots.RemoveAt(index);
        }
    }

    /// <summary>A rectangle of open cells in a den, from its first cell to its last.</summary>
    private readonly record struct RoomCells(int FirstColumn, int FirstRow, int LastColumn, int LastRow);

    private static readonly RoomCells[] SmallDenRooms =
    [
        new(0, 6, 3, 7), new(4, 4, 8, 8), new(9, 6, 11, 6), new(12, 2, 18, 8), new(19, 5, 21, 5), new(22, 2, 29, 9),
    ];

    private static readonly (int Column, int Row, char Ch)[] SmallDenObjects =
    [
        (5, 5, 'o'), (7, 7, 'o'), (7, 5, 'o'),
        (13, 3, 'o'), (17, 3, 'o'), (14, 7, 'o'), (17, 7, 'o'), (15, 4, 'n'),
        (26, 6, 'E'), (28, 8, 'B'),
    ];

    private static readonly RoomCells[] BigDenRooms =
    [
        new(0, 8, 3, 9), new(4, 6, 9, 11), new(10, 8, 12, 8), new(13, 4, 20, 12), new(16, 13, 16, 13),
        new(13, 14, 20, 15), new(21, 8, 23, 8), new(24, 5, 31, 11), new(32, 8, 34, 8), new(35, 3, 44, 13),
    ];

    private static readonly (int Column, int Row, char Ch)[] BigDenObjects =
    [
        (5, 7, 'o'), (8, 10, 'o'), (8, 7, 'o'),
        (14, 5, 'o'), (19, 5, 'o'), (14, 11, 'o'), (19, 11, 'o'), (16, 7, 'n'),
        (14, 15, 'J'), (15, 14, 'J'), (19, 15, 'J'), (17, 15, 'C'),
        (25, 6, 'o'), (30, 6, 'o'), (26, 10, 'o'), (28, 8, 'E'),
        (37, 4, 'o'), (37, 12, 'o'), (40, 8, 'E'), (43, 12, 'B'),
    ];

    private static string[] CreateDenRows(Rect rect)
    {
        // Fill the den with rock (X), then cut out its rooms (.), and last add the objects in them. One row or column stays blank on each side of the
        // rock, but two on the left: there the first room, which is the entrance, sticks out of the rock.
        const int FirstRow = 1, FirstColumn = 2;
        var rows = CreateBlankRows(rect.W, rect.H);
        for (var row = FirstRow; row <= rect.H - 2; row++)
            for (var column = FirstColumn; column <= rect.W - 2; column++) rows[row][column] = 'X';

        foreach (var room in rect.Big ? BigDenRooms : SmallDenRooms)
            for (var row = room.FirstRow; row <= room.LastRow; row++)
                for (var column = room.FirstColumn; column <= room.LastColumn; column++) rows[row][column] = '.';

        foreach (var (column, row, ch) in rect.Big ? BigDenObjects : SmallDenObjects) rows[row][column] = ch;
        return JoinRows(rows);
    }

    private static char[][] CreateBlankRows(int w, int h)
    {
        var rows = new char[h][];
        for (var i = 0; i < h; i++)
        {
            rows[i] = new char[w];
            Array.Fill(rows[i], ' ');
        }
        return rows;
    }

    private static string[] JoinRows(char[][] rows) => Array.ConvertAll(rows, row => new string(row));
}
