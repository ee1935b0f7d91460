using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Bosses.Shapes;
using Lampwarren.Game.Core.Texts;

namespace Lampwarren.Game.Bosses.Twins;

/// <summary>Values of a twin that never change. Lengths are pixels of the arena.</summary>
/// <param name="Hp">Hit points before they are multiplied by the factor of the difficulty.</param>
/// <param name="Foot">Half the width and half the height of the ellipse that the figure covers on the ground.</param>
internal sealed record TwinDef(float Hp, float Height, Vector2 Foot, string Rig);

/// <summary>The bat or the dragon: its position, its hit points and its present state.</summary>
internal sealed class Twin(TwinDef def, string nameKey, RigActor body, float max)
{
    /// <summary>The hero can't hit a twin that is higher than this above the ground.</summary>
    public const float MaxFlightHeightToBeHitPx = 49;

    private const float SecondsFromDeathToFade = 0.6f;
    private const float FadeSeconds = 0.6f;
    private const float PauseBeforeFirstAttackSeconds = 0.8f;

    private string animation = "";
    private (string Name, string Title) enragedTitle = ("", "");

    // Some values have two names: a short one, which callers such as BossFightFilm still use, and a clear one below it.
    public TwinDef D => def;
    public TwinDef Def => def;
    public RigActor Body => body;

    /// <summary>Position before the fight.</summary>
    public Vector2 Home { get; set; }

    /// <summary>Point on the ground below the twin.</summary>
    public Vector2 Position { get; set; }

    public Disc GroundArea => new(Position, def.Foot.X);
    public float X => Position.X;
    public float Y => Position.Y;

    /// <summary>Height above the ground.</summary>
    public float Z { get; set; }

    public float Max { get; } = max;
    public float Hp { get; set; } = max;

    /// <summary>Hit points as the bar shows them. They follow <see cref="Hp"/> slowly, so that the player sees the loss.</summary>
    public float Lag { get; set; } = max;
    public float ShownHp { get => Lag; set => Lag = value; }

    /// <summary>Present state, for example "dive". Each twin has states of its own.</summary>
    public string St { get; set; } = "idle";
    public string State { get => St; set => St = value; }

    public float T { get; set; } = PauseBeforeFirstAttackSeconds;
    public float StateSecondsLeft { get => T; set => T = value; }

    /// <summary>−1 looks left, 1 looks right.</summary>
    public int Face { get; set; } = -1;

    public bool Dead { get; set; }

    public float DieT { get; set; }
    public float SecondsSinceDeath { get => DieT; set => DieT = value; }

    /// <summary>Opacity. It drops to 0 after death.</summary>
    public float Fade { get; set; } = 1;

    public bool Gone => Dead && Fade <= 0;

    /// <summary>True after the other twin has died.</summary>
    public bool Enraged { get; private set; }

    /// <summary>Name above the health bar. A symbol follows the name of an enraged twin.</summary>
    public string HealthBarTitle
    {
        get
        {
            var name = Loc.Get(nameKey);
            if (!Enraged) return name;
            if (enragedTitle.Name != name) enragedTitle = (name, name + TextIcon.Rage);
            return enragedTitle.Title;
        }
    }

    public bool Grounded => Z < MaxFlightHeightToBeHitPx;

    public void SetState(string state, float seconds) => (State, StateSecondsLeft) = (state, seconds);

    /// <summary>Starts an animation, or only changes its speed if it is already playing.</summary>
    public void Play(string name, float speed = 1)
    {
        body.Play(name, speed, name != animation);
        animation = name;
    }

    public void RestartAnimation(string name, float speed = 1)
    {
        animation = "";
        Play(name, speed);
    }

    public bool IsPlaying(string name) => animation == name;

    /// <summary>Turns the twin towards this coordinate, unless the two are so close that it would turn back and forth.</summary>
    public void FaceTo(float x)
    {
        if (MathF.Abs(x - X) > 6.5f) Face = x < X ? -1 : 1;
    }

    public void SetEnraged(bool isEnraged)
    {
        Enraged = isEnraged;
        body.SetEnraged(isEnraged);
    }

    /// <summary>Updates a dead twin: it lies there for a moment and then fades.</summary>
    public void UpdateDeath(float dt)
    {
        SecondsSinceDeath += dt;
        Fade = Math.Clamp(1 - (SecondsSinceDeath - SecondsFromDeathToFade) / FadeSeconds, 0, 1);
    }

    /// <summary>Restores the state from before the fight, except for the position.</summary>
    public void ResetForNextFight()
    {
        SetState("idle", PauseBeforeFirstAttackSeconds);
        Z = 0;
        Dead = false;
        SecondsSinceDeath = 0;
        Fade = 1;
        Hp = ShownHp = Max;
        SetEnraged(false);
        Play("Idle");
    }

    /// <summary>Removes this twin, for a fight against the other one alone.</summary>
    public void RemoveFromFight()
    {
        Dead = true;
        Hp = ShownHp = Fade = 0;
    }
}
