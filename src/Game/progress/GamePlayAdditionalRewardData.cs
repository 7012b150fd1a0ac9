namespace Cindertide.Game;

public partial class GamePlayAdditionalRewardData;
