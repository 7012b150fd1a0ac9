using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Throws drops from where it is, time after time.</summary>
public class ItemLauncherController : Component
{
    private const int Endless = -1;

    public List<ItemTypeDrop> listItemCanDrop = [];

    /// <summary>How many at a time; the upper end is not reached.</summary>
    public RandomValue numItemCanDrop = new(1, 1);

    /// <summary>While it is off, time passes without a throw.</summary>
    public bool canThrow = true;

    public float timeDelay = 1;

    /// <summary>Throws until it has done its work; -1 never ends.</summary>
    public int countThrow = Endless;

    public bool startOnAwake;

    private RoutineSlot actionThrowItem;

    public void SetUpThrowItem() => actionThrowItem.StartUnlessRunning(this, Throw);

    protected override void OnStarted()
    {
        if (startOnAwake)
            SetUpThrowItem();
    }

    private IEnumerator Throw()
    {
        for (int thrown = 0; countThrow == Endless || thrown < countThrow;)
        {
            if (canThrow && listItemCanDrop.Count > 0)
            {
                int least = (int)numItemCanDrop.min;
                AudioManager.PlaySound(DataAudioList.Instance.listAudioInGamePlay.throwItem);
                GamePlayManager.instance?.itemManager?.CreateItems(listItemCanDrop, World.Random.Range(least, Math.Max((int)numItemCanDrop.max, least + 1)), Object.Position);
                thrown++;
            }
            yield return Wait.Seconds(timeDelay);
        }
    }
}
