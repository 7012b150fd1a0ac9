namespace Cindertide.Game;

/// <summary>Hit-point levels that follow the squad's strength, centred on wave 30.</summary>
public class EndlessHpLevel
{
    public bool usingSigmoidHpLevel = true;
    public RandomValue range = new(1, 10);

    /// <summary>Divides the squad's power.</summary>
    public float coefficient = 72;

    public float coefficientExponent = 0.1f;
    public float startOffset = -120;
    public float stepOffset = 4;

    /// <param name="ofOperators">In place of the coefficient, above 0.</param>
    public int At(int indexWave, float totalTeamPower, int gunLevel, float ofOperators = 0)
    {
        float team = MathF.Floor((totalTeamPower + 9000) / (ofOperators > 0 ? ofOperators : coefficient) + 1);
        if (!usingSigmoidHpLevel)
            return Constant.ConvertFloatToIntCheckMax(MathF.Floor((1 - MathF.Exp(-0.038f * indexWave)) * Harder(team)));
        float most = Harder((gunLevel / 5f + 1) * team) * range.max / 65;
        return Constant.ConvertFloatToIntCheckMax(MathF.Floor(range.min + (most - range.min) / (1 + MathF.Exp(-(stepOffset * indexWave + startOffset) * coefficientExponent))));
    }

    private static float Harder(float level) => level + MathF.Ceiling((level - 1 + 6.67f) * 0.35f);
}
