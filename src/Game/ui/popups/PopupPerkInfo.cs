using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What the perks of a pass do.</summary>
public sealed class PopupPerkInfo : IPopupController
{
    private Template row;
    private SceneObject holder;
    private List<SceneObject> listPerkPreviewers = [];

    public void Init(List<ItemInfo> perks)
    {
        while (listPerkPreviewers.Count < perks.Count)
            listPerkPreviewers.Add(row.Instantiate(holder));
        for (int i = 0; i < listPerkPreviewers.Count; i++)
        {
            var shown = listPerkPreviewers[i];
            shown.Active = i < perks.Count;
            if (i >= perks.Count)
                continue;
            shown.Find("Icon").Get<Image>().Picture = perks[i].icon;
            shown.Find("Title").Get<Text>().Content = perks[i].myName;
            shown.Find("Words").Get<Text>().Content = perks[i].description;
        }
        TakeBackKey("PopupPerkInfo_Close", Close);
        Show();
    }
}
