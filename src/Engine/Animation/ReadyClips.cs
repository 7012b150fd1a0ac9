namespace Cindertide.Engine;

/// <summary>
/// Movements that many things share. A file names one as its class and gives what differs:
/// <code>"Attack": { "class": "Recoil", "distance": 0.2, "call": "Shot" }</code>
/// </summary>
public static class ReadyClips
{
    public abstract class Ready : Clip
    {
        /// <summary>The object below the animated one that moves; empty for itself.</summary>
        public string Part = "";

        /// <summary>Operation that is called when the movement reaches its point.</summary>
        public string Call = "";

        protected void Move(string property, params ClipKey[] keys) => Tracks.TryAdd(Part == "" ? property : $"{Part}.{property}", keys);

        protected void CallAt(float share)
        {
            if (Call != "")
                Events = [.. Events, new ClipEvent($"{share * 100}%", Call)];
        }

        /// <summary>A key at a share of the length.</summary>
        protected ClipKey At(float share, float value, Ease? ease = null) =>
            ease == null ? new(share * Length, value) : new(share * Length, value, ease.ToString()!);
    }

    /// <summary>Floats up and down.</summary>
    public sealed class Bob : Ready
    {
        public float Height = 0.06f;

        public Bob() => (Length, Loop) = (2, true);

        protected override void Compose() => Move("y", At(0, 0), At(0.5f, Height), At(1, 0));
    }

    /// <summary>Ducks, shoots at 40 % and is thrown back.</summary>
    public sealed class Recoil : Ready
    {
        public float Distance = 0.1f;

        public Recoil() => Length = 0.5f;

        protected override void Compose()
        {
            Move("y", At(0, 0), At(0.35f, -Distance / 2), At(0.4f, 0), At(0.5f, Distance, Ease.OutQuad), At(1, 0));
            Move("scaleY", At(0, 1), At(0.35f, 0.9f), At(0.45f, 1.1f, Ease.OutQuad), At(1, 1));
            CallAt(0.4f);
        }
    }

    /// <summary>Swells and is gone: the end of something small.</summary>
    public sealed class Puff : Ready
    {
        public Puff() => (Length, Hold) = (0.25f, true);

        protected override void Compose()
        {
            Move("scale", At(0, 1), At(0.4f, 1.25f, Ease.OutQuad), At(1, 0, Ease.InQuad));
            Move("alpha", At(0.4f, 1), At(1, 0));
            CallAt(1);
        }
    }

    /// <summary>Grows long and thin while it dashes.</summary>
    public sealed class Stretch : Ready
    {
        public float Share = 0.35f;

        public Stretch() => Length = 0.4f;

        protected override void Compose()
        {
            Move("scaleY", At(0, 1), At(0.3f, 1 + Share, Ease.OutQuad), At(1, 1));
            Move("scaleX", At(0, 1), At(0.3f, 1 - Share * 0.6f, Ease.OutQuad), At(1, 1));
            CallAt(0.3f);
        }
    }

    /// <summary>Shrinks out of sight and stays there.</summary>
    public sealed class Hide : Ready
    {
        public Hide() => (Length, Hold) = (0.3f, true);

        protected override void Compose()
        {
            Move("scale", At(0, 1), At(1, 0, Ease.InBack));
            Move("alpha", At(0.5f, 1), At(1, 0));
            CallAt(1);
        }
    }

    /// <summary>Comes back from nothing with a small overshoot.</summary>
    public sealed class Unhide : Ready
    {
        public Unhide() => Length = 0.35f;

        protected override void Compose()
        {
            Move("scale", At(0, 0), At(1, 1, Ease.OutBack));
            Move("alpha", At(0, 0), At(0.5f, 1));
            CallAt(1);
        }
    }

    /// <summary>Trembles ever harder, then lets go.</summary>
    public sealed class Charge : Ready
    {
        public float Strength = 0.04f;

        public Charge() => Length = 1;

        protected override void Compose()
        {
            const int shakes = 16;
            var keys = new ClipKey[shakes + 1];
            for (int i = 0; i <= shakes; i++)
                keys[i] = At(0.9f * i / shakes, i == shakes ? 0 : (i % 2 == 0 ? Strength : -Strength) * i / shakes, Ease.Linear);
            Move("x", keys);
            Move("scale", At(0, 1), At(0.9f, 0.88f), At(0.95f, 1.15f, Ease.OutQuad), At(1, 1));
            CallAt(0.9f);
        }
    }

    /// <summary>Draws back and strikes through to the other side.</summary>
    public sealed class Swing : Ready
    {
        public float Angle = 30;

        public Swing() => Length = 0.6f;

        protected override void Compose()
        {
            Move("rotation", At(0, 0), At(0.35f, Angle / 2), At(0.55f, -Angle, Ease.InQuad), At(1, 0));
            CallAt(0.55f);
        }
    }

    /// <summary>Bursts open and fades.</summary>
    public sealed class Explode : Ready
    {
        public float Size = 1.6f;

        public Explode() => (Length, Hold) = (0.35f, true);

        protected override void Compose()
        {
            Move("scale", At(0, 1), At(0.15f, 0.85f), At(1, Size, Ease.OutQuart));
            Move("alpha", At(0.3f, 1), At(1, 0));
            CallAt(0.15f);
        }
    }
}
