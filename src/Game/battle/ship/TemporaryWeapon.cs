using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A weapon that fires beside the ship's guns for a while. What it fires are the guns of its template.</summary>
public class TemporaryWeapon : Component
{
    public List<IGunController> guns = [];

    /// <summary>Of a bullet of the ship's gun in use, for each bullet.</summary>
    public float percentDamageFromHost = 60;

    /// <summary>Whose colours its glow around the ship has.</summary>
    public ICharacterController.Element aura;

    public AudioClip sfxBegin;

    private Action finished;
    private float timeLeft;

    public bool IsShooting => timeLeft > 0;

    /// <summary>Picked up again while it shoots, it only begins to count anew.</summary>
    public void Begin(IMountController host, float seconds, Action onFinished)
    {
        bool isNew = !IsShooting;
        (timeLeft, finished) = (seconds, onFinished);
        if (!isNew)
            return;
        AudioManager.PlaySound(sfxBegin);
        float damage = host.currentActiveGun.currentDamageOfBullet * percentDamageFromHost / 100;
        foreach (var gun in guns)
        {
            gun.styleOfBullet = IBulletInfo.BulletStyle.SuperShot;
            gun.Install(host, 1);
            gun.basicDamage = damage;
            gun.SetInfoAgain();
            gun.SetUpShot();
        }
    }

    public void End()
    {
        if (!IsShooting)
            return;
        timeLeft = 0;
        foreach (var gun in guns)
        {
            gun.SetUpStopShot();
            gun.ResetData();
        }
        finished?.Invoke();
    }

    protected override void OnFrame()
    {
        if (IsShooting && (timeLeft -= Time.Delta) <= 0)
        {
            timeLeft = float.Epsilon;
            End();
        }
    }
}
