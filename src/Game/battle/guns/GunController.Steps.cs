using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

public abstract partial class GunController
{
    /// <summary>
    /// After a silence or between two stages: the ship's guns with levels, and those that are called for a few turns, whose next call would
    /// find them waiting. Others are asked again after the time of a turn.
    /// </summary>
    private bool FiresAsSoonAsItMay => !isGunOfEnemy && (listLevel.Count > 0 || numberOfShot > 0);

    /// <summary>
    /// From a start to the stop: turns of waves of bullets. Guns of enemies start with every shot, so each gun uses its
    /// steps again and again.
    /// </summary>
    private sealed class ShotSteps(GunController gun) : IEnumerator
    {
        private Place place;
        private Ease ease;
        private int wave, bullet, bullets;

        private enum Place
        {
            Turn,
            Wave,
            Bullet,
            Held,
            Shot,
            WaveEnd,
            TurnEnd,
        }

        /// <summary>Not in the middle of a step: a shot may start its gun anew.</summary>
        public bool IsFree { get; private set; } = true;

        /// <summary>What to wait for before the next step.</summary>
        public object Current { get; private set; }

        public void Begin(Ease ease)
        {
            Reset();
            this.ease = ease;
        }

        public void Reset() => place = Place.Turn;

        public bool MoveNext()
        {
            IsFree = false;
            bool goesOn = Advance();
            IsFree = true;
            return goesOn;
        }

        private bool Advance()
        {
            while (true)
            {
                switch (place)
                {
                    case Place.Turn:
                        if (gun.currentState != State.shot)
                            return End();
                        gun.late = gun.PartOfFrame((float)(Time.Now - gun.waitsSince) - gun.TimeToNextTurn);
                        gun.timeSpent = 0;
                        gun.waitsSince = Time.Now;
                        if (!CheckLogicGamePlay.CanAttack(gun) || !gun.IsReadyToShoot)
                            return WaitFor(gun.FiresAsSoonAsItMay ? null : gun.untilNextTurn);
                        if (gun.numberOfShot == 0)
                            return End();
                        gun.BeginTurn();
                        gun.callbackStartWaveShot?.Invoke();
                        (wave, place) = (0, Place.Wave);
                        break;
                    case Place.Wave:
                        if (wave >= gun.numWavePerShot)
                        {
                            place = Place.TurnEnd;
                            break;
                        }
                        gun.BeginWave(wave);
                        bullets = gun.BulletsInWave(wave);
                        (bullet, place) = (0, Place.Bullet);
                        break;
                    case Place.Bullet:
                        if (bullet >= bullets)
                        {
                            place = Place.WaveEnd;
                            break;
                        }
                        if (!gun.IsReadyForBullet())
                        {
                            place = Place.Held;
                            return WaitFor(null);
                        }
                        if (bullet == 0)
                            gun.ShowShot();
                        place = Place.Shot;
                        if (gun.Row?.bulletChargePrefab == null)
                            break;
                        gun.SetUpCharge();
                        return WaitFor(Wait.Seconds(TimeToCharge));
                    case Place.Held:
                        if (!CheckLogicGamePlay.CanAttack(gun))
                            return WaitFor(null);
                        // Its level may have changed meanwhile.
                        if (bullet == 0)
                            bullets = gun.BulletsInWave(wave);
                        place = Place.Bullet;
                        break;
                    case Place.Shot:
                        gun.StopCharge();
                        place = Place.Bullet;
                        gun.ShootBullet(wave, bullet++, ease);
                        if (gun.TimeBetweenBullets <= 0)
                            break;
                        gun.timeSpent += gun.TimeBetweenBullets;
                        return WaitFor(gun.untilNextBullet);
                    case Place.WaveEnd:
                        wave++;
                        place = Place.Wave;
                        if (gun.numWavePerShot <= 1)
                            break;
                        gun.timeSpent += gun.TimeBetweenWaves;
                        return WaitFor(gun.untilNextWave);
                    case Place.TurnEnd:
                        if (!gun.IsTurnOver)
                            return WaitFor(null);
                        gun.EndTurn();
                        gun.rowsTook = gun.timeSpent;
                        if (gun.numberOfShot >= 0 && gun.CountsTurn && ++gun.countTimeShot >= gun.numberOfShot)
                            return End();
                        gun.waitsSince = Time.Now;
                        place = Place.Turn;
                        return WaitFor(gun.untilNextTurn);
                }
            }
        }

        private bool WaitFor(Wait? wait)
        {
            Current = wait!;
            return true;
        }

        private bool End()
        {
            gun.RunOut();
            return false;
        }
    }
}
