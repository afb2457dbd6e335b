using System.Globalization;

namespace Starveil.Engine;

/// <summary>Formats numbers and texts for the player's language.</summary>
public static class Texts
{
    /// <summary>
    /// Returns how a language writes numbers, money and dates. The program sets this as <see cref="CultureInfo.CurrentCulture"/>, so that
    /// formats such as "{0:N0}" follow it.
    /// </summary>
    public static CultureInfo GetCulture(string digitGap, string decimalPoint, bool isMoneyLast, string shortDate)
    {
        // The program is built without culture data, and needs only this much.
        var culture = (CultureInfo)CultureInfo.InvariantCulture.Clone();
        var numbers = culture.NumberFormat;
        (numbers.NumberGroupSeparator, numbers.NumberDecimalSeparator) = (digitGap, decimalPoint);
        (numbers.CurrencyGroupSeparator, numbers.CurrencyDecimalSeparator) = (digitGap, decimalPoint);
        (numbers.CurrencyPositivePattern, numbers.CurrencyNegativePattern) = isMoneyLast ? (3, 8) : (0, 1);
        numbers.CurrencySymbol = "$";
        culture.DateTimeFormat.ShortDatePattern = shortDate;
        return culture;
    }

    /// <summary>
    /// Fills values into a text such as "{0} of {1}", and groups the digits of whole numbers. If the braces are wrong, as after a translator's
    /// mistake, the text is returned as it is.
    /// </summary>
    public static string Fill(string format, params object?[] values)
    {
        try
        {
            return string.Format(Grouping.Instance, format, values);
        }
        catch (FormatException)
        {
            return format;
        }
    }

    private sealed class Grouping : IFormatProvider, ICustomFormatter
    {
        public static readonly Grouping Instance = new();

        public object? GetFormat(Type? formatType) =>
            formatType == typeof(ICustomFormatter) ? this : CultureInfo.CurrentCulture.GetFormat(formatType);

        public string Format(string? format, object? value, IFormatProvider? provider) => value switch
        {
            int or long when string.IsNullOrEmpty(format) => ((IFormattable)value).ToString("N0", CultureInfo.CurrentCulture),
            IFormattable formattable => formattable.ToString(format, CultureInfo.CurrentCulture),
            _ => value?.ToString() ?? "",
        };
    }
}
