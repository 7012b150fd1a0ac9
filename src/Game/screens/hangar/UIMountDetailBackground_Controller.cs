using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The stage takes the colours of the ship's element, from whatever mixture is there. It hangs there once in the colours of each.</summary>
public sealed class UIMountDetailBackground_Controller : Component
{
    private const float FadeTime = 2;

    /// <summary>Each has an element's palette, and the last one lies in front.</summary>
    private List<Image> scenes = [];

    private Image? chosen;

    /// <summary>How much of each is to be seen; together 1.</summary>
    private float[] shares = [];

    /// <param name="isAnimated">False where the stage is not in view yet.</param>
    public void StartSwitch(ICharacterController.Element element, bool isAnimated)
    {
        var next = scenes.Find(scene => scene.Palette == element.ToString()) ?? scenes[0];
        if (next == chosen)
            return;
        chosen = next;
        Tween.KillAll(this);
        float[] before = [.. shares];
        if (isAnimated)
            Tween.Value(0, 1, FadeTime, time => Mix(before, time)).InRealTime().LinkTo(this);
        else
            Mix(before, 1);
    }

    protected override void OnCreated()
    {
        shares = new float[scenes.Count];
        shares[0] = 1;
    }

    private void Mix(float[] before, float time)
    {
        float behind = 0;
        for (int i = 0; i < scenes.Count; i++)
        {
            shares[i] = before[i] * (1 - time) + (scenes[i] == chosen ? time : 0);
            behind += shares[i];
            scenes[i].Object.Active = shares[i] > 0;
            // It covers all that hangs behind it.
            if (shares[i] > 0)
                scenes[i].Color = Color.White with { A = shares[i] / behind };
        }
    }
}
