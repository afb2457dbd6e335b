/*
 * Turns the heading of a live event and the steps below it into one definition and adds it to the
 * database list for its kind. The constructor takes the fixed words and the keys from the heading
 * and prepares the event's own steps; Read then lets the kind decide which steps are used and how.
 * Steps are used up as they are read, so Read is called once for each reader, and it ends by
 * refusing keys and steps that nothing has used. Battle passes and progressive offers also add
 * purchases to the catalogue, which ReadOffers later puts up for sale.
 */
using Condition = Starveil.Rules.GameplayProgressiveEventDefBase.CONDITION_TYPE;
using Track = System.Collections.Generic.List<Starveil.Rules.Level.Pair<Starveil.Rules.PurchaseDef, int>>;

namespace Starveil.Rules;

public sealed partial class RulesContent
{
    /// <summary>Reads one live event: its heading, and the steps that stand below it.</summary>
    private sealed class EventReader
    {
        private readonly RulesContent m_Content;
        private readonly ContentLine m_Heading;
        private readonly ContentKeys m_Keys;
        /// <summary>
        /// Skip and the other reads use up the words of these lines, and all methods work on the
        /// same list. That is how Read can tell what is left over.
        /// </summary>
        private readonly List<ContentLine> m_Steps;
        private readonly string m_Id;
        private readonly EVENT_TYPE m_Type;
        private readonly Condition m_Condition;
        private readonly int m_PieceId;

        public EventReader(RulesContent content, ContentLine heading, List<ContentLine> steps)
        {
            m_Content = content;
            m_Heading = heading;
            (m_Id, m_Type) = (heading.Word("a name"), heading.Name<EVENT_TYPE>("a kind"));
            // The heading of a progressive offer has no word for what counts, so reading one here
            // would take a word that belongs to the keys.
            m_Condition = m_Type == EVENT_TYPE.PROGRESIVE_PURCHASES ? default : heading.Name<Condition>("what counts");
            // Only these two conditions name an element in the heading. For the others the piece
            // stays 0 and no word is taken.
            m_PieceId = m_Condition is Condition.BREAK_PIECES or Condition.CREATE_PIECES ? content.m_Elements.FindElement(heading) : 0;
            m_Keys = new ContentKeys(heading);

            // Events can share their steps. Each event fills its own numbers into them.
            var numbers = new[] { "look", "jewel" }.ToDictionary(key => $"#{key}", key => $"#{m_Keys.Text(key, "")}");
            // With look=7 in the heading, #look in a step becomes #7. The list is built at once,
            // because a lazy query would call With again on each pass and lose track of the words
            // already used.
            m_Steps = [.. steps.Select(step => step.With(numbers))];
        }

        public void Read()
        {
            var content = m_Content.m_Database;
            switch (m_Type)
            {
                case EVENT_TYPE.SOLO_PROGRESSION:
                    var tasks = new GenericEvent.GenericEventDef { m_Stackable = true, m_MainProgression = ReadTrack("step", "m") };
                    content.m_GenericEvents.Add(Describe(tasks));
                    break;
                // The word "places" has two uses here: as a key of the heading it is the pool
                // size, and at the start of a step it marks a reward of the main track. The
                // letters m and s keep the ids of both tracks apart.
                case EVENT_TYPE.GLOBAL_RANKING:
                    content.m_RankingEvents.Add(Describe(new RankingEvent.RankingEventDef
                    {
                        m_RankingSubtype = m_Keys.Name("pool", EventDefBase.POOL_TYPE.SINGLE),
                        m_PoolSize = m_Keys.Whole("places", 0),
                        m_Rewards = ReadTrack("places", "m"),
                        m_SecondaryRewards = ReadTrack("step", "s"),
                    }));
                    ReadRivals();
                    break;
                case EVENT_TYPE.ENDLESS_LOOP:
                    content.m_EndlessLoopEvents.Add(Describe(new EndlessLoopEvent.EndlessLoopDef
                    {
                        m_Levels = GetLastLevels(m_Keys.Whole("levels", 0)),
                        m_Rewards = ReadTrack("places", "m"),
                    }));
                    ReadRivals();
                    break;
                case EVENT_TYPE.BATTLEPASS:
                    content.m_BattlePassEvents.Add(Describe(ReadPass()));
                    break;
                case EVENT_TYPE.PROGRESIVE_PURCHASES:
                    // Calls Name and not Describe, since the heading gave neither a condition nor
                    // a piece to fill in.
                    content.m_ProgressivePurchaseEvents.Add(Name(new ProgressivePurchaseEvent.ProgressivePurchaseDef
                    {
                        m_MainProgression = [.. m_Steps.Select(step => new Level.Pair<PurchaseDef, int>(ReadSlot(step), 1))],
                    }));
                    break;
                default:
                    throw m_Heading.Error($"{m_Type}", "is not a kind of event that players can join");
            }

            // Must follow the switch, because each kind asks for its own keys. The constructor has
            // already asked for "look" and "jewel", so these are accepted for each kind.
            m_Keys.RequireAllKnown($"event {m_Id}");
            // A step with words left was either taken by no branch or is longer than its branch
            // expected. The first unread word goes into the complaint.
            if (m_Steps.Find(step => !step.AtEnd) is { } stray) throw stray.Error(stray.Word("more"), $"cannot be used in the event {m_Id}");
        }

        /// <summary>
        /// Adds what players must do to the event, then leaves the id and the texts to Name.
        /// </summary>
        private T Describe<T>(T def) where T : GameplayProgressiveEventDefBase
        {
            (def.m_ConditionType, def.m_PieceId) = (m_Condition, m_PieceId);
            return Name(def);
        }

        private T Name<T>(T def) where T : EventDefBase
        {
            def.m_TemplateId = m_Id;
            // The texts are found by the id in capitals: an event "gala" uses
            // EVENTS/GALA/TID_NAME.
            def.m_NameTid = $"EVENTS/{m_Id.ToUpperInvariant()}/TID_NAME";
            def.m_DescriptionTid = $"EVENTS/{m_Id.ToUpperInvariant()}/TID_DESC";
            // ReadOffers finds the heading again through this very object, so the definition that
            // goes into the database must be the one returned here.
            return m_Content.At(m_Heading, def);
        }

        /// <summary>Reads the steps that begin with a word.</summary>
        private Track ReadTrack(string word, string letter)
        {
            var track = new Track();
            // Skip both tests and takes the word. A step that begins differently stays untouched
            // for the other methods.
            foreach (var step in m_Steps.Where(step => step.Skip(word)))
            {
                // The count is taken before the step is added, so the event "gala" gets gala_m0,
                // gala_m1 and so on.
                m_Content.AddStep(track, step, $"{m_Id}_{letter}{track.Count}", Global.SOURCE_TYPE.EVENT);
            }
            return track;
        }

        private void ReadRivals()
        {
            var rivals = m_Content.m_Database.m_Rivals[m_Id] = [];
            foreach (var step in m_Steps.Where(step => step.Skip("rivals")))
            {
                while (!step.AtEnd) rivals.Add(step.Number("a number"));
            }
            // With places=5 there must be exactly 4 rivals, spread over as many "rivals" steps as
            // needed. Without the key the result is -1, which no count matches, so events with
            // rivals must state their places.
            if (rivals.Count != m_Keys.Whole("places", 0) - 1) throw m_Heading.Error(m_Id, "must have rivals for all places but one");
        }

        /// <summary>
        /// Reads a battle pass, which has a free and a premium reward in each step. The first premium reward comes with the purchase of the premium
        /// track.
        /// </summary>
        private BattlePassEvent.BattlePassDef ReadPass()
        {
            // Reads the number and the free reward of each step and leaves the rest of the line
            // for the loop below.
            var free = ReadTrack("step", "m");
            var premium = new Track();
            // Goes on where ReadTrack stopped in each line. The pairs are made by position, which
            // requires that all lines of a pass begin with "step". The premium reward takes over
            // the number of its free neighbour.
            foreach (var (step, reached) in m_Steps.Zip(free))
            {
                var reward = new PurchaseDef
                {
                    m_Id = $"{m_Id}_s{premium.Count}",
                    m_Items = step.ReadItems(),
                    m_Source = Free(Global.SOURCE_TYPE.EVENT),
                };
                premium.Add(new(m_Content.At(step, reward), reached.s));
            }

            string purchase = m_Keys.Has("premium") ? m_Keys.Text("premium", "") : throw m_Heading.Error(m_Id, "must name its premium purchase");
            // A pass without steps has no first reward, and its purchase then grants nothing.
            m_Content.AddPurchase(m_Heading, purchase, Money(m_Keys.Number("price", 0)), premium.FirstOrDefault().f?.m_Items ?? []);
            return new() { m_Stackable = true, m_PremiumPurchaseId = purchase, m_MainProgression = free, m_SecondaryProgression = premium };
        }

        /// <summary>
        /// Reads a slot of a progressive offer. A slot that is sold adds an empty purchase to the catalogue, because the player claims the reward
        /// from the slot.
        /// </summary>
        private PurchaseDef ReadSlot(ContentLine step)
        {
            // A free slot keeps this id, by which ReadOffers recognises that there is nothing to
            // sell.
            var (id, source) = ("", Free(Global.SOURCE_TYPE.EVENT));
            if (step.Skip("sold"))
            {
                (id, source) = (step.Word("a name"), Money(step.Number("a price")));
                // ReadOffers looks this purchase up by the id of the slot, so both must get the
                // same one.
                m_Content.AddPurchase(step, id, source, []);
            }
            else
            {
                step.Expect("free");
            }
            return m_Content.At(step, new PurchaseDef { m_Id = id, m_Source = source, m_Items = ReadGrant(step) });
        }

        /// <summary>Returns the last levels of the game, except the hardest ones and those that can't be lost.</summary>
        private List<int> GetLastLevels(int count) =>
        [
            .. m_Content.m_Database.m_Levels.Select(container => container.d)
                .Where(level => !level.isB && level.d != Level.DIFFICULTY.SUPER_DIFFICULT).Select(level => level.LvlIdx).Order().TakeLast(count),
        ];

        private static ShopSource Money(float price) =>
            new() { m_SourceType = Global.SOURCE_TYPE.EVENT, m_CurrencyType = Global.CURRENCY_TYPE.MONEY, m_Price = price };
    }
}
