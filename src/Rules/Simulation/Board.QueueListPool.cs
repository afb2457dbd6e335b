using System.Diagnostics;

namespace Starveil.Simulation;

public sealed partial class Board
{
    /// <summary>
    /// Lists that are used again and again. Whoever takes one owns it until handing it back, once; the next taker may empty
    /// it at any time after that.
    /// </summary>
    public sealed class QueueListPool<T>
    {
        private readonly Queue<List<T>> m_Queue = [];

        public List<T> GetItem()
        {
            if (!m_Queue.TryDequeue(out var item)) return new List<T>(8);
            item.Clear();
            return item;
        }

        /// <summary>A list that holds one element.</summary>
        public List<T> GetItem(T element)
        {
            var item = GetItem();
            item.Add(element);
            return item;
        }

        public void ReturnItem(List<T> item)
        {
            Debug.Assert(!m_Queue.Contains(item), "A list was handed back twice: two takers would share it.");
            m_Queue.Enqueue(item);
        }
    }
}
