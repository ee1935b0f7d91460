namespace Lampwarren.Engine.Scenes;

/// <summary>
/// One of the three passes of a frame: updates, animations or late updates. It calls its hook on each component, sorted by
/// script order and then by the time they joined. Components may join and leave during the pass. A newcomer is called in the
/// same frame only if the pass has yet to reach the components with its script order.
/// </summary>
internal sealed class Pass(int passIndex, Action<Component> hook, bool isLateUpdate)
{
    private ComponentGroup[] groups = [];

    public void Add(Component component)
    {
        // Components with the same script order are in one group. Find that group, or insert a new one, so that all stay sorted by order.
        var order = component.GetUpdateOrder(isLateUpdate);
        var index = 0;
        while (index < groups.Length && groups[index].UpdateOrder < order) index++;
        if (index == groups.Length || groups[index].UpdateOrder != order)
        {
            groups = [.. groups[..index], new ComponentGroup(order), .. groups[index..]];
        }
        var group = groups[index];
        // Remember the position, so that the component can be removed quickly.
        component.UpdateListIndexByPass[passIndex] = group.Members.Count;
        group.Members.Add(component);
    }

    public void Remove(Component component)
    {
        var index = component.UpdateListIndexByPass[passIndex];
        if (index < 0) return;
        component.UpdateListIndexByPass[passIndex] = -1;
        // The component remembers its position in its group, but not which group that is. So look at this position in each group.
        foreach (var group in groups)
        {
            if (index >= group.Members.Count || group.Members[index] != component) continue;
            // Leave an empty slot instead of moving the others, because the pass may be running through the list.
            group.Members[index] = null;
            group.RemovedComponentCount++;
            return;
        }
    }

    public void Run()
    {
        // A component may add others while this loop runs. If they need a new group, Add replaces the array, but the loop still uses the old one.
        foreach (var group in groups)
        {
            var members = group.Members;
            var count = members.Count;
            for (var i = 0; i < count; i++)
            {
                var component = members[i];
                if (component == null) continue;
                component.EnsureStarted();
                // EnsureStarted calls OnStart, which may have removed the component from this pass.
                var isStillMember = members[i] == component;
                if (isStillMember) component.CallSafely(hook);
            }
            if (group.RemovedComponentCount > 0) RemoveEmptySlots(group);
        }
    }

    public void Clear() => groups = [];

    private void RemoveEmptySlots(ComponentGroup group)
    {
        var kept = 0;
        for (var i = 0; i < group.Members.Count; i++)
        {
            var component = group.Members[i];
            if (component == null) continue;
            group.Members[kept] = component;
            component.UpdateListIndexByPass[passIndex] = kept;
            kept++;
        }
        group.Members.RemoveRange(kept, group.Members.Count - kept);
        group.RemovedComponentCount = 0;
    }

    // The components with the same script order. Null marks the position of a component that left.
    private sealed class ComponentGroup(int order)
    {
        public readonly int UpdateOrder = order;
        public readonly List<Component?> Members = [];
        public int RemovedComponentCount;
    }
}
