namespace Lampwarren.Engine.Scenes;

/// <summary>
/// One of the three passes of a frame: updates, animations or late updates. It calls its hook on each component, sorted by
/// script order and then by the time they joined. Components may join and leave during the pass. A newcomer is called in the
/// same frame only if the pass has yet to reach the components with its script order.
/// </summary>
internal sealed class Pass(int slot, Action<Component> hook, bool late)
{
    private Group[] groups = [];

    public void Add(Component component)
    {
        var order = component.OrderIn(late);
        var at = 0;
        while (at < groups.Length && groups[at].Order < order) at++;
        if (at == groups.Length || groups[at].Order != order)
        {
            groups = [.. groups[..at], new Group(order), .. groups[at..]];
        }
        var group = groups[at];
        component.PassSlots[slot] = group.Members.Count;
        group.Members.Add(component);
    }

    public void Remove(Component component)
    {
        var index = component.PassSlots[slot];
        if (index < 0) return;
        component.PassSlots[slot] = -1;
        foreach (var group in groups)
        {
            if (index >= group.Members.Count || group.Members[index] != component) continue;
            // Leave a gap instead of moving the others, because the pass may be running through the list.
            group.Members[index] = null;
            group.Gaps++;
            return;
        }
    }

    public void Run()
    {
        var now = groups;
        foreach (var group in now)
        {
            var members = group.Members;
            var count = members.Count;
            for (var i = 0; i < count; i++)
            {
                var component = members[i];
                if (component == null) continue;
                component.Start();
                if (members[i] == component) component.Guard(hook);
            }
            if (group.Gaps > 0) Close(group);
        }
    }

    public void Clear() => groups = [];

    private void Close(Group group)
    {
        var to = 0;
        for (var i = 0; i < group.Members.Count; i++)
        {
            var component = group.Members[i];
            if (component == null) continue;
            group.Members[to] = component;
            component.PassSlots[slot] = to++;
        }
        group.Members.RemoveRange(to, group.Members.Count - to);
        group.Gaps = 0;
    }

    private sealed class Group(int order)
    {
        public readonly int Order = order;
        public readonly List<Component?> Members = [];
        public int Gaps;
    }
}
