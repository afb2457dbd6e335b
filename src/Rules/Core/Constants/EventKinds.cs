namespace Starveil.Rules;

/// <summary>The kind of a live event.</summary>
public enum EVENT_TYPE
{
    UNDEFINED = 0, LIMITED_TIME_OFFER = 1, BATTLEPASS = 2, PROGRESIVE_PURCHASES = 3, ENDLESS_LOOP = 4,
    SOLO_PROGRESSION = 5, GLOBAL_RANKING = 6,
}

/// <summary>The theme of a live event.</summary>
public enum EVENT_FAMILY
{
    UNDEFINED = 0, TASSEL = 1, PROGRESIVE_PURCHASES = 2, GLOBAL_RANKING = 3, CATCHING_BUTTERFLIES = 4,
    MONACO_GRAND_PRIX = 5, SHORT_FUSS = 6, WORLD_TRAVEL = 7, IGNORE = 100,
}
