namespace Starveil.Rules;

public sealed partial class Level
{
    /// <summary>How hard a level is meant to be.</summary>
    public enum DIFFICULTY
    {
        UNDEFINED = 0, NORMAL = 1, DIFFICULT = 2, SUPER_DIFFICULT = 3,
    }
}
