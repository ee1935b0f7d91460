namespace Lampwarren.Game.Core.Events;

public static partial class Analytics
{
    /// <summary>The way to one service. Events wait in order until the service is ready.</summary>
    public abstract class Sink
    {
        private readonly List<Pending> pending = [];

        public bool Ready { get; private set; }

        public void Push(string name, Dictionary<string, object>? ps)
        {
            if (Ready) SafeSend(name, ps);
            else pending.Add(new Pending(name, ps));
        }

        /// <summary>The service answers from now on: everything that waited is sent.</summary>
        public void SetReady()
        {
            if (Ready) return;
            Ready = true;
            foreach (var (name, ps) in pending) SafeSend(name, ps);
            pending.Clear();
        }

        protected abstract void Send(string name, Dictionary<string, object>? ps);

        private void SafeSend(string name, Dictionary<string, object>? ps)
        {
            try
            {
                Send(name, ps);
            }
            catch (Exception e)
            {
                SdkLog.Error(GetType().Name + " " + name + ": " + e.Message);
            }
        }

        private readonly record struct Pending(string Name, Dictionary<string, object>? Ps);
    }
}
