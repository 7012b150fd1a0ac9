using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>The number of stars in a digit.</summary>
public sealed class UIStarList2 : Component
{
    private Text txtStar;

    public void SetStar(int star) => txtStar.Content = star.ToString(CultureInfo.InvariantCulture);
}
