using Lampwarren.Game.Bosses;

namespace Lampwarren.Tests.Fights;

/// <summary>What the tests often do with a boss, under plain names.</summary>
internal static class BossExtensions
{
    extension(BossCore boss)
    {
        public float StateSecondsLeft { get => boss.T; set => boss.T = value; }

        /// <summary>True when the boss has to begin its rage as soon as it has finished its pattern.</summary>
        public bool IsRageDue => boss.RageQ;

        /// <summary>Begins the next round at once. The attacks of a boss alternate from round to round.</summary>
        public void BeginNextNormalRound() => boss.Brain.Cycle();

        /// <summary>Begins a round of the rage at once. The first one is 1.</summary>
        public void SkipToRageAttackRound(int round)
        {
            for (var i = 0; i < round; i++) boss.Brain.Phase2();
        }

        /// <summary>Damages the boss as a spell does.</summary>
        public void TakeDamage(int amount) => boss.Damage(amount, isComboEnd: false, isCritical: false, isMinor: true);

        public void PutHeroAt(float x, float y) => boss.SetHero(x, y);
    }
}
