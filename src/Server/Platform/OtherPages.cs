/*
 * Serves read-only pages of text: about, licence, privacy and how to get a jewel. Each route
 * creates a Page for the request's language and looks its texts up by id, so no wording is kept
 * here. Nothing is stored, and no sign-in is needed.
 */
using System.Globalization;

namespace Starveil.Backend.Platform;

/// <summary>The other pages that the game links to.</summary>
internal static class OtherPages
{
    /// <summary>The paragraphs of the licence agreement, as the game shows it.</summary>
    private static readonly string[] Licence = ["WHAT", "MAY", "ASK", "BUY", "KEEP", "CHANGES"];

    public static void MapOtherPages(this IEndpointRouteBuilder platform)
    {
        platform.MapGet("about", (HttpRequest request) =>
            ShowParagraphs(new Page(request), "MENUS/SETTINGS/TID_ABOUT", "MENUS/SETTINGS/TID_ABOUT_DESC"));
        platform.MapGet("licence", (HttpRequest request) =>
            ShowParagraphs(new Page(request), "START/TID_LICENCE", [.. Licence.Select(part => $"START/TID_LICENCE_{part}")]));
        // Ids without a slash are looked up among the pages' own texts; the one with a slash
        // reuses a paragraph of the licence.
        platform.MapGet("privacy", (HttpRequest request) =>
            ShowParagraphs(new Page(request), "TID_PRIVACY", "START/TID_LICENCE_KEEP", "TID_PRIVACY_SEEN", "TID_PRIVACY_PLAY", "TID_PRIVACY_MAIL"));
        platform.MapGet("jewel/{name}", (string name, HttpRequest request) => ShowJewel(new Page(request), name));
    }

    /// <summary>Explains how to get a jewel, which the game calls "jewel_25", for instance.</summary>
    private static IResult ShowJewel(Page page, string name)
    {
        // Only the part after the last underscore counts, and only digits are accepted: "jewel_25"
        // gives 25. If parsing fails, id is 0 and the lookup below decides.
        _ = int.TryParse(name.Split('_')[^1], NumberStyles.None, CultureInfo.InvariantCulture, out var id);
        if (GameContent.Definitions.m_Jewels.GetValueOrDefault(id) is not { } jewel) throw new Refusal(StatusCodes.Status404NotFound);
        // Elite and limited jewels each have a text of their own, such as TID_WAY_25; the others
        // share one for their kind of source.
        var way = jewel.m_SourceType switch
        {
            Global.JEWEL_SOURCE_TYPE.ELITE or Global.JEWEL_SOURCE_TYPE.LIMITED => $"{id}",
            Global.JEWEL_SOURCE_TYPE.SEASON_PASS => "SEASON",
            _ => "BENCH",
        };
        return page.Show(page.NameOf(id), $"<p>{page.Text($"TID_WAY_{way}")}</p>");
    }

    /// <summary>
    /// The title is passed unescaped because Show escapes it, but the body is HTML, so its texts
    /// are escaped here.
    /// </summary>
    private static IResult ShowParagraphs(Page page, string title, params string[] texts) =>
        page.Show(page.Words(title), string.Concat(texts.Select(text => $"<p>{page.Text(text)}</p>")));
}
