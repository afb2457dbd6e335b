using System.Collections;
using System.Text.Json.Serialization.Metadata;

namespace Starveil.Rules;

/// <summary>
/// Replaces null, which stands for everything that a JSON text left out, with empty values wherever the type doesn't allow null. Covers the whole
/// object tree, so that no rule has to check for null.
/// </summary>
public static class Gaps
{
    public static void Fill(object value)
    {
        switch (value)
        {
            case IDictionary map:
                FillMap(map);
                break;
            case IList list:
                FillList(list);
                break;
            default:
                FillMembers(value);
                break;
        }
    }

    private static void FillMap(IDictionary map)
    {
        foreach (var key in map.Keys.Cast<object>().ToArray())
        {
            if (map[key] is not { } value) map.Remove(key);
            else if (HasMembers(value.GetType())) Fill(value);
        }
    }

    private static void FillList(IList list)
    {
        if (!HasMembers(list.GetType().GetGenericArguments()[0])) return;
        for (var i = list.Count - 1; i >= 0; i--)
        {
            if (list[i] is not { } item)
            {
                list.RemoveAt(i);
                continue;
            }
            Fill(item);
            // A structure was copied out of the list, so it must be written back.
            if (item.GetType().IsValueType) list[i] = item;
        }
    }

    private static void FillMembers(object value)
    {
        foreach (var member in GameLogicManager.GetCachedSerializer().GetTypeInfo(value.GetType()).Properties)
        {
            if (member is not { Get: { } get, Set: { } set }) continue;
            var held = get(value);
            // JSON has no infinity, so the document could not be saved.
            if (held is double.PositiveInfinity or double.NegativeInfinity) set(value, 0.0);
            else if (held is float.PositiveInfinity or float.NegativeInfinity) set(value, 0f);
            else if (held == null && !member.IsSetNullable)
                set(value, held = member.PropertyType == typeof(string) ? "" : Activator.CreateInstance(member.PropertyType));
            if (held != null && HasMembers(held.GetType())) Fill(held);
        }
    }

    private static bool HasMembers(Type type) =>
        type != typeof(string) && GameLogicManager.GetCachedSerializer().GetTypeInfo(type).Kind != JsonTypeInfoKind.None;
}
