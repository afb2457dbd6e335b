using System.Diagnostics;

namespace Starveil.Simulation;

public sealed partial class Board
{
    /// <summary>
    /// A pool of lists. A list belongs to the caller who took it until it is returned, which must happen only once. After that, it can be cleared
    /// and reused at any time.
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
            Debug.Assert(!m_Queue.Contains(item), "A list was returned to the pool twice.");
            m_Queue.Enqueue(item);
        }
    }
}
