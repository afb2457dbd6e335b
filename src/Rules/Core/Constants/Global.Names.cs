/*
 * Gathers fixed strings, and two wealth amounts, in nested static classes of Global, so that code
 * which writes a key or id and code which reads it can share one spelling. Nothing here changes
 * after start-up, and no order of calls is needed. The event and property keys are static readonly
 * fields, read at run time, so they can't serve as case labels or attribute arguments. The other
 * values are constants, which the compiler copies into the code that uses them: an assembly built
 * against an old value keeps it until it is rebuilt.
 */
namespace Starveil.Rules;

public static partial class Global
{
    /// <summary>Keys of the custom data that block events carry.</summary>
    public static class CUSTOM_EVENT_NAMES
    {
        public static readonly string Iter = "Iter";
        public static readonly string Time = "Time";
        public static readonly string Iters = "Iters";
        public static readonly string TrailCount = "TrailCount";
        public static readonly string Color = "Color";
        public static readonly string AffectedPieces = "AffectedPieces";
        public static readonly string ExtraTime = "ExtraTime";
        /// <summary>
        /// This key and the next two begin in lower case, unlike those above; C# compares strings
        /// case-sensitively by default.
        /// </summary>
        public static readonly string Half = "half";
        public static readonly string Special = "special";
        public static readonly string Twice = "twice";
    }

    /// <summary>Keys of a piece's extra properties in the piece mapping.</summary>
    public static class BLOCK_PROPERTIES_NAMES
    {
        public static readonly string Colours = "Colours";
        public static readonly string BombData = "BombData";
        public static readonly string CompanionID = "CompanionID";
        public static readonly string GoalId = "GoalId";
        public static readonly string GoalAmount = "GoalAmount";
        public static readonly string SecondaryBreakValue = "SecondaryBreakValue";
        public static readonly string Dir = "Dir";
        public static readonly string Up = "Up";
        public static readonly string Down = "Down";
        public static readonly string Left = "Left";
        public static readonly string Right = "Right";
        public static readonly string Size = "Size";
        /// <summary>
        /// Lower case, unlike its neighbours, so "Area" would be a different key.
        /// </summary>
        public static readonly string Area = "area";
        public static readonly string Locked = "Locked";
        public static readonly string Lvl = "Lvl";
    }

    /// <summary>Text ids of the messages that a team's chat writes by itself.</summary>
    public static class TEAM_NOTIFICATION
    {
        public const string NEW_GALLERY = "NOTIFICATIONS/TEAM/TID_NEW_GALLERY";
        /// <summary>
        /// The ending of the id is a step from 1 to 3, not the amount, and the id says LUXE where
        /// the name says WEALTH.
        /// </summary>
        public const string REACH_10K_WEALTH = "NOTIFICATIONS/TEAM/TID_LUXE_INCREASE_1";
        public const string REACH_50K_WEALTH = "NOTIFICATIONS/TEAM/TID_LUXE_INCREASE_2";
        public const string REACH_100K_WEALTH = "NOTIFICATIONS/TEAM/TID_LUXE_INCREASE_3";
        public const string REACH_JEWEL_VALUE_100K = "NOTIFICATIONS/TEAM/TID_JEWEL_VALUE_1";
        public const string REACH_JEWEL_VALUE_250K = "NOTIFICATIONS/TEAM/TID_JEWEL_VALUE_2";
        public const string REACH_JEWEL_VALUE_500K = "NOTIFICATIONS/TEAM/TID_JEWEL_VALUE_3";
        public const string UNLOCK_JEWEL_CUSTOMIZATION_100 = "NOTIFICATIONS/TEAM/TID_JEWEL_CUSTOMIZATIONS_1";
        public const string UNLOCK_JEWEL_CUSTOMIZATION_500 = "NOTIFICATIONS/TEAM/TID_JEWEL_CUSTOMIZATIONS_2";
        public const string UNLOCK_JEWEL_CUSTOMIZATION_1000 = "NOTIFICATIONS/TEAM/TID_JEWEL_CUSTOMIZATIONS_3";

        /// <summary>
        /// D3 pads the number with zeros to at least three digits: set 7 gives SET007 and set 1000
        /// gives SET1000.
        /// </summary>
        public static string COMPLETE_SET(int setId) => $"NOTIFICATIONS/TEAM/TID_COMPLETION_SET{setId:D3}";
    }

    /// <summary>Wealth that gallery actions bring.</summary>
    public static class WEALTH_GAINS
    {
        /// <summary>
        /// Equals LUXURY_CHALLENGE_UNLOCK_WEALTH, and ten times the amount for a like.
        /// </summary>
        public const int GALLERY_CREATED = 1000;
        public const int GALLERY_LIKED = 100;
    }

    /// <summary>Names of the payment platforms.</summary>
    public static class Platform
    {
        public const string SAMSUNG = "SAMSUNG";
        public const string GOOGLE = "GOOGLE";
        /// <summary>
        /// The value is the system's name, not the company's as in the constant.
        /// </summary>
        public const string APPLE = "IOS";
        public const string VELK = "VELK";
    }
}
