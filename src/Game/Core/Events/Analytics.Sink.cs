namespace Lampwarren.Game.Core.Events;

public static partial class Analytics
{
    /// <summary>Passes events on to one analytics service. Until the service is ready, the events wait in their order.</summary>
    public abstract class Sink
    {
        private readonly List<Pending> pending = [];

        public bool Ready { get; private set; }

        public void Push(string name, Dictionary<string, object>? parameters)
        {
            if (Ready) TrySend(name, parameters);
            else pending.Add(new Pending(name, parameters));
        }

        /// <summary>Call this when the service can receive events. Sends all events that have waited.</summary>
        public void SetReady()
        {
            if (Ready) return;
            Ready = true;
            foreach (var (name, parameters) in pending) TrySend(name, parameters);
            pending.Clear();
        }

        protected abstract void Send(string name, Dictionary<string, object>? parameters);

        private void TrySend(string name, Dictionary<string, object>? parameters)
        {
            try
            {
                Send(name, parameters);
            }
            catch (Exception e)
            {
                SdkLog.Error(GetType().Name + " " + name + ": " + e.Message);
            }
        }

        private readonly record struct Pending(string Name, Dictionary<string, object>? Parameters);
    }
}
