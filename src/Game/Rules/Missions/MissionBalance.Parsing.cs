using System.Globalization;

namespace Lampwarren.Game.Rules.Missions;

// Reads the rows of the mission table. The table describes their format.
public static partial class MissionBalance
{
    private static Mission ParseMission(string row)
    {
        // Chapter, title, hint, icon ("-" for none), goal and reward, for example "1|mission_title_03|mission_hint_04|-|gear weapon 1|bag stone:5"
        var fields = row.Split('|');
        return new()
        {
            Ch = ParseNumber(fields[0]),
            TitleKey = fields[1],
            HintKey = fields[2],
            Icon = fields[3] == "-" ? null : fields[3],
            Goal = ParseGoal(fields[4].Split(' ')),
            Reward = ParseReward(fields[5].Split(' ')),
        };
    }

    private static Goal ParseGoal(string[] words)
    {
        var goal = new Goal { Type = words[0] };
        switch (goal.Type)
        {
            case "region":
                goal.Region = words[1];
                break;
            case "site":
                goal.Site = words[1];
                break;
            case "gear":
                (goal.Cat, goal.N) = (words[1], ParseNumber(words[2]));
                break;
            case "boss":
                (goal.Boss, goal.N) = (words[1], ParseNumber(words[2]));
                break;
            // "camp 2" asks for a camp level, "wp 1" for a saved place on the map, "altar 2" for two broken crystal altars,
            // "frost 2" for two solved ice shrines, and "spirit 2" for two woken spirits in hell.
            case "camp" or "wp" or "altar" or "frost" or "spirit":
                goal.N = ParseNumber(words[1]);
                break;
            // "kill 20 region:hive" or "kill 5 slime elite"
            case "kill":
                goal.N = ParseNumber(words[1]);
                foreach (var word in words[2..])
                {
                    if (word == "slime") goal.Slime = true;
                    else if (word == "elite") goal.Elite = true;
                    else if (word.StartsWith("region:", StringComparison.Ordinal)) goal.Region = word["region:".Length..];
                }
                break;
            // "mats stone:30 copper:12 camp:3": the materials are for camp level 3, which uses them up. From then on, the goal is reached.
            case "mats" or "mine":
                (goal.Mats, goal.MatOrder) = ([], []);
                foreach (var word in words[1..])
                {
                    var (key, count) = ParsePair(word);
                    if (key == "camp") goal.N = count;
                    else if (goal.Mats.TryAdd(key, count)) goal.MatOrder.Add(key);
                }
                break;
        }
        return goal;
    }

    private static Reward ParseReward(string[] words)
    {
        var reward = new Reward();
        for (var i = 0; i < words.Length; i++)
        {
            // All words except "bless" are followed by their value.
            switch (words[i])
            {
                case "gems": reward.Gems = ParseNumber(words[++i]); break;
                case "feathers": reward.Feathers = ParseNumber(words[++i]); break;
                // "bag stone:5" puts five stones into the bag.
                case "bag": reward.Mats.Add(ParsePair(words[++i])); break;
                case "frame": reward.Frame = words[++i]; break;
                case "bless": reward.Bless = true; break;
            }
        }
        return reward;
    }

    /// <summary>Reads a word like "stone:10".</summary>
    private static (string Key, int Count) ParsePair(string word)
    {
        var colon = word.IndexOf(':');
        return (word[..colon], ParseNumber(word[(colon + 1)..]));
    }

    private static int ParseNumber(string word) => int.Parse(word, CultureInfo.InvariantCulture);
}
