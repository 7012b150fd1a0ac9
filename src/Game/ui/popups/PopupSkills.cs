using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Skills in words.</summary>
public sealed class PopupSkills : IPopupController
{
    private Text textTitle;
    private ScrollView scrollView;
    private Template itemPrefab;
    private readonly List<UIMountDetailStatusSkillListItemController> listItem = [];

    public void Init(string title, List<PassiveSkillDetail> skills)
    {
        textTitle.Content = title;
        listItem.Show(skills.Count, itemPrefab, scrollView.Content.Object, (item, i) => item.ShowPassiveSkill(skills[i]));
        TakeBackKey("PopupSkills_Close", Close);
        Show();
    }
}
