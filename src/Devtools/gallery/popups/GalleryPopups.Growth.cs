/*
 * Adds one entry that lists the skills drones can have, each wrapped as a passive skill at level
 * 1.
 */
using Cindertide.Engine;

namespace Cindertide.Devtools;

public sealed partial class GalleryPopups
{
    private void AddGrowth() => Add("Skills in words", () => PopupManager.Instance.Open<PopupSkills>("popups/skills", popup => popup.Init(
        Terms.Get("MountPetDetail/WhatCanCome"), [.. SkillCatalogue.ForDrones().Select(type => new PassiveSkillDetail("", new WSPassiveSkillDetail { type = type, level = 1 }, 0))])));
}
