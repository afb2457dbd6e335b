/*
 * Gives code a compile-time name for each text it shows, so a wrong property name fails the build
 * instead of showing nothing. Each property holds only a text id and passes it to Get, which asks
 * Localization.Find and turns a missing text into an empty string. Nothing is stored here: every
 * read looks the text up again, so it follows a change of Localization.CurrentLanguage, while a
 * string that a caller has kept does not. The first read in a language can also load that
 * language's file, unless Localization.ReadAhead has already done so. Blank lines divide the
 * properties by the path in front of TID_.
 */
namespace Starveil.Ui;

/// <summary>The texts that code shows by itself, in the current language. They are in content/texts, in the order of this list.</summary>
public static class LocalizedTexts
{
    /// <summary>
    /// The usual naming rule can be seen here: drop the path and TID_, then join the remaining
    /// words, so ENDLESS_LOOP/TID_JOIN_ERROR becomes JoinError. The path is lost in the name, so
    /// check the id before using a property whose name sounds general. The compiler checks the
    /// property name but not the id, which is matched only when the text is read.
    /// </summary>
    public static string JoinError => Get("ENDLESS_LOOP/TID_JOIN_ERROR");
    public static string JoinSuccess => Get("ENDLESS_LOOP/TID_JOIN_SUCCESS");

    public static string AccessDetected => Get("ERROR/TID_ACCESS_DETECTED");
    public static string AccessDetectedDesc => Get("ERROR/TID_ACCESS_DETECTED_DESC");
    public static string CannotClaimFreeLive => Get("ERROR/TID_CANNOT_CLAIM_FREE_LIVE");
    public static string ConnectionError => Get("ERROR/TID_CONNECTION_ERROR");
    /// <summary>
    /// The id is a lookup key, so its spelling has to agree letter for letter with the key in the
    /// files of texts. Changing the spelling only here makes Localization.Find return null and the
    /// message come out empty. The property name follows the id, but it can be renamed on its own,
    /// because only the string takes part in the lookup.
    /// </summary>
    public static string ConnectToRecvoer => Get("ERROR/TID_CONNECT_TO_RECVOER");
    public static string CredentialsError => Get("ERROR/TID_CREDENTIALS_ERROR");
    public static string DataFoundRemotely => Get("ERROR/TID_DATA_FOUND_REMOTELY");
    /// <summary>
    /// The id is the path plus TID_ERROR and nothing more, which makes this the shortest name in
    /// the group. It is a text like the others, not an error object, and reading it neither logs
    /// nor reports anything.
    /// </summary>
    public static string Error => Get("ERROR/TID_ERROR");
    public static string ErrorBuyReward => Get("ERROR/TID_ERROR_BUY_REWARD");
    public static string ErrorClaim => Get("ERROR/TID_ERROR_CLAIM");
    public static string ErrorClock => Get("ERROR/TID_ERROR_CLOCK");
    public static string ErrorCoudntClaimStar => Get("ERROR/TID_ERROR_COUDNT_CLAIM_STAR");
    public static string ErrorLoadingJewelry => Get("ERROR/TID_ERROR_LOADING_JEWELRY");
    public static string ErrorLoadingLevel => Get("ERROR/TID_ERROR_LOADING_LEVEL");
    public static string FailSaveChanges => Get("ERROR/TID_FAIL_SAVE_CHANGES");
    public static string IncorrectCode => Get("ERROR/TID_INCORRECT_CODE");
    public static string InvalidEmailFormat => Get("ERROR/TID_INVALID_EMAIL_FORMAT");
    public static string LikeAlreadyGiven => Get("ERROR/TID_LIKE_ALREADY_GIVEN");
    public static string LocalDataOutdated => Get("ERROR/TID_LOCAL_DATA_OUTDATED");
    public static string LocalVersionMissmatch => Get("ERROR/TID_LOCAL_VERSION_MISSMATCH");
    public static string MaximumLifesStored => Get("ERROR/TID_MAXIMUM_LIFES_STORED");
    public static string MaxLikesReached => Get("ERROR/TID_MAX_LIKES_REACHED");
    public static string NetworkError => Get("ERROR/TID_NETWORK_ERROR");
    public static string NoChanges => Get("ERROR/TID_NO_CHANGES");
    public static string OpenGalleryFirst => Get("ERROR/TID_OPEN_GALLERY_FIRST");
    public static string PlayerGalleryClosed => Get("ERROR/TID_PLAYER_GALLERY_CLOSED");
    public static string RecoverError => Get("ERROR/TID_RECOVER_ERROR");
    /// <summary>
    /// Three ids begin with TID_REQUIRES: this one, then the ones ending in CUSTOMIZATIONS and
    /// WEALTH. They are separate keys and the lookup takes the whole id, so a missing longer one
    /// does not fall back to this shorter one.
    /// </summary>
    public static string Requires => Get("ERROR/TID_REQUIRES");
    public static string RequiresCustomizations => Get("ERROR/TID_REQUIRES_CUSTOMIZATIONS");
    public static string RequiresWealth => Get("ERROR/TID_REQUIRES_WEALTH");
    public static string Unauthorized => Get("ERROR/TID_UNAUTHORIZED");
    public static string UnhandledError => Get("ERROR/TID_UNHANDLED_ERROR");
    public static string UnknownError => Get("ERROR/TID_UNKNOWN_ERROR");
    public static string ValidationError => Get("ERROR/TID_VALIDATION_ERROR");

    /// <summary>
    /// The path goes one level deeper from here. ERROR/FRIENDS is simply part of the key and has no
    /// link to the ERROR texts above, so moving a text between groups means changing its id here
    /// and its key in the files of texts together.
    /// </summary>
    public static string MaximumReached => Get("ERROR/FRIENDS/TID_MAXIMUM_REACHED");
    public static string OtherPlayerMaximumReached => Get("ERROR/FRIENDS/TID_OTHER_PLAYER_MAXIMUM_REACHED");

    public static string ContentIssue => Get("ERROR/GALLERY/TID_CONTENT_ISSUE");
    public static string InternalError => Get("ERROR/GALLERY/TID_INTERNAL_ERROR");
    public static string TemporarilyDisabled => Get("ERROR/GALLERY/TID_TEMPORARILY_DISABLED");

    public static string NameInUse => Get("ERROR/PROFILE/TID_NAME_IN_USE");

    /// <summary>
    /// MENUS/SHOP has a text of its own with a similar name, AlreadyBought. The two have different
    /// ids and may be worded differently, so exchanging one for the other can change what the
    /// player reads.
    /// </summary>
    public static string AlreadyPurchased => Get("ERROR/SHOP/TID_ALREADY_PURCHASED");
    public static string ErrorBuying => Get("ERROR/SHOP/TID_ERROR_BUYING");
    public static string ErrorInitialize => Get("ERROR/SHOP/TID_ERROR_INITIALIZE");
    public static string ErrorNoReceipt => Get("ERROR/SHOP/TID_ERROR_NO_RECEIPT");
    public static string ErrorRetriving => Get("ERROR/SHOP/TID_ERROR_RETRIVING");
    public static string NotAvaliable => Get("ERROR/SHOP/TID_NOT_AVALIABLE");
    /// <summary>
    /// The name does not show that this text belongs to ERROR/SHOP. The same goes for
    /// ErrorInitialize and NotAvaliable beside it, so using them for a failure outside the shop
    /// ties that message to the shop's wording.
    /// </summary>
    public static string NotFound => Get("ERROR/SHOP/TID_NOT_FOUND");
    public static string OngoningPurchase => Get("ERROR/SHOP/TID_ONGONING_PURCHASE");

    public static string AlreadyHelpPlayer => Get("ERROR/TEAM/TID_ALREADY_HELP_PLAYER");
    public static string DescriptionLong => Get("ERROR/TEAM/TID_DESCRIPTION_LONG");
    public static string ErrorHelping => Get("ERROR/TEAM/TID_ERROR_HELPING");
    public static string ErrorSendingMessage => Get("ERROR/TEAM/TID_ERROR_SENDING_MESSAGE");
    public static string InvalidCharactersDesc => Get("ERROR/TEAM/TID_INVALID_CHARACTERS_DESC");
    public static string InvalidCharactersName => Get("ERROR/TEAM/TID_INVALID_CHARACTERS_NAME");
    /// <summary>
    /// Easily confused with RequiredLevel, which comes from MENUS/TEAM, and with LevelRequiredEmpty
    /// on the next line. All three are independent keys, and choosing between them is left to the
    /// caller.
    /// </summary>
    public static string LevelRequired => Get("ERROR/TEAM/TID_LEVEL_REQUIRED");
    public static string LevelRequiredEmpty => Get("ERROR/TEAM/TID_LEVEL_REQUIRED_EMPTY");
    public static string LikesRequestCooldown => Get("ERROR/TEAM/TID_LIKES_REQUEST_COOLDOWN");
    public static string NameEmpty => Get("ERROR/TEAM/TID_NAME_EMPTY");
    public static string NameLong => Get("ERROR/TEAM/TID_NAME_LONG");
    public static string NameShort => Get("ERROR/TEAM/TID_NAME_SHORT");

    public static string GoldenBoosterCreated => Get("GAMEPLAY/TID_GOLDEN_BOOSTER_CREATED");
    /// <summary>
    /// The digit is part of the key: INFO_1 and INFO_2 are two texts that are looked up separately.
    /// Nothing here joins them or puts them in order, so code that shows both has to read both
    /// properties.
    /// </summary>
    public static string GoldenBoosterInfo1 => Get("GAMEPLAY/TID_GOLDEN_BOOSTER_INFO_1");
    public static string GoldenBoosterInfo2 => Get("GAMEPLAY/TID_GOLDEN_BOOSTER_INFO_2");
    public static string GoldifyUnavaliable => Get("GAMEPLAY/TID_GOLDIFY_UNAVALIABLE");
    /// <summary>
    /// This text and LastsMoves1 differ only by the _1 at the end of the id. Get receives no number
    /// and so cannot choose a form that suits one; a caller that needs the other text has to read
    /// the other property itself.
    /// </summary>
    public static string LastsMoves => Get("GAMEPLAY/TID_LASTS_MOVES");
    public static string LastsMoves1 => Get("GAMEPLAY/TID_LASTS_MOVES_1");
    public static string LevelBroken => Get("GAMEPLAY/TID_LEVEL_BROKEN");
    public static string MaribelsHelpDialogue => Get("GAMEPLAY/TID_MARIBELS_HELP_DIALOGUE");
    public static string ShuffleUnavaliable => Get("GAMEPLAY/TID_SHUFFLE_UNAVALIABLE");

    /// <summary>
    /// These ids name a booster in the singular, while REWARDS/BOOSTERS has plural ones such as
    /// Bombs and Rockets. One is not derived from the other, since languages form plurals in
    /// different ways; each is a key that is translated by itself.
    /// </summary>
    public static string Bomb => Get("GAMEPLAY/BOOSTER/TID_BOMB");
    public static string BoosterLocked => Get("GAMEPLAY/BOOSTER/TID_BOOSTER_LOCKED");
    public static string Disco => Get("GAMEPLAY/BOOSTER/TID_DISCO");
    public static string Drone => Get("GAMEPLAY/BOOSTER/TID_DRONE");
    public static string Rocket => Get("GAMEPLAY/BOOSTER/TID_ROCKET");

    public static string PowerupLocked => Get("GAMEPLAY/POWERUP/TID_POWERUP_LOCKED");
    public static string ShuffleButton => Get("GAMEPLAY/POWERUP/TID_SHUFFLE_BUTTON");

    /// <summary>
    /// This text comes back as it is written in the file, apart from the nobr marks that
    /// Localization.Find converts. If a translation contains places for values, the caller has to
    /// fill them in, because neither Get nor Find takes any values.
    /// </summary>
    public static string MaterialWithColor => Get("JEWELRY/MATERIALS/TID_MATERIAL_WITH_COLOR");

    /// <summary>
    /// The names of the languages are themselves translated: each is read in the current language,
    /// so with French selected this gives the French word for Chinese. To show a name in another
    /// language, call Localization.Find with the id and the index of that language. The list is
    /// written by hand and is not built from Languages.All, so adding a language there does not add
    /// a property here.
    /// </summary>
    public static string Chinese => Get("LANGUAGES/TID_CHINESE");
    /// <summary>
    /// This is a displayed name and has nothing to do with the private constant English in
    /// Localization, which is the index 0 of the language whose texts are handed to the other
    /// languages when their files are read.
    /// </summary>
    public static string English => Get("LANGUAGES/TID_ENGLISH");
    public static string French => Get("LANGUAGES/TID_FRENCH");
    public static string German => Get("LANGUAGES/TID_GERMAN");
    public static string Italian => Get("LANGUAGES/TID_ITALIAN");
    public static string Japanese => Get("LANGUAGES/TID_JAPANESE");
    public static string Korean => Get("LANGUAGES/TID_KOREAN");
    public static string Portuguese => Get("LANGUAGES/TID_PORTUGUESE");
    public static string Spanish => Get("LANGUAGES/TID_SPANISH");

    public static string AtLeastOneJewelToRemove => Get("MENUS/TID_AT_LEAST_ONE_JEWEL_TO_REMOVE");
    public static string BonusLevel => Get("MENUS/TID_BONUS_LEVEL");
    public static string Claim => Get("MENUS/TID_CLAIM");
    public static string ClubsLocked => Get("MENUS/TID_CLUBS_LOCKED");
    public static string CollectionLocked => Get("MENUS/TID_COLLECTION_LOCKED");
    public static string Completed => Get("MENUS/TID_COMPLETED");
    public static string CongratulationsJewelryDesc => Get("MENUS/TID_CONGRATULATIONS_JEWELRY_DESC");
    public static string Craft => Get("MENUS/TID_CRAFT");
    public static string CreateAiGalleryFirst => Get("MENUS/TID_CREATE_AI_GALLERY_FIRST");
    public static string CustomizationLocked => Get("MENUS/TID_CUSTOMIZATION_LOCKED");
    public static string DailyTasks => Get("MENUS/TID_DAILY_TASKS");
    public static string DailyTasksRewardsDesc => Get("MENUS/TID_DAILY_TASKS_REWARDS_DESC");
    public static string GalleryEmpty => Get("MENUS/TID_GALLERY_EMPTY");
    public static string GalleryEntranceLocked => Get("MENUS/TID_GALLERY_ENTRANCE_LOCKED");
    public static string GalleryLocked => Get("MENUS/TID_GALLERY_LOCKED");
    /// <summary>
    /// The name has the group in front because REWARDS/CURRENCIES also has an id ending in
    /// TID_HARD, and a class cannot have two properties with one name. By the usual rule both would
    /// be called Hard; the other is CurrenciesHard.
    /// </summary>
    public static string MenusHard => Get("MENUS/TID_HARD");
    public static string HelpBarFull => Get("MENUS/TID_HELP_BAR_FULL");
    public static string Level => Get("MENUS/TID_LEVEL");
    public static string LevelAbbreviate => Get("MENUS/TID_LEVEL_ABBREVIATE");
    public static string LevelEndless => Get("MENUS/TID_LEVEL_ENDLESS");
    public static string LevelNewBlockers => Get("MENUS/TID_LEVEL_NEW_BLOCKERS");
    public static string Normal => Get("MENUS/TID_NORMAL");
    public static string PopularityIncreaseDesc => Get("MENUS/TID_POPULARITY_INCREASE_DESC");
    public static string PopularityIncreaseName => Get("MENUS/TID_POPULARITY_INCREASE_NAME");
    public static string ReachGoalToClaim => Get("MENUS/TID_REACH_GOAL_TO_CLAIM");
    public static string SocialLocked => Get("MENUS/TID_SOCIAL_LOCKED");
    public static string SuperHard => Get("MENUS/TID_SUPER_HARD");
    /// <summary>
    /// POPUPS has a TID_TRY_AGAIN too, which is PopupsTryAgain here. The prefix tells the two apart
    /// in code, and their translations can differ although the last part of the id is the same.
    /// </summary>
    public static string MenusTryAgain => Get("MENUS/TID_TRY_AGAIN");
    public static string WealthIncreaseDesc => Get("MENUS/TID_WEALTH_INCREASE_DESC");
    public static string WealthIncreaseName => Get("MENUS/TID_WEALTH_INCREASE_NAME");

    public static string BuyCustomization => Get("MENUS/COLLECTION/TID_BUY_CUSTOMIZATION");
    /// <summary>
    /// Not the same text as CongratulationsJewelryDesc, which lies directly under MENUS. Here the
    /// path already says COLLECTION, and the property name leaves that out.
    /// </summary>
    public static string CongratulationsDesc => Get("MENUS/COLLECTION/TID_CONGRATULATIONS_DESC");
    public static string CongratulationsNewStar => Get("MENUS/COLLECTION/TID_CONGRATULATIONS_NEW_STAR");
    public static string CustomizationGemsDesc => Get("MENUS/COLLECTION/TID_CUSTOMIZATION_GEMS_DESC");
    public static string CustomizationMetalDesc => Get("MENUS/COLLECTION/TID_CUSTOMIZATION_METAL_DESC");
    public static string CustomizationPearlsDesc => Get("MENUS/COLLECTION/TID_CUSTOMIZATION_PEARLS_DESC");
    public static string GoalCollectJewelry => Get("MENUS/COLLECTION/TID_GOAL_COLLECT_JEWELRY");
    public static string GoalCustomizations => Get("MENUS/COLLECTION/TID_GOAL_CUSTOMIZATIONS");
    public static string GoalJewelWealth => Get("MENUS/COLLECTION/TID_GOAL_JEWEL_WEALTH");
    public static string GoalTotalWealth => Get("MENUS/COLLECTION/TID_GOAL_TOTAL_WEALTH");
    /// <summary>
    /// The unsaved changes texts form three pairs, Buy, Free and Select, each with a subtitle and a
    /// title. Nothing ties the halves of a pair together, so a caller has to take both from the
    /// same case: UnsavedChangesBuyTitle goes with UnsavedChangesBuySubtitle. A new case needs two
    /// new ids, in the files of texts as well.
    /// </summary>
    public static string UnsavedChangesBuySubtitle => Get("MENUS/COLLECTION/TID_UNSAVED_CHANGES_BUY_SUBTITLE");
    public static string UnsavedChangesBuyTitle => Get("MENUS/COLLECTION/TID_UNSAVED_CHANGES_BUY_TITLE");
    public static string UnsavedChangesFreeSubtitle => Get("MENUS/COLLECTION/TID_UNSAVED_CHANGES_FREE_SUBTITLE");
    public static string UnsavedChangesFreeTitle => Get("MENUS/COLLECTION/TID_UNSAVED_CHANGES_FREE_TITLE");
    public static string UnsavedChangesSelectSubtitle => Get("MENUS/COLLECTION/TID_UNSAVED_CHANGES_SELECT_SUBTITLE");
    public static string UnsavedChangesSelectTitle => Get("MENUS/COLLECTION/TID_UNSAVED_CHANGES_SELECT_TITLE");

    /// <summary>
    /// Named with its group because MISC also has a TID_ADD, which is MiscAdd. When a new id ends
    /// like an existing one, the same pattern keeps both names valid and shows which path each
    /// comes from.
    /// </summary>
    public static string FriendsAdd => Get("MENUS/FRIENDS/TID_ADD");
    public static string AddFriend => Get("MENUS/FRIENDS/TID_ADD_FRIEND");
    public static string CannotAddSelf => Get("MENUS/FRIENDS/TID_CANNOT_ADD_SELF");
    public static string CodeTooShort => Get("MENUS/FRIENDS/TID_CODE_TOO_SHORT");
    public static string FriendRequestSent => Get("MENUS/FRIENDS/TID_FRIEND_REQUEST_SENT");
    public static string InviteFriendMessage => Get("MENUS/FRIENDS/TID_INVITE_FRIEND_MESSAGE");
    public static string SendRequest => Get("MENUS/FRIENDS/TID_SEND_REQUEST");
    public static string SharingGallery => Get("MENUS/FRIENDS/TID_SHARING_GALLERY");

    public static string ButtonPrompt => Get("MENUS/GALLERY/TID_BUTTON_PROMPT");
    public static string DiscardWarning => Get("MENUS/GALLERY/TID_DISCARD_WARNING");
    public static string FeaturedJewelry => Get("MENUS/GALLERY/TID_FEATURED_JEWELRY");
    public static string FeaturedJewelryDesc => Get("MENUS/GALLERY/TID_FEATURED_JEWELRY_DESC");
    public static string GalleryTicketRequired => Get("MENUS/GALLERY/TID_GALLERY_TICKET_REQUIRED");
    public static string JewelryAlreadyEquipped => Get("MENUS/GALLERY/TID_JEWELRY_ALREADY_EQUIPPED");

    public static string Regional => Get("MENUS/LEADERBOARD/TID_REGIONAL");

    /// <summary>
    /// A group can hold a single text. The long name is the id joined by the usual rule, and the
    /// path MENUS/OFFERS appears only in the string.
    /// </summary>
    public static string ProgressivePurchasesClaimPrevRewards => Get("MENUS/OFFERS/TID_PROGRESSIVE_PURCHASES_CLAIM_PREV_REWARDS");

    public static string ChangeNameDesc => Get("MENUS/PROFILE/TID_CHANGE_NAME_DESC");
    public static string ChangeNameSuccess => Get("MENUS/PROFILE/TID_CHANGE_NAME_SUCCESS");
    public static string ChangeNameTitle => Get("MENUS/PROFILE/TID_CHANGE_NAME_TITLE");
    public static string EnterName => Get("MENUS/PROFILE/TID_ENTER_NAME");
    public static string NoTeam => Get("MENUS/PROFILE/TID_NO_TEAM");
    public static string PleaseSelectAnAvatar => Get("MENUS/PROFILE/TID_PLEASE_SELECT_AN_AVATAR");
    public static string QuitEditing => Get("MENUS/PROFILE/TID_QUIT_EDITING");
    public static string Save => Get("MENUS/PROFILE/TID_SAVE");
    public static string SaveChangesBeforeQuitting => Get("MENUS/PROFILE/TID_SAVE_CHANGES_BEFORE_QUITTING");
    /// <summary>
    /// This and the entries around it are only wording. A limit mentioned in a text is not enforced
    /// by reading it, so if the rule for names changes, both the checking code and the translations
    /// have to change.
    /// </summary>
    public static string ThreeChar => Get("MENUS/PROFILE/TID_THREE_CHAR");
    public static string TypeName => Get("MENUS/PROFILE/TID_TYPE_NAME");
    public static string TypeNewName => Get("MENUS/PROFILE/TID_TYPE_NEW_NAME");
    public static string WhatName => Get("MENUS/PROFILE/TID_WHAT_NAME");

    /// <summary>
    /// The group is spelled REDEEM and the last part REEDEM, and both spellings belong to the key.
    /// All four ids in this group follow that pattern, so making the two parts alike in one place
    /// breaks the lookup and leaves the text empty.
    /// </summary>
    public static string ReedemError => Get("MENUS/REDEEM/TID_REEDEM_ERROR");
    public static string ReedemInfo => Get("MENUS/REDEEM/TID_REEDEM_INFO");
    public static string ReedemInput => Get("MENUS/REDEEM/TID_REEDEM_INPUT");
    public static string ReedemTitle => Get("MENUS/REDEEM/TID_REEDEM_TITLE");

    public static string AlreadyBought => Get("MENUS/SHOP/TID_ALREADY_BOUGHT");
    public static string FlagBestValue => Get("MENUS/SHOP/TID_FLAG_BEST_VALUE");
    public static string FlagOneTime => Get("MENUS/SHOP/TID_FLAG_ONE_TIME");
    public static string FlagPopular => Get("MENUS/SHOP/TID_FLAG_POPULAR");
    public static string Processing => Get("MENUS/SHOP/TID_PROCESSING");
    public static string PurchaseSuccessful => Get("MENUS/SHOP/TID_PURCHASE_SUCCESSFUL");

    /// <summary>
    /// Names in this group are short and general, such as Activity, Capacity, Creation and Type,
    /// although their ids all lie under MENUS/TEAM. ActivityHigh, ActivityLow and ActivityMedium
    /// are separate texts; the caller decides which level applies and reads the matching property.
    /// </summary>
    public static string Activity => Get("MENUS/TEAM/TID_ACTIVITY");
    public static string ActivityHigh => Get("MENUS/TEAM/TID_ACTIVITY_HIGH");
    public static string ActivityLow => Get("MENUS/TEAM/TID_ACTIVITY_LOW");
    public static string ActivityMedium => Get("MENUS/TEAM/TID_ACTIVITY_MEDIUM");
    public static string Capacity => Get("MENUS/TEAM/TID_CAPACITY");
    public static string Coleader => Get("MENUS/TEAM/TID_COLEADER");
    public static string Creation => Get("MENUS/TEAM/TID_CREATION");
    /// <summary>
    /// Together with MinutesAndSeconds and Seconds this covers three ways of writing a length of
    /// time. The property does no calculation: the caller splits the time, picks the text that fits
    /// and puts the numbers in. Setting Localization.CurrentLanguage also sets the culture, so
    /// numbers formatted afterwards in that context follow the same language.
    /// </summary>
    public static string HoursAndMinutes => Get("MENUS/TEAM/TID_HOURS_AND_MINUTES");
    public static string JoinedMsg => Get("MENUS/TEAM/TID_JOINED_MSG");
    public static string JoinConfirmation => Get("MENUS/TEAM/TID_JOIN_CONFIRMATION");
    public static string JoinRequestSent => Get("MENUS/TEAM/TID_JOIN_REQUEST_SENT");
    public static string KickedMsg => Get("MENUS/TEAM/TID_KICKED_MSG");
    public static string Leader => Get("MENUS/TEAM/TID_LEADER");
    public static string LeaveConfirmation => Get("MENUS/TEAM/TID_LEAVE_CONFIRMATION");
    public static string LeaveTeam => Get("MENUS/TEAM/TID_LEAVE_TEAM");
    public static string Member => Get("MENUS/TEAM/TID_MEMBER");
    public static string MinutesAndSeconds => Get("MENUS/TEAM/TID_MINUTES_AND_SECONDS");
    public static string ParentalChatDisabled => Get("MENUS/TEAM/TID_PARENTAL_CHAT_DISABLED");
    public static string RequestLikes => Get("MENUS/TEAM/TID_REQUEST_LIKES");
    public static string RequestLikesMsg => Get("MENUS/TEAM/TID_REQUEST_LIKES_MSG");
    public static string RequestLives => Get("MENUS/TEAM/TID_REQUEST_LIVES");
    public static string RequestLivesMsg => Get("MENUS/TEAM/TID_REQUEST_LIVES_MSG");
    public static string RequiredLevel => Get("MENUS/TEAM/TID_REQUIRED_LEVEL");
    public static string Seconds => Get("MENUS/TEAM/TID_SECONDS");
    public static string TeamCreated => Get("MENUS/TEAM/TID_TEAM_CREATED");
    /// <summary>
    /// In an expression inside this class, the plain name Type now means this string and not
    /// System.Type. Other classes are not affected, since they write LocalizedTexts.Type, unless
    /// they import the members with using static.
    /// </summary>
    public static string Type => Get("MENUS/TEAM/TID_TYPE");
    public static string TypeClosed => Get("MENUS/TEAM/TID_TYPE_CLOSED");
    /// <summary>
    /// It stands between TypeClosed and TypeOpen only because the ids are in alphabetical order.
    /// Its id is TID_TYPE_MESSAGE, so code that goes through the values of a team's type should not
    /// pick it up by its prefix.
    /// </summary>
    public static string TypeMessage => Get("MENUS/TEAM/TID_TYPE_MESSAGE");
    public static string TypeOpen => Get("MENUS/TEAM/TID_TYPE_OPEN");
    public static string WaitUntilLifes => Get("MENUS/TEAM/TID_WAIT_UNTIL_LIFES");
    public static string WaitUntilLikes => Get("MENUS/TEAM/TID_WAIT_UNTIL_LIKES");
    public static string YouHaveLeftTeam => Get("MENUS/TEAM/TID_YOU_HAVE_LEFT_TEAM");

    public static string MiscAdd => Get("MISC/TID_ADD");
    public static string ChangesApplied => Get("MISC/TID_CHANGES_APPLIED");
    /// <summary>
    /// Checks for invalid characters have more than one text: this general one in MISC, and
    /// InvalidCharactersDesc and InvalidCharactersName under ERROR/TEAM. The id decides which
    /// wording the player sees.
    /// </summary>
    public static string CharacterInvalid => Get("MISC/TID_CHARACTER_INVALID");
    public static string CollectInBattlepass => Get("MISC/TID_COLLECT_IN_BATTLEPASS");
    public static string CollectInMarketplace => Get("MISC/TID_COLLECT_IN_MARKETPLACE");
    public static string CopiedToClipboard => Get("MISC/TID_COPIED_TO_CLIPBOARD");

    /// <summary>{0} stands for the name of the file.</summary>
    public static string CopiedWithPicture => Get("MISC/TID_COPIED_WITH_PICTURE");
    public static string PictureNotSaved => Get("MISC/TID_PICTURE_NOT_SAVED");
    public static string Extra => Get("MISC/TID_EXTRA");
    public static string Finished => Get("MISC/TID_FINISHED");
    public static string Locked => Get("MISC/TID_LOCKED");
    public static string MyPopularity => Get("MISC/TID_MY_POPULARITY");
    public static string MyWealth => Get("MISC/TID_MY_WEALTH");
    public static string NamelessPlayer => Get("MISC/TID_NAMELESS_PLAYER");
    public static string NameSuccesfullySet => Get("MISC/TID_NAME_SUCCESFULLY_SET");
    public static string New => Get("MISC/TID_NEW");
    public static string NotCollected => Get("MISC/TID_NOT_COLLECTED");
    public static string NotImplemented => Get("MISC/TID_NOT_IMPLEMENTED");
    public static string NoDescriptionFound => Get("MISC/TID_NO_DESCRIPTION_FOUND");
    public static string NoMaterialsFound => Get("MISC/TID_NO_MATERIALS_FOUND");
    public static string OnlineRequired => Get("MISC/TID_ONLINE_REQUIRED");
    public static string Request => Get("MISC/TID_REQUEST");
    public static string Saved => Get("MISC/TID_SAVED");
    public static string SaveProgress => Get("MISC/TID_SAVE_PROGRESS");
    public static string ShareScreenshotText => Get("MISC/TID_SHARE_SCREENSHOT_TEXT");
    public static string TapToContinue => Get("MISC/TID_TAP_TO_CONTINUE");
    public static string TapToOpen => Get("MISC/TID_TAP_TO_OPEN");
    public static string Teammate => Get("MISC/TID_TEAMMATE");
    public static string Today => Get("MISC/TID_TODAY");
    public static string Unlock => Get("MISC/TID_UNLOCK");
    public static string UnlocksAtLevel => Get("MISC/TID_UNLOCKS_AT_LEVEL");
    /// <summary>
    /// The three update texts share the beginning of their ids, but each is looked up alone. If one
    /// is missing in the files of texts, only that part comes out empty and the other two still
    /// appear.
    /// </summary>
    public static string UpdateRequired => Get("MISC/TID_UPDATE_REQUIRED");
    public static string UpdateRequiredConfirm => Get("MISC/TID_UPDATE_REQUIRED_CONFIRM");
    public static string UpdateRequiredMessage => Get("MISC/TID_UPDATE_REQUIRED_MESSAGE");

    public static string LanguageChangedDesc => Get("MISC/SETTINGS/TID_LANGUAGE_CHANGED_DESC");

    /// <summary>
    /// A C# name cannot begin with a digit, so 3_DAYS_BODY could not become 3DaysBody, and the
    /// group name is put in front instead. The same holds for the texts of 5 days. The number is
    /// only part of the key; changing it here does not change when anything is shown.
    /// </summary>
    public static string Notifications3DaysBody => Get("NOTIFICATIONS/TID_3_DAYS_BODY");
    public static string Notifications3DaysTitle => Get("NOTIFICATIONS/TID_3_DAYS_TITLE");
    public static string Notifications5DaysBody => Get("NOTIFICATIONS/TID_5_DAYS_BODY");
    public static string Notifications5DaysTitle => Get("NOTIFICATIONS/TID_5_DAYS_TITLE");
    /// <summary>
    /// Each notification here has a body and a title under two ids. A string read now and shown
    /// later stays in the language that was current when it was read, so code that prepares texts
    /// ahead has to read them again after the language changes.
    /// </summary>
    public static string FullLikesRefilledBody => Get("NOTIFICATIONS/TID_FULL_LIKES_REFILLED_BODY");
    public static string FullLikesRefilledTitle => Get("NOTIFICATIONS/TID_FULL_LIKES_REFILLED_TITLE");
    public static string FullLivesRefilledBody => Get("NOTIFICATIONS/TID_FULL_LIVES_REFILLED_BODY");
    public static string FullLivesRefilledTitle => Get("NOTIFICATIONS/TID_FULL_LIVES_REFILLED_TITLE");
    /// <summary>
    /// The id writes MARIBELHELP as one word, while POPUPS and GAMEPLAY have MARIBELS_HELP, which
    /// gives MaribelsHelpEnabled and similar names. Searching for one spelling does not find the
    /// other.
    /// </summary>
    public static string MaribelHelpActiveBody => Get("NOTIFICATIONS/TID_MARIBELHELP_ACTIVE_BODY");
    public static string MaribelHelpActiveTitle => Get("NOTIFICATIONS/TID_MARIBELHELP_ACTIVE_TITLE");
    public static string MaribelHelpProgressBody => Get("NOTIFICATIONS/TID_MARIBELHELP_PROGRESS_BODY");
    public static string MaribelHelpProgressTitle => Get("NOTIFICATIONS/TID_MARIBELHELP_PROGRESS_TITLE");
    public static string WelcomebackBody => Get("NOTIFICATIONS/TID_WELCOMEBACK_BODY");
    /// <summary>
    /// WelcomebackTitle differs from WelcomeBackTitle in POPUPS only by the case of one letter. C#
    /// treats them as two members, so picking the wrong one compiles without a warning and shows
    /// another text. The difference comes from the ids: WELCOMEBACK is one word here and
    /// WELCOME_BACK is two words there.
    /// </summary>
    public static string WelcomebackTitle => Get("NOTIFICATIONS/TID_WELCOMEBACK_TITLE");

    public static string AddEmailDesc => Get("POPUPS/TID_ADD_EMAIL_DESC");
    public static string AddEmailTitle => Get("POPUPS/TID_ADD_EMAIL_TITLE");
    public static string AlertTitle => Get("POPUPS/TID_ALERT_TITLE");
    public static string AlreadyLinked => Get("POPUPS/TID_ALREADY_LINKED");
    public static string AreYouSure => Get("POPUPS/TID_ARE_YOU_SURE");
    public static string AuthenticateBeforeReturning => Get("POPUPS/TID_AUTHENTICATE_BEFORE_RETURNING");
    public static string BaseCustomization => Get("POPUPS/TID_BASE_CUSTOMIZATION");
    public static string ComingSoonDesc => Get("POPUPS/TID_COMING_SOON_DESC");
    public static string ComingSoonTitle => Get("POPUPS/TID_COMING_SOON_TITLE");
    public static string CompleteLevels => Get("POPUPS/TID_COMPLETE_LEVELS");
    public static string ConnectVelkid => Get("POPUPS/TID_CONNECT_VELKID");
    /// <summary>
    /// The id ends in the letter X, and Get passes on whatever the translation contains. No day
    /// number goes in at this point, so a caller that wants one has to insert it into the returned
    /// string.
    /// </summary>
    public static string DayX => Get("POPUPS/TID_DAY_X");
    public static string EarnDiamonds => Get("POPUPS/TID_EARN_DIAMONDS");
    public static string EnterPinDesc => Get("POPUPS/TID_ENTER_PIN_DESC");
    public static string EnterPinPurchaseDesc => Get("POPUPS/TID_ENTER_PIN_PURCHASE_DESC");
    public static string EnterPinTitle => Get("POPUPS/TID_ENTER_PIN_TITLE");
    public static string EventEnded => Get("POPUPS/TID_EVENT_ENDED");
    public static string ExitGame => Get("POPUPS/TID_EXIT_GAME");
    public static string ExtraRewards => Get("POPUPS/TID_EXTRA_REWARDS");
    public static string ForgotPinDesc => Get("POPUPS/TID_FORGOT_PIN_DESC");
    public static string ForgotPinTitle => Get("POPUPS/TID_FORGOT_PIN_TITLE");
    public static string GenericEventTaskRewardSubtitle => Get("POPUPS/TID_GENERIC_EVENT_TASK_REWARD_SUBTITLE");
    public static string GenericEventTaskRewardTitle => Get("POPUPS/TID_GENERIC_EVENT_TASK_REWARD_TITLE");
    public static string InformationTitle => Get("POPUPS/TID_INFORMATION_TITLE");
    public static string JewelryAcquired => Get("POPUPS/TID_JEWELRY_ACQUIRED");
    public static string JewelryCompleted => Get("POPUPS/TID_JEWELRY_COMPLETED");
    /// <summary>
    /// The short name belongs to the POPUPS text. JoinError and JoinSuccess come from ENDLESS_LOOP
    /// and JoinConfirmation from MENUS/TEAM, so the shared word does not make them one set.
    /// </summary>
    public static string Join => Get("POPUPS/TID_JOIN");
    public static string LevelsCompleted => Get("POPUPS/TID_LEVELS_COMPLETED");
    public static string LinkSuccessfull => Get("POPUPS/TID_LINK_SUCCESSFULL");
    public static string LeaveWorkshop => Get("POPUPS/TID_LEAVE_WORKSHOP");
    public static string LivesRefilled => Get("POPUPS/TID_LIVES_REFILLED");
    public static string MaribelsHelpDisabled => Get("POPUPS/TID_MARIBELS_HELP_DISABLED");
    public static string MaribelsHelpEnabled => Get("POPUPS/TID_MARIBELS_HELP_ENABLED");
    public static string MyJourney => Get("POPUPS/TID_MY_JOURNEY");
    public static string News => Get("POPUPS/TID_NEWS");
    public static string NewJewelry => Get("POPUPS/TID_NEW_JEWELRY");
    public static string NewOndineInstagram => Get("POPUPS/TID_NEW_ONDINE_INSTAGRAM");
    public static string NotificationsEnableDesc => Get("POPUPS/TID_NOTIFICATIONS_ENABLE_DESC");
    public static string NotificationsEnableTitle => Get("POPUPS/TID_NOTIFICATIONS_ENABLE_TITLE");
    public static string NotEnoughCoins => Get("POPUPS/TID_NOT_ENOUGH_COINS");
    public static string NotEnoughCustomizationCurrency => Get("POPUPS/TID_NOT_ENOUGH_CUSTOMIZATION_CURRENCY");
    public static string NotEnoughDiamonds => Get("POPUPS/TID_NOT_ENOUGH_DIAMONDS");
    public static string OnMarketplaceOpen => Get("POPUPS/TID_ON_MARKETPLACE_OPEN");
    public static string OnMintRequested => Get("POPUPS/TID_ON_MINT_REQUESTED");
    public static string OwnedDate => Get("POPUPS/TID_OWNED_DATE");
    public static string ParentalControlChangePin => Get("POPUPS/TID_PARENTAL_CONTROL_CHANGE_PIN");
    public static string ParentalControlSetPin => Get("POPUPS/TID_PARENTAL_CONTROL_SET_PIN");
    public static string ParentalControlTitle => Get("POPUPS/TID_PARENTAL_CONTROL_TITLE");
    public static string PinsDontMatch => Get("POPUPS/TID_PINS_DONT_MATCH");
    public static string PinFourdDigits => Get("POPUPS/TID_PIN_FOURD_DIGITS");
    public static string PinIncorrect => Get("POPUPS/TID_PIN_INCORRECT");
    public static string PinTooManyAttempts => Get("POPUPS/TID_PIN_TOO_MANY_ATTEMPTS");
    public static string ProcessingMint => Get("POPUPS/TID_PROCESSING_MINT");
    public static string Quit => Get("POPUPS/TID_QUIT");
    public static string RemoveFriend => Get("POPUPS/TID_REMOVE_FRIEND");
    public static string ReportGallery => Get("POPUPS/TID_REPORT_GALLERY");
    public static string ReportGalleryDesc => Get("POPUPS/TID_REPORT_GALLERY_DESC");
    public static string SetPinSuccess => Get("POPUPS/TID_SET_PIN_SUCCESS");
    public static string SignedinVelkid => Get("POPUPS/TID_SIGNEDIN_VELKID");
    public static string TitleQuit => Get("POPUPS/TID_TITLE_QUIT");
    public static string TitleQuitEndless => Get("POPUPS/TID_TITLE_QUIT_ENDLESS");
    /// <summary>
    /// The counterpart of MenusTryAgain, prefixed for the same reason. Choose by where the text is
    /// shown, because a translator may have worded each for its own place.
    /// </summary>
    public static string PopupsTryAgain => Get("POPUPS/TID_TRY_AGAIN");
    public static string TypeEmail => Get("POPUPS/TID_TYPE_EMAIL");
    public static string VerificationCodeInvalid => Get("POPUPS/TID_VERIFICATION_CODE_INVALID");
    public static string VerifyEmailDesc => Get("POPUPS/TID_VERIFY_EMAIL_DESC");
    /// <summary>
    /// This text and VerifyEmailAgainAtHome have separate ids, and whether it is the first request
    /// or a repeated one is for the caller to know. Nothing here remembers that an earlier one was
    /// shown.
    /// </summary>
    public static string VerifyEmailAtHome => Get("POPUPS/TID_VERIFY_EMAIL_AT_HOME");
    public static string VerifyEmailAgainAtHome => Get("POPUPS/TID_VERIFY_EMAIL_AGAIN_AT_HOME");
    public static string VerifyEmailPlaceholder => Get("POPUPS/TID_VERIFY_EMAIL_PLACEHOLDER");
    public static string VerifyEmailTitle => Get("POPUPS/TID_VERIFY_EMAIL_TITLE");
    public static string VisitOndineInstagram => Get("POPUPS/TID_VISIT_ONDINE_INSTAGRAM");
    public static string WaitLogin => Get("POPUPS/TID_WAIT_LOGIN");
    public static string WelcomeBackDesc => Get("POPUPS/TID_WELCOME_BACK_DESC");
    public static string WelcomeBackTitle => Get("POPUPS/TID_WELCOME_BACK_TITLE");

    /// <summary>
    /// These are labels for buttons, kept apart from the other popup texts by the path. An empty
    /// result would give a button without words, since Get does not show the id in place of a
    /// missing text.
    /// </summary>
    public static string Accept => Get("POPUPS/BUTTONS/TID_ACCEPT");
    public static string Cancel => Get("POPUPS/BUTTONS/TID_CANCEL");
    public static string ChangeAccount => Get("POPUPS/BUTTONS/TID_CHANGE_ACCOUNT");
    public static string Continue => Get("POPUPS/BUTTONS/TID_CONTINUE");
    public static string Create => Get("POPUPS/BUTTONS/TID_CREATE");
    public static string Free => Get("POPUPS/BUTTONS/TID_FREE");
    public static string Mint => Get("POPUPS/BUTTONS/TID_MINT");
    public static string Purchased => Get("POPUPS/BUTTONS/TID_PURCHASED");
    public static string Replace => Get("POPUPS/BUTTONS/TID_REPLACE");
    public static string Select => Get("POPUPS/BUTTONS/TID_SELECT");
    public static string Trade => Get("POPUPS/BUTTONS/TID_TRADE");

    public static string EmptyLegacy => Get("POPUPS/CERTIFICATE/TID_EMPTY_LEGACY");

    public static string Claimed => Get("POPUPS/REWARDS/TID_CLAIMED");
    /// <summary>
    /// Event and Marketplace each have a title and a subtitle here, and the caller has to combine
    /// the two of the same kind. The word order follows the ids, so the names begin with Title and
    /// Subtitle and not with the kind.
    /// </summary>
    public static string SubtitleEvent => Get("POPUPS/REWARDS/TID_SUBTITLE_EVENT");
    public static string SubtitleMarketplace => Get("POPUPS/REWARDS/TID_SUBTITLE_MARKETPLACE");
    public static string TitleEvent => Get("POPUPS/REWARDS/TID_TITLE_EVENT");
    public static string TitleMarketplace => Get("POPUPS/REWARDS/TID_TITLE_MARKETPLACE");

    public static string Avatar => Get("REWARDS/TID_AVATAR");
    public static string Booster => Get("REWARDS/TID_BOOSTER");
    public static string Currency => Get("REWARDS/TID_CURRENCY");
    public static string Frame => Get("REWARDS/TID_FRAME");
    public static string GallerySlot => Get("REWARDS/TID_GALLERY_SLOT");
    public static string InfiniteBooster => Get("REWARDS/TID_INFINITE_BOOSTER");
    public static string InfiniteLives => Get("REWARDS/TID_INFINITE_LIVES");
    public static string Jewelry => Get("REWARDS/TID_JEWELRY");
    public static string Powerup => Get("REWARDS/TID_POWERUP");
    public static string Skybox => Get("REWARDS/TID_SKYBOX");
    public static string Theme => Get("REWARDS/TID_THEME");
    public static string Tickets => Get("REWARDS/TID_TICKETS");

    public static string Bombs => Get("REWARDS/BOOSTERS/TID_BOMBS");
    public static string Discoballs => Get("REWARDS/BOOSTERS/TID_DISCOBALLS");
    public static string Drones => Get("REWARDS/BOOSTERS/TID_DRONES");
    /// <summary>
    /// The ids with INF are full keys of their own. They are not put together from a prefix and the
    /// names Bombs, Discoballs, Drones and Rockets, so a new booster needs both forms in the files
    /// of texts.
    /// </summary>
    public static string InfBombs => Get("REWARDS/BOOSTERS/TID_INF_BOMBS");
    public static string InfDiscoballs => Get("REWARDS/BOOSTERS/TID_INF_DISCOBALLS");
    public static string InfDrones => Get("REWARDS/BOOSTERS/TID_INF_DRONES");
    public static string InfRockets => Get("REWARDS/BOOSTERS/TID_INF_ROCKETS");
    public static string Rockets => Get("REWARDS/BOOSTERS/TID_ROCKETS");

    public static string AiTickets => Get("REWARDS/CURRENCIES/TID_AI_TICKETS");
    /// <summary>
    /// The prefix separates this from MenusHard. Its neighbor Soft needs none, because no other id
    /// in the list ends in TID_SOFT.
    /// </summary>
    public static string CurrenciesHard => Get("REWARDS/CURRENCIES/TID_HARD");
    public static string Lives => Get("REWARDS/CURRENCIES/TID_LIVES");
    public static string Soft => Get("REWARDS/CURRENCIES/TID_SOFT");

    public static string Column => Get("REWARDS/POWERUPS/TID_COLUMN");
    public static string Goldifiers => Get("REWARDS/POWERUPS/TID_GOLDIFIERS");
    public static string Row => Get("REWARDS/POWERUPS/TID_ROW");
    public static string Shufflers => Get("REWARDS/POWERUPS/TID_SHUFFLERS");
    public static string Single => Get("REWARDS/POWERUPS/TID_SINGLE");

    public static string DiamondPassActivateMoves => Get("SEASONAL_PASSES/TID_DIAMOND_PASS_ACTIVATE_MOVES");
    public static string DiamondPassEnded => Get("SEASONAL_PASSES/TID_DIAMOND_PASS_ENDED");
    public static string DiamondPassInfoOndineButton => Get("SEASONAL_PASSES/TID_DIAMOND_PASS_INFO_ONDINE_BUTTON");
    /// <summary>
    /// The 2 comes from the end of the id, and the text without a number is the other one of the
    /// two. They are read separately, so changing one translation leaves the other as it is.
    /// </summary>
    public static string DiamondPassInfoOndineButton2 => Get("SEASONAL_PASSES/TID_DIAMOND_PASS_INFO_ONDINE_BUTTON_2");

    /// <summary>
    /// The zeros belong to the key: 009 is matched as text and not as a number, so an id ending in
    /// 9 or 09 would not be found.
    /// </summary>
    public static string Ftue009 => Get("TUTORIALS/FTUE/TID_FTUE_009");

    /// <summary>
    /// Accept, for example, passes POPUPS/BUTTONS/TID_ACCEPT; Find takes the file at
    /// CurrentLanguage, looks up the id and converts the nobr marks. If that gives null, the result
    /// is an empty string, so callers can use it without a null check but cannot tell a missing
    /// text from an empty one. Code that has to know calls Localization.Find itself. Only null is
    /// covered: if reading the file throws, the exception reaches whoever read the property, and
    /// Lazy throws it again on later reads.
    /// </summary>
    private static string Get(string id) => Localization.Find(id) ?? "";
}
