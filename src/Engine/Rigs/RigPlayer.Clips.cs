namespace Lampwarren.Engine.Rigs;

// Plays clips and blends their poses.
public sealed partial class RigPlayer
{
    /// <summary>
    /// Starts a clip without a transition. <paramref name="start"/> is the starting point, from 0 (beginning) to 1 (end). If the rig
    /// has no such clip, the layer stops and its parts return to their resting position.
    /// </summary>
    public void Play(string clip, float start = 0, int layer = Rig.Body)
    {
        if (layer == Rig.Body) fadeSecondsLeft = 0;
        StartClip(clip, start, layer);
        UpdatePoses();
    }

    /// <summary>Starts a clip on the body layer with a transition from the current pose.</summary>
    public void CrossFade(string clip, float seconds, float startProgress = 0)
    {
        Array.Copy(poses, posesBeforeFade, poses.Length);
        fadeSecondsLeft = fadeSeconds = seconds;
        StartClip(clip, startProgress, Rig.Body);
        UpdatePoses();
    }

    public string GetClipName(int layer = Rig.Body) => layers[layer].Clip?.Name ?? "";

    /// <summary>Returns how much of the clip has been played, from 0 to 1.</summary>
    public float GetProgress(int layer = Rig.Body) =>
        layers[layer].Clip is { DurationSeconds: > 0 } clip ? layers[layer].SecondsInClip / clip.DurationSeconds : 0;

    /// <summary>Sets how strongly a layer affects the pose, from 0 to 1.</summary>
    public void SetWeight(int layer, float weight) => layers[layer].Weight = weight;

    /// <summary>Sets the speed of one layer. It is multiplied with <see cref="SpeedFactor"/>.</summary>
    public void SetLayerSpeed(int layer, float speed) => layers[layer].SpeedFactor = speed;

    private void StartClip(string name, float startProgress, int layer)
    {
        var target = layers[layer];
        target.Clip = Rig.FindClip(name);
        target.SecondsInClip = startProgress * (target.Clip?.DurationSeconds ?? 0);
    }

    private void AdvanceLayer(Layer layer, float seconds)
    {
        if (layer.Clip is not { } clip) return;
        var isLooping = clip is { Loop: true, DurationSeconds: > 0 };
        var (oldTime, newTime) = (layer.SecondsInClip, layer.SecondsInClip + seconds * layer.SpeedFactor);
        if (!clip.Loop) newTime = MathF.Min(newTime, clip.DurationSeconds);
        layer.SecondsInClip = isLooping ? newTime - clip.DurationSeconds * MathF.Floor(newTime / clip.DurationSeconds) : newTime;
        if (clip.Events.Length > 0 && newTime > oldTime) RaiseEvents(layer, clip, oldTime, newTime);
    }

    private void RaiseEvents(Layer layer, Rig.CompiledClip clip, float oldTime, float newTime)
    {
        // A looping clip may begin again before "newTime". So check the events once for each cycle: if a clip of 2 seconds has an event at 0.5,
        // the event is raised at 0.5, 2.5, 4.5 and so on.
        var isLooping = clip is { Loop: true, DurationSeconds: > 0 };
        // An event exactly at "newTime" is raised by the next call. But after the end of a clip that doesn't loop, there is no next call.
        var isLastCall = !clip.Loop && newTime >= clip.DurationSeconds;
        var cycleStart = 0f;
        do
        {
            foreach (var e in clip.Events)
            {
                var eventTime = e.Time + cycleStart;
                var isPassed = eventTime >= oldTime && (eventTime < newTime || isLastCall);
                if (!isPassed) continue;
                EventPassed?.Invoke(e.Name, e.Text);
                // A listener may have started another clip. Then the remaining events of this one must not be raised.
                if (layer.Clip != clip) return;
            }
            cycleStart += clip.DurationSeconds;
        }
        while (isLooping && cycleStart < newTime);
    }

    private void UpdatePoses()
    {
        var rest = Rig.Rest;
        for (var i = 0; i < poses.Length; i++)
        {
            poses[i] = new RigPose
            {
                X = rest[i].At.X, Y = rest[i].At.Y, ScaleX = 1, ScaleY = 1, Alpha = 1, SpriteIndex = rest[i].SpriteIndex, DrawOrder = rest[i].Order,
            };
        }
        ApplyLayer(layers[Rig.Body], movableParts: null);
        // During a transition, blend from the pose before it to the pose of the new clip.
        if (fadeSecondsLeft > 0)
        {
            var amount = 1 - fadeSecondsLeft / fadeSeconds;
            for (var i = 0; i < poses.Length; i++)
            {
                var pose = posesBeforeFade[i];
                pose.BlendTowards(poses[i], amount);
                poses[i] = pose;
            }
        }
        // The arm can play a clip of its own, for example an attack while the body walks.
        if (layers[Rig.ArmLayer] is { Weight: > 0, Clip: not null }) ApplyLayer(layers[Rig.ArmLayer], movableParts: Rig.IsArmPart);
        areMatricesOutdated = true;
    }

    private void ApplyLayer(Layer layer, bool[]? movableParts)
    {
        // If "movableParts" is null, the layer may move all parts.
        if (layer.Clip is not { } clip) return;
        var time = layer.SecondsInClip;
        foreach (var track in clip.Tracks)
        {
            if (movableParts != null && !movableParts[track.PartIndex]) continue;
            ref var pose = ref poses[track.PartIndex];
            // Interpolate sets all fields of the pose except SpriteIndex and Order. The position is relative to the resting position, so add that.
            var target = pose;
            Interpolate(track.Keys, time, ref target);
            target.X += Rig.Rest[track.PartIndex].At.X;
            target.Y += Rig.Rest[track.PartIndex].At.Y;
            if (layer.Weight >= 1) pose = target;
            else pose.BlendTowards(target, layer.Weight);
        }
        foreach (var swap in clip.SpriteSwaps)
        {
            // The swaps are sorted by time, so the remaining ones are still to come.
            if (swap.T > time) break;
            if (movableParts != null && !movableParts[swap.PartIndex]) continue;
            ref var pose = ref poses[swap.PartIndex];
            pose.SpriteIndex = swap.SpriteIndex;
            pose.DrawOrder = swap.Order ?? pose.DrawOrder;
        }
    }

    private static void Interpolate(RigKey[] keys, float time, ref RigPose pose)
    {
        var next = 0;
        while (next < keys.Length && keys[next].Time <= time) next++;
        ref readonly var nextKey = ref keys[Math.Min(next, keys.Length - 1)];
        ref readonly var previousKey = ref keys[Math.Max(next - 1, 0)];
        var amount = nextKey.Time > previousKey.Time ? Math.Clamp((time - previousKey.Time) / (nextKey.Time - previousKey.Time), 0, 1) : 0;
        amount = nextKey.Ease switch
        {
            Ease.Smooth => amount * amount * (3 - 2 * amount),
            Ease.In => amount * amount,
            Ease.Out => amount * (2 - amount),
            Ease.Step => 0,
            _ => amount,
        };
        pose.X = previousKey.X + (nextKey.X - previousKey.X) * amount;
        pose.Y = previousKey.Y + (nextKey.Y - previousKey.Y) * amount;
        pose.RotationDegrees = previousKey.Rotation + (nextKey.Rotation - previousKey.Rotation) * amount;
        pose.ScaleX = previousKey.ScaleX + (nextKey.ScaleX - previousKey.ScaleX) * amount;
        pose.ScaleY = previousKey.ScaleY + (nextKey.ScaleY - previousKey.ScaleY) * amount;
        pose.Alpha = previousKey.Alpha + (nextKey.Alpha - previousKey.Alpha) * amount;
    }
}
