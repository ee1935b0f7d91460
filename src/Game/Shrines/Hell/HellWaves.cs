using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.World;
using static Lampwarren.Game.World.FieldShrineMaps;

namespace Lampwarren.Game.Shrines.Hell;

/// <summary>The first hall of the last delving: four waves of monsters, and a door that opens when all are beaten.</summary>
internal sealed class HellWaves(FieldShrines shrines, GameField field, HellDoors doors) : ShrineChain(shrines, field)
{
    private const int Door = 1, Hall = 1;
    private const float FirstWait = 0.8f, HellWaveWait = 1.4f;

    private static readonly (string Rig, bool Elite)[][] Waves =
    [
        [("Imp", false), ("Imp", false), ("Imp", false)],
        [("Ash", false), ("Ash", false), ("Salamander", false), ("Salamander", false)],
        [("Ghost", false), ("Ghost", false), ("Imp", false), ("Imp", false), ("Volcano", false)],
        [("Ash", true), ("Salamander", false), ("Salamander", false), ("Imp", false), ("Imp", false)],
    ];

    private static readonly Vector2[] SpawnAt = [new(3.5f, 14.5f), new(16.5f, 14.5f), new(3.5f, 5.5f), new(16.5f, 5.5f), new(9.5f, 5.4f), new(3.5f, 10), new(16.5f, 10)];

    private static readonly Color WaveText = Color.Parse("#ffb070"), ClearText = Color.Parse("#ffe0c0"), Flames = Color.Parse("#ff8a3a");

    private readonly HellSite site = HellGet("h3")!;

    private readonly MonsterWave wave = new(field.Spawner);
    private int beaten;
    private float wait;
    private bool on;

    public override void Step(float dt)
    {
        if (!on)
        {
            var here = CellPos.FromPoint(Hero);
            if (HeroDown || !InRoom(site.Rooms[Hall], here.X - site.X0, here.Y - site.Y0) || doors.IsOpen(site, Door)) return;
            (on, beaten, wait) = (true, 0, FirstWait);
            FieldHud.Instance?.Banner(Loc.Get("shrine_h3_waves"), 2.4f);
            GameSfx.Play("roar", 1.2f);
        }
        else if (HeroDown || !HellPacks.Around(site, Hero))
        {
            wave.End();
            on = false;
        }
        else if (wait > 0)
        {
            wait -= dt;
            if (wait <= 0) Send();
        }
        else if (wave.IsBeaten)
        {
            Beaten();
        }
        else if (wave.IsGone)
        {
            Send();
        }
    }

    private void Send()
    {
        wave.End();
        var first = Rand.Rules.NextInt(0, SpawnAt.Length);
        for (var i = 0; i < Waves[beaten].Length; i++)
        {
            var (rig, elite) = Waves[beaten][i];
            var at = new Vector2(site.X0, site.Y0) + SpawnAt[(first + 3 * i) % SpawnAt.Length]
                + new Vector2(Rand.Rules.NextFloat(-0.6f, 0.6f), Rand.Rules.NextFloat(-0.6f, 0.6f));
            Burst(at + new Vector2(0, 0.4f), Flames, 10);
            wave.Call(rig, elite, RegionId.Hell, at);
        }
        Say(Hero + new Vector2(0, 2.6f), Loc.Get("shrine_wave_n", beaten + 1, Waves.Length), WaveText);
    }

    private void Beaten()
    {
        wave.End();
        beaten++;
        FieldFx.Shake(0.2f);
        GameSfx.Play("hitBig");
        if (beaten < Waves.Length)
        {
            Say(Hero + new Vector2(0, 2.6f), Loc.Get("shrine_wave_clear", beaten, Waves.Length), ClearText);
            wait = HellWaveWait;
            return;
        }
        on = false;
        doors.Open(site, Door);
        FieldHud.Instance?.Banner(Loc.Get("shrine_h3_clear"), 2.6f);
    }
}
