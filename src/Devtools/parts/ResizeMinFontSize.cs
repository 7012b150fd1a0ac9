using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Texts that stand side by side get one size, that of the longest one.</summary>
public sealed class ResizeMinFontSize : Component
{
    private List<Text> m_TextList = [];

    /// <summary>In the next frame, when all have their frames.</summary>
    public void SetSizes() => Tween.Call(0, ApplySizes).InRealTime().LinkTo(this);

    public void ApplySizes()
    {
        m_TextList.ForEach(text => text.Size = 0);
        if (m_TextList.Count == 0)
            return;
        float size = m_TextList.Min(text => text.FittedSize);
        m_TextList.ForEach(text => text.Size = size);
    }

    protected override void OnEnabled() => SetSizes();
}
