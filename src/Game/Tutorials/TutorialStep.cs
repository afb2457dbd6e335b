namespace Starveil.Tutorials;

/// <summary>One thing that a tutorial shows and waits for.</summary>
public abstract class TutorialStep
{
    /// <summary>A character in one of its poses.</summary>
    public enum DialogueImage
    {
        NONE, ONDINE, MARIBEL, CORVIN, ONDINE_WOW, ONDINE_WOW_LOOK_UP, ONDINE_THINKING, TASSEL, MARIBEL_HEIST, ONDINE_HAIR, CORVIN_PLOTTING, ONDINE_UPSET,
        CORVIN_SURPRISED,
    }
}
