using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Bosses.Shapes;
using Lampwarren.Game.Core.Texts;

namespace Lampwarren.Game.Bosses.Twins;

/// <param name="Hp">Before the difficulty.</param>
/// <param name="Height">In pixels of the arena.</param>
/// <param name="Foot">Half axes of the ground it covers.</param>
/// <param name="Rig">The figure it is.</param>
internal sealed record TwinDef(float Hp, float Height, Vector2 Foot, string Rig);

/// <summary>One of the two: where it is, how it fares and what it is doing.</summary>
internal sealed class Twin(TwinDef d, string nameKey, RigActor body, float max)
{
    /// <summary>Above this nobody reaches it.</summary>
    public const float High = 49;

    private const float StaysTime = 0.6f, FadeTime = 0.6f, FirstRest = 0.8f;

    private string ani = "";
    private (string Name, string Title) raging = ("", "");

    public TwinDef D => d;
    public RigActor Body => body;

    /// <summary>Where it stands before a fight.</summary>
    public Vector2 Home { get; set; }

    /// <summary>Its place on the ground.</summary>
    public Vector2 At { get; set; }

    /// <summary>The ground that it covers.</summary>
    public Disc Ground => new(At, d.Foot.X);

    public float X => At.X;
    public float Y => At.Y;

    /// <summary>Above the ground.</summary>
    public float Z { get; set; }

    public float Max { get; } = max;
    public float Hp { get; set; } = max;

    /// <summary>Follows the hit points slowly, for the bar.</summary>
    public float Lag { get; set; } = max;

    /// <summary>What it does now; both have their own states.</summary>
    public string St { get; set; } = "idle";

    /// <summary>What is left of the state.</summary>
    public float T { get; set; } = FirstRest;

    public int Face { get; set; } = -1;

    public bool Dead { get; set; }

    /// <summary>Seconds since it died.</summary>
    public float DieT { get; set; }

    public float Fade { get; set; } = 1;

    public bool Gone => Dead && Fade <= 0;

    /// <summary>The other one has died.</summary>
    public bool Enraged { get; private set; }

    /// <summary>What stands over its bar.</summary>
    public string Title
    {
        get
        {
            var name = Loc.Get(nameKey);
            if (!Enraged) return name;
            if (raging.Name != name) raging = (name, name + TextIcon.Rage);
            return raging.Title;
        }
    }

    public bool Grounded => Z < High;

    /// <summary>Goes on with a motion, or begins it.</summary>
    public void Play(string name, float speed = 1)
    {
        body.Play(name, speed, name != ani);
        ani = name;
    }

    /// <summary>Begins a motion, also one that is already playing.</summary>
    public void Replay(string name, float speed = 1)
    {
        ani = "";
        Play(name, speed);
    }

    public bool Plays(string name) => ani == name;

    public void FaceTo(float x)
    {
        if (MathF.Abs(x - X) > 6.5f) Face = x < X ? -1 : 1;
    }

    public void SetRage(bool on)
    {
        Enraged = on;
        body.SetRage(on);
    }

    /// <summary>It lies there for a moment, then fades.</summary>
    public void StepDead(float dt)
    {
        DieT += dt;
        Fade = Math.Clamp(1 - (DieT - StaysTime) / FadeTime, 0, 1);
    }

    /// <summary>As before the fight.</summary>
    public void Reset()
    {
        St = "idle";
        T = FirstRest;
        Z = 0;
        Dead = false;
        DieT = 0;
        Fade = 1;
        Hp = Lag = Max;
        SetRage(false);
        Play("Idle");
    }

    /// <summary>It has no part in this fight.</summary>
    public void Leave()
    {
        Dead = true;
        Hp = Lag = Fade = 0;
    }
}
