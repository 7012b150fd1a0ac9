/*
 * Shows a picture beside a text that the caller has already formatted.
 */
using Cindertide.Engine;

namespace Cindertide.Devtools;

public sealed class ItemNumView : Component
{
    private Image icon;
    private Text txtValue;

    public void Load(Picture picture, string value)
    {
        icon.Picture = picture;
        txtValue.Content = value;
    }
}
