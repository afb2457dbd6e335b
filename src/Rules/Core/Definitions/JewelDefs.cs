namespace Starveil.Rules;

/// <summary>A set of jewels that are crafted one after the other.</summary>
public sealed class JewelSetDef
{
    public int m_Id;
    public List<JewelDef> m_JewelDefs = [];

    /// <summary>The set that follows in the progression; -1 for the last one.</summary>
    public int m_NextSetId;

    /// <summary>The set's stars, in the order they are earned.</summary>
    public List<SetCompletionData> m_SetCompletionData = [];

    /// <summary>The display room that belongs to the set.</summary>
    public int m_DefaultSkyboxId;

    /// <summary>One star of a set: what it asks for and the purchases it grants.</summary>
    public struct SetCompletionData
    {
        public REQUIREMENT m_RequirementType;
        public int m_RequirementAmount;
        public List<string> m_Rewards;

        public enum REQUIREMENT
        {
            JEWELS_COMPLETED = 0, JEWEL_WEALTH = 1, TOTAL_WEALTH = 2, UNLOCK_CUSTOMIZATIONS = 3,
        }
    }
}

/// <summary>A jewel: the steps that craft it and the ways to customise it.</summary>
public sealed class JewelDef
{
    /// <summary>Unique across all sets.</summary>
    public int m_Id;

    /// <summary>The player's level from which the progression offers the jewel.</summary>
    public int m_RequiredLevel;

    /// <summary>The jewel's value before any step.</summary>
    public int m_BaseValue;

    /// <summary>Whether the jewel is crafted in the progression, rather than obtained in another way.</summary>
    public bool m_IsProgression;

    public List<JewelStepDef> m_StepDefs = [];

    /// <summary>The customisable parts, by part index.</summary>
    public List<CustomizationOptionDef> m_CustomizationOptionDefs = [];

    /// <summary>The set the jewel was registered with.</summary>
    public int m_SetId;

    /// <summary>The purchase granted for completing the jewel.</summary>
    public string m_JewelCompletionReward = "";

    public Global.JEWEL_TYPE m_Type;
    public Global.RARITY m_Rarity;
    public Global.JEWEL_SOURCE_TYPE m_SourceType;
    public int m_Season;

    /// <summary>One crafting step, paid in hard currency.</summary>
    public sealed class JewelStepDef
    {
        /// <summary>Unique within the jewel.</summary>
        public int m_Id;

        /// <summary>The value the step adds to the jewel.</summary>
        public int m_Value;

        public int m_Cost;

        /// <summary>The steps to be done first.</summary>
        public List<int> m_Deps = [];
    }

    /// <summary>A group of the jewel's parts that are customised together.</summary>
    public sealed class CustomizationOptionDef
    {
        public Global.MATERIAL_TYPE m_Type;

        /// <summary>The parts of the jewel that the choice changes.</summary>
        public int[] m_PartIdx = [];

        /// <summary>What the parts show while nothing is equipped.</summary>
        public CustomizationDef m_Default = new();

        /// <summary>The choices, by customisation index.</summary>
        public CustomizationDef[] m_Customizations = [];
    }

    /// <summary>One choice for a group of parts.</summary>
    public sealed class CustomizationDef
    {
        /// <summary>The number of the metal, gem or pearl in the rules.</summary>
        public int m_Type;

        public Global.COLOR m_Color;

        /// <summary>The collection value that the player must have reached at some time.</summary>
        public int m_UnlockValue;

        /// <summary>How many customisations must already be unlocked on the jewel.</summary>
        public int m_UnlocksNeeded;

        /// <summary>The value the jewel gains.</summary>
        public int m_Value;

        /// <summary>The price in customisation currency.</summary>
        public int m_Cost;

        public static bool MeetRequirementValue(PlayerData player, int requiredValue) => player.m_RealMaxCollectionValue >= requiredValue;

        public static bool MeetCustomizationsRequirement(JewelData jewel, int unlocksNeeded) =>
            jewel.GetAmountOfCustomizationsUnlocked() >= unlocksNeeded;
    }
}
