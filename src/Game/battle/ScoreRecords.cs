namespace Cindertide.Game;

/// <summary>The result of a battle on its way to the home scene, which shows it and forgets it.</summary>
public abstract class DataSubmitScore
{
    public MountDetail mainMountDetail;
    public PetDetail mainPetLeftDetail;
    public PetDetail mainPetRightDetail;
}

public partial class DataSubmitScoreEndlessMode : DataSubmitScore;

public partial class DataSubmitScoreStoryMode : DataSubmitScore;

public partial class DataSubmitScoreTowerOfTrials : DataSubmitScore;

public partial class DataSubmitScoreSubmarineVolcano : DataSubmitScore;

public partial class DataSubmitScoreExpedition : DataSubmitScore;

public partial class DataSubmitScoreDungeonEvent : DataSubmitScore;

public partial class DataSubmitScoreDungeonMode : DataSubmitScore;
