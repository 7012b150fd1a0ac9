namespace Cindertide.Game;

public partial class IEnemyController
{
    /// <summary>Monsters are 10 more than their number.</summary>
    public enum TypeEnemy
    {
        Unknown, Monster_MagicChest,
        Monster_01 = 11, Monster_02, Monster_03, Monster_04, Monster_05, Monster_06, Monster_07, Monster_08, Monster_09, Monster_10, Monster_11,
        Monster_12, Monster_13, Monster_14, Monster_15, Monster_16, Monster_17, Monster_18, Monster_19, Monster_20, Monster_21, Monster_22,
        Monster_23, Monster_24, Monster_25, Monster_26, Monster_27, Monster_28, Monster_29, Monster_30, Monster_31, Monster_32, Monster_33,
        Monster_34, Monster_35, Monster_36, Monster_37, Monster_38, Monster_39, Monster_40, Monster_41, Monster_42, Monster_43, Monster_44,
        Monster_45, Monster_46, Monster_47, Monster_48, Monster_49, Monster_50, Monster_51, Monster_52, Monster_53, Monster_54, Monster_55,
        Monster_56, Monster_57, Monster_58, Monster_59, Monster_60, Monster_61, Monster_62, Monster_63, Monster_64, Monster_65,
        Boss01 = 1001, Boss02, Boss03, Boss04, Boss05, Boss06, Boss07, Boss08, Boss09, Boss10,
        EventMonster_01 = 2001,
        MiniBoss_01 = 3001, MiniBoss_02, MiniBoss_03, MiniBoss_04, MiniBoss_05, MiniBoss_06, MiniBoss_07, MiniBoss_08, MiniBoss_09, MiniBoss_10,
        MiniBoss_11, MiniBoss_12, MiniBoss_13, MiniBoss_14, MiniBoss_15, MiniBoss_16, MiniBoss_17, MiniBoss_18, MiniBoss_19, MiniBoss_20,
        MiniBoss_21, MiniBoss_22, MiniBoss_23, MiniBoss_24, MiniBoss_25, MiniBoss_26, MiniBoss_27, MiniBoss_28, MiniBoss_29, MiniBoss_30,
        MiniBoss_31, MiniBoss_32, MiniBoss_33, MiniBoss_34, MiniBoss_35, MiniBoss_36, MiniBoss_37, MiniBoss_38, MiniBoss_39, MiniBoss_40,
        MiniBoss_41, MiniBoss_42, MiniBoss_43, MiniBoss_44, MiniBoss_45, MiniBoss_46, MiniBoss_47, MiniBoss_48, MiniBoss_49, MiniBoss_50,
        MiniBoss_51,
        Easy_MiniBoss_01 = 4001, Easy_MiniBoss_02, Easy_MiniBoss_03, Easy_MiniBoss_04, Easy_MiniBoss_05, Easy_MiniBoss_06, Easy_MiniBoss_07,
        Easy_MiniBoss_08, Easy_MiniBoss_09, Easy_MiniBoss_10, Easy_MiniBoss_11, Easy_MiniBoss_12, Easy_MiniBoss_13, Easy_MiniBoss_14,
        Easy_MiniBoss_15, Easy_MiniBoss_16, Easy_MiniBoss_17, Easy_MiniBoss_18, Easy_MiniBoss_19, Easy_MiniBoss_20, Easy_MiniBoss_21,
        Easy_MiniBoss_22, Easy_MiniBoss_23, Easy_MiniBoss_24, Easy_MiniBoss_25, Easy_MiniBoss_26, Easy_MiniBoss_27, Easy_MiniBoss_28,
        Easy_MiniBoss_29, Easy_MiniBoss_30, Easy_MiniBoss_31, Easy_MiniBoss_32, Easy_MiniBoss_33, Easy_MiniBoss_34, Easy_MiniBoss_35,
        Easy_MiniBoss_36, Easy_MiniBoss_37, Easy_MiniBoss_38, Easy_MiniBoss_39, Easy_MiniBoss_40, Easy_MiniBoss_41, Easy_MiniBoss_42,
        Easy_MiniBoss_43, Easy_MiniBoss_44, Easy_MiniBoss_45, Easy_MiniBoss_46, Easy_MiniBoss_47, Easy_MiniBoss_48, Easy_MiniBoss_49,
        EasyBoss_01 = 5001, EasyBoss_02, EasyBoss_03, EasyBoss_04, EasyBoss_05, EasyBoss_06, EasyBoss_07, EasyBoss_08, EasyBoss_09, EasyBoss_10,
        EasyBoss_11, EasyBoss_12, EasyBoss_13, EasyBoss_14, EasyBoss_15, EasyBoss_16, EasyBoss_17, EasyBoss_18, EasyBoss_19, EasyBoss_20,
        EasyBoss_21, EasyBoss_22, EasyBoss_23, EasyBoss_24, EasyBoss_25, EasyBoss_26, EasyBoss_27, EasyBoss_28, EasyBoss_29, EasyBoss_30,
        EasyBoss_31, EasyBoss_32, EasyBoss_33, EasyBoss_34, EasyBoss_35, EasyBoss_36, EasyBoss_37, EasyBoss_38, EasyBoss_39, EasyBoss_40,
        EasyBoss_41, EasyBoss_42, EasyBoss_43, EasyBoss_44, EasyBoss_45, EasyBoss_46, EasyBoss_47, EasyBoss_48, EasyBoss_49,
        Obstacle_01 = 6001, Obstacle_02, Obstacle_03, Obstacle_04, Obstacle_05, Obstacle_06, Obstacle_07, Obstacle_08, Obstacle_09, Obstacle_10,
        Hostage_01 = 7001,
    }

    public static bool IsBigBoss(TypeEnemy type) => type is >= TypeEnemy.Boss01 and < TypeEnemy.EventMonster_01;

    /// <summary>Of a boss or a guardian.</summary>
    public static TypeEnemy EasyFormOf(TypeEnemy type) =>
        type + (IsBigBoss(type) ? TypeEnemy.EasyBoss_01 - TypeEnemy.Boss01 : TypeEnemy.Easy_MiniBoss_01 - TypeEnemy.MiniBoss_01);
}
