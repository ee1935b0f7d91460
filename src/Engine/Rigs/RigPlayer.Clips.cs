namespace Lampwarren.Engine.Rigs;

// Choosing and mixing clips.
public sealed partial class RigPlayer
{
    /// <summary>Plays a clip at once, from a point between 0 (start) and 1 (end). A rig without that clip plays nothing
    /// on the layer and rests.</summary>
    public void Play(string clip, float from = 0, int layer = Rig.Body)
    {
        if (layer == Rig.Body) fade = 0;
        Begin(clip, from, layer);
        Pose();
    }

    /// <summary>Goes from the present pose into a clip within that many seconds.</summary>
    public void CrossFade(string clip, float seconds, float from = 0)
    {
        Array.Copy(poses, before, poses.Length);
        fade = fadeLength = seconds;
        Begin(clip, from, Rig.Body);
        Pose();
    }

    /// <summary>The name of the clip on a layer, "" when it has none.</summary>
    public string Playing(int layer = Rig.Body) => layers[layer].Clip?.Name ?? "";

    /// <summary>How far the clip has come, 0 to 1.</summary>
    public float Progress(int layer = Rig.Body) =>
        layers[layer].Clip is { Length: > 0 } clip ? layers[layer].Time / clip.Length : 0;

    /// <summary>How much a layer counts, 0 to 1.</summary>
    public void SetWeight(int layer, float weight) => layers[layer].Weight = weight;

    /// <summary>The speed of one layer, on top of <see cref="Speed"/>.</summary>
    public void SetLayerSpeed(int layer, float speed) => layers[layer].Speed = speed;

    private void Begin(string name, float from, int layer)
    {
        var to = layers[layer];
        to.Clip = Rig.Clip(name);
        to.Time = from * (to.Clip?.Length ?? 0);
    }

    private void Step(Layer layer, float seconds)
    {
        if (layer.Clip is not { } clip) return;
        var loops = clip is { Loop: true, Length: > 0 };
        var (was, now) = (layer.Time, layer.Time + seconds * layer.Speed);
        if (!clip.Loop) now = MathF.Min(now, clip.Length);
        layer.Time = loops ? now - clip.Length * MathF.Floor(now / clip.Length) : now;
        if (clip.Events.Length == 0 || now <= was) return;
        var ended = !clip.Loop && now >= clip.Length;
        var round = 0f;
        do
        {
            foreach (var e in clip.Events)
            {
                if (e.T + round < was || (e.T + round >= now && !ended)) continue;
                Fired?.Invoke(e.Name, e.Text);
                // A listener may have started another clip; the rest of this one is silent then.
                if (layer.Clip != clip) return;
            }
            round += clip.Length;
        }
        while (loops && round < now);
    }

    private void Pose()
    {
        var rest = Rig.Rest;
        for (var i = 0; i < poses.Length; i++)
        {
            poses[i] = new RigPose
            {
                X = rest[i].At.X, Y = rest[i].At.Y, Sx = 1, Sy = 1, Alpha = 1, Picture = rest[i].Picture, Order = rest[i].Order,
            };
        }
        Lay(layers[Rig.Body], null);
        if (fade > 0)
        {
            var share = 1 - fade / fadeLength;
            for (var i = 0; i < poses.Length; i++)
            {
                var from = before[i];
                from.Approach(poses[i], share);
                poses[i] = from;
            }
        }
        if (layers[Rig.Arm] is { Weight: > 0, Clip: not null }) Lay(layers[Rig.Arm], Rig.ArmParts);
        stale = true;
    }

    private void Lay(Layer layer, bool[]? only)
    {
        if (layer.Clip is not { } clip) return;
        var t = layer.Time;
        foreach (var track in clip.Tracks)
        {
            if (only != null && !only[track.Part]) continue;
            ref var pose = ref poses[track.Part];
            var to = pose;
            At(track.Keys, t, ref to);
            to.X += Rig.Rest[track.Part].At.X;
            to.Y += Rig.Rest[track.Part].At.Y;
            if (layer.Weight >= 1) pose = to;
            else pose.Approach(to, layer.Weight);
        }
        foreach (var swap in clip.Swaps)
        {
            if (swap.T > t) break;
            if (only != null && !only[swap.Part]) continue;
            ref var pose = ref poses[swap.Part];
            pose.Picture = swap.Picture;
            pose.Order = swap.Order ?? pose.Order;
        }
    }

    private static void At(RigKey[] keys, float t, ref RigPose pose)
    {
        var next = 0;
        while (next < keys.Length && keys[next].T <= t) next++;
        ref readonly var b = ref keys[Math.Min(next, keys.Length - 1)];
        ref readonly var a = ref keys[Math.Max(next - 1, 0)];
        var u = b.T > a.T ? Math.Clamp((t - a.T) / (b.T - a.T), 0, 1) : 0;
        u = b.Ease switch
        {
            Ease.Soft => u * u * (3 - 2 * u),
            Ease.In => u * u,
            Ease.Out => u * (2 - u),
            Ease.Jump => 0,
            _ => u,
        };
        pose.X = a.X + (b.X - a.X) * u;
        pose.Y = a.Y + (b.Y - a.Y) * u;
        pose.Turn = a.Turn + (b.Turn - a.Turn) * u;
        pose.Sx = a.Sx + (b.Sx - a.Sx) * u;
        pose.Sy = a.Sy + (b.Sy - a.Sy) * u;
        pose.Alpha = a.Alpha + (b.Alpha - a.Alpha) * u;
    }
}
