/*
 * Reads the files of economy/ into m_Database: purchases, daily rewards, tasks, gifts,
 * progressions and what a profile can show. Each reader walks through a line from left to right,
 * so the order of its calls is the order of the words, and what is granted stands last, after "=".
 * Definitions pass through At, which records their line for later complaints. Other readers build
 * on the result: ReadJewels marks the rooms from profile.txt, and ReadOffers looks up the
 * purchases, so both must run after ReadEconomy.
 */
namespace Starveil.Rules;

/// <summary>What things cost and what players are given: the files of economy/.</summary>
public sealed partial class RulesContent
{
    private void ReadEconomy()
    {
        foreach (var line in LinesOf("purchases.txt"))
        {
            var (id, source) = (line.Word("a name"), line.ReadSource());
            // ReadGrant runs before AddPurchase is entered, when the name and the source have
            // already been taken from the line.
            AddPurchase(line, id, source, ReadGrant(line));
        }
        ReadDailyRewards();
        ReadTasks();
        ReadGifts();
        ReadProgressions();
        ReadProfile();
    }

    private IEnumerable<ContentLine> LinesOf(string file) => ContentLine.ReadWhole(PathOf("economy", file));

    private static List<PurchaseDef.Item> ReadGrant(ContentLine line)
    {
        line.Expect("=");
        return line.ReadItems();
    }

    private void ReadDailyRewards()
    {
        // The local name and the database refer to the same object, so the lists filled below need
        // no assignment at the end. The order of the lines becomes the order of the days.
        var rewards = m_Database.m_DailyRewards = new();
        foreach (var line in LinesOf("daily-rewards.txt"))
        {
            string word = line.Word("a reward");
            var days = word switch
            {
                "once" => rewards.m_InitialRewards,
                "again" => rewards.m_CyclicRewards,
                _ => throw line.Error(word, "is neither \"once\" nor \"again\""),
            };
            days.Add(new() { m_Items = At(line, ReadGrant(line)) });
        }
    }

    private void ReadTasks()
    {
        // A "period" line sets these three, and they hold for the "task" and "step" lines below it
        // until the next "period".
        var (period, points, group) = (QuestDef.QUEST_TIME.DAILY, 0, new QuestGroup());
        foreach (var line in LinesOf("tasks.txt"))
        {
            string word = line.Word("more");
            switch (word)
            {
                case "period":
                    period = line.Name<QuestDef.QUEST_TIME>("a period");
                    var keys = new ContentKeys(line);
                    points = keys.Whole("points", 0);
                    keys.RequireAllKnown(word);
                    // The new group is kept in the local variable too, because the lines that
                    // follow add their tasks and steps to it.
                    m_Database.m_PlayerQuestsGroups.Add(new(period, group = new()));
                    break;
                case "task":
                    group.m_Quests.Add(At(line, ReadTask(line, period, points)));
                    break;
                case "step":
                    // The id uses the number of steps before this one is added, so the first steps
                    // of DAILY are DAILY_0 and DAILY_1.
                    AddStep(group.m_Reward, line, $"{period}_{group.m_Reward.Count}", Global.SOURCE_TYPE.PLAYER_QUEST);
                    break;
                default:
                    throw line.Error(word, "is not one of period, task, step");
            }
        }
    }

    private QuestDef ReadTask(ContentLine line, QuestDef.QUEST_TIME period, int points)
    {
        // Stands for a task without the key "gem". Elements are keyed by a byte, so no element can
        // have this number.
        const int EveryGem = -1;

        var (id, type, amount) = (line.Word("a name"), line.Name<QuestDef.QUEST_TYPE>("what counts"), line.Whole("how often"));
        var keys = new ContentKeys(line);
        var task = new QuestDef
        {
            m_Id = id,
            m_QuestTime = period,
            m_QuestType = type,
            m_Amount = amount,
            m_Points = points,
            m_Booster = keys.Name("booster", Booster.BOOSTER_TYPE_GENERIC.UNDEFINED),
            m_BoosterIsGolden = keys.Has("golden"),
            m_PieceId = keys.Has("gem")
                ? m_Elements.FindElement(keys.Text("gem", "")) ?? throw keys.Error("gem", "is not an element of the board")
                : EveryGem,
        };
        // This gets no list of valid keys and can only go by those asked for before, so a new key
        // must be read above this call.
        keys.RequireAllKnown("task");
        return task;
    }

    private void ReadGifts()
    {
        // The array has one place for each flag below COUNT, indexed by the flag itself. An
        // occasion that the file leaves out stays null.
        m_Database.m_OneTimeRewards = new List<PurchaseDef.Item>?[(int)Global.ONE_TIME_REWARD_FLAG.COUNT];
        foreach (var line in LinesOf("gifts.txt"))
        {
            var occasion = line.Name<Global.ONE_TIME_REWARD_FLAG>("an occasion");
            // Null means that no line has filled the occasion yet, so a second line for it is
            // refused instead of replacing the first.
            if (m_Database.m_OneTimeRewards[(int)occasion] != null) throw line.Error($"{occasion}", "has its gift already");
            m_Database.m_OneTimeRewards[(int)occasion] = At(line, ReadGrant(line));
        }
    }

    private void ReadProgressions()
    {
        // Lines of both kinds may be mixed in the file. They are sorted into two lists here and
        // become progressions only after the last line.
        var (wealth, likes) = (new List<ProgressionDef.ProgressionData>(), new List<ProgressionDef.ProgressionData>());
        foreach (var line in LinesOf("progressions.txt"))
        {
            string word = line.Word("an amount");
            var steps = word switch
            {
                "wealth" => wealth,
                "likes" => likes,
                _ => throw line.Error(word, "is neither \"wealth\" nor \"likes\""),
            };
            int amount = line.Whole("an amount");
            steps.Add(At(line, new ProgressionDef.ProgressionData { m_Amount = amount, m_Rewards = [.. ReadGrant(line)] }));
        }
        m_Database.m_WealthProgression = new() { m_Rewards = [.. wealth] };
        m_Database.m_SocialPointsProgression = new() { m_Rewards = [.. likes] };
    }

    private void ReadProfile()
    {
        foreach (var line in LinesOf("profile.txt"))
        {
            var (word, unlock) = (line.Word("how it opens"), line.Name<Global.UNLOCK_TYPE>("how it opens"));
            // One line can open many things in the same way: three numbers after "avatar" and the
            // unlock type add three avatars.
            while (!line.AtEnd)
            {
                int id = line.Whole("a number");
                switch (word)
                {
                    case "avatar": m_Database.m_Avatars.Add(At(line, new AvatarDef { m_Id = id, m_UnlockType = unlock })); break;
                    case "frame": m_Database.m_Frames.Add(At(line, new FrameDef { m_Id = id, m_UnlockType = unlock })); break;
                    case "theme": m_Database.m_Themes.Add(At(line, new ThemeDef { m_Id = id, m_UnlockType = unlock })); break;
                    case "room": m_Database.m_Skyboxes.Add(At(line, new SkyboxDef { m_Id = id, m_UnlockType = unlock })); break;
                    default: throw line.Error(word, "is not one of avatar, frame, theme, room");
                }
            }
        }
    }

    /// <summary>Reads a number and the reward for reaching it, and appends both to a track.</summary>
    private void AddStep(List<Level.Pair<PurchaseDef, int>> track, ContentLine line, string id, Global.SOURCE_TYPE source)
    {
        int number = line.Whole("a number");
        // The number stands before "=", so it is read first, although it comes second in the pair.
        // Tasks and live events both build their tracks here.
        track.Add(new(At(line, new PurchaseDef { m_Id = id, m_Items = ReadGrant(line), m_Source = Free(source) }), number));
    }
}
